#include "rules/framework/WinRules.h"

#include "foundation/localisation/L10NString.h"
#include "play/GameRecord.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "rules/framework/ShotFacts.h"
#include "table/PoolBall.h"

#include <algorithm>

using namespace ShotFacts;

namespace {

using enum GameWinRule::WinState;
using WinState = GameWinRule::WinState;

struct Shot {
    PoolPlayerBase& player;
    HitInfo& hit;
    bool isFoul;

    const PoolBalls& balls() const { return hit.game->match->balls; }
    template<class Condition> auto CountInGame(Condition&& condition) const {
        return std::ranges::count_if(
            balls(), [&](const Ref<PoolBall>& ball) { return ball->inGame && condition(ball->myType); });
    }
    // Of the player against the other one.
    int Lead() const {
        return hit.GetPlayerScore(player.playerTag) - hit.GetPlayerScore((player.playerTag + 1) % 2);
    }
};

// Wins when it was potted fairly, and loses when not.
template<class Condition> WinState DecidedBy(const Shot& shot, Condition&& isDecidingBall) {
    const bool isPotted = std::ranges::any_of(Potted(shot.hit, true), [&](const CollisionEvent* pot) {
        return isDecidingBall(pot->ball1->myType);
    });
    if (!isPotted) return NotKnown;
    if (shot.isFoul) return Lost;
    return shot.CountInGame(isDecidingBall) > 0 ? NotKnown : Won;
}

WinState WinWhenEightBallIsPotted(const Shot& shot) { return DecidedBy(shot, IsEightBall); }

WinState WinWhenNineBallIsPotted(const Shot& shot) {
    const PoolBallType deciding = GameRecord::Of(*shot.hit.game->match->starter->gameParams).decidingBall;
    return DecidedBy(shot, [=](PoolBallType type) { return type == deciding; });
}

WinState LoseWhenNoBallPottedOrFoul(const Shot& shot) {
    const bool isDry = !shot.hit.startTurnParams.isFirstBreak && Potted(shot.hit, false).empty();
    return shot.isFoul || isDry ? Lost : NotKnown;
}

WinState WinWhenAllNominatedBallsArePottedAndNoEightballs(const Shot& shot) {
    const auto isEight = [](const Ref<PoolBall>& ball) { return IsEightBall(ball->myType); };
    if (std::ranges::any_of(shot.balls(), isEight)) return NotKnown;
    const auto left = shot.CountInGame([&](PoolBallType type) {
        return !shot.hit.isNominatedBallTypeDefined() ||
               GetBallGroupForPoolType(type) == shot.hit.PoolBallGroupForPlayer(shot.player);
    });
    if (left > 0) return NotKnown;
    return shot.isFoul ? Lost : Won;
}

WinState WinWhenEightPointsPrior(const Shot& shot) {
    const PoolPlayerBase* other = shot.hit.game->match->GetOtherPlayer(shot.player.playerTag);
    if (!other) return NotKnown;
    if (shot.player.freePyramidPoints >= 8) return Won;
    return other->freePyramidPoints >= 8 ? Lost : NotKnown;
}

WinState WinWhenNoBallsAndPlayerHasHigherScore(const Shot& shot) {
    if (shot.CountInGame(IsSnookerBallType) > 0 || shot.Lead() == 0) return NotKnown;
    return shot.Lead() > 0 ? Won : Lost;
}

// A foul on the last ball ends the frame when the black can no longer turn it.
WinState WinWhenFoulOnBlackPlayerHasHigherScore(const Shot& shot) {
    constexpr int black = GetScoreForBallType(PoolBallType::BlackBall);
    if (!shot.isFoul || shot.CountInGame(IsSnookerBallType) != 1 || std::abs(shot.Lead()) <= black)
        return NotKnown;
    return shot.Lead() > 0 ? Won : Lost;
}

struct PoolWin {
    WinState (*state)(const Shot&);
    const char* description = "";
};

constexpr PoolWin wins[] = {
    // in the order of their kinds
    {WinWhenEightBallIsPotted, "potted eighball"},
    {WinWhenNineBallIsPotted},
    {LoseWhenNoBallPottedOrFoul},
    {WinWhenAllNominatedBallsArePottedAndNoEightballs},
    {WinWhenEightPointsPrior},
    {WinWhenNoBallsAndPlayerHasHigherScore},
    {WinWhenFoulOnBlackPlayerHasHigherScore},
};

class WinRule : public GameWinRule {
public:
    explicit WinRule(const PoolWin& win) : win(win) {}

    WinState GetPlayerWinState(PoolPlayerBase& activePlayer, HitInfo& currentHit, bool isFoul) override {
        return win.state({activePlayer, currentHit, isFoul});
    }
    std::string GetDescription(WinState) const override {
        return *win.description ? L10N(win.description).ToTitle().ToString() : "";
    }

private:
    const PoolWin& win;
};

} // namespace

std::unique_ptr<GameWinRule> WinRules::Create(GameWinRuleType type) {
    const auto kind = static_cast<size_t>(type);
    return kind < std::size(wins) ? std::make_unique<WinRule>(wins[kind]) : nullptr;
}

void NominateFirstPottedSolidOrStripe::TryToNominateInCurrentHit(PoolPlayerBase& activePlayer,
                                                                 HitInfo& currentHit, bool isFoul) {
    const bool isBreak = currentHit.startTurnParams.isFirstBreak ||
                         currentHit.continueFromPointOption == ContinueFromPointOption::Break;
    if (isFoul || isBreak || currentHit.isNominatedBallTypeDefined()) return;
    PoolBallType group = PoolBallType::UnknownType;
    for (const CollisionEvent* pot : Potted(currentHit, false)) {
        const PoolBallType potted = GetBallGroupForPoolType(pot->ball1->myType);
        if (potted != PoolBallType::Solids && potted != PoolBallType::Stripes) continue;
        if (group != PoolBallType::UnknownType && potted != group) return;
        group = potted;
    }
    currentHit.SetPlayerForBallType(group, activePlayer.playerTag);
}
