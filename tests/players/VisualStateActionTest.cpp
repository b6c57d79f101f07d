/*
 * Drives a VisualStateActionManager by hand, without a game around it. Each test queues actions
 * that are given one shared pose, steps the queue by some time, and then looks at the pose and at
 * how many actions are left. The settings of an action are filled in through the reference that
 * AddAction returns, before the first UpdateManager.
 */
#include "players/VisualStateActionManager.h"

#include <gtest/gtest.h>

namespace {

class VisualStateActionTest : public testing::Test {
protected:
    // Declared before the queue and so destroyed after it, since the queued actions are handed
    // this pose.
    PlayerVisualState pose;
    VisualStateActionManager queue;
};

TEST_F(VisualStateActionTest, AnAimTurnsTheShorterWay) {
    auto& aim = queue.AddAction<ChangeAimingAction>(pose);
    // From 350 to 10 is 20 degrees by way of 0, against 340 the other way. At speed 10 that takes
    // 2, so the first step of 1 ends at 0.
    aim.Speed(10, 350, 10);
    aim.Speed(0, 0, 90); // no speed, no change
    EXPECT_FLOAT_EQ(aim.duration, 2);
    queue.UpdateManager(1);
    EXPECT_NEAR(DeltaAngle(pose.aimAngle, 0), 0, 1e-4f);
    queue.UpdateManager(1);
    EXPECT_NEAR(DeltaAngle(pose.aimAngle, 10), 0, 1e-4f);
    EXPECT_EQ(queue.ActionCount(), 0);
}

TEST_F(VisualStateActionTest, ValuesGoFromThePresentOneByAnAmount) {
    pose.power = 3;
    auto& power = queue.AddAction<ChangePowerAction>(pose);
    power.useCurrentValueForStart = power.isEndValueRelativeToStart = true;
    power.toValue = 5;
    power.startTime = 1;
    power.duration = 1;
    // The queue's time goes 0.5, 1, 1.5, 2. The action starts at 1 from the present 3 and adds 5,
    // so halfway it gives 5.5 and at the end 8.
    for (const float expected : {3.0f, 3.0f, 5.5f, 8.0f}) {
        queue.UpdateManager(0.5f);
        EXPECT_FLOAT_EQ(pose.power, expected) << queue.time;
    }
}

TEST_F(VisualStateActionTest, WhoeverHearsOfAnEndMayChangeTheQueue) {
    std::vector<int> counts;
    // An action still counts itself while its onEnd runs, hence 3 and then 2. After Clear the
    // added one is alone and sees 1.
    queue.AddAction<ChangePowerAction>(pose).onEnd = [&] { counts.push_back(queue.ActionCount()); };
    queue.AddAction<ChangePowerAction>(pose).onEnd = [&] {
        counts.push_back(queue.ActionCount());
        queue.Clear();
        queue.AddAction<ChangePowerAction>(pose).onEnd = [&] { counts.push_back(queue.ActionCount()); };
    };
    auto& skipped = queue.AddAction<ChangeStandingAction>(pose);
    skipped.fromValue = 1;
    queue.UpdateManager(1);
    EXPECT_EQ(counts, (std::vector{3, 2, 1})); // the added one ran in the same step
    EXPECT_EQ(pose.standupAngle, 0);
    EXPECT_EQ(queue.ActionCount(), 0);

    queue.AddAction<ChangePowerAction>(pose).tag = 1;
    queue.AddAction<ChangePowerAction>(pose).tag = 2;
    queue.RemoveWithTag(1);
    EXPECT_EQ(queue.ActionCount(), 1);
}

TEST_F(VisualStateActionTest, TheCueSwingsBackAndForth) {
    for (const float repeats : {0.5f, 1.0f, 2.0f}) {
        pose.powerOffset = 0.1f;
        auto& rocking = queue.AddAction<RockCueAction>(pose);
        rocking.useCurrentValueForStart = true;
        rocking.repeats = repeats;
        rocking.amplitudeRange = {0, 0.04f};
        rocking.duration = 4;
        std::string swings; // of each half second: drawn back more, or less
        // The action lasts 4, so steps of 0.5 give eight signs. With 0.5 or 1 repeats the cue goes
        // out and back once, with 2 it does so twice.
        for (float last = 0.1f; queue.ActionCount() > 0; last = pose.powerOffset) {
            queue.UpdateManager(0.5f);
            swings += pose.powerOffset > last ? '<' : '>';
        }
        EXPECT_EQ(swings, repeats < 2 ? "<<<<>>>>" : "<<>><<>>") << repeats;
        EXPECT_NEAR(pose.powerOffset, 0.1f, 1e-5f);
    }
}

} // namespace
