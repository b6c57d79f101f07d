#include "aiming/StrikeMotion.h"
#include "base/Vector3Ex.h"
#include "cameras/CameraBehavioursDB.h"
#include "cameras/shots/ShotCameraController.h"
#include "players/PersonAtTable.h"

namespace {

// Plays a person's turns and watches what the camera does in every frame.
class WatchedTurns : public PersonAtTable {
public:
    WatchedTurns() { camera.GetTransform().SetPose({-2.6f, 9.1f, 0}, Quaternion::Euler(25, 90, 0)); }

    Camera& camera = *controls.perspectiveCamera;
    PoolPlayerExtendedPos& person = Seat(0);

    // From wherever the view was to behind the ball.
    void BeginTurn() {
        shotCamera.End();
        game.SetControllingCamera(false);
        StartTurnParams turn;
        turn.player = &person;
        game.SetActivePlayerTag(0);
        match.StartTurn(turn);
        Watch(150, {.metres = 8, .degrees = 260});
    }
    void TurnTo(float angle) {
        person.aimAngle = angle;
        Watch(60, {.metres = 1000, .degrees = 100'000}); // it follows the hand at once
    }
    void Strike() {
        Pull(0.4f);
        Watch(40, {.metres = 2, .degrees = 60});
        ExpectToSeeTheAim();
        Release(7);
        while (IsSwinging())
            Frame();
        game.SetControllingCamera(true);
        shotCamera.StartWithBehaviour(game, *CameraBehavioursDB::instance()->GetAllShotBehaviours().front());
        Watch(90, {.metres = 4, .degrees = 60});
        match.PlayShot();
    }

    // The struck ball above thumbs and hint, whatever it will meet, and the far rail below the boards.
    void ExpectToSeeTheAim() {
        const Vector3 at = white().body().currentTransform.position;
        const Vector3 rail =
            table().FindCollisionPointWithTable(at, AimDirection(person.aimAngle), 0.1f, 0).position;
        const Vector3 struck = Seen(at),
                      hit = Seen(SphereCastCueBall(person).collidingBody1PositionAtCollision());
        EXPECT_NEAR(struck.x, 0.5f, 0.05f);
        constexpr float ballRadius = 18;
        const float hint = controls.cueStrength->power() > 0 ? 0 : AimingControls::HintTop() + ballRadius;
        EXPECT_GT(struck.y, std::max(0.17f, hint / 720));
        EXPECT_NEAR(hit.x, 0.5f, 0.1f);
        EXPECT_GT(hit.y, 0.17f);
        EXPECT_GT(hit.z, 0);
        EXPECT_LT(Seen(rail).y, 1 - 120 / 720.0f);
    }

private:
    struct Fastest {
        float metres, degrees; // a second
    };
    void Watch(int frames, Fastest allowed) {
        for (int frame = 0; frame < frames; frame++) {
            const Transform& pose = camera.GetTransform();
            const Vector3 eye = pose.Position();
            const Quaternion facing = pose.Rotation();
            shotCamera.Update();
            Frame();
            ASSERT_FALSE(IsInTable(pose.Position())) << "frame " << frame;
            ASSERT_LT(Distance(eye, pose.Position()) * 60, allowed.metres) << "frame " << frame;
            ASSERT_LT(AngleBetween(facing, pose.Rotation()) * 60, allowed.degrees) << "frame " << frame;
        }
    }
    bool IsInTable(Vector3 point) {
        const Vector3 size = table().tableSize();
        constexpr float rail = 0.15f;
        return std::fabs(point.x) < size.x + rail && std::fabs(point.z) < size.z + rail &&
               point.y < config().ballY() + 0.06f;
    }
    Vector3 Seen(Vector3 place) {
        return camera.WorldToViewport(Vector3Ex::OnGround(place, config().ballY()));
    }

    ShotCameraController shotCamera;
};

TEST(Cameras, ShowTwoHundredAimsAndTheirShots) {
    WatchedTurns table;
    PoolBall& one = table.AddBall(PoolBallType::PoolBall1, {0.3f, 0, 0});
    PoolBall& two = table.AddBall(PoolBallType::PoolBall2, {0.6f, 0, 0.2f});
    Random random(11);
    const Vector3 room = table.table().innerTableSize() - Vector3{0.05f, 0, 0.05f};
    for (int turn = 0; turn < 200 && !testing::Test::HasFailure(); turn++) {
        SCOPED_TRACE("turn " + std::to_string(turn));
        table.screen.SetSafeArea({.bottom = turn % 2 == 0 ? 0.0f : 42.0f}); // a phone's bar
        for (PoolBall* ball : {&table.white(), &one, &two})
            table.Put(*ball, {random.Range(-room.x, room.x), 0, random.Range(-room.z, room.z)});
        table.BeginTurn();
        table.ExpectToSeeTheAim();
        const Vector3 way =
            one.body().currentTransform.position - table.white().body().currentTransform.position;
        table.TurnTo(AngleForAim(way) + random.Range(-3.0f, 3.0f));
        table.ExpectToSeeTheAim();
        table.Strike();
    }
}

} // namespace
