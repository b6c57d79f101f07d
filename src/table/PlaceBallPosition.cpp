#include "table/PlaceBallPosition.h"

#include "base/Vector3Ex.h"
#include "table/BallCast.h"
#include "table/PoolBall.h"

#include <algorithm>

bool IsPositionTouchingABall(Vector3 position, float radius, const PoolBalls& balls, const PoolBall* ball,
                             const KoruPhysics::PhysicsBody* body) {
    return std::ranges::any_of(balls, [&](const Ref<PoolBall>& other) {
        if (!other->inGame || other == ball || &other->body() == body) return false;
        const Vector3 away = Vector3Ex::OnGround(other->body().currentTransform.position - position);
        return away.SqrMagnitude() < 4 * radius * radius;
    });
}

Vector3 PlaceBallPosition(Vector3 desired, PoolBall& ball, KoruPhysics::PhysicsWorld& world,
                          const PoolBalls& balls, int divisionsCount) {
    const float radius = ball.radius();
    if (!IsPositionTouchingABall(desired, radius, balls, &ball)) return desired;
    constexpr int rings = 6;
    for (int i = 0; i < rings; i++)
        for (int j = 0; j < divisionsCount; j++) {
            const float way = radius * (static_cast<float>(i) + 2.5f);
            const float angle = static_cast<float>(j) * 360 / static_cast<float>(divisionsCount);
            const Vector3 offset = Quaternion::AngleAxis(angle, Axis::up) * Axis::right * way;
            const KoruPhysics::Collision* first =
                GetFirstCollision({{desired + offset, -offset}, radius, way}, ball.body(), world);
            if (!first || first->timeOfImpact == 0) continue;
            const Vector3 place = first->collidingBody1PositionAtCollision();
            if (!IsPositionTouchingABall(place, radius, balls, &ball)) return place;
        }
    return desired;
}
