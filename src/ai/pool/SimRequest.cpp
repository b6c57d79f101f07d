#include "ai/pool/SimRequest.h"

#include "ai/pool/SearchUtilities.h"
#include "base/Vector3Ex.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "table/TableConfig.h"

using Vector3Ex::OnGround;

void SimRequest::Add(Vector3 direction, float power, Vector3 spin, const BestPoolBallResult& ballResult) {
    symParams.push_back({SearchUtilities::AngleFromDirection(direction), spin, power, ballResult});
}

void SimRequest::AddPowerRange(float angle, int powerCount, Vector3 spin,
                               const BestPoolBallResult& ballResult) {
    for (int i = 1; i <= powerCount; i++)
        symParams.push_back(
            {angle, spin, static_cast<float>(i) / static_cast<float>(powerCount), ballResult});
}

void SimRequest::AddPowerRange(Vector3 direction, int powerCount, Vector3 spin,
                               const BestPoolBallResult& ballResult) {
    AddPowerRange(SearchUtilities::AngleFromDirection(direction), powerCount, spin, ballResult);
}

Vector3 SimRequest::GetMissDirectionInBalls(const BallPocketState& state, TableConfig& tableConfig,
                                            float distanceFromThePocketLipInBalls) {
    const float diameter = 2 * state.ball->radius();
    const Vector3 ball = OnGround(state.ballPos), inner = tableConfig.table->innerTableSize();
    const PocketDefinition& pocket = *state.pocket->definition;
    const Vector3 opening = pocket.GetOpeningPosFromPosition(ball, diameter / 2);
    const FloatRange jaws =
        tableConfig.GetDefinitionForPocket(pocket).FindOpening(std::fabs(state.dotBallToPocketFwd));

    const float jaw = Chance::Search().Range(0.0f, 100.0f) > 50 ? jaws.min : jaws.max;
    const float aside = jaw + distanceFromThePocketLipInBalls * diameter * MathEx::SignZeroPositive(jaw);
    Vector3 target = opening + Cross((opening - ball).Normalized(), Vector3Ex::up).Normalized() * aside;
    target = {Clamp(target.x, -inner.x, inner.x), 0, Clamp(target.z, -inner.z, inner.z)};
    const Vector3 contact = ball - (target - ball).Normalized() * diameter;
    return (contact - OnGround(state.cuePos)).Normalized();
}
