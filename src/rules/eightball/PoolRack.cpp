/*
 * Turns the match's parameters into balls lying in a rack. A layout gives the places, a second
 * list gives the types, and Lay pairs them by index and adds the balls to the match. Most layouts
 * are first shifted so that the fifth ball lies on the eight's spot. Settle comes last, since it
 * pushes and steps the balls that were laid.
 */
#include "rules/eightball/PoolRack.h"

#include "play/GameRecord.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "rules/framework/MatchBalls.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "table/Rack.h"

#include <algorithm>

namespace {

std::vector<Vector3> Layout(const PoolMatch& match, PoolGameParams::RedsConfiguration shape) {
    const PoolGameParams& params = *match.starter->gameParams;
    const TableConfig& config = *match.starter->selectedTableConfig;
    switch (shape) {
    case PoolGameParams::RedsConfiguration::Triangle:
        return Rack::GetRedPositions(*config.table, config.ballRadius(), config.ballY(), params.numBalls);
    case PoolGameParams::RedsConfiguration::Diamond:
        return Rack::GetRedPositionsDiamond(*config.table, config.ballRadius(), config.ballY(),
                                            params.numLines);
    case PoolGameParams::RedsConfiguration::Hexagon:
        return Rack::GetHexagonRackPosition(config);
    }
    // A shape that is not listed gives no places, and Lay then adds no balls.
    return {};
}

// The fifth ball lies on the eight's spot.
std::vector<Vector3> OnEightSpot(const PoolMatch& match, std::vector<Vector3> positions) {
    // With fewer than five places there is no fifth to line up, so they stay where the layout put
    // them.
    if (positions.size() < 5) return positions;
    // Row after row, index 4 is the middle of a triangle's third row, after 1 + 2 balls and one
    // neighbour. If it lies at x = 1.0 and the spot at x = 0.9, the shift is 0.1 and each place
    // moves back by that, so the rack keeps its shape.
    const Vector3 shift = positions[4] - MatchBalls::SpotOf(match, PoolBallType::EightBall);
    for (Vector3& position : positions)
        position -= shift;
    return positions;
}

std::vector<PoolBallType> Types(const PoolGameParams& params) {
    // A given state supplies just the types, in its own order; the places still come from the
    // layout.
    if (!params.useBallsState) return Rack::CreateBallIndices(params.rulesName, params.numBalls);
    std::vector<PoolBallType> types;
    for (const Ref<PoolBall>& ball : params.ballsState)
        types.push_back(ball->myType);
    return types;
}

void Lay(PoolMatch& match, const std::vector<PoolBallType>& types, const std::vector<Vector3>& positions) {
    const Quaternion upwards =
        Quaternion::AngleAxis(-45, Axis::forward); // numbers read from the cue and from above
    // The shorter list decides: fifteen places and nine types make nine balls, on the first nine
    // places.
    for (size_t i = 0; i < std::min(positions.size(), types.size()); i++)
        MatchBalls::Add(match, types[i], positions[i]).body().currentTransform.rotation = upwards;
    match.starter->selectedTableConfig->ApplyPhysicsDefinitionsToWorld(*match.world);
}

} // namespace

std::vector<Vector3> PoolRack::Triangle(const PoolMatch& match) {
    // Gives places without laying a ball, and counts fifteen whatever the parameters say.
    const TableConfig& config = *match.starter->selectedTableConfig;
    return OnEightSpot(match, Rack::GetRedPositions(*config.table, config.ballRadius(), config.ballY(), 15));
}

void PoolRack::CreateBalls(PoolMatch& match) {
    const PoolGameParams& params = *match.starter->gameParams;
    // The cue ball is not laid here; EightBallGameType::LayBalls places it before this call.
    Lay(match, Types(params), OnEightSpot(match, Layout(match, params.redsConfiguration)));
    MatchBalls::Settle(match, 0.001f);
}

void PoolRack::CreateBalls8BallPool(PoolMatch& match) {
    const PoolGameParams& params = *match.starter->gameParams;
    // Shape and number come from the game's record here, not from redsConfiguration and numBalls
    // as in CreateBalls.
    const GameRecord& game = GameRecord::Of(params);
    std::vector<Vector3> positions = Layout(match, game.rack);
    if (!params.putTopBallOn8Spot) positions = OnEightSpot(match, std::move(positions));
    Lay(match, Rack::CreateBallIndices(params.rulesName, game.balls), positions);
    MatchBalls::PlaceCueBall(match, MatchBalls::SpotOf(match, PoolBallType::BrownBall));
    MatchBalls::Settle(match, params.rackVelocityMult);
}
