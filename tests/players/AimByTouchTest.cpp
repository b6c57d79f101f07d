#include "aiming/StrikeMotion.h"
#include "base/Random.h"
#include "base/Vector3Ex.h"
#include "players/AimingFinger.h"
#include "players/PersonAtTable.h"

// Over the whole table: aim at a pot, lift the finger, wait, pull, let go. The ball leaves exactly where the
// aim was when the finger was lifted, and nearly always the pot succeeds.
TEST(AimByTouch, TheStrikeGoesWhereTheFingerLeftTheAim) {
    PersonAtTable table;
    PoolPlayerExtendedPos& person = table.Seat(0);
    PoolBall& ball = table.AddBall(PoolBallType::PoolBall1, {0.3f, 0, 0});
    AimingFinger finger(table);
    Random random(7);
    int tried = 0, potted = 0;
    while (tried < 50) {
        const Vector3 room = table.table().innerTableSize() - Vector3{0.1f, 0, 0.1f};
        const auto anywhere = [&] {
            return Vector3{random.Range(-room.x, room.x), 0, random.Range(-room.z, room.z)};
        };
        const Vector3 white = anywhere(), target = anywhere();
        const float radius = ball.radius();
        // A corner pocket that it can go to without too thin a cut.
        const Vector3 pocket = table.table().pockets[1].definition->GetOpeningPos(radius);
        const Vector3 way = Vector3Ex::OnGround(pocket - target).Normalized();
        const Vector3 ghost = target - way * (2 * radius);
        if (Dot(way, (ghost - white).Normalized()) < 0.7f || Distance(white, target) < 0.2f) continue;
        if (std::fabs(ghost.x) > room.x || std::fabs(ghost.z) > room.z) continue;
        tried++;

        table.match.hits.clear();
        table.Put(table.white(), white);
        table.Put(ball, target);
        table.StartTurn(0);
        ASSERT_TRUE(finger.AimAt(person, AngleForAim(ghost - white), 0.02f)) << tried;
        finger.Lift();
        const float aimed = person.aimAngle;
        table.Frames(40);
        EXPECT_EQ(person.aimAngle, aimed) << "the aim turned by itself";
        table.PullAndRelease(0.45f);
        ASSERT_EQ(table.match.hits.size(), 1u);
        EXPECT_EQ(table.match.hits[0].angle, aimed) << "the pull moved the cue";
        EXPECT_LT(Distance(table.match.hits[0].newVelocity.Normalized(), AimDirection(aimed)), 1e-6f);

        table.game.potted.clear();
        table.match.PlayShot();
        potted += table.game.potted.contains(&ball);
    }
    EXPECT_GE(potted, 48) << "of 50";
    EXPECT_LT(finger.seconds / 50, 3) << "to aim, on average";
}
