#pragma once

#include "engine/core/Ref.h"
#include "engine/data/Fields.h"
#include "play/GameDoneParams.h"

class AvatarDisplay;
class CupsDisplay;
class Label;
class LeaderboardPositionDisplay;
class MultiplayerRankDisplay;
class Widget;

// One of the two players on the result screen.
struct GameDonePlayer {
    Ref<Widget> place; // all of him
    Ref<AvatarDisplay> avatar;
    Ref<Label> name, cue, level;
    Ref<MultiplayerRankDisplay> rankDisplay;
    Ref<CupsDisplay> cupsDisplay;
    Ref<Label> coins;                                // what he has, in a room
    Ref<LeaderboardPositionDisplay> positionDisplay; // in a room
    FIELDS(GameDonePlayer, NoBase, place, avatar, name, cue, level, rankDisplay, cupsDisplay, coins,
           positionDisplay)

    void Show(const GameDoneParams& params, int seat) const;
    // Before the match paid.
    static int64_t CoinsAtStart(const GameDoneParams& params, int seat);

private:
    void ShowBadges(const GameDoneParams& params, int seat) const;
};
