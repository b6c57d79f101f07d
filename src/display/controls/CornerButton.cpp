#include "display/controls/CornerButton.h"

#include "engine/widgets/Widget.h"

DESCRIBED(CornerButton)

void CornerButton::OnEnabled() {
    shown = 0;
    OnFrame(0);
}

void CornerButton::OnFrame(float seconds) {
    auto* widget = Get<Widget>();
    const Box* around = widget->Above();
    if (!around) return;
    const bool isBelow = around->LocalRect().width < neededWidth;
    widget->topAnchor.absolute = isBelow ? -below : -top;
    if (secondsBelow <= 0) return;
    shown += seconds;
    widget->SetAlpha(isBelow ? Clamp01(2 * (secondsBelow - shown)) : 1);
}
