/*
 * Hides parts through their alpha and, when disabled, brings them back before other active
 * components of this kind hide theirs again.
 */
#include "screens/match/HidesDisplay.h"

#include "engine/core/Scene.h"

DESCRIBED(HidesDisplay)

void HidesDisplay::SetAlpha(float alpha) const {
    for (const Ref<Box>& part : like ? like->display : display)
        if (part) part->SetAlpha(alpha);
}

void HidesDisplay::OnDisabled() {
    SetAlpha(1);
    for (const HidesDisplay* other : GetScene().FindAll<HidesDisplay>())
        if (other != this && other->IsActive()) other->SetAlpha(0); // they may hide the same
}
