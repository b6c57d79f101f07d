#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/display/UICameraButtonInGame.h"

class Label;
class ViewCameraButton;

// Changes between the view along the cue and the one from above.
class UICameraButtonInGame : public Component, public MatchDisplay::UICameraButtonInGame {
public:
    Ref<Label> nameLabel;                   // of the view that a tap leads to
    Ref<ViewCameraButton> viewCameraButton; // in the opponent's turn
    FIELDS(UICameraButtonInGame, Component, nameLabel, viewCameraButton)

    void SetText(const std::string& nextView) override;
    void SetActive(bool active) override { Owner().SetActive(active); }
    void ShowOpponentsViews(bool isAtTheCue, std::function<void()> onChange) override;
    void HideOpponentsViews() override;
    void ButtonOnClick_CameraChange();
    void ListOperations(OperationList& list) override;
};
