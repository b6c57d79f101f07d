/*
 * Checks the cameras that slow a shot down, and the plans that show one again. RecordedShot first
 * plays a shot to its end, keeping the balls' places for each frame and the collisions as events.
 * Cameras are then set up from that record, so the time of a hit or pot is known before they run.
 * The manager's Update takes the shot's time and the length of a frame and returns the new time,
 * which the loops pass in again.
 */
#include "base/Vector3Ex.h"
#include "cameras/TestShots.h"
#include "cameras/shots/CameraPlan.h"

#include "physics/PhysicsWorld.h"

#include <gtest/gtest.h>
#include <map>

namespace {

// A constant scale over a given span, which keeps the sums in the next test easy to follow.
class HalfSpeed : public DramaticShotCameraBase {
public:
    HalfSpeed(float from, float to) { startTime = from, endTime = to; }
    float GetDesiredTimeScale(float) const override { return 0.5f; }
};

TEST(DramaticShotCameraManager, TurnsTheClockOfTheShot) {
    TestGame game;
    DramaticShotCameraManager manager;
    EXPECT_FLOAT_EQ(manager.Update(1, 0.1f), 1.1f);

    manager.Add(std::make_shared<HalfSpeed>(0.5f, 1.02f));
    EXPECT_FLOAT_EQ(manager.Update(0.3f, 0.1f), 0.4f) << "not yet";
    EXPECT_FALSE(manager.isControllingCamera());
    // 0.8 + 0.1 * 0.5 = 0.85.
    EXPECT_FLOAT_EQ(manager.Update(0.8f, 0.1f), 0.85f);
    EXPECT_TRUE(manager.isControllingCamera());
    // Reaching the end at 1.02 takes 0.04 of the frame at half speed. The other 0.06 is added in
    // full: 1.02 + 0.06 = 1.08.
    EXPECT_FLOAT_EQ(manager.Update(1, 0.1f), 1.08f) << "what is left of the frame runs at full speed";
    EXPECT_EQ(manager.cameraCount(), 0);

    manager.Add(std::make_shared<HalfSpeed>(1, 1.02f));
    manager.Add(std::make_shared<HalfSpeed>(1.02f, 2));
    manager.Add(std::make_shared<HalfSpeed>(3, 4));
    // The first uses 0.04 of the frame to reach 1.02, and the second turns the remaining 0.06 into
    // 0.03. The third hasn't begun, so two are left.
    EXPECT_FLOAT_EQ(manager.Update(1, 0.1f), 1.05f) << "the second takes over within the frame";
    EXPECT_EQ(manager.cameraCount(), 2);
}

// A shot that was played out and written down.
class RecordedShot : public TestShots {
public:
    RecordedShot() { world.world.onCollision.Add<&RecordedShot::Write>(*this); }

    // Strikes the white and steps until all is still, or for 20 seconds at most. Places are noted
    // before each step and once after the last, so entry n belongs to n / 60 seconds. The balls
    // must be laid before, and a game plays one shot, because the record is not emptied here. The
    // manager is set up last, when there is a whole record to ask.
    HitInfo& Play(Vector3 velocity) {
        Strike(white, velocity);
        for (seconds = 0; IsMoving() && seconds < 20; seconds += 1.0f / 60) {
            Record();
            world.world.Step(1.0f / 60, 1.0f / 60, seconds);
        }
        Record();
        manager.Init(
            &camera, [this](const PoolBall* ball, float time) { return At(*ball, time); },
            starter.selectedTableConfig);
        return *gameType.currentHit;
    }
    DramaticShotCameraManager manager;

private:
    void Record() {
        for (const Ref<PoolBall>& ball : balls)
            ways[ball.Get()].push_back(ball->body().currentTransform.position);
    }
    // Looks up the frame that holds this time, and stays at the last one after the end: with 100
    // entries, 5 seconds would be entry 300 and gives entry 99. The time must not be negative, and
    // the ball must have been recorded. The height is set to that of a ball on the table, so a
    // potted ball doesn't sink out of view.
    Vector3 At(const PoolBall& ball, float time) const {
        const std::vector<Vector3>& way = ways.at(&ball);
        const Vector3 place = way[std::min(way.size() - 1, static_cast<size_t>(time * 60))];
        return Vector3Ex::OnGround(place, starter.selectedTableConfig->ballY());
    }
    // Writes a collision into the book of the current hit. With a ball on both sides it is a hit
    // between balls; otherwise the other body is a pocket or a cushion. At least one body must be
    // a ball, in either place, which is why ball and partner are picked out below.
    void Write(KoruPhysics::Collision& collision) {
        const auto ball = [](KoruPhysics::PhysicsBody* body) { return body->GetUserData<PoolBall>(); };
        PoolBall *one = ball(collision.collidingBody1()), *two = ball(collision.collidingBody2());
        HitInfo& book = *gameType.currentHit;
        CollisionEvent* event = nullptr;
        if (one && two)
            event = &book.BallHitBall(*one, *two, collision);
        else if (collision.ContainsTag(PoolGameType::PocketTag))
            event = &book.BallPotted(*(one ? one : two),
                                     *(one ? collision.collidingBody2() : collision.collidingBody1()));
        else
            event = &book.BallHitSide(*(one ? one : two),
                                      *(one ? collision.collidingBody2() : collision.collidingBody1()));
        KoruPhysics::Collision resolved = collision;
        // The event keeps the collision as it is after the bounce. A pot has no bounce, so it is
        // kept as it came.
        if (!collision.ContainsTag(PoolGameType::PocketTag)) resolved.ResolveCollision();
        event->collision = resolved;
        // The moment of impact within the step, on the same clock as seconds, so it can be
        // compared with the times of the cameras.
        event->time = collision.currentWorldTimeOfImpact;
    }
    std::map<const PoolBall*, std::vector<Vector3>> ways;
};

TEST(BehindPocketShotCamera, WaitsForTheBallAtItsPocket) {
    RecordedShot shot;
    // tableSize as a place is the corner where x and z are positive.
    const PocketDefinition& pocket = *shot.table().GetClosestPocket(shot.table().tableSize());
    const Vector3 corner = pocket.GetOpeningPos(shot.config().ballRadius());
    const Vector3 way = Vector3{corner.x, 0, corner.z}.Normalized();
    // Both balls lie on the line from the middle of the table to the pocket's opening, the white
    // 0.6 behind the other, for a straight pot.
    shot.PutBack(shot.white, way * -0.9f);
    PoolBall& object = shot.Lay(PoolBallType::PoolBall1, way * -0.3f);
    HitInfo& book = shot.Play(way * 2.2f);
    // The tests below rest on this: the object ball went in and the white did not.
    ASSERT_EQ(shot.potted, std::vector{&object});
    const float pot = book.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallPotted, &object)->time;

    const auto camera = std::make_shared<BehindPocketShotCamera>();
    const BehindPocketShotCamera::Settings& settings = *shot.cameras.GetBehindPocketShotCameraSettings(0);
    ASSERT_TRUE(camera->StrictInitForFirstHitBall(settings, book, shot.white, shot.config()));
    const float hit = book.events.front()->time;
    EXPECT_LT(camera->startTime, hit) << "the hit is seen from there";
    EXPECT_GT(camera->startTime, hit - 0.2f) << "the strike from behind the cue";
    EXPECT_EQ(camera->GetDesiredTimeScale(hit), 1) << "nobody waits for a slow ball";
    EXPECT_LT(camera->GetDesiredTimeScale(pot), 0.6f);
    EXPECT_GE(camera->endTime, pot + 0.3f);
    CushionShotCamera cushion;
    EXPECT_FALSE(cushion.InitForFirstHitBall(*shot.cameras.GetCushionShotCameraSettings(0), book, shot.white,
                                             shot.config()));
    FollowBallTillHit follow;
    EXPECT_TRUE(follow.InitForFirstHitBall(*shot.cameras.GetFollowBallTillHitShotCameraSettings(0), book,
                                           shot.white, shot.config(), way));

    shot.manager.Add(camera);
    // The loop runs until the manager has dropped the camera. Slowed time moves on by less than
    // 1/60 a frame, so the number of frames isn't known beforehand.
    for (float time = camera->startTime; shot.manager.cameraCount() > 0;) {
        shot.Frame();
        time = shot.manager.Update(time, 1.0f / 60);
        EXPECT_FALSE(shot.IsInTable(shot.Eye())) << time;
        // This holds after the pot as well, because the record keeps the ball at table height.
        EXPECT_TRUE(shot.IsInPicture(shot.manager.positionAt(&object, time))) << time;
    }
}

TEST(BehindPocketShotCamera, LeavesOtherShotsAlone) {
    RecordedShot shot;
    shot.Lay(PoolBallType::PoolBall1, {0, 0, 0.3f});
    HitInfo& book = shot.Play({0, 0, 2});
    // The hit has to be in the book, or the camera would decline merely for lack of events.
    ASSERT_FALSE(book.events.empty());
    BehindPocketShotCamera camera;
    EXPECT_FALSE(camera.InitForFirstHitBall(*shot.cameras.GetBehindPocketShotCameraSettings(0), book,
                                            shot.white, shot.config()))
        << "the cushion came first";
}

// After the cut to them they glide, outside the table, and keep the struck ball in view until it hits.
TEST(BreakCameras, NeitherJumpNorEnterTheTable) {
    for (const bool isFollowing : {false, true}) {
        SCOPED_TRACE(isFollowing ? "behind the ball" : "from the far end");
        RecordedShot shot;
        for (const float z : {-0.03f, 0.03f})
            shot.Lay(z < 0 ? PoolBallType::PoolBall1 : PoolBallType::PoolBall2, {0.6f, 0, z});
        HitInfo& book = shot.Play({4, 0, 0});
        if (isFollowing) {
            const auto camera = std::make_shared<DramaticFollowBallCamera>();
            camera->Init(*shot.cameras.GetFollowBallCameraSettings(0), Axis::right, shot.white);
            shot.manager.Add(camera);
        } else {
            const auto camera = std::make_shared<BreakShotCamera>();
            // This camera reads the recorded shot and can decline it, while the one above takes
            // just a direction and a ball.
            ASSERT_TRUE(camera->InitForFirstHitBall(*shot.cameras.GetBreakShotCameraSettings(0), book,
                                                    shot.white, shot.config()));
            EXPECT_LT(camera->GetDesiredTimeScale(0), camera->GetDesiredTimeScale(5));
            shot.manager.Add(camera);
        }
        float time = 0;
        for (int frame = 0; frame < 85; frame++) {
            const Vector3 before = shot.Eye();
            shot.Frame();
            time = shot.manager.Update(time, 1.0f / 60);
            ASSERT_FALSE(shot.IsInTable(shot.Eye())) << time;
            if (frame > 0) {
                // 9 metres a second is 0.15 in one frame. Frame 0 is left out because the cut
                // happens there.
                ASSERT_LT(Distance(before, shot.Eye()) * 60, 9) << "metres a second at " << time;
            }
            if (time < book.events.front()->time) {
                EXPECT_TRUE(shot.IsInPicture(shot.manager.positionAt(&shot.white, time))) << time;
            }
        }
        // Still running after 85 frames, so every check above was made with the camera in charge.
        EXPECT_EQ(shot.manager.cameraCount(), 1);
    }
}

// The same pot and a miss, shown again: a plan knows whether it has something to show, and how long.
TEST(CameraPlan, LastsAsLongAsThereIsSomethingToSee) {
    for (const bool isPot : {true, false}) {
        RecordedShot shot;
        const PocketDefinition& pocket = *shot.table().GetClosestPocket(shot.table().tableSize());
        const Vector3 corner = pocket.GetOpeningPos(shot.config().ballRadius());
        const Vector3 way = Vector3{corner.x, 0, corner.z}.Normalized();
        shot.PutBack(shot.white, way * -0.9f);
        // 0.03 to the side is enough to turn the pot into a miss; the rest of the shot is the
        // same.
        PoolBall& object = shot.Lay(PoolBallType::PoolBall1, way * -0.3f + Vector3{0, 0, isPot ? 0 : 0.03f});
        HitInfo& book = shot.Play(way * 2.2f);
        const CollisionEvent* pot =
            book.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallPotted, &object);
        ASSERT_EQ(pot != nullptr, isPot);
        // The plan stays for a second after the pot. 0 means that there is nothing to show.
        const float afterPot = isPot ? pot->time + 1 : 0;

        CameraPlan plan;
        // Expects the plan to have a picture from 0 up to and including end, and none 0.1 later:
        // with an end of 10 it answers at 0 and 10 but not at 10.1. With an end of 0 it must
        // refuse from the start.
        const auto expectUntil = [&](const char* name, float end) {
            SCOPED_TRACE(name);
            EXPECT_EQ(plan.SetCameraTime(0, shot.controller), end > 0);
            EXPECT_EQ(plan.SetCameraTime(end, shot.controller), end > 0);
            EXPECT_FALSE(plan.SetCameraTime(end + 0.1f, shot.controller));
            EXPECT_FALSE(shot.IsInTable(shot.Eye()));
        };
        plan.CreatePlanTop(shot.match);
        expectUntil("from above", 100);
        plan.CreatePlanPotBall(book, shot.match);
        expectUntil("the pot", afterPot);
        plan.CreatePlanFollowBall(book, shot.match);
        // Without a pot there is no moment to stop at, so it lasts as long as the view from above.
        expectUntil("behind the ball", isPot ? afterPot : 100);
        // The pocket is handed in, not looked up in the book, so this plan lasts equally long for
        // the pot and the miss.
        plan.CreatePlanMissedPotBall(object, pocket, book, shot.match);
        expectUntil("at the pocket that was meant", 10);

        book.Clear(); // it hit nothing
        plan.CreatePlanFollowBall(book, shot.match);
        expectUntil("without a hit", 0);
    }
}

} // namespace
