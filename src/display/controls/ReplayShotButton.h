#pragma once

#include "play/display/ReplayShotButton.h"
#include "ui/widgets/UISprite.h"

// Has the balls put back after a miss, as long as its bar runs.
class ReplayShotButton : public Component, public MatchDisplay::ReplayShotButton {
public:
    Ref<UISprite> fillSprite;
    Ref<SceneObject> sidePlace, placeFromAbove; // at the cue, and where the whole table is seen from above
    FIELDS(ReplayShotButton, Component, fillSprite, sidePlace, placeFromAbove)

    void SetOnClick(std::function<void()> call) override { onClick = std::move(call); }
    void Show() override;
    void UpdateFill(float amount) override;
    void SetSeenFromAbove(bool isFromAbove) override { isSeenFromAbove = isFromAbove; }
    void Hide() override { Owner().SetActive(false); }
    void OnClick();
    void ListOperations(OperationList& list) override;

private:
    void OnFrame(float) override;
    bool isSeenFromAbove = false;
    std::function<void()> onClick;
};
