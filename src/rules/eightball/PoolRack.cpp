#include "rules/eightball/PoolRack.h"

#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "rules/framework/MatchBalls.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "table/Rack.h"

#include <algorithm>

namespace {

std::vector<Vector3> Layout(const PoolMatch& match) {
    const PoolGameParams& params = *match.starter->gameParams;
    const TableConfig& config = *match.starter->selectedTableConfig;
    switch (params.redsConfiguration) {
    case PoolGameParams::RedsConfiguration::Triangle:
        return Rack::GetRedPositions(*config.table, config.ballRadius(), config.ballY(), params.numBalls);
    case PoolGameParams::RedsConfiguration::Diamond:
        return Rack::GetRedPositionsDiamond(*config.table, config.ballRadius(), config.ballY(),
                                            params.numLines);
    case PoolGameParams::RedsConfiguration::Hexagon:
        return Rack::GetHexagonRackPosition(config);
    }
    return {};
}

// The fifth ball lies on the eight's spot.
std::vector<Vector3> Positions(const PoolMatch& match) {
    std::vector<Vector3> positions = Layout(match);
    if (positions.size() < 5) return positions;
    const Vector3 shift = positions[4] - MatchBalls::SpotOf(match, PoolBallType::EightBall);
    for (Vector3& position : positions)
        position -= shift;
    return positions;
}

std::vector<PoolBallType> Types(const PoolGameParams& params) {
    if (!params.useBallsState) return Rack::CreateBallIndices(params.rulesName, params.numBalls);
    std::vector<PoolBallType> types;
    for (const Ref<PoolBall>& ball : params.ballsState)
        types.push_back(ball->myType);
    return types;
}

} // namespace

void PoolRack::CreateBalls(PoolMatch& match) {
    const std::vector<Vector3> positions = Positions(match);
    const std::vector<PoolBallType> types = Types(*match.starter->gameParams);
    for (size_t i = 0; i < std::min(positions.size(), types.size()); i++)
        MatchBalls::Add(match, types[i], positions[i]);
    match.starter->selectedTableConfig->ApplyPhysicsDefinitionsToWorld(*match.world);
    MatchBalls::Settle(match, 0.001f);
}
