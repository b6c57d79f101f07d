/*
 * Builds the description of a turn and carries part of it over the network. StartTurn copies its
 * arguments and, given a match, works out the pocket call, the choice of cue ball and the aim line
 * from the rules and the live table. Serialize and Deserialize must handle the same fields in the
 * same order.
 */
#include "play/turns/StartTurnParams.h"

#include "base/Log.h"
#include "multiplayer/KoruNetwork.h"
#include "play/GameRecord.h"
#include "play/PoolGameParams.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "table/PoolBall.h"

#include <algorithm>

namespace {

// Only the deciding ball is called: the nine, or the eight once nothing else is left to hit.
bool IsDecidingBallOn(PoolMatch& match, PoolPlayerBase* player) {
    PoolBalls balls;
    match.gameType->FillAvailableBalls(balls, *match.gameType->currentHit, player);
    // The size is tested first, so front() is not reached on an empty list. With two balls left to
    // hit the answer is no, even if one of them decides.
    return balls.size() == 1 &&
           balls.front()->myType == GameRecord::Of(*match.starter->gameParams).decidingBall;
}

bool IsPocketCalled(PoolMatch& match, PoolPlayerBase* player, bool isFirstBreak) {
    using Nomination = PoolGameParams::PocketNominationType;
    switch (match.starter->gameParams->pocketNominationType) {
    case Nomination::NoNomination:
        return false;
    case Nomination::EightBall:
        return IsDecidingBallOn(match, player);
    case Nomination::AllShotsExceptBreakShot:
        return !isFirstBreak;
    }
    return false;
}

} // namespace

bool StartTurnParams::IsTouchingBall(const PoolBall* ball) const {
    return std::ranges::any_of(touchingBalls,
                               [&](const Ref<PoolBall>& touching) { return touching == ball; });
}

void StartTurnParams::TakeAimLine(PoolMatch& match) {
    constexpr int ownBalls = 8; // of eight-ball, with the eight
    const PoolGameParams& params = *match.starter->gameParams;
    if (!params.useAimingMultWhenLessThanBalls || !player) return;
    const HitInfo& hit = *match.gameType->currentHit;
    // Counts balls out of play that are the player's own or the eight. Until the groups are
    // settled only the eight can count.
    const auto potted = std::ranges::count_if(match.balls, [&](const Ref<PoolBall>& ball) {
        const PoolBallType group = GetBallGroupForPoolType(ball->myType);
        const bool isOwn = hit.isNominatedBallTypeDefined() && group == hit.PoolBallGroupForPlayer(*player);
        return !ball->inGame && (isOwn || group == PoolBallType::EightBall);
    });
    // With five own balls down and the eight still up, 8 - 5 leaves 3: a limit of 3 turns the
    // multiplier on, a limit of 2 does not.
    useAimLineDistanceMult = ownBalls - potted <= params.minBallsBeforeAimingMult;
    aimLineDistanceMult = params.aimingMultWhenLessThenBalls;
}

StartTurnParams StartTurnParams::StartTurn(PoolPlayerBase* player, bool canMoveCueBall, bool isFirstBreak,
                                           const std::optional<CueBallRepositionBounds>& bounds,
                                           PoolMatch* match) {
    StartTurnParams turn;
    turn.player = player;
    turn.canMoveCueBall = canMoveCueBall;
    turn.isFirstBreak = isFirstBreak;
    turn.bounds = bounds;
    // Without a match these stay at their defaults: no call, no switch, no multiplier.
    if (match) {
        turn.isNominationOfPocketNeeded = IsPocketCalled(*match, player, isFirstBreak);
        turn.canSwitchCueBall = !isFirstBreak && match->isRussiaPool();
        turn.TakeAimLine(*match);
    }
    return turn;
}

void StartTurnParams::Serialize(KoruNetwork& network) {
    version = currentVersion;
    network.AddInt(version);
    // A turn that came by message and has no seat yet passes on the tag it arrived with.
    network.AddInt(player ? player->playerTag : playerTag);
    network.AddBool(canMoveCueBall);
    network.AddBool(isFirstBreak);
    // Only the kind of bounds is sent, not the limits. Missing bounds go out as 0, the same as
    // KeepInTable.
    network.AddInt(bounds ? static_cast<int>(bounds->boundsType) : 0);
    network.AddBool(canPutBallsBack);
}

void StartTurnParams::Deserialize(KoruNetwork& network) {
    version = network.GetInt();
    playerTag = network.GetInt();
    canMoveCueBall = network.GetBool();
    isFirstBreak = network.GetBool();
    const int boundsType = network.GetInt();
    if (!bounds) bounds.emplace();
    // FirstBreak is 3, so a 4 is ignored and the kind stays as it was, while reading goes on with
    // the next field.
    if (boundsType >= 0 && boundsType <= static_cast<int>(PositionBoundsType::FirstBreak))
        bounds->boundsType = static_cast<PositionBoundsType>(boundsType);
    canPutBallsBack = network.GetBool();
}
