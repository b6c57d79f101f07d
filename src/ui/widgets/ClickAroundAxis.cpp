#include "ui/widgets/ClickAroundAxis.h"

#include "engine/core/SceneObject.h"
#include "engine/widgets/Panel.h"
#include "ui/animation/UIRotateFromToAnimation.h"
#include "ui/widgets/UISprite.h"

DESCRIBED(ClickAroundAxis)
DESCRIBED(HiddableScrollingWidget)

void ClickAroundAxis::OnEnabled() {
    if (Get<UISprite>() && rotationAnimation) Start(DoTurn());
}

Routine ClickAroundAxis::DoTurn() {
    for (;;) {
        const Quaternion now = GetTransform().LocalRotation();
        rotationAnimation->rotateFrom = now.ToEuler();
        rotationAnimation->rotateTo = (Quaternion::AngleAxis(-intervalDegree, Axis::forward) * now).ToEuler();
        rotationAnimation->duration = speed * intervalDegree / 360;
        co_await rotationAnimation->PlayAndWaitTillOver();
        co_await Seconds{intervalDelay};
    }
}

bool HiddableScrollingWidget::IsWidgetVisible() const {
    const Widget* widget = Get<Widget>();
    if (!widget || !panel) return false;
    const Box::Corners window = panel->WorldCorners(), own = widget->WorldCorners();
    return own[0].x <= window[3].x && own[3].x >= window[0].x && own[0].y <= window[1].y &&
           own[1].y >= window[0].y;
}

void HiddableScrollingWidget::UpdateCallbacks() {
    const bool isVisible = IsWidgetVisible();
    if (isVisible == wasVisible) return;
    wasVisible = isVisible;
    for (const auto& callback : std::vector(visibilityCallbacks))
        if (callback) callback(isVisible);
}
