#include "ai/pool/SearchExploration.h"

#include "ai/pool/PoolAIPlayer.h"
#include "ai/pool/SearchUtilities.h"
#include "base/Vector3Ex.h"
#include "match/actions/ShotPresimulation.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

using KoruPhysics::PhysicsBody;

SearchExploration::SearchExploration() : table(PoolAIPlayer::symDeltaTime, frameBudget) {}

void SearchExploration::InitFromPlayer(PoolAIPlayer& opponent) { player = &opponent; }

Routine SearchExploration::DoExploreSymMultiple2(const SimRequest& symRequest, Vector3 cuePosition,
                                                 std::function<void()> onBatchComplete) {
    const PoolMatch& match = *player->match;
    const PoolBall& cueBall = *player->aimingBall();
    const std::shared_ptr<HitInfo> start = match.gameType->currentHit->Clone();
    SearchUtilities::SetHitCuePosition(*start, cuePosition, cueBall.myType);
    table.CopyFrom(*match.world);
    player->simResults.clear();

    for (const SimRequest::SymParams& strike : symRequest.symParams) {
        // A book for each: judging leaves the table at rest in it, and the opponent reads it later.
        const std::shared_ptr<HitInfo> hit = start->Clone();
        table.Strike(cueBall, cuePosition, player->GetNewMotion(strike.power, strike.angle, strike.spin),
                     *hit);
        while (table.Roll())
            co_await NextFrame{};
        player->simResults.push_back(Judge(strike, cuePosition, hit));
        if (onBatchComplete) onBatchComplete();
        if (table.budget.IsSpent()) co_await NextFrame{};
    }
}

SimResult SearchExploration::Judge(const SimRequest::SymParams& strike, Vector3 cuePosition,
                                   std::shared_ptr<HitInfo> hit) {
    const PoolMatch& match = *player->match;
    hit->hitBallParams.aimingBall = match.getBallIndex(player->aimingBall());
    SimResult result = ShotPresimulation::Judge(*player, hit);
    result.angle = strike.angle;
    result.normalizedPower = strike.power;
    result.spin = strike.spin;
    result.cuePos = Vector3Ex::OnGround(cuePosition, match.starter->selectedTableConfig->ballY());
    result.ballPocketState = strike.ballResult;

    hit->isFoul = result.isFoul;
    hit->foulResInfo = FoulResolutionInfo{.hasBallInHand = result.isBallInHand};
    hit->internalCue = player->aimingBall();
    RecordTableAtRest(*hit);
    for (const PoolAIPlayer::ShotFilterOption& option : player->shotFiltersOptions)
        result.filterResults.push_back({option.shotFilter->IsCaught(*hit)});
    FollowTarget(result);
    FindNextShot(result);
    return result;
}

void SearchExploration::RecordTableAtRest(HitInfo& hit) const {
    for (BallState& state : hit.stateAtStart.state)
        if (PhysicsBody* body = table.BodyOf(*state.ball)) {
            state.isInGame = table.World().ContainsBody(body);
            state.transform = body->currentTransform;
            state.userData = body;
        }
}

// Whether the ball went where it was meant to, and not there by luck.
void SearchExploration::FollowTarget(SimResult& result) const {
    const BallPocketState& target = result.ballPocketState.pottableState;
    if (!target.pocket) return;
    const BallTable& ballTable = *player->match->starter->selectedTableConfig->table;
    const float far = 6 * player->aimingBall()->radius();
    int cushions = 0;
    for (const CollisionEvent* event : result.hitInfo->GetEventsInvolvingBall(target.ball.Get(), true)) {
        if (event->type == CollisionEvent::Type::BallPotted)
            result.hitNominatedPocket =
                ballTable.GetPocketDefinition(event->pot) == target.pocket->definition;
        if (event->type != CollisionEvent::Type::BallHitSide || ++cushions == 1) continue;
        const auto& ball = event->collision.CollidingBodyForTag(PoolGameType::PoolBallTag);
        result.isLuck |=
            Vector3Ex::HorizontalDistance(ball.transformAtCollision.position, target.pocketPos) > far;
    }
}

void SearchExploration::FindNextShot(SimResult& result) {
    constexpr float noPot = 2; // harder than any
    const PoolMatch& match = *player->match;
    PoolPlayerBase* next = result.continueOption == ContinueFromPointOption::ContinueTurn
                               ? player.Get()
                               : match.GetOtherPlayer(player->playerTag);
    match.gameType->FillAvailableBalls(availableBalls2, *result.hitInfo, next);
    availableBallsInternal.clear();
    for (const Ref<PoolBall>& ball : availableBalls2)
        if (table.IsInPlay(*ball)) availableBallsInternal.push_back(table.BodyOf(*ball));
    result.availableBalls = static_cast<int>(availableBallsInternal.size());
    result.isSnookered = true;
    result.chanceToMiss = noPot;

    const PoolBall& cueBall = *player->aimingBall();
    if (!table.IsInPlay(cueBall)) return; // it lies in a pocket
    const PhysicsBody& cue = *table.BodyOf(cueBall);
    const auto& pots = SearchDefinition::FindPots(
        *player, {availableBallsInternal, cue, cue.currentTransform.position, table.World()},
        tableStateCheck2);
    if (pots.empty()) return;
    result.isSnookered = false;
    result.pottableBalls = static_cast<int>(pots.size());
    result.nextBallPocketState = pots.front();
    result.chanceToMiss = player->ScoreForResult(pots.front());
}
