#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"

#include <array>

class AvatarDisplay;
class Label;
class PoolMatch;
class Widget;

// The two of a duel, and then which of them has won.
class PronounceWinnerDialog : public Component {
public:
    struct Card {
        Ref<Widget> place; // all of him
        Ref<AvatarDisplay> avatar;
        Ref<Label> name;
        Ref<Widget> winnerContainer;
        FIELDS(Card, NoBase, place, avatar, name, winnerContainer)
    };
    Card player, opponent;
    float delay = 0.5f, duration = 0.3f; // seconds until the winner is told, and while he is
    FIELDS(PronounceWinnerDialog, Component, player, opponent, delay, duration)

    void Init(const PoolMatch& match, bool isWon);
    Routine DoAnimate();
    void Hide() { Owner().SetActive(false); }

private:
    bool isPlayerWinner = false;
};
