#include "rules/framework/NextTurn.h"

#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "rules/framework/MatchStart.h"
#include "rules/framework/TableStateCheck.h"

namespace {

// Then a ball in hand ends it.
bool IsPutBackTooOften(const PoolGameType& game) {
    const int most = game.match->starter->gameParams->maxPutBallsBackTimes;
    return most > 0 && game.currentHit->stateMissed.score > most;
}

} // namespace

std::optional<NextTurn> NextTurn::After(ContinueFromPointOption option, PositionBoundsType bounds,
                                        const PoolGameType& game) {
    using enum ContinueFromPointOption;
    const bool mayMove = bounds != PositionBoundsType::CantMove;
    switch (option) {
    case StartTurnWithFoul:
        return NextTurn{option, bounds, 6, true};
    case StartTurn:
        return NextTurn{option, bounds, 3};
    case ContinueTurn:
        return NextTurn{option, bounds};
    case StartTurnClassic:
    case StartTurnClassicFoul:
        return NextTurn{option, bounds, 6, mayMove};
    case StartTurnClassicFoulMiss:
        if (IsPutBackTooOften(game)) return NextTurn{option, PositionBoundsType::KeepInTable, 15, true};
        return NextTurn{option, bounds, 15, mayMove, true};
    case RepeatShotClassic:
        return NextTurn{option, bounds, 6, false, false, true};
    default:
        return {};
    }
}

void NextTurn::Open(PoolGameType& game) const {
    HitInfo& hit = *game.currentHit;
    PoolMatch& match = *game.match;
    hit.isReplayingMiss = isRepeat;
    hit.continueFromPointOption = option;
    hit.NewId();
    if (isRepeat) {
        hit.stateMissed.SetState(match);
        hit.playerBreak = hit.breakMissed.Clone();
        hit.stateMissed.score++;
    } else if (option != ContinueFromPointOption::ContinueTurn) {
        hit.playerBreak.Clear();
    }
    MatchStart::SetupCurrentHit(hit, match);
    hit.turnNumber++;
    hit.commands.Clear();
    hit.additionalTime = additionalTime;
    hit.inGame = true;

    PoolBalls available;
    game.FillAvailableBalls(available);
    hit.isSnookered = TableStateCheck::IsSnookered(available, *match.cueBall, *match.world, 6);
}
