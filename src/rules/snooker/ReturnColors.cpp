#include "rules/snooker/ReturnColors.h"

#include "base/Vector3Ex.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/ShotFacts.h"
#include "rules/framework/TableStateCheck.h"
#include "table/BallTable.h"
#include "table/PlaceBallPosition.h"
#include "table/PoolBall.h"

#include <algorithm>

using Type = PoolBallType;

// -- Where they go

namespace {

class Spots {
public:
    explicit Spots(PoolMatch& match) : match(match) {}

    bool PutOnOwnSpot(PoolBall& ball) const {
        const Vector3 spot = MatchBalls::SpotOf(match, ball.myType);
        if (!IsFree(spot, ball)) return false;
        MatchBalls::PutBack(match, ball, spot);
        return true;
    }
    // On the dearest free spot; without any, as near behind its own as there is room.
    void PutElsewhere(PoolBall& ball) const {
        if (PutOnOwnSpot(ball)) return; // another ball was to take it, and went elsewhere
        constexpr Type dearestFirst[] = {Type::BlackBall, Type::PinkBall,  Type::BlueBall,
                                         Type::BrownBall, Type::GreenBall, Type::YellowBall};
        for (const Type type : dearestFirst)
            if (const Vector3 spot = MatchBalls::SpotOf(match, type); IsFree(spot, ball))
                return MatchBalls::PutBack(match, ball, spot);
        MatchBalls::PutBack(match, ball, RoomBehind(MatchBalls::SpotOf(match, ball.myType), ball));
    }

private:
    bool IsFree(Vector3 spot, const PoolBall& ball) const {
        return !IsPositionTouchingABall(spot, ball.radius(), match.balls, &ball);
    }
    Vector3 RoomBehind(Vector3 spot, PoolBall& ball) const {
        const BallTable& table = *match.starter->selectedTableConfig->table;
        const Vector3 size = table.tableSize();
        const Vector3 towardsTop = Vector3Ex::OnGround(MatchBalls::SpotOf(match, Type::BlackBall) -
                                                       MatchBalls::SpotOf(match, Type::PinkBall))
                                       .Normalized();
        const auto place = TableStateCheck::FindClosestAvailablePositionAlongTheLine(
            spot + towardsTop * std::max(size.x, size.z), spot, ball, *match.world, match.balls, table);
        return place ? place->position : PlaceBallPosition(spot, ball, *match.world, match.balls, 4);
    }

    PoolMatch& match;
};

} // namespace

void ReturnBalls(PoolMatch& match, const PoolBalls& potted) {
    const Spots spots(match);
    PoolBalls displaced;
    for (const Ref<PoolBall>& ball : potted)
        if (IsSnookerColor(ball->myType) && !spots.PutOnOwnSpot(*ball)) displaced.push_back(ball);
    std::ranges::stable_sort(displaced, std::ranges::greater{},
                             [](const Ref<PoolBall>& ball) { return ball->myType; });
    for (const Ref<PoolBall>& ball : displaced)
        spots.PutElsewhere(*ball);
}

// -- Which ones

namespace {

bool DoColorsStayDown(const HitInfo& hit) {
    if (hit.isFreeBall) return false;
    if (const PlayerTurn* last = hit.playerBreak.lastTurn())
        return !last->IsPottedBallOfType(Type::RedBall) && !last->isFreeBall;
    return std::ranges::none_of(hit.stateAtStart.state, [](const BallState& start) {
        return start.isInGame && start.ball->myType == Type::RedBall;
    });
}

void AddPottedColors(HitInfo& hit, PoolBalls& balls) {
    for (const CollisionEvent* pot : ShotFacts::Potted(hit, false))
        if (pot->ball1->myType > Type::RedBall && std::ranges::find(balls, pot->ball1) == balls.end())
            balls.push_back(pot->ball1);
}

} // namespace

void ReturnColorsToPositionsRule::FillBallsToReturn(HitInfo& currentHit, PoolBalls& ballsToReturn) {
    if (!DoColorsStayDown(currentHit)) AddPottedColors(currentHit, ballsToReturn);
}

void ReturnColorsToPositionsRule::ApplyRule(HitInfo& currentHit, bool isFoul) {
    PoolBalls balls;
    if (isFoul)
        AddPottedColors(currentHit, balls);
    else
        FillBallsToReturn(currentHit, balls);
    ReturnBalls(*currentHit.game->match, balls);
}

void ReturnColorsToPositionsRuleStartNominate::FillBallsToReturn(HitInfo& currentHit,
                                                                 PoolBalls& ballsToReturn) {
    for (const CollisionEvent* pot : ShotFacts::Potted(currentHit, false))
        if (IsSnookerColor(pot->ball1->myType) && pot->ball1->myType != currentHit.startTurnParams.ballOnType)
            ballsToReturn.push_back(pot->ball1);
}

// After a foul the ball on comes back, too; only the last black has decided the frame.
void ReturnColorsToPositionsRuleStartNominate::ApplyRule(HitInfo& currentHit, bool isFoul) {
    PoolBalls balls;
    if (isFoul && currentHit.startTurnParams.ballOnType != Type::BlackBall)
        AddPottedColors(currentHit, balls);
    else
        FillBallsToReturn(currentHit, balls);
    ReturnBalls(*currentHit.game->match, balls);
}
