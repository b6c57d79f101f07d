/*
 * Checks when animations step, end and report their end. Elements such as moves, fades and delays
 * are started with Play and carried on by the game's frames, and groups play other elements
 * together or in a row. Routines instead run on a component or in a list that its user advances.
 * The exact frame of a step or of onEnd is part of what is tested, so the order of Play and Frame
 * matters.
 */
#include "engine/TestInterface.h"
#include "engine/widgets/Label.h"
#include "ui/animation/AnimationGroups.h"
#include "ui/animation/EnumeratorsList.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/animation/UIFadeFromToAnimation.h"
#include "ui/animation/UIMoveFromToAnimation.h"

#include <gtest/gtest.h>

namespace {

// The animation sits on the object it moves, so deactivating that object concerns the animation
// too.
UIMoveFromToAnimation& AddMove(Component& moved, float duration) {
    return moved.Owner().Add<UIMoveFromToAnimation>([&](UIMoveFromToAnimation& move) {
        move.moveTo = {100, 0, 0};
        move.duration = duration;
    });
}

TEST(AnimationElement, AMoveBeginsOneStepInAndEndsOneFrameAfterItsTime) {
    TestInterface game;
    Plain& widget = game.Make(10, 10);
    UIMoveFromToAnimation& move = AddMove(widget, 1);
    const auto x = [&] { return widget.GetTransform().LocalPosition().x; };
    int ends = 0;
    move.onEnd = [&] { ends++; };
    // Gives the clock a last frame of 0.25 s, which Play uses for its first step: a quarter of the
    // way to 100.
    game.Frame(0.25);
    move.Play();
    EXPECT_FLOAT_EQ(x(), 25);
    game.Frame(0.25);
    game.Frame(0.25);
    game.Frame(0.25);
    EXPECT_FLOAT_EQ(x(), 100);
    // The fourth quarter arrives at 100, but the end is reported in the frame after it.
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(move.isPlaying());
    game.Frame(0.25);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(move.isPlaying());

    move.duration = 0;
    move.Play();
    // Without a duration the move finishes inside Play, so onEnd may run before Play returns.
    EXPECT_EQ(ends, 2);
    UIDelayAnimation& wait = widget.Owner().Add<UIDelayAnimation>();
    wait.Play();
    EXPECT_TRUE(wait.isPlaying());
    game.Frame();
    EXPECT_FALSE(wait.isPlaying());
}

TEST(AnimationElement, WhatHidesItselfForADelayComesBack) {
    TestInterface game;
    Plain& widget = game.Make(10, 10);
    UIMoveFromToAnimation& move = AddMove(widget, 0.2f);
    move.delay = 0.5f;
    move.hideDuringDelay = true;
    move.moveFrom = {-50, 0, 0};
    move.Play();
    EXPECT_FALSE(widget.Owner().IsActive());
    EXPECT_EQ(widget.GetTransform().LocalPosition().x, -50);
    // The delay has to run on while its own object is inactive. These frames must land after 0.5
    // s, when the delay is over, and before 0.7 s, when the move is.
    game.Frames(40);
    EXPECT_TRUE(widget.Owner().IsActive());
    EXPECT_TRUE(move.isPlaying());
    game.Frames(20);
    EXPECT_FALSE(move.isPlaying());
    EXPECT_EQ(widget.GetTransform().LocalPosition().x, 100);

    int ends = 0;
    move.onEnd = [&] { ends++; };
    move.Play();
    move.Stop(); // stays hidden, as the last step left it, until it plays again
    move.Play();
    game.Frames(40);
    EXPECT_TRUE(move.isPlaying());
    widget.Owner().SetActive(false); // by the screen: that is the end of it
    // The move tells its own hiding, which leaves it playing, from somebody else's, which cancels
    // it. Neither Stop nor cancelling calls onEnd, so the count stays 0.
    EXPECT_FALSE(move.isPlaying());
    game.Frames(20);
    EXPECT_EQ(ends, 0);
}

TEST(AnimationElement, GroupsEndOnceWhateverTheirElementsTake) {
    TestInterface game;
    Plain& widget = game.Make(10, 10);
    UIMoveFromToAnimation& quick = AddMove(widget, 0);
    UISetAnimation& set = widget.Owner().Add<UISetAnimation>();
    UIParalelAnimation& group = widget.Owner().Add<UIParalelAnimation>();
    UISerialAnimation& row = widget.Owner().Add<UISerialAnimation>();
    int ends = 0, rowEnds = 0;
    group.onEnd = [&] { ends++; };
    row.onEnd = [&] { rowEnds++; };
    group.Play(); // nothing to play
    EXPECT_EQ(ends, 1);
    group.elements = {&quick, &set};
    // Both elements finish inside Play, so the group ends in the same call, once and not per
    // element.
    group.Play();
    EXPECT_EQ(ends, 2);
    group.Play();
    EXPECT_EQ(ends, 3);
    UIMoveFromToAnimation& slow = AddMove(widget, 0.1f);
    group.elements.push_back(&slow);
    row.elements = {&quick, &group, &set};
    row.Play();
    EXPECT_TRUE(group.isPlaying());
    quick.Play(); // on its own: the group still waits for the slow one
    EXPECT_EQ(ends, 3);
    game.Frames(10);
    EXPECT_EQ(ends, 4);
    // The slow move ends the group, the group lets the row go on to the last element, and that
    // ends the row.
    EXPECT_EQ(rowEnds, 1);
    // Played outside the group, which has ended already, so its finish must not count as another
    // end.
    slow.Play();
    game.Frames(10);
    EXPECT_EQ(ends, 4);
}

TEST(AnimationElement, AFadeShowsItsStartAtOnceAlsoWhileTheGameStandsStill) {
    TestInterface game;
    Plain& widget = game.Make(10, 10);
    auto& fade = widget.Owner().Add<UIFadeFromToAnimation>();
    fade.fadeTo = 1;
    fade.SetDelay(0.1f);
    fade.SetDuration(0.1f);
    game.app.clock.SetScale(0);
    fade.Play();
    // The start value already holds during the delay; otherwise the old alpha would show for 0.1
    // s.
    EXPECT_EQ(widget.Alpha(), 0);
    game.Frames(20);
    EXPECT_EQ(widget.Alpha(), 1);
}

TEST(AnimationRoutines, ScoresCountOnWhileTheGameIsSlowed) {
    TestInterface game;
    Label& label = game.root.AddChild("Score").Add<Label>();
    game.app.clock.SetScale(0.1f);
    game.Frame(0.25);
    label.Start(UIAnimTools::DoFillLabelFromTo(&label, 120, 170, Loc::StrNotLoc("{0}"), 1));
    game.Frame(0.25);
    // Starting takes one step of 0.25 s and the frame another: 120 + 50 * 0.5 = 145.
    EXPECT_EQ(label.Text(), "145");
    game.Frames(3, 0.25);
    EXPECT_EQ(label.Text(), "170");
}

TEST(AnimationRoutines, AListStepsEachAfterItsDelay) {
    TestInterface game;
    Plain& widget = game.Make(10, 10);
    Label& label = widget.Owner().AddChild("Label").Add<Label>();
    std::string seen;
    int starts = 0, interrupts = 0;
    // The loop below drives this list by hand: Update advances it and returns true while something
    // is left.
    EnumeratorsList list;
    EXPECT_FALSE(list.Update());
    list.Add(UIAnimTools::DoFadeFromTo(&widget, 0.5f, 0.25f, 0))
        .Add(
            UIAnimTools::DoFillCurrencyFromTo(&label, 0, 5'000'000'000, "{0}(Coin)", 1, {}, 1, true), 0.5f,
            [&] { starts++; }, [&] { interrupts++; });
    int frames = 0;
    for (; list.Update(); frames++) {
        // Picks up the long form; the final 5000M does not end this way, so the last full number
        // is kept.
        if (label.Text().ends_with("000000(Coin)")) seen = label.Text();
        game.Frame(0.25);
    }
    EXPECT_EQ(widget.Alpha(), 0.25f);
    EXPECT_EQ(seen, "5000000000(Coin)"); // in full while it counts
    EXPECT_EQ(label.Text(), "5000M(Coin)");
    EXPECT_EQ(frames, 7); // three for the delay, which the first frame without a step does not shorten
    EXPECT_EQ(starts, 1);
    list.Interupt();
    // The callback is counted although the list had run out before it was interrupted.
    EXPECT_EQ(interrupts, 1);
}

} // namespace
