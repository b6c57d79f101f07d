#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/display/HandController.h"

// The hand that shows what a finger should do: it appears, moves from one point to another and goes.
class HandController : public Component, public MatchDisplay::HandController {
public:
    float fadeInDuration = 0.5f, delayTillMove = 0.25f, moveDuration = 1; // seconds
    float delayTillFadeOut = 0.25f, fadeOut = 0.25f, delayTillFadeIn = 0.5f;
    FIELDS(HandController, Component, fadeInDuration, delayTillMove, moveDuration, delayTillFadeOut, fadeOut,
           delayTillFadeIn)

    void Show(Vector3 from, Vector3 to, bool repeat) override; // points of the interface
    void Hide() override;

private:
    Routine DoShow(Vector3 from, Vector3 to, bool repeat);
};
