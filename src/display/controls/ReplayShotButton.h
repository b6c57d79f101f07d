#pragma once

#include "play/display/ReplayShotButton.h"
#include "ui/widgets/UISprite.h"

// Has the balls put back after a miss, as long as its bar runs.
class ReplayShotButton : public Component, public MatchDisplay::ReplayShotButton {
public:
    Ref<UISprite> fillSprite;
    FIELDS(ReplayShotButton, Component, fillSprite)

    void SetOnClick(std::function<void()> call) override { onClick = std::move(call); }
    void Show() override;
    void UpdateFill(float amount) override;
    void Hide() override { Owner().SetActive(false); }
    void OnClick();
    void ListOperations(OperationList& list) override;

private:
    std::function<void()> onClick;
};
