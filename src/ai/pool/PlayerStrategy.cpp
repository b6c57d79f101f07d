/*
 * Finds a place for a cue ball in hand, and turns normalized first shots into places on a given
 * table. Placement goes through the pots whose way is free, asks CuePositionSearch for a spot
 * behind each ball, moves it to where the turn allows, and scores the pot again from there. The
 * best pot so far is kept in its fields, so each placement needs a fresh object. If no pot is
 * left, the first available ball is simply approached.
 */
#include "ai/pool/PlayerStrategy.h"

#include "ai/pool/CuePositionSearch.h"
#include "ai/pool/PoolAIPlayer.h"
#include "base/Vector3Ex.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "players/CueBallPlacement.h"
#include "rules/framework/TableStateCheck.h"
#include "table/BallCast.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <cmath>
#include <ranges>

using Vector3Ex::OnGround;

namespace {

using Output = BeginnerPlayerStrategy::PlaceCueOutputParams;

class Placement {
public:
    explicit Placement(PoolAIPlayer& player)
        : player(player), cueBall(*player.aimingBall()), config(*player.match->starter->selectedTableConfig),
          search(*player.match->world, cueBall.body(), config.ballRadius()) {
        // Without a thinking or its parameters the preference stays 0, which favours the easiest
        // pot.
        if (const SearchPlayerParameters* parameters =
                player.thinkBeh ? player.thinkBeh->playerParams() : nullptr)
            preference = parameters->ballInHandDifficultyPreference;
    }

    Output ForPot(const PoolBalls& balls) {
        TableStateCheck check;
        check.FillBallPocketStatesWhenCueBallCanMove(balls, *config.table);
        for (const BallPocketState& state : std::views::reverse(check.ballPocketStates)) // squarest first
            if (state.ball != &cueBall && IsWayToPocketFree(state)) Consider(state);
        return best;
    }

    // Behind the ball, as if to play it away from the nearest pocket's side.
    Output ForContact(const PoolBall& ball) {
        const Vector3 place = OnGround(ball.body().currentTransform.position);
        const PocketDefinition& pocket = *config.table->GetClosestPocket(place);
        const Vector3 opening = OnGround(pocket.GetOpeningPosFromPosition(place, config.ballRadius()));
        const auto found = search.FindCueballPosition(place, (place - opening).Normalized());
        return {Allowed(found.cuePosition), found.collisionPosition, {}};
    }

private:
    // The nearest place that the turn and the other balls leave.
    Vector3 Allowed(Vector3 position) const {
        // If no place is found, the wanted one is used unchanged.
        return OnGround(FindPlaceForBall(player, position, player.turnParams.bounds, 10).value_or(position));
    }

    bool IsWayToPocketFree(const BallPocketState& state) const {
        const float radius = config.ballRadius();
        // Runs from the pocket back through the ball and 3 radii beyond its centre, so a ball
        // lying where the cue ball must strike also blocks the pot. With radius 0.03 and a
        // distance of 0.5, the cast is 0.59 long.
        const BallCast cast{
            {state.pocketPos, -state.ballToPocketDirection}, radius, state.ballToPocketDistance + 3 * radius};
        for (const KoruPhysics::Collision& met : GetAllCollisions(cast, *state.body, *player.match->world)) {
            const KoruPhysics::PhysicsBody* body = met.collidingBody2();
            // Cushions and other fixed bodies don't count, nor does the cue ball, which is about
            // to be moved.
            if (body->isDynamic() && body != state.body && body != &cueBall.body()) return false;
        }
        return true;
    }

    void Consider(const BallPocketState& wanted) {
        const auto found = search.FindCueballPosition(wanted.ballPos, -wanted.ballToPocketDirection);
        const Vector3 cuePosition = Allowed(found.cuePosition);
        // Built afresh because the allowed place may differ from the one found, and with it the
        // angle of the shot. It is made from places alone, so the balls are filled in below,
        // before it is scored.
        BallPocketState state =
            TableStateCheck::CreateBallPocketState(config, *wanted.pocket, cuePosition, wanted.ballPos);
        if (!state.hittable) return; // from where the turn allows it
        state.ball = wanted.ball;
        state.body = wanted.body;
        state.cueBall = &cueBall;

        const float difficulty = player.ScoreForState2(state), gap = std::fabs(preference - difficulty);
        const bool isSameKind = best.state && best.state->ball->myType == state.ball->myType;
        // Against the same kind of ball the easier pot wins; against another kind, the one nearer
        // to the preference. With a preference of 0.5, a pot of 0.3 replaces one of 0.6 on the
        // same ball, and then 0.6 on another ball replaces that. Ties keep the earlier pot.
        if (isSameKind ? difficulty >= bestDifficulty : gap >= bestGap) return;
        best = {cuePosition, found.collisionPosition, state};
        bestDifficulty = difficulty;
        bestGap = gap;
    }

    PoolAIPlayer& player;
    PoolBall& cueBall;
    const TableConfig& config;
    CuePositionSearch search;
    float preference = 0;

    Output best;
    float bestGap = INFINITY, bestDifficulty = INFINITY;
};

} // namespace

Output BeginnerPlayerStrategy::PlaceCue(PoolAIPlayer& player, const PoolBalls& availableBalls) {
    Placement placement(player);
    Output output = placement.ForPot(availableBalls);
    // An empty list has to leave here, because front() needs at least one ball.
    if (output.state || availableBalls.empty()) return output;
    return placement.ForContact(*availableBalls.front());
}

// -- First shots

void PlaceCueBreakParams::CueBreakPositionNormalizedToGlobal(const TableConfig& config) {
    const Vector3 size = config.table->innerTableSize(), height = Axis::up * config.ballY();
    const Vector3 spot = Axis::right * (size.x / 2); // from the middle of the table
    const float ball = 2 * config.ballRadius();
    // Along the table, 0 is the head spot and 1 the middle. With a size.x of 2, a value of 0.5
    // gives x = -1 + 0.5 = -0.5. Sideways the unit is the table's size.z.
    cuePosition =
        height - spot + spot * cuePositionNormalized.x + Axis::forward * (size.z * cuePositionNormalized.y);
    // Counted in ball widths from the foot spot, not in parts of the table, so the same values
    // mean the same contact on any size. (-1, 0) lies one ball width towards the head.
    collisionPoint =
        height + spot + Vector3{collisionPointNormalized.x, 0, collisionPointNormalized.y} * ball;
}
