#include "display/seats/StandUpButton.h"

#include "ui/tools/UITools.h"

DESCRIBED(StandUpButton)

void StandUpButton::SetIsControllingLook(bool isControllingLook) const {
    UITools::SetActive(aim, isControllingLook);
    UITools::SetActive(standUp, !isControllingLook);
}
