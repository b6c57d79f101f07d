#include "base/Random.h"
#include "base/Vector3Ex.h"
#include "players/PersonAtTable.h"
#include "players/StrikeMotion.h"

// A hand that steers by what it sees: fast while the aim is far off, slower and slower towards the end, and
// lifted whenever it runs out of room.
class Hand {
public:
    Hand(PersonAtTable& usedTable, PoolPlayerExtendedPos& player) : table(usedTable), person(player) {}

    // Leaves the finger on the glass. False when it does not get there within half a minute.
    bool AimAt(float angle, float accuracy) {
        table.Press(at, finger);
        for (int frame = 0; frame < 1800; frame++, seconds += 1.0f / 60) {
            const float error = DeltaAngle(person.aimAngle, angle);
            if (std::fabs(error) < accuracy) return true;
            if (at.x < 100 || at.x > 1000) {
                table.Release(finger);
                at = {550, 300};
                table.Press(at, finger);
            }
            const float size = std::fabs(error);
            const float pixels = size > 10 ? 30.0f : size > 2 ? 8.0f : size > 0.2f ? 2.0f : 0.5f;
            at.x -= std::copysign(pixels, error); // to the right lowers the angle
            table.Move(at, finger);
        }
        return false;
    }
    float seconds = 0; // that it has aimed
    void Lift() { table.Release(finger); }

private:
    static constexpr int finger = 3;
    PersonAtTable& table;
    PoolPlayerExtendedPos& person;
    Vector2 at{550, 300};
};

// Over the whole table: aim at a pot, lift the finger, wait, pull, let go. The ball leaves exactly where the
// aim was when the finger was lifted, and nearly always the pot succeeds.
TEST(AimByTouch, TheStrikeGoesWhereTheFingerLeftTheAim) {
    PersonAtTable table;
    PoolPlayerExtendedPos& person = table.Seat(0);
    PoolBall& ball = table.AddBall(PoolBallType::PoolBall1, {0.3f, 0, 0});
    Hand hand(table, person);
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
        table.match.applied.clear();
        table.Put(table.white(), white);
        table.Put(ball, target);
        table.StartTurn(0);
        ASSERT_TRUE(hand.AimAt(AngleForAim(ghost - white), 0.02f)) << tried;
        hand.Lift();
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
    EXPECT_LT(hand.seconds / 50, 3) << "to aim, on average";
}
