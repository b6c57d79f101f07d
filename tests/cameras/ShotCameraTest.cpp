/*
 * Checks the cameras that show a shot while it is played: which shots they accept, what the
 * controller does when one ends, and that the view neither jumps nor enters the table. Balls are
 * laid and struck on a TestShots game, then each frame moves the camera and compares its eye with
 * the place before. Limits are given per second, so the difference between two frames is
 * multiplied by 60.
 */
#include "cameras/TestShots.h"

#include "base/Vector3Ex.h"
#include "physics/PhysicsWorld.h"
#include "table/model/TableShape.h"

#include <functional>
#include <gtest/gtest.h>

namespace {

// A straight hit up the table into the long cushion, so far from the side pocket.
float PathEndBesidePocket(TestShots& game, float away) {
    // The pocket's centre lies this far behind the cushion's nose, where the ball's path is taken
    // to end.
    const float behindNose = game.table().tableSize().z - TableShape::Pool().half.y;
    // The distance to the pocket is the long side of a right triangle and this is the side along
    // the cushion. If the nose were 0.1 in front, a distance of 0.299 would give x = 0.282. A
    // distance shorter than behindNose has no root.
    return std::sqrt(away * away - behindNose * behindNose);
}

TEST(PocketShotCamera, AcceptsWhatEndsNearAPocket) {
    // The two distances lie on either side of the limit for being accepted. Each gets a fresh
    // game, so nothing carries over.
    for (const auto& [away, isAccepted] : {std::pair{0.299f, true}, {0.31f, false}}) {
        TestShots game;
        const float x = PathEndBesidePocket(game, away);
        game.PutBack(game.white, {x, 0, -0.3f});
        game.Lay(PoolBallType::PoolBall1, {x, 0, 0});
        game.Strike(game.white, {0, 0, 2});
        PocketShotCamera& pocket = game.cameras.pocketShotCamera.front();
        game.controller.StartWithBehaviour(game.gameType, pocket);
        // The type is asked for, not just whether a camera runs, because the controller can go on
        // with another one when this one is declined.
        EXPECT_EQ(dynamic_cast<PocketShotCamera*>(game.controller.cameraBehaviour.get()) != nullptr,
                  isAccepted)
            << away;
        EXPECT_FALSE(pocket.controller) << "the content stays as it was read";
    }
}

TEST(PocketShotCamera, DeclinesWhatItCannotForesee) {
    TestShots game;
    PocketShotCamera& pocket = game.cameras.pocketShotCamera.front();
    PoolBall& one = game.Lay(PoolBallType::PoolBall1, {0, 0, 0});
    // On the line that ball 1 will take after the hit, between it and the cushion.
    PoolBall& two = game.Lay(PoolBallType::PoolBall2, {0, 0, 0.3f});
    game.PutBack(game.white, {0, 0, -0.3f});
    EXPECT_FALSE(pocket.ProbeAppropriate(game.controller)) << "nobody has struck";
    game.Strike(game.white, {0, 0, 2});
    EXPECT_FALSE(pocket.ProbeAppropriate(game.controller)) << "another ball is in the way";
    // There is no new strike here, so the probe has to go by where the balls lie when it is asked.
    game.PutBack(two, {0.5f, 0, 0.3f});
    EXPECT_TRUE(pocket.ProbeAppropriate(game.controller));
    game.PutBack(one, {0.5f, 0, -0.3f});
    EXPECT_FALSE(pocket.ProbeAppropriate(game.controller)) << "there is nothing to hit";
}

TEST(ShotCameraController, GoesOnOrLetsGoWhenACameraHasEnded) {
    TestShots game;
    game.PutBack(game.white, {0, 0, -0.3f});
    game.Lay(PoolBallType::PoolBall1, {0, 0, 0});
    PocketShotCamera& pocket = game.cameras.pocketShotCamera.front();
    // The first round leaves a static camera running, and the second has to replace it.
    for (const bool isSingle : {false, true}) {
        game.Strike(game.white, {0, 0, 2});
        if (isSingle)
            game.controller.StartSingleBehaviour(game.gameType, &pocket);
        else
            game.controller.StartWithBehaviour(game.gameType, pocket);
        EXPECT_TRUE(game.IsInPicture(game.white.body().currentTransform.position));
        // The white coming to rest is what ends the pocket camera. The controller acts on that in
        // the Update below, which therefore has to come before the checks.
        game.white.body().Stop();
        game.Frame();
        game.controller.Update();
        const ShotCameraBehaviour* shown = game.controller.cameraBehaviour.get();
        EXPECT_EQ(dynamic_cast<const StaticShotCamera*>(shown) != nullptr, !isSingle);
        EXPECT_EQ(shown != nullptr, !isSingle);
    }
}

// Strikes in all directions, each seen from behind the ball at first: the view glides, sees the table, and
// never enters it.
TEST(ShotCameras, NeitherJumpNorEnterTheTable) {
    for (const TestTable::Kind kind : {TestTable::Pool, TestTable::Snooker}) {
        TestShots game(kind);
        game.Lay(PoolBallType::PoolBall1, {0.3f, 0, 0.1f});
        game.Lay(PoolBallType::PoolBall2, {0.6f, 0, -0.2f});
        // A fixed seed gives the same shots in every run, so a shot number in a failure can be
        // found again.
        Random random(7);
        // Nine tenths of the inner half size keep the white clear of the cushions. The corners
        // looked for at the end are those of this smaller area.
        const Vector3 size = game.table().innerTableSize() * 0.9f;
        for (int shot = 0; shot < 60; shot++) {
            const Vector3 ball{random.Range(-size.x, size.x), game.config().ballY(),
                               random.Range(-size.z, size.z)};
            const Vector3 way = Quaternion::AngleAxis(random.Range(0.0f, 360.0f), Axis::up) * Axis::forward;
            game.PutBack(game.white, ball);
            const Vector3 eye = ball - way * 0.95f + Axis::up * 0.55f;
            // The view starts low behind the ball and looks a little past it. The first frame
            // counts in the measurement, so the camera must glide away from this pose and may not
            // cut.
            game.camera.GetTransform().SetPose(eye, Quaternion::LookRotation(ball + way * 0.4f - eye));
            game.Strike(game.white, way * 3);
            game.controller.StartWithBehaviour(game.gameType, *game.cameras.GetAllShotBehaviours().front());

            float fastest = 0, turned = 0;
            for (int frame = 0; frame < 180; frame++) {
                const Vector3 before = game.Eye();
                const Quaternion facing = game.camera.GetTransform().Rotation();
                game.Frame();
                game.controller.Update();
                fastest = std::max(fastest, Distance(before, game.Eye()));
                turned = std::max(turned, AngleBetween(facing, game.camera.GetTransform().Rotation()));
                ASSERT_FALSE(game.IsInTable(game.Eye())) << "shot " << shot << ", frame " << frame;
            }
            // 4.5 metres a second is 0.075 in one frame, and the 60 degrees below are one degree
            // in a frame.
            EXPECT_LT(fastest * 60, 4.5f) << "metres a second, shot " << shot;
            EXPECT_LT(turned * 60, 60) << "degrees a second, shot " << shot;
            // After 180 frames, three seconds, the view must have reached a place from which all
            // four corners show.
            for (const float x : {-size.x, size.x})
                for (const float z : {-size.z, size.z})
                    EXPECT_TRUE(game.IsInPicture({x, game.config().ballY(), z})) << "shot " << shot;
        }
    }
}

// Each is led through a pot. The view may cut when it begins, but then it glides, outside the table, and
// shows what matters. The one that zooms in begins where the view was.
TEST(PlannedCameras, NeitherJumpNorEnterTheTable) {
    struct Shot : TestShots {
        // Plays the shot once up to the first touch to learn hitTime, then sets it up anew. The
        // cameras need that time before the hit has happened. The loop ends only when a touch is
        // counted, so the balls must be placed to meet.
        Shot() {
            Lay(PoolBallType::PoolBall1, {});
            Begin();
            while (touches == 0)
                Step();
            hitTime = seconds;
            Begin();
        }
        void Begin() {
            // White, object ball and corner lie on one line through the middle of the table, which
            // makes the pot a straight one.
            const Vector3 corner = table().tableSize(), way = Vector3{corner.x, 0, corner.z}.Normalized();
            PutBack(white, way * -0.7f);
            PutBack(*balls.back(), {});
            Strike(white, way * 3.5f);
        }
        void Step() {
            // The world gets the time at which the step begins, so seconds moves on only
            // afterwards.
            world.world.Step(1.0f / 60, 1.0f / 60, seconds);
            seconds += 1.0f / 60;
        }
        void Tell(KoruPhysics::Collision& collision) { controller.OnCollision(collision); }
        float hitTime = 0;
    };
    struct Row {
        const char* name;
        bool begins; // where the view was
        // Called once a frame with the shot as it stands and the forecast made before it began; it
        // sets up the camera and moves the view.
        std::function<void(Shot&, const PocketShotCamera::ConfigState&)> show;
    };
    // Drives the camera directly, without the controller choosing or ending it, so the state must
    // be filled in beforehand.
    const auto runPlanned = [](Shot& shot, ShotCameraBehaviour& camera) {
        camera.Start(shot.controller);
        camera.Update();
    };
    const Row rows[] = {
        {"track", false,
         [&](Shot& shot, const PocketShotCamera::ConfigState& way) {
             PocketShotCameraTrack& camera = shot.cameras.pocketShotCameraTrack.front();
             camera.state = {way.objectBall, &shot.white,        shot.hitTime,
                             shot.seconds,   way.pocketPosition, way.hitPosition};
             runPlanned(shot, camera);
         }},
        {"zoom in", true,
         [&](Shot& shot, const PocketShotCamera::ConfigState& way) {
             PocketShotCameraZoomIn& camera = shot.cameras.pocketShotCameraZoomIn.front();
             // The starting pose is taken in the first frame only. Taken again later, it would be
             // the camera's own last pose and the zoom would no longer run from a fixed start.
             if (shot.seconds == 0)
                 camera.state = {.pocketPosition = way.pocketPosition,
                                 .originalRotation = shot.camera.GetTransform().Rotation(),
                                 .originalPosition = shot.Eye()};
             // The last frame is at 118 / 60 = 1.97 seconds, so this reaches 0.98 and stays below
             // 1.
             camera.state.normTime = shot.seconds / 2;
             runPlanned(shot, camera);
         }},
        {"follow", false,
         [&](Shot& shot, const PocketShotCamera::ConfigState& way) {
             FollowBallCamera& camera = shot.cameras.followBallCamera.front();
             const Vector3 ahead = Vector3Ex::OnGround(way.pocketPosition).Normalized();
             camera.settings = {&shot.white,  way.objectBall, way.hitPosition,      ahead,
                                shot.hitTime, shot.seconds,   shot.config().ballY()};
             runPlanned(shot, camera);
             // Until the hit the white is what matters, afterwards the ball it struck.
             const PoolBall& ball = shot.seconds < shot.hitTime ? shot.white : *way.objectBall;
             if (shot.seconds < shot.hitTime + 0.2f) {
                 EXPECT_TRUE(shot.IsInPicture(
                     Vector3Ex::OnGround(ball.body().currentTransform.position, shot.config().ballY())))
                     << shot.seconds;
             }
         }},
        {"dramatic", false,
         [&](Shot& shot, const PocketShotCamera::ConfigState&) {
             DramaticPocketShotCamera& camera = shot.cameras.dramaticPocketShotCamera.front();
             // This one is run by the controller, so it is started once. As a single behaviour
             // nothing follows it, which lets the check below see it end.
             if (shot.seconds == 0) {
                 // The clock refers to this shot and may be called only while the shot lives.
                 camera.shotTime = [&shot] { return shot.seconds; };
                 shot.controller.StartSingleBehaviour(shot.gameType, &camera);
                 ASSERT_TRUE(shot.controller.isControllingCamera());
             }
             shot.controller.Update();
             if (shot.seconds > 1.9f) {
                 ASSERT_FALSE(shot.controller.isControllingCamera()) << "the ball has long been potted";
                 camera.shotTime = nullptr;
             }
         }},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        Shot shot;
        // Connected after the constructor has played its trial run, so the controller hears only
        // of collisions in the shot that is shown.
        shot.world.world.onCollision.Add<&Shot::Tell>(shot);
        // A copy is probed, and its state then holds the object ball, the pocket and the place of
        // the hit for the rows. This must happen after the strike and before the first step.
        PocketShotCamera foreseen = shot.cameras.pocketShotCamera.front();
        ASSERT_TRUE(foreseen.ProbeAppropriate(shot.controller));
        const Vector3 eye{-1.6f, shot.config().ballY() + 1.2f, -0.8f};
        shot.camera.GetTransform().SetPose(
            eye, Quaternion::LookRotation(Vector3{0, shot.config().ballY(), 0} - eye));
        for (int frame = 0; frame < 119; frame++) {
            const Vector3 before = shot.Eye();
            shot.Frame();
            row.show(shot, foreseen.state);
            ASSERT_FALSE(shot.IsInTable(shot.Eye())) << frame;
            if (frame > 0 || row.begins) {
                ASSERT_LT(Distance(before, shot.Eye()) * 60, 5) << "metres a second, frame " << frame;
            }
            // The shot moves on after the view was checked, so frame 0 shows it at time 0.
            shot.Step();
        }
    }
}

} // namespace
