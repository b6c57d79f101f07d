/*
 * Checks the table's geometry and the physics bodies built from it: pockets, cushion lines,
 * collision points, aiming at pockets, free places for balls and bounciness. Each test builds a
 * TestTable, whose world already holds the table's bodies, and then reads those bodies or asks the
 * table for an answer. The playing height is 7.9, and the sizes reach from the centre to the edge,
 * so they are half of the whole.
 */
#include "table/TestTable.h"

#include "base/Vector3Ex.h"
#include "table/model/TablePlan.h"

#include <gmock/gmock.h>
#include <map>

// What comparing floats to a tenth of a millimetre means.
MATCHER_P3(IsAt, x, y, z, "") { return Distance(arg, Vector3(x, y, z)) < 1e-4f; }

namespace {

using KoruPhysics::CompositeLineShape;
using KoruPhysics::LineShape;
using KoruPhysics::PhysicsBody;
using testing::ElementsAre;
using Type = BallTable::PocketType;
using Vector3Ex::OnGround;

TEST(BallTable, BuildsSixPocketsOutOfTwo) {
    TestTable test;
    BallTable& table = test.table();
    const float y = 7.9f;
    table.sidePocket->GetTransform().SetPosition({0.9f, y, 0.5f});
    table.sidePocket->pocket->sphere->radius = 0.06f;
    PoolBall& ball = *test.config().ballPrefab;
    ball.Get<KoruPSphereCollider>()->sphere->radius = 0.028f;
    // The world already holds the bodies of the table that TestTable has built; the counts at the
    // end are to cover the new ones alone.
    test.world.world.ClearAllBodies();
    table.CreateTable(test.world, ball, *test.starter.pocketManager);

    std::vector<Type> types;
    for (const BallTable::Pocket& pocket : table.pockets)
        types.push_back(pocket.type);
    EXPECT_THAT(types,
                ElementsAre(Type::Middle, Type::Side, Type::Side, Type::Middle, Type::Side, Type::Side));
    // The given side pocket stands at z = 0.5. This is its mirror image at z = -0.5, turned
    // diagonally inwards.
    const PocketDefinition& corner = *table.pockets[1].definition;
    EXPECT_THAT(corner.GetTransform().Position(), IsAt(0.9f, y, -0.5f));
    EXPECT_THAT(corner.GetTransform().Forward(), IsAt(-0.70711f, 0.0f, 0.70711f));
    // The pocket's sphere is smaller by the ball's radius: 0.06 - 0.028 = 0.032. The manager's
    // collider keeps the full 0.06.
    EXPECT_NEAR(corner.pocket->sphere->radius, 0.032f, 1e-6f);
    EXPECT_NEAR(test.starter.pocketManager->pocketColliders()[1]->myConfig().radius, 0.06f, 1e-6f);

    int rails = 0, pockets = 0;
    for (const PhysicsBody* body : test.world.world.physicsBodies()) {
        rails += body->tag == "TableCollidersRail";
        pockets += body->tag == "Pocket" && body->GetUserData<PocketDefinition>();
    }
    EXPECT_EQ(rails, 6);
    EXPECT_EQ(pockets, 6);
}

// Balls must bounce where players see the cushions.
TEST(BallTable, CushionsStandWhereTheyAreDrawn) {
    for (const TestTable::Kind kind : {TestTable::Pool, TestTable::Snooker}) {
        TestTable test(kind);
        std::vector<LineShape> lines;
        const auto add = [&](const PhysicsBody& body, const LineShape& line) {
            // The ends of a line are relative to its body and have to go through the body's
            // transform before they can be compared with the plan.
            lines.emplace_back(body.currentTransform.TransformLocalToWorld(line.point1),
                               body.currentTransform.TransformLocalToWorld(line.point2));
        };
        for (const PhysicsBody* body : test.world.world.physicsBodies()) {
            if (auto* line = body->GetShape<LineShape>()) add(*body, *line);
            if (auto* jaw = body->GetShape<CompositeLineShape>())
                for (const LineShape& line : jaw->lines)
                    add(*body, line);
        }
        const auto away = [&](Vector2 place) {
            float nearest = 9;
            for (const LineShape& line : lines)
                nearest = std::min(nearest, Vector3Ex::PointToLineDistance({place.x, 0, place.y},
                                                                           OnGround(line.point1),
                                                                           OnGround(line.point2)));
            return nearest;
        };
        const TablePlan plan(kind == TestTable::Pool ? TableShape::Pool() : TableShape::Snooker());
        size_t pieces = 0;
        for (const TablePlan::Cushion& cushion : plan.cushions) {
            // A nose of n points has n - 1 segments. Their sum must equal the number of lines, so
            // a line that is drawn nowhere fails the test too.
            pieces += cushion.nose.size() - 1;
            for (size_t i = 1; i < cushion.nose.size(); i++)
                EXPECT_LT(away((cushion.nose[i - 1].place + cushion.nose[i].place) / 2), 1e-4f);
        }
        EXPECT_EQ(lines.size(), pieces);
        for (size_t i = 0; i < 6; i++) {
            const PocketDefinition& pocket =
                *test.table().GetClosestPocket({plan.holes[i].centre.x, 0, plan.holes[i].centre.y});
            EXPECT_LT(Vector3Ex::HorizontalDistance(pocket.GetTransform().Position(),
                                                    {plan.holes[i].centre.x, 0, plan.holes[i].centre.y}),
                      1e-4f);
        }
    }
}

TEST(BallTable, KnowsWhereThingsAre) {
    TestTable test;
    BallTable& table = test.table();
    const Vector3 size = table.tableSize(), inner = table.innerTableSize();
    const float r = test.config().ballRadius();
    EXPECT_THAT(inner, IsAt(1.27f, 0.0f, 0.635f));
    EXPECT_FALSE(
        BallTable::IsBallPositionInTable({inner.x - r, 0, 0}, r, inner)); // touching counts as outside
    EXPECT_TRUE(BallTable::IsBallPositionInTable({0, 0, r - inner.z + 0.001f}, r, inner));

    // A straight way into a cushion, and into a rounded corner.
    const BallTable::CollisionPoint side = table.FindCollisionPointWithTable({0, 7.9f, 0}, {1, 0, 0}, 0, 0);
    EXPECT_THAT(side.position, IsAt(size.x, 7.9f, 0.0f));
    EXPECT_THAT(side.normal, IsAt(-1.0f, 0.0f, 0.0f));
    // As far from the end cushion as from the long one, so that the diagonal leads straight into
    // the corner.
    const Vector3 start{size.x - size.z, 0, 0};
    const BallTable::CollisionPoint corner = table.FindCollisionPointWithTable(start, {1, 0, 1}, 0, 0.5f);
    // The corner's arc has half of size.z as its radius, and its centre lies half of size.z from
    // the start on both axes. The diagonal meets it at 0.5 + 0.5 * 0.70711 = 0.85355 of size.z on
    // each axis.
    const float onArc = size.z * (0.5f + 0.5f * 0.70711f);
    EXPECT_THAT(corner.position, IsAt(start.x + onArc, 0.0f, onArc));
    EXPECT_THAT(corner.normal, IsAt(-0.70711f, 0.0f, -0.70711f));
    // Height plays no part here: the second point lies at 5, yet the result keeps the 1 of the
    // first.
    const BallTable::CollisionPoint stand =
        table.FindInnerCollisionPointWithPlayer({0, 1, 0}, {0, 5, -2}, 0.1f);
    EXPECT_THAT(stand.position, IsAt(0.0f, 1.0f, -inner.z));
    EXPECT_THAT(stand.normal, IsAt(0.0f, 0.0f, 1.0f));
    // Without a direction there is no way to follow, and the start comes back.
    EXPECT_THAT(table.FindCollisionPointWithTable({0.1f, 0, 0}, {}, 0, 0.5f).position,
                IsAt(0.1f, 0.0f, 0.0f));

    // Pockets: the one that a way leads to, and where to aim.
    const PocketDefinition& middle = *table.pockets[0].definition;
    const auto ahead = table.GetPocketDefinitionWithDirection({0, 0, 0.2f}, {0.02f, 0, -1}, r);
    ASSERT_TRUE(ahead.pocket);
    EXPECT_EQ(ahead.pocket->definition, &middle);
    // The way drifts 0.02 sideways for each unit along z, so the offset is 0.02 times the distance
    // to the opening: from 0.8 away it would be 0.016. Its sign is left open.
    EXPECT_NEAR(std::fabs(ahead.hitPointOffset), 0.02f * (0.2f - middle.GetOpeningPos(r).z), 1e-4f);
    EXPECT_FALSE(table.GetPocketDefinitionWithDirection({0, 0, 0}, {}, r).pocket);
    const Vector3 opening = middle.GetOpeningPos(r);
    // Up to two radii beside the opening the aim is the pocket's own place, from further away it
    // is the opening.
    EXPECT_THAT(middle.GetOpeningPosFromPosition(opening + Vector3{1.99f * r, 0, 0}, r),
                IsAt(0.0f, 0.0f, middle.GetTransform().Position().z));
    EXPECT_THAT(middle.GetOpeningPosFromPosition(opening + Vector3{2.01f * r, 0, 0}, r),
                IsAt(opening.x, opening.y, opening.z));
    // The direction comes first, then the point. Height and length of the direction are dropped,
    // so from x = 0.1 the edges lie size.x - 0.1 ahead and size.x + 0.1 behind.
    const FloatRange along = table.FindMinMaxIntersectionAlongTheLine({2, 1, 0}, {0.1f, 0, 0});
    EXPECT_NEAR(along.min, -size.x - 0.1f, 1e-4f);
    EXPECT_NEAR(along.max, size.x - 0.1f, 1e-4f);
}

TEST(BallTable, FindsAFreePlaceForABall) {
    TestTable test;
    const float r = test.config().ballRadius();
    // Centres 2.1 radii apart leave gaps of a tenth of a radius, so no ball fits between the three
    // and the middle is taken.
    for (int i = -1; i <= 1; i++)
        test.Lay(PoolBallType::RedBall, {2.1f * r * static_cast<float>(i), 0, 0});
    PoolBall& ball = test.Lay(PoolBallType::BlueBall, {0.5f, 0, 0.3f});
    const auto place = [&](Vector3 desired) {
        return PlaceBallPosition(desired, ball, test.world.world, test.balls, 4);
    };
    EXPECT_THAT(place({0, 0, 0.3f}), IsAt(0.0f, 0.0f, 0.3f));
    const Vector3 found = place({});
    EXPECT_FALSE(IsPositionTouchingABall(found, r, test.balls, &ball));
    EXPECT_LT(found.Magnitude(), 5 * r);
}

TEST(TablePhysics, GivesEachBodyItsOwnFeel) {
    TablePhysics physics;
    // A share and the range it is taken from: 0.5 between 0.6 and 0.9 gives 0.75, 1.4 is held at
    // the end of its range and gives 0.9, and 0 gives 0.95.
    physics.railBounciness = {0.5f, {0.6f, 0.9f}};
    physics.lipBounciness = {1.4f, {0.5f, 0.9f}}; // beyond its end
    physics.ballBounciness = {0, {0.95f, 1}};
    physics.useDifferentValueForLips = true;
    TestTable test;
    PoolBall &white = test.Lay(PoolBallType::CueBall, {}),
             &red = test.Lay(PoolBallType::RedBall, {0.5f, 0, 0});
    physics.ApplyToWorld(test.world.world);
    std::map<std::string, float> bounciness;
    for (const PhysicsBody* body : test.world.world.physicsBodies())
        bounciness[body->tag] = body->physicsDefinitions->restitutionCoefficient;
    EXPECT_FLOAT_EQ(bounciness["TableCollidersRail"], 0.75f);
    EXPECT_FLOAT_EQ(bounciness["TableCollidersLip"], 0.9f);
    EXPECT_FLOAT_EQ(bounciness["PoolBall"], 0.95f);
    // Each ball needs definitions of its own; with shared ones the cue ball's throw would reach
    // the red one too.
    EXPECT_TRUE(white.body().physicsDefinitions->applyThrow);
    EXPECT_FALSE(red.body().physicsDefinitions->applyThrow);

    TablePhysicsConfiguration all;
    all.tableConfigurations = {{.name = "first"}, {.name = "last"}};
    // An index outside the list is held to the nearer end, and an empty list gives a configuration
    // without a name.
    EXPECT_EQ(all.GetTableConfiguration(-3).name, "first");
    EXPECT_EQ(all.GetTableConfiguration(99).name, "last");
    all.tableConfigurations.clear();
    EXPECT_EQ(all.GetTableConfiguration(0).name, "");
}

} // namespace
