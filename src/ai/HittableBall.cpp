#include "ai/HittableBall.h"

#include "ai/pool/SearchUtilities.h"
#include "base/Vector3Ex.h"
#include "table/BallCast.h"
#include "table/PoolBall.h"

std::vector<HittableBall> FindHittableBalls(const PoolBalls& balls, const std::vector<float>& offsets,
                                            const PoolBall& cueBall, Vector3 cuePosition,
                                            KoruPhysics::PhysicsWorld& world) {
    std::vector<HittableBall> found;
    const Vector3 from = Vector3Ex::OnGround(cuePosition);
    const float radius = cueBall.radius();
    for (const Ref<PoolBall>& ball : balls) {
        const Vector3 way = Vector3Ex::OnGround(ball->body().currentTransform.position) - from;
        const Vector3 side = Cross(way.Normalized(), Vector3Ex::up);
        for (const float offset : offsets) {
            const Vector3 direction = (way + side * (radius * offset)).Normalized();
            const BallCast cast{{from, direction}, radius, way.Magnitude() + 4 * radius};
            const KoruPhysics::Collision* met = GetFirstCollision(cast, cueBall.body(), world);
            if (met && met->ContainsBody(&ball->body()))
                found.push_back(
                    {ball, direction, SearchUtilities::AngleFromDirection(direction), offset, *met});
        }
    }
    return found;
}
