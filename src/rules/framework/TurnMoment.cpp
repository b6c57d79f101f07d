#include "rules/framework/TurnMoment.h"

#include "foundation/localisation/L10NString.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "rules/framework/Judge.h"
#include "rules/framework/NextTurn.h"
#include "rules/framework/StrHelper.h"
#include "table/PoolBall.h"

#include <algorithm>

void TurnMoment::NameGroup(MatchDisplay::Moment& moment, const PoolGameType& game) {
    if (!game.currentHit->isNominatedBallTypeDefined()) return;
    const PoolBallType group = game.currentHit->PoolBallGroupForPlayer(moment.seat);
    moment.hasStripes = group == PoolBallType::Stripes;
    moment.isOnEight = std::ranges::none_of(game.match->balls, [=](const Ref<PoolBall>& ball) {
        return ball->inGame && GetBallGroupForPoolType(ball->myType) == group;
    });
}

MatchDisplay::Moment TurnMoment::Of(const PoolGameType& game, const NextTurn& next) {
    using enum ContinueFromPointOption;
    using Kind = MatchDisplay::Moment::Kind;
    const HitInfo& hit = *game.currentHit;
    const int seat = game.activePlayerTag();
    MatchDisplay::Moment moment{.seat = seat, .isBallInHand = hit.startTurnParams.canMoveCueBall};
    NameGroup(moment, game);
    if (next.option == ContinueTurn) {
        moment.kind = hit.didNominateBallTypeInThisTurn ? Kind::Groups : Kind::GoesOn;
        return moment;
    }
    moment.what =
        next.option == StartTurnClassicFoulMiss ? StrHelper::Title("foul and a miss!") : Judge::FoulName(hit);
    const bool isTimeout = next.option == StartTurnWithFoul && hit.affectedFoulRules.empty();
    moment.kind = next.isRepeat          ? Kind::BallsBack
                  : isTimeout            ? Kind::Timeout
                  : !moment.what.empty() ? Kind::Foul
                                         : Kind::Turn;
    return moment;
}
