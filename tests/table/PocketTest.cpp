/*
 * Checks how potted balls leave the table and sink. Pot hands a ball's body from the table's world
 * to the pocket world, registers it with the manager, and has its name noted in done when the
 * manager calls back; the tests then run frames or step that world by hand. The last test looks at
 * a single cup of colliders alone.
 */
#include "table/TestTable.h"

#include "base/Vector3Ex.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

// Balls that fall into pockets, as whoever shows a shot lets them.
class Pockets : public testing::Test {
protected:
    TestTable table;
    PocketPutManager& manager = *table.starter.pocketManager;
    KoruPhysics::PhysicsWorld& below = manager.pocketWorld->world;
    std::vector<std::string> done;

    void Pot(PoolBall& ball, const std::string& name) {
        table.world.world.RemovePhysicsBody(&ball.body());
        below.AddPhysicsBody(&ball.body());
        // The name is copied, as the callback can run long after Pot has returned.
        manager.AddBody({.body = &ball.body(), .bodyObject = &ball.Owner(), .onDone = [this, name] {
                             done.push_back(name);
                         }});
    }
    PoolBall& BallAt(size_t pocket) {
        return table.Lay(PoolBallType::RedBall,
                         table.table().pockets[pocket].definition->GetTransform().Position());
    }
};

TEST_F(Pockets, SwallowTheBallThatRollsIn) {
    PoolBall& ball = table.Lay(PoolBallType::RedBall, {0, 0, 0.4f});
    struct Listener {
        int after = 0;
        void operator()(KoruPhysics::Collision& collision) { after += collision.ContainsTag("Pocket"); }
    } listener;
    table.world.world.onAfterCollision.Add(listener);
    table.Strike(ball, {0, 0, 1});
    EXPECT_TRUE(table.PlayOut());
    EXPECT_THAT(table.potted, ElementsAre(&ball));
    // The hit on the pocket is not passed on to those who listen for the time after a collision.
    EXPECT_EQ(listener.after, 0);
    EXPECT_FALSE(table.world.world.ContainsBody(&ball.body()));
}

TEST_F(Pockets, LetABallSinkRollOutAndGiveItBack) {
    PoolBall& ball = BallAt(2);
    ball.body().myMotion.velocity = {0.5f, 0, 0.5f};
    Pot(ball, "ball");
    EXPECT_TRUE(manager.ContainsBall(&ball));
    table.Frames(3);
    EXPECT_LT(ball.GetTransform().Position().y, 7.9f);
    table.Frames(10);
    // After 13 frames the ball is still sinking; the callback waits until it is out of the pocket
    // world.
    EXPECT_TRUE(done.empty());
    table.Frames(60);
    EXPECT_THAT(done, ElementsAre("ball"));
    EXPECT_EQ(manager.FallingBondiesCount(), 0);
    EXPECT_FALSE(below.ContainsBody(&ball.body()));
    EXPECT_FALSE(ball.body().myMotion.isMoving());
    EXPECT_FLOAT_EQ(ball.GetTransform().Position().y, 7.9f);

    // The same, played through at once: nothing but the body moves.
    PoolBall& other = BallAt(0);
    Pot(other, "at once");
    float seconds = 0;
    // World and manager are stepped by hand, in that order and without frames. The limit of two
    // seconds ends the loop should the ball never be done.
    for (; manager.ContainsBody(other.body()) && seconds < 2; seconds += 1.0f / 30) {
        below.Step(1.0f / 30);
        manager.DoUpdate(1.0f / 30);
    }
    EXPECT_THAT(done, ElementsAre("ball", "at once"));
    EXPECT_LT(seconds, 2);
}

// The slowest pots are looked at most.
TEST_F(Pockets, NoBallIsSeenToLeapOverTheEdge) {
    const Transform& pocket = table.table().pockets[2].definition->GetTransform();
    PoolBall& ball = table.Lay(PoolBallType::RedBall, pocket.Position() + pocket.Forward() * 0.056f);
    ball.body().myMotion.velocity = pocket.Forward() * -0.1f;
    // Read before Pot, so that a leap at the handover between the worlds counts as well.
    Vector3 before = ball.GetTransform().Position();
    Pot(ball, "ball");
    for (int i = 0; i < 15; i++) {
        table.Frame();
        const Vector3 now = ball.GetTransform().Position();
        EXPECT_LT(Vector3Ex::HorizontalDistance(before, now), 0.015f) << i;
        before = now;
    }
}

TEST_F(Pockets, HoldOneBallEachAndTheLatestSinksFirst) {
    PoolBall &first = BallAt(1), &elsewhere = BallAt(3), &second = BallAt(1);
    Pot(first, "first");
    Pot(elsewhere, "elsewhere");
    manager.DoUpdate(0.02f);
    EXPECT_FLOAT_EQ(first.GetTransform().Position().y, 7.9f); // waits
    EXPECT_LT(elsewhere.GetTransform().Position().y, 7.9f);
    // A pocket holds one ball: the next one in finishes the first at once, and its callback runs
    // within this call.
    Pot(second, "second");
    EXPECT_THAT(done, ElementsAre("first"));

    manager.RemoveFallingBody(second.body()); // as when a position is restored
    EXPECT_THAT(done, ElementsAre("first"));
    // Removing is not finishing: no callback has run, and the ball can be potted again.
    EXPECT_FALSE(below.ContainsBody(&second.body()));
    Pot(second, "second");
    elsewhere.Owner().Destroy(); // with its match
    table.Frames(2);
    // The destroyed ball is dropped without a callback, which leaves second alone.
    EXPECT_EQ(manager.FallingBondiesCount(), 1);
    // This does finish what is left, so second is reported and elsewhere never is.
    manager.RemoveAllBodies();
    EXPECT_THAT(done, ElementsAre("first", "second"));
}

TEST(PocketColliderGenerator, OpensTowardsTheTable) {
    TestGame game;
    SceneObject& parent = game.GetScene().Make("Cups");
    PocketColliderGenerator cup;
    cup.GenerateColliders(
        {.centre = {1, 0, 0}, .radius = 0.06f, .collidersCount = 5, .putOpeningDir = {-1, 0, 0}}, parent);
    const auto standing = [&] {
        std::string walls;
        for (const Ref<KoruPLineCollider>& wall : cup.Colliders())
            walls += wall->line->isActive ? '|' : '.';
        return walls;
    };
    cup.Open(0.5f);
    // The walls form a ring, so the first and the last are neighbours. A small opening takes away
    // the wall towards putOpeningDir, a wider one also those on both its sides.
    EXPECT_EQ(standing(), ".||||");
    cup.Open(0.98f);
    EXPECT_EQ(standing(), "..||.");
    cup.Close();
    EXPECT_EQ(standing(), "|||||");
}

} // namespace
