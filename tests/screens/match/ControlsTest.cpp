// What thumbs find on the match's screen, beside power and spin.

#include "aiming/UICue.h"
#include "display/controls/FwdClicker.h"
#include "display/controls/HandController.h"
#include "display/controls/UIAimLineWithPowerSimulator.h"
#include "display/controls/UIPowerSlider.h"
#include "play/TestMatch.h"
#include "screens/match/TestPieces.h"
#include "ui/widgets/UISplineSprite.h"

namespace {

// Drives the controls of the match's screen frame by frame. A test makes a control from its
// template, calls it as the match would, lets frames pass and reads back positions, alpha or the
// story its callbacks have written. Calls build on each other within a test, since the control and
// the story keep their state. The aim line uses no fixture: it lays real balls on a table of its
// own and reads the points of the lines drawn.
class MatchControls : public TestPieces<> {};

TEST_F(MatchControls, AReplayIsSkippedOnceByTapOrByTime) {
    auto& skip = Make<FwdClicker>("screens/match/controls/SkipButton");
    // With no callback for the time there is nothing to count down, so the fill stays off.
    skip.Show({Note("tap ")}, {});
    EXPECT_FALSE(skip.fillSprite->Owner().IsActiveSelf());
    skip.OnClick();
    // The first tap has used up the callbacks, so a second one adds no word.
    skip.OnClick();
    skip.Show({Note("tap ")}, {Note("time ")});
    game.Frames(200);
    skip.OnClick();
    skip.Show({Note("tap ")}, {Note("time ")});
    // Hiding drops both callbacks: neither the tap nor 200 more frames may add to the story.
    skip.Hide();
    skip.OnClick();
    game.Frames(200);
    EXPECT_EQ(story, "tap time ");
}

TEST_F(MatchControls, TheHandShowsTheWayAndGoes) {
    auto& hand = Make<HandController>("screens/match/controls/Hand");
    hand.Show({-100, 0, 0}, {100, 50, 0}, false);
    game.Frames(30);
    EXPECT_FLOAT_EQ(hand.GetTransform().Position().x, -100);
    game.Frames(85);
    EXPECT_FLOAT_EQ(hand.GetTransform().Position().x, 100);
    game.Frames(60);
    EXPECT_EQ(hand.Get<Widget>()->Alpha(), 0);
    EXPECT_TRUE(hand.Owner().IsActive());
    // With true the hand does not end its way faded out, as it had done after 175 frames with
    // false.
    hand.Show({-100, 0, 0}, {100, 50, 0}, true);
    game.Frames(200);
    EXPECT_FLOAT_EQ(hand.GetTransform().Position().x, -100);
    hand.Hide();
    EXPECT_FALSE(hand.Owner().IsActive());
}

TEST_F(MatchControls, ThePowerIsMarkedWhereTheSpeedsOfTheCueEnd) {
    SceneObject& marks = Copy(*SceneTemplates::Find("screens/match/controls/PowerMarks"), &game.root);
    auto& slider = *marks.GetBelow<UIPowerSlider>();
    UICue& cue = game.root.AddChild("Cue").Add<UICue>();
    const auto places = [&] {
        std::vector<float> shown;
        for (const auto& mark : marks.Children())
            if (mark->name.starts_with("Mark") && mark->IsActiveSelf())
                shown.push_back(mark->transform.LocalPosition().x);
        return shown;
    };
    cue.colorsForSpeed.resize(5);
    slider.SetBars({1, 5}, cue);
    EXPECT_EQ(places().size(), 5);
    // Speeds are clamped to the bars' range of 1 to 5 and spread over -126.5 to 126.5. So 0.5
    // lands on the left end, 9 on the right, and 2 at a quarter: -126.5 + 0.25 * 253 = -63.25. The
    // two marks left over from the five before must no longer show.
    cue.colorsForSpeed = {{0.5f, {}}, {2, {}}, {9, {}}};
    slider.SetBars({1, 5}, cue);
    EXPECT_EQ(places(), (std::vector<float>{-126.5f, -63.25f, 126.5f}));
}

TEST(AimLine, FollowsBothBallsToTheirNextContacts) {
    TestTable table;
    PoolBall& white = table.Lay(PoolBallType::CueBall, {-0.6f, 0, 0});
    PoolBall& red = table.Lay(PoolBallType::PoolBall3, {0.2f, 0, 0.03f});
    SceneObject& cloth = table.GetScene().Make("Cloth");
    auto& pattern = cloth.AddChild("Line").Add<UISplineSprite>();
    auto& aim = cloth.AddChild("Aim").Add<UIAimLineWithPowerSimulator>(
        [&](UIAimLineWithPowerSimulator& made) { made.splineTemplate = &pattern; });
    const auto shown = [&] {
        std::vector<std::vector<Vector3>> points;
        for (const UISplineSprite* line : cloth.GetAllBelow<UISplineSprite>())
            if (line->Owner().IsActiveSelf()) points.push_back(line->Points());
        return points;
    };
    const auto lines = [&](Vector3 velocity) {
        aim.Simulate(table.world.world, white, {velocity, {}});
        return shown();
    };

    // Red lies 0.03 beside the shot, so the hit is off centre. The lines come in order: white up
    // to the contact, red from there, white after it.
    const auto onRed = lines({3, 0, 0});
    ASSERT_EQ(onRed.size(), 3);
    EXPECT_NEAR(Distance(onRed[0].back(), onRed[1].front()), 2 * white.radius(),
                0.01f); // white and red touch
    EXPECT_NEAR(Distance(onRed[0].back(), onRed[2].front()), 0, 1e-4f);
    EXPECT_GT(onRed[1].back().z, 0.6f); // the cushion

    EXPECT_EQ(lines({0, 0, 3}).size(), 2); // cushion, and where the white goes from there
    const Vector3 pocket = table.table().GetClosestPocket({-1.3f, 0, 0.7f})->GetTransform().Position();
    // Height is dropped to keep the shot level, and the speed stays 3 as in the other shots. A
    // line into a pocket has no second part.
    const Vector3 way = pocket - white.body().currentTransform.position;
    EXPECT_EQ(lines(Vector3{way.x, 0, way.z}.Normalized() * 3).size(), 1);
    EXPECT_EQ(lines({0.1f, 0, 0}).size(), 1); // stops on its way
    // The simulation works on the real world's balls but must leave them where they lie.
    EXPECT_FLOAT_EQ(red.body().currentTransform.position.x, 0.2f);
    aim.Hide();
    EXPECT_TRUE(shown().empty());
}

} // namespace
