#include "screens/match/controls/CornerButton.h"

#include "engine/widgets/Widget.h"

DESCRIBED(CornerButton)

void CornerButton::OnFrame(float) {
    auto* widget = Get<Widget>();
    const Box* around = widget->Above();
    if (around) widget->topAnchor.absolute = around->LocalRect().width < neededWidth ? -below : -top;
}
