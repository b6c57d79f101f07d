/*
 * Builds a table from two pocket templates, hands it to the physics world and answers questions
 * about places on it. Pockets come first, since the cushions are drawn between the edges of
 * neighbouring pockets; the finished scene tree is then walked to make bodies. The later queries
 * read the same lists of pockets and cushions. Building again clears those lists, so pointers into
 * them end there.
 */
#include "table/BallTable.h"

#include "base/Vector3Ex.h"
#include "engine/data/Copy.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"
#include "table/world/KoruPBody.h"
#include "table/world/KoruPShape.h"
#include "table/world/KoruPWorld.h"

DESCRIBED(BallTable)

namespace {
constexpr const char* connectorName = "RailConnector";
}

// -- Building

void BallTable::CreateTable(KoruPWorld& world, PoolBall& ball, PocketPutManager& manager) {
    // This makes the pockets whose places and radii the manager is given next, and the objects the
    // world is filled from, so it must stay first.
    CreateTable(&ball);
    manager.Clear();
    FillPocketPutManager(ball, manager);
    FillPhysicsWorld(world);
    manager.Initialize();
}

void BallTable::CreateTable(PoolBall* ball) {
    Clear();
    rootTransform->transform.SetLocalScale({1, 1, 1});
    middlePocket->Owner().SetActive(false); // they stay as templates
    sidePocket->Owner().SetActive(false);
    CreatePockets(ball);
    CreateCushions();
    // Set only now, so that edges are measured and joined at scale 1 and the whole table is
    // stretched once.
    rootTransform->transform.SetLocalScale(scale);
}

void BallTable::Clear() {
    for (const Pocket& pocket : pockets)
        if (pocket.definition) pocket.definition->Owner().Destroy();
    for (const Ref<SceneObject>& line : connectorLines)
        if (line) line->Destroy();
    pockets.clear();
    connectorLines.clear();
}

void BallTable::CreatePockets(PoolBall* ball) {
    // The angles go round the table one way, 45 standing for -315, so neighbours in the list are
    // neighbours on the table. CreateCushions depends on this order.
    for (const float angle : {0.0f, -45.0f, -135.0f, -180.0f, -225.0f, 45.0f}) {
        const bool isMiddle = angle == 0 || std::fabs(angle) == 180;
        PocketDefinition& pocket = InstantiatePocket(isMiddle ? *middlePocket : *sidePocket);
        pocket.SetAngle(angle);
        // A ball drops when its centre passes the edge of the hole.
        if (ball) pocket.pocket->sphere->radius -= ball->radius();
        pocket.pocket->sphere->isTrigger = true;
        pocket.CreateBothEdges();
        pockets.push_back({isMiddle ? PocketType::Middle : PocketType::Side, angle, &pocket});
    }
}

PocketDefinition& BallTable::InstantiatePocket(PocketDefinition& pattern) {
    PocketDefinition& pocket = Copy(pattern, rootTransform.Get());
    pocket.GetTransform().SetLocalScale({1, 1, 1});
    // The template was hidden before it was copied, and the walk that makes bodies skips inactive
    // objects.
    pocket.Owner().SetActive(true);
    return pocket;
}

void BallTable::CreateCushions() {
    const auto end = [](const Ref<PocketEdgeDefinition>& edge) {
        return edge->connectorPoint->transform.Position();
    };
    if (isCarromTable) {
        // One corner mirrored across both axes gives the rectangle, which fits only with the
        // table's middle at the origin.
        const Vector3 k = end(pockets[1].definition->rightEdge);
        const Vector3 corners[] = {k, {-k.x, k.y, k.z}, {-k.x, k.y, -k.z}, {k.x, k.y, -k.z}};
        for (size_t i = 0; i < 4; i++)
            CreateConnectorLine(corners[i], corners[(i + 1) % 4]);
        return;
    }
    for (size_t i = 0; i < pockets.size(); i++)
        CreateConnectorLine(end(pockets[i].definition->rightEdge),
                            end(pockets[(i + 1) % pockets.size()].definition->leftEdge));
}

void BallTable::CreateConnectorLine(Vector3 p1, Vector3 p2) {
    if (!connectPocketsPrecisely) {
        // The smaller difference is evened out: ends with x and z of (-1, 0.50) and (1, 0.52) both
        // get z 0.51.
        if (std::fabs(p2.x - p1.x) < std::fabs(p2.z - p1.z))
            p1.x = p2.x = (p1.x + p2.x) / 2;
        else
            p1.z = p2.z = (p1.z + p2.z) / 2;
    }
    SceneObject& object = rootTransform->AddChild(connectorName);
    // The points are in world coordinates, so the object itself sits at the origin.
    object.transform.SetPosition({});
    KoruPhysics::LineShape& line = *object.Add<KoruPLineCollider>().line;
    line.point1 = p1;
    line.point2 = p2;
    line.usesNormal = useLineNormals;
    if (useLineNormals)
        line.normal = Vector3Ex::OnGroundOrthogonal(invertNormals ? p2 - p1 : p1 - p2).Normalized();
    connectorLines.push_back(&object);
}

void BallTable::FillPocketPutManager(PoolBall& ball, PocketPutManager& manager) const {
    for (const Pocket& pocket : pockets) {
        const KoruPSphereCollider& sphere = *pocket.definition->pocket;
        // CreatePockets took the ball's radius off the trigger sphere, and here it is added back
        // to get the hole: 0.06 less 0.03 is 0.03, then 0.06 again.
        manager.AddPocket({.centre = sphere.GetTransform().Position(),
                           .radius = ball.radius() + sphere.sphere->radius,
                           .collidersCount = 5,
                           .putOpeningDir = sphere.GetTransform().Forward()});
    }
}

void BallTable::FillPhysicsWorld(KoruPWorld& world) { InitializeWorldFromChildren(world, *rootTransform); }

// Goes down the tree from the top. A KoruPBody brings its own body and wins over a bare shape,
// which gets a static one; an inactive object is skipped with all below it.
void BallTable::InitializeWorldFromChildren(KoruPWorld& world, const SceneObject& object) {
    for (const auto& child : object.Children()) {
        if (!child->IsActiveSelf()) continue;
        auto* collider = child->Get<KoruPShape>();
        KoruPhysics::PhysicsBody* body = nullptr;
        if (auto* bodyComponent = child->Get<KoruPBody>()) {
            body = bodyComponent->GetBodyWithShape();
            if (body) {
                bodyComponent->TakePoseFromScene();
                world.world.AddPhysicsBody(body);
            }
        } else if (collider) {
            body = &world.AddStaticBody(collider->CreateShapeForEngine(), *child);
            *body->physicsDefinitions = *world.defaultBodyDefinitions;
            // GetPocketDefinition reads this back from the body, and falls back to the closest
            // pocket if it is null.
            if (body->tag == "Pocket") body->userData = child->Get<PocketDefinition>();
        }
        if (body && child->name == connectorName) body->tag = "TableCollidersRail";
        if (!dynamic_cast<KoruPCompositeLineCollider*>(collider)) InitializeWorldFromChildren(world, *child);
    }
}

// -- Where things are

Vector3 BallTable::tableSize() const { return Vector3Ex::Abs(sidePocket->pocket->GetTransform().Position()); }

Vector3 BallTable::innerTableSize() const {
    if (connectorLines.empty()) return tableSize();
    Vector3 size;
    for (const Ref<SceneObject>& object : connectorLines) {
        const auto* collider = object->Get<KoruPLineCollider>();
        for (const Vector3 end : {collider->line->point1, collider->line->point2}) {
            // The lines lie around the origin, so the largest x and z are already half of the
            // length and width.
            const Vector3 place = collider->TransformLinePoint(end);
            size = {MathEx::Max(size.x, place.x), 0, MathEx::Max(size.z, place.z)};
        }
    }
    return size;
}

// A ball that just touches the outline counts as outside. With half length 1.27 and radius 0.03, x
// 1.23 is in and 1.25 is out.
bool BallTable::IsBallPositionInTable(Vector3 position, float radius, Vector3 innerTableSize) {
    return std::fabs(position.x) + radius < std::fabs(innerTableSize.x) &&
           std::fabs(position.z) + radius < std::fabs(innerTableSize.z);
}

const BallTable::BallPosition* BallTable::BallPositionForBallType(PoolBallType type) const {
    for (const BallPosition& spot : ballPositions)
        if (spot.ballType == type) return &spot;
    return nullptr;
}

PocketDefinition* BallTable::GetClosestPocket(Vector3 position) const {
    PocketDefinition* closest = nullptr;
    float least = 0;
    for (const Pocket& pocket : pockets) {
        const Vector3 away = pocket.definition->GetTransform().Position() - position;
        const float distance = Vector3Ex::OnGround(away).SqrMagnitude();
        if (closest && distance >= least) continue;
        closest = pocket.definition.Get();
        least = distance;
    }
    return closest;
}

PocketDefinition* BallTable::GetPocketDefinition(const KoruPhysics::PhysicsBody* pocketBody) const {
    if (!pocketBody) return nullptr;
    auto* definition = pocketBody->GetUserData<PocketDefinition>();
    return definition ? definition : GetClosestPocket(pocketBody->currentTransform.position);
}

BallTable::PocketDefinitionWithDirection
BallTable::GetPocketDefinitionWithDirection(Vector3 position, Vector3 direction, float ballRadius) const {
    PocketDefinitionWithDirection best;
    const Vector3 way = Vector3Ex::OnGround(direction).Normalized();
    for (const Pocket& pocket : pockets) {
        const Vector3 opening = pocket.definition->GetOpeningPosFromPosition(position, ballRadius);
        const Vector3 toOpening = Vector3Ex::OnGround(opening - position), aim = toOpening.Normalized();
        const float dot = Dot(way, aim);
        // Written as a negation so that NaN is skipped too, along with pockets behind the ball or
        // square to its way. If none is left, the result has no pocket.
        if (!(dot > 0) || (best.pocket && dot <= best.dot)) continue;
        const Vector3 aside = Cross(aim, Vector3Ex::up);
        // Distance times tangent: an opening 2 away, with 0.8 of the way along the aim and 0.6
        // across it, is missed by 2 * 0.6 / 0.8 = 1.5.
        const float offset = toOpening.Magnitude() * Dot(way, aside) / dot;
        best = {&pocket, dot, offset, opening + aside * offset, opening};
    }
    return best;
}

FloatRange BallTable::FindMinMaxIntersectionAlongTheLine(Vector3 direction, Vector3 position) const {
    const Vector3 way = Vector3Ex::OnGround(direction).Normalized();
    FloatRange range;
    for (const Pocket& pocket : pockets) {
        const Vector3 place = pocket.definition->pocket->GetTransform().Position();
        const float along = Dot(way, Vector3Ex::OnGround(place - position));
        // Starting from the first pocket keeps the range's default value out of it. From x 0.5
        // along +x, pockets at -1.2 and 1.2 give -1.7 to 0.7.
        if (&pocket == &pockets.front()) range = {along, along};
        range.Encapsulate(along);
    }
    return range;
}

float BallTable::DistanceFromPocket(Vector3 pocketPos, const CollisionPoint& point) {
    // The larger of the two axis distances, not the straight one: 0.3 and 0.4 give 0.4, not 0.5.
    return MathEx::Max(std::fabs(pocketPos.x - point.position.x), std::fabs(pocketPos.z - point.position.z));
}
