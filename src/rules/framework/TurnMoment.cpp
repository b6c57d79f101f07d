#include "rules/framework/TurnMoment.h"

#include "foundation/localisation/L10NString.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "rules/framework/Judge.h"
#include "rules/framework/NextTurn.h"
#include "rules/framework/StrHelper.h"

MatchDisplay::Moment TurnMoment::Of(const PoolGameType& game, const NextTurn& next) {
    using enum ContinueFromPointOption;
    using Kind = MatchDisplay::Moment::Kind;
    const HitInfo& hit = *game.currentHit;
    const int seat = game.activePlayerTag();
    MatchDisplay::Moment moment{.seat = seat, .isBallInHand = hit.startTurnParams.canMoveCueBall};
    if (hit.isNominatedBallTypeDefined())
        moment.hasStripes = hit.PoolBallGroupForPlayer(seat) == PoolBallType::Stripes;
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
