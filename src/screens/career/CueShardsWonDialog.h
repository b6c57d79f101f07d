#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"

class InteractiveCueCard;
class Label;
class PoolCueDefinition;

// Cards of a cue that the player did not have: its bar moves on by them, and he reads how many are missing.
class CueShardsWonDialog : public Component {
public:
    Ref<Label> explanationLabel;
    Ref<InteractiveCueCard> card;
    float duration = 1, delayDuration = 0.25f; // seconds, of the bar and after it
    FIELDS(CueShardsWonDialog, Component, explanationLabel, card, duration, delayDuration)

    // Until the player has touched it, or for a moment.
    Routine DoShowWithAnimation(const PoolCueDefinition& cue, int cardsGotten, bool needsToClick);
    void ListOperations(OperationList& list) override;
    void Button_OnPlayerClick();

private:
    void ShowCards(float held, int needed);
    double passed = 0; // seconds since the bar began to move
    bool canButtonBePressed = false, isButtonPressed = false;
};
