/*
 * Lights one of two view tabs and reports a tap on the other.
 */
#include "display/controls/ViewCameraButton.h"

DESCRIBED(ViewCameraButton)

void ViewCameraButton::Show(bool isAtTheCue, std::function<void()> onChange) {
    Owner().SetActive(true);
    for (UITabButton* view : {atTheCue.Get(), fromAbove.Get()}) {
        if (!view) continue;
        view->SetTabActive((view == atTheCue) == isAtTheCue);
        view->onSelected = [onChange](UITabButton& chosen) {
            // The tab that is already lit would change nothing.
            if (!chosen.isActive()) onChange();
        };
    }
}
