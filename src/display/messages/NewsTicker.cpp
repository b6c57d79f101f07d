#include "display/messages/NewsTicker.h"

#include "ui/tools/UITools.h"

DESCRIBED(NewsTicker)

void NewsTicker::ShowWithAnimationIfNotVisible() {
    if (Owner().IsActiveSelf()) return; // it is there, or on its way
    Owner().SetActive(true);
    UITools::PlayAnimation(inAnimation);
}

void NewsTicker::Hide() {
    UITools::StopAnimations(inAnimation);
    Owner().SetActive(false);
}
