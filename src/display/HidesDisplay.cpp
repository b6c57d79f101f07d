#include "display/HidesDisplay.h"

#include "ui/navigation/UILayer.h"

DESCRIBED(HidesDisplay)

void HidesDisplay::SetAlpha(float alpha) const {
    for (const Ref<Box>& part : like ? like->display : display)
        if (part) part->SetAlpha(alpha);
}

void HidesDisplay::OnDisabled() {
    SetAlpha(1);
    const UILayer* screen = GetAbove<UILayer>(); // a search through the whole scene would be felt
    if (!screen) return;
    for (const HidesDisplay* other : screen->Owner().GetAllBelow<HidesDisplay>())
        if (other != this && other->IsActive()) other->SetAlpha(0); // they may hide the same
}
