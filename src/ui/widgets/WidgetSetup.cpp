/*
 * Keeps the look of several scene objects and restores it: each entry applies only the values
 * switched on for it, and can take its values from how its object stands now.
 */
#include "ui/widgets/WidgetSetup.h"

#include "ui/tools/UITools.h"

DESCRIBED(WidgetSetup)

void WidgetSetup::Setup::Set() const {
    if (!transform) return;
    if (setVisible) UITools::SetActive(transform, isVisible);
    if (setScale) transform->transform.SetLocalScale(scale);
    if (setPosition) transform->transform.SetLocalPosition(position);
    if (setAlpha) UITools::SetAlpha(transform, alpha);
}

void WidgetSetup::Setup::InitializeFromCurrentState() {
    if (!transform) return;
    isVisible = transform->IsActiveSelf();
    scale = transform->transform.LocalScale();
    position = transform->transform.LocalPosition();
    // An object without a widget keeps the alpha stored before.
    if (const Widget* widget = transform->Get<Widget>()) alpha = widget->Alpha();
}

void WidgetSetup::SetToPositions() const {
    for (const Setup& setup : setups)
        setup.Set();
}

void WidgetSetup::InitializeFromCurrentState() {
    for (Setup& setup : setups)
        setup.InitializeFromCurrentState();
}
