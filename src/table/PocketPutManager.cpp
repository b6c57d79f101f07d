#include "table/PocketPutManager.h"

#include "base/Vector3Ex.h"
#include "table/PoolBall.h"
#include "table/world/KoruPBody.h"
#include "table/world/KoruPShape.h"
#include "table/world/KoruPWorld.h"

#include <algorithm>
#include <numbers>

using Vector3Ex::HorizontalDistance;
using Vector3Ex::OnGround;

DESCRIBED(PocketPutManager)

// -- The cup

void PocketColliderGenerator::GenerateColliders(const Config& newConfig, SceneObject& parent) {
    config = newConfig;
    const auto count = static_cast<size_t>(config.collidersCount);
    while (colliders.size() < count)
        colliders.push_back(&parent.AddChild("KoruPLineCollider").Add<KoruPLineCollider>());
    for (size_t i = 0; i < colliders.size(); i++) {
        KoruPLineCollider& wall = *colliders[i];
        wall.Owner().SetActive(i < count);
        if (i >= count) continue;
        const float angle = 360 / static_cast<float>(count) * static_cast<float>(i);
        const Vector3 out = Quaternion::AngleAxis(angle, Axis::up) * config.putOpeningDir.Normalized();
        const Vector3 along = Cross(out, Vector3Ex::up);
        wall.GetTransform().SetPose(config.centre + out * config.radius, {});
        wall.line = std::make_shared<KoruPhysics::LineShape>(along * 0.5f, along * -0.5f);
    }
}

void PocketColliderGenerator::Open(float openingFraction) {
    constexpr float degrees = 180 / std::numbers::pi_v<float>;
    const Vector3 out = OnGround(config.putOpeningDir).Normalized(), centre = OnGround(config.centre);
    const float halfAngle = std::asin(openingFraction) * degrees;
    const Vector3 edge = centre + Quaternion::AngleAxis(halfAngle, Axis::up) * (out * config.radius);
    const Vector3 ahead = centre + out * (2 * config.radius);
    const float limit = Distance(ahead, edge);
    for (const Ref<KoruPLineCollider>& wall : colliders) {
        if (HorizontalDistance(wall->GetTransform().Position(), ahead) >= limit) continue;
        wall->line->isActive = false;
        wall->Owner().SetActive(false);
    }
}

void PocketColliderGenerator::Close() {
    for (const Ref<KoruPLineCollider>& wall : colliders) {
        wall->line->isActive = true;
        wall->Owner().SetActive(true);
    }
}

// -- The cups of a table

void PocketPutManager::Clear() {
    pocketWorld->world.ClearAllBodies();
    for (SceneObject* wall : pocketWorld->Owner().ChildrenNow())
        wall->Destroy();
    cups.clear();
}

void PocketPutManager::AddPocket(const ColliderConfigInfo& config) {
    cups.push_back(std::make_unique<PocketColliderGenerator>());
    cups.back()->GenerateColliders(config, pocketWorld->Owner());
}

void PocketPutManager::Initialize() { pocketWorld->InitializeWorldFromChildren(); }

PocketColliderGenerator* PocketPutManager::GetPocketBodyIsFallingInto(const FallingBall& fallingBall) const {
    PocketColliderGenerator* nearest = nullptr;
    float least = 99999;
    for (const auto& cup : cups) {
        const float distance =
            HorizontalDistance(cup->myConfig().centre, fallingBall.body->currentTransform.position);
        if (distance >= least) continue;
        least = distance;
        nearest = cup.get();
    }
    return nearest;
}

// -- Falling

void PocketPutManager::AddBody(const FallingBall& fallingBall) {
    FallingBall ball = fallingBall;
    Transform& object = ball.bodyObject->transform;
    const float height = object.Position().y;
    ball.initHeight = {0, height, 0};
    ball.isRollingTowardsCentre = false;

    if (PocketColliderGenerator* cup = GetPocketBodyIsFallingInto(ball)) {
        const Vector3 centre = OnGround(cup->myConfig().centre);
        const Vector3 fromCentre = OnGround(ball.body->currentTransform.position) - centre;
        const float room = cup->myConfig().radius - ball.body->shape->GetDistanceToSurface();
        if (fromCentre.Magnitude() > room) {
            const Vector3 inside = OnGround(centre + fromCentre.Normalized() * room, height);
            ball.slide = OnGround(ball.body->currentTransform.position - inside);
            ball.body->currentTransform.position = inside;
            object.SetPosition(inside);
        }
        for (int i = FallingBondiesCount(); i-- > 0;) {
            if (i >= FallingBondiesCount()) continue; // whoever was told has taken out more
            if (GetPocketBodyIsFallingInto(fallingBodies[static_cast<size_t>(i)]) != cup) continue;
            RemoveFallingBody(i);
            cup->Close();
        }
    }
    fallingBodies.push_back(std::move(ball));
}

void PocketPutManager::DoUpdate(float deltaTime) {
    std::erase_if(fallingBodies, [this](const FallingBall& ball) {
        if (!ball.bodyObject) pocketWorld->world.RemovePhysicsBody(ball.body); // it went with its object
        return !ball.bodyObject;
    });
    constexpr float slideSpeed = 0.25f; // metres a second
    for (FallingBall& ball : fallingBodies)
        ball.slide =
            ball.slide.Normalized() * MathEx::Max(0.0f, ball.slide.Magnitude() - slideSpeed * deltaTime);
    for (int i = FallingBondiesCount(); i-- > 0;) {
        if (i >= FallingBondiesCount()) continue;
        FallingBall& ball = fallingBodies[static_cast<size_t>(i)];
        Transform& object = ball.bodyObject->transform;
        const Vector3 place = object.Position();
        if (place.y > heightAtExit) {
            const float speed = MathEx::Max(fallingSpeed, fallingSpeed * currentSpeedFallingInfluence *
                                                              ball.body->myMotion.velocity.Magnitude());
            object.SetPosition(OnGround(place, MathEx::Max(place.y - speed * deltaTime, heightAtExit)));
            return; // one at a time
        }
        RollOut(i);
    }
}

void PocketPutManager::OnLateFrame(float) {
    for (const FallingBall& ball : fallingBodies) {
        auto* follower = ball.bodyObject ? ball.bodyObject->Get<KoruPBody>() : nullptr;
        if (!follower || Vector3Ex::IsZero(ball.slide)) continue;
        follower->SyncSceneTransform();
        follower->skipUpdateForAFrame = true;
        Transform& object = ball.bodyObject->transform;
        object.SetPosition(OnGround(PlaceShown(*ball.body), object.Position().y));
    }
}

Vector3 PocketPutManager::PlaceShown(const KoruPhysics::PhysicsBody& body) const {
    const auto ball = std::ranges::find(fallingBodies, &body, &FallingBall::body);
    return body.currentTransform.position + (ball == fallingBodies.end() ? Vector3() : ball->slide);
}

void PocketPutManager::RollOut(int index) {
    FallingBall& ball = fallingBodies[static_cast<size_t>(index)];
    PocketColliderGenerator* cup = GetPocketBodyIsFallingInto(ball);
    if (!cup) return RemoveFallingBody(index);
    const PocketColliderGenerator::Config& config = cup->myConfig();
    ball.body->myMotion.velocity = OnGround(config.putOpeningDir).Normalized() * movingToTableCentreSpeed;
    if (!ball.isRollingTowardsCentre) {
        cup->Open(centreFacingRemovedPocketDiameterFraction);
        ball.isRollingTowardsCentre = true;
    }
    const float away = HorizontalDistance(config.centre, ball.body->currentTransform.position);
    if (away <= 2 * (config.radius + ball.body->shape->GetDistanceToSurface())) return;
    RemoveFallingBody(index);
    cup->Close();
}

PocketPutManager::FallingBall PocketPutManager::TakeOut(int index) {
    FallingBall ball = std::move(fallingBodies[static_cast<size_t>(index)]);
    fallingBodies.erase(fallingBodies.begin() + index);
    pocketWorld->world.RemovePhysicsBody(ball.body);
    ball.body->Stop();
    if (ball.bodyObject) ball.bodyObject->transform.SetPosition(ball.initHeight);
    return ball;
}

void PocketPutManager::RemoveFallingBody(int index) {
    if (index >= FallingBondiesCount()) return;
    const FallingBall ball = TakeOut(index);
    if (ball.onDone) ball.onDone();
}

void PocketPutManager::RemoveFallingBody(const KoruPhysics::PhysicsBody& body) {
    for (int i = FallingBondiesCount(); i-- > 0;)
        if (fallingBodies[static_cast<size_t>(i)].body == &body) TakeOut(i);
}

void PocketPutManager::RemoveAllBodies() {
    for (int left = FallingBondiesCount(); left > 0; left--)
        if (FallingBondiesCount() > 0) RemoveFallingBody(FallingBondiesCount() - 1);
    const auto& bodies = pocketWorld->world.physicsBodies();
    for (int i = bodies.Count(); i-- > 0;)
        if (bodies[i]->isDynamic() && bodies[i]->tag == "PoolBall")
            pocketWorld->world.RemovePhysicsBody(bodies[i]);
    fallingBodies.clear();
}

bool PocketPutManager::ContainsBody(const KoruPhysics::PhysicsBody& body) const {
    return std::ranges::find(fallingBodies, &body, &FallingBall::body) != fallingBodies.end();
}

bool PocketPutManager::ContainsBall(const PoolBall* ball) const { return ball && ContainsBody(ball->body()); }
