#include "strike/TrialTable.h"

#include "TableHash.h"
#include "base/ExactMaths.h"

using namespace KoruPhysics;

namespace {

Vector3 OnCloth(Vector2 p) { return {p.x, 0, p.y}; }

size_t IndexOf(const std::vector<std::unique_ptr<PhysicsBody>>& bodies, const PhysicsBody* body) {
    size_t i = 0;
    while (i < bodies.size() && bodies[i].get() != body)
        i++;
    return i;
}

} // namespace

TrialSetup TrialSetup::PoolTable() {
    constexpr float length = 1.27f, width = 0.635f;    // half, from nose to nose
    constexpr float corner = 0.0834f, middle = 0.065f; // where a cushion ends, from the corner and the middle
    constexpr Vector2 cornerJaw{0.047f, 0.037f}, middleJaw{0.012f, 0.049f}; // from there into the pocket
    TrialSetup table;
    for (const float z : {-1.0f, 1.0f}) {
        for (const float x : {-1.0f, 1.0f})
            table.cushions.push_back({{{x * (middle - middleJaw.x), z * (width + middleJaw.y)},
                                       {x * middle, z * width},
                                       {x * (length - corner), z * width},
                                       {x * (length - corner + cornerJaw.x), z * (width + cornerJaw.y)}}});
        table.cushions.push_back({{{z * (length + cornerJaw.y), -(width - corner + cornerJaw.x)},
                                   {z * length, -(width - corner)},
                                   {z * length, width - corner},
                                   {z * (length + cornerJaw.y), width - corner + cornerJaw.x}}});
        for (const float x : {-1.0f, 0.0f, 1.0f})
            table.pockets.push_back(
                {{x * (length + 0.015f), z * (width + (x == 0 ? 0.05f : 0.015f))}, x == 0 ? 0.05f : 0.055f});
    }
    table.settings.maxCollisionSubsteps = 60;
    table.settings.resolverVersion = 1;
    table.settings.useForceResolution = true;
    table.settings.useImprovedMultiBodyResolution = true;
    table.settings.breakStiffnessPower = 1.5f;
    table.settings.totalStepsInForceResolution = 35;
    return table;
}

void TrialSetup::Rack(float gap) {
    balls.push_back({"0", {-0.635f, 0}, {}});
    const float across = 2 * ballRadius + gap, along = across * std::sqrt(0.75f);
    for (int row = 0, number = 1; row < 5; row++)
        for (int i = 0; i <= row; i++, number++)
            balls.push_back({std::to_string(number),
                             {0.635f + static_cast<float>(row) * along,
                              (static_cast<float>(i) - static_cast<float>(row) * 0.5f) * across},
                             {}});
}

TrialTable::TrialTable(const TrialSetup& setup) {
    static_cast<PhysicsWorldSettings&>(world) = setup.settings;
    world.worldConstants = std::make_shared<PhysicsConstants>(*setup.settings.worldConstants);
    PhysicsBodyDefinition& cloth = world.worldConstants->floorPhysicsDefinitions;
    cloth.dynamicFrictionCoefficient = setup.clothSliding;
    cloth.rollingFrictionCoefficient = setup.clothRolling;

    railMaterial = std::make_shared<PhysicsBodyDefinition>();
    railMaterial->restitutionCoefficient = setup.railBounciness;
    railMaterial->dynamicFrictionCoefficient = setup.railFriction;
    railMaterial->coefficientOfRestitutionPriority = railMaterial->dynamicFrictionPriority = 1;
    railMaterial->useHeightOffsetInCollision = true;
    railMaterial->heightOffsetRadiusFactor = setup.railHeight;
    for (const TrialSetup::Cushion& cushion : setup.cushions) {
        auto chain = std::make_shared<CompositeLineShape>();
        for (size_t i = 1; i < cushion.points.size(); i++)
            chain->lines.emplace_back(OnCloth(cushion.points[i - 1]), OnCloth(cushion.points[i]));
        AddStatic(chain, "TableCollidersRail", {});
    }
    firstPocket = cushionsAndPockets.size();
    for (const TrialSetup::Pocket& pocket : setup.pockets)
        AddStatic(std::make_shared<SphereShape>(pocket.radius - setup.ballRadius), "Pocket", pocket.position);

    auto ballMaterial = std::make_shared<PhysicsBodyDefinition>();
    ballMaterial->restitutionCoefficient = setup.ballBounciness;
    ballMaterial->dynamicFrictionCoefficient = setup.ballFriction;
    ballMaterial->rotationAroundYAxisDragDeceleration = setup.sideSpinDrag;
    ballMaterial->applyThrow = setup.ballsThrow;
    auto ballShape = std::make_shared<SphereShape>(setup.ballRadius);
    ballShape->mass = setup.ballMass;
    for (const TrialBall& ball : setup.balls) {
        auto& body = *balls.emplace_back(std::make_unique<PhysicsBody>());
        body.type = PhysicsBodyType::DynamicBody;
        body.tag = "PoolBall";
        body.shape = ballShape;
        body.physicsDefinitions = ballMaterial;
        body.currentTransform.position = OnCloth(ball.position);
        body.ApplyForce(ball.motion);
        world.AddPhysicsBody(&body);
        names.push_back(ball.name);
    }
    pocketOf.assign(balls.size(), -1);
    world.onCollision.Add<&TrialTable::OnCollision>(*this);
}

void TrialTable::AddStatic(std::shared_ptr<Shape> shape, const char* tag, Vector2 position) {
    auto& body = *cushionsAndPockets.emplace_back(std::make_unique<PhysicsBody>());
    body.tag = tag;
    body.shape = std::move(shape);
    body.physicsDefinitions = railMaterial;
    body.currentTransform.position = OnCloth(position);
    world.AddPhysicsBody(&body);
}

void TrialTable::OnCollision(Collision& collision) {
    if (!collision.ContainsTag("Pocket")) return;
    collision.isCanceled = true;
    PhysicsBody* ball = collision.CollidingBodyForTag("PoolBall").body;
    const size_t pocket = IndexOf(cushionsAndPockets, collision.OtherBody(ball));
    pocketOf[IndexOf(balls, ball)] = static_cast<int>(pocket - firstPocket);
    ball->Stop();
    world.RemovePhysicsBody(ball);
}

std::string TrialTable::NameOf(const PhysicsBody* body) const {
    if (const size_t ball = IndexOf(balls, body); ball < balls.size()) return names[ball];
    const size_t index = IndexOf(cushionsAndPockets, body);
    return index < firstPocket ? "cushion " + std::to_string(index)
                               : "pocket " + std::to_string(index - firstPocket);
}

bool TrialTable::isMoving() const {
    for (const PhysicsBody* body : world.physicsBodies())
        if (body->isDynamic() && body->myMotion.isMoving()) return true;
    return false;
}

float TrialTable::PlayToRest(float subStep, float limit) {
    constexpr float window = 0.5f; // as the game steps a strike
    int subSteps = 0;
    for (float time = 0; time < limit && isMoving(); time += window)
        for (auto step = world.EnumStep(window, subStep, time); step.Step();)
            subSteps += isMoving();
    return static_cast<float>(subSteps) * subStep;
}

uint64_t TrialTable::Hash() const {
    TableHash hash;
    for (size_t i = 0; i < balls.size(); i++) {
        const Transform& pose = balls[i]->currentTransform;
        const MotionParams& motion = balls[i]->myMotion;
        hash.AddBits(pose.position.x, pose.position.z, pose.rotation.x, pose.rotation.y, pose.rotation.z,
                     pose.rotation.w, motion.velocity.x, motion.velocity.z);
        hash.Add(static_cast<uint32_t>(pocketOf[i]));
    }
    return hash.value;
}
