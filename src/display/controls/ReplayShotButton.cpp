#include "display/controls/ReplayShotButton.h"

#include "engine/core/Operations.h"
#include "ui/tools/UITools.h"

DESCRIBED(ReplayShotButton)

void ReplayShotButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &ReplayShotButton::OnClick);
}

void ReplayShotButton::Show() {
    UpdateFill(0);
    Owner().SetActive(true);
}

void ReplayShotButton::OnFrame(float) {
    if (const Ref<SceneObject>& place = isSeenFromAbove ? placeFromAbove : sidePlace)
        GetTransform().SetPosition(place->transform.Position());
}

void ReplayShotButton::UpdateFill(float amount) { UITools::SetFill(fillSprite, amount); }

void ReplayShotButton::OnClick() {
    if (Get<Widget>()->FinalAlpha() <= 0) return; // still out of sight, below a message
    if (const auto call = onClick) call();        // it may end the match, and this button with it
}
