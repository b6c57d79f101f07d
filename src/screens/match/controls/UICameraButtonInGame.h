#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/display/UICameraButtonInGame.h"

class Label;

// Changes between the view along the cue and the one from above.
class UICameraButtonInGame : public Component, public MatchDisplay::UICameraButtonInGame {
public:
    Ref<Label> nameLabel; // of the view that a tap leads to
    FIELDS(UICameraButtonInGame, Component, nameLabel)

    void SetText(const std::string& nextView) override;
    void SetActive(bool active) override { Owner().SetActive(active); }
    void ButtonOnClick_CameraChange();
    void ListOperations(OperationList& list) override;
};
