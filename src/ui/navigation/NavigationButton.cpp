#include "ui/navigation/NavigationButton.h"

#include "engine/core/SceneObject.h"
#include "engine/widgets/Tween.h"
#include "engine/widgets/Widget.h"
#include "foundation/core/KoruUrlLink.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(NavigationButton)

NavigationButton::NavigationButton() { pressedColor = {150 / 255.0f, 150 / 255.0f, 150 / 255.0f, 1}; }

void NavigationButton::UpdateColor(bool shouldBeEnabled, bool immediate) {
    const State shown = shouldBeEnabled ? State::Normal : State::Disabled;
    SetState(shown, immediate);
    const Color color = ColorOf(shown);
    if (Widget* target = Target()) BeginTween<ColorTween>(target->Owner(), immediate ? 0 : 0.15f, color);
}

void NavigationButton::SetEnabled(bool enabled) {
    ButtonColors::SetEnabled(enabled);
    UpdateColor(enabled, false);
}

void NavigationButton::OnClick() {
    NavigationManager* screens = NavigationManager::instance();
    if (!IsEnabled() || !screens) return;
    switch (navigationType) {
    case NavigationType::PushLayer:
    case NavigationType::PushLayerModal:
        if (popBeforePush) screens->Pop();
        if (!pushLayer) pushLayer = screens->GetObject(pushLayerName);
        return screens->Push(pushLayer.Get(), navigationType == NavigationType::PushLayerModal, true);
    case NavigationType::PopLayer:
        return screens->Pop();
    case NavigationType::OpenLink:
        return KoruUrlLink(urlLink).Open();
    }
}

void NavigationButton::OnPress(bool pressed) {
    if (IsEnabled()) ButtonColors::OnPress(pressed);
}

void NavigationButton::OnHover(bool over) {
    if (IsEnabled()) ButtonColors::OnHover(over);
}

void NavigationButton::OnDragOver() {
    if (!IsEnabled()) return;
    if (dragHighlight)
        SetState(State::Pressed);
    else
        ButtonColors::OnDragOver();
}

void NavigationButton::OnDragOut() {
    if (!IsEnabled()) return;
    if (dragHighlight)
        SetState(State::Normal);
    else
        ButtonColors::OnDragOut();
}
