/*
 * Tests operations that content calls by name, the states of an Animator and the timed actions of
 * a Sequence. A test writes JSON into a temporary assets folder, reads it as a template, puts a
 * copy into the scene and steps the game by frames of chosen length. The Chest in the copy writes
 * down what reaches it, so its log shows which calls came and in what order. Messages are captured
 * too, and a test fails if any are left at its end.
 */
#include "engine/TestGame.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SequenceActions.h"
#include "engine/core/Operations.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/widgets/Label.h"

#include <gtest/gtest.h>

namespace {

class Chest : public Component {
public:
    std::string log;
    float glow = 0;
    OperationCall onTap;
    FIELDS(Chest, Component, glow, onTap)

    void Open() { log += 'o'; }
    void Show(int page) { log += std::to_string(page); }
    // The text is taken by value because the coroutine reads it again a frame later, when the
    // caller's string may be gone. Wait(x) leaves x at once and xx after the next frame.
    Routine Wait(std::string text) {
        log += text;
        co_await NextFrame{};
        log += text;
    }
    void ListOperations(OperationList& list) override {
        list.Add("Open", &Chest::Open);
        list.Add("Show", &Chest::Show);
        list.Add("Wait", &Chest::Wait);
    }
    // A dot marks each notice that fields were changed from outside, so a test can count them.
    void OnFieldsChanged() override { log += '.'; }
};
DESCRIBED(Chest)

struct AnimationTest : testing::Test {
    TestFolder assets;
    // Members are made in the order they are declared, so assets has to stand before the game that
    // takes its path.
    TestGame game{assets.path};
    Log::Capture errors;

    SceneObject& Make(const std::string& json) {
        Files::WriteTextAtomically(assets.path / "scenes/Thing.json", json);
        return Copy(*SceneTemplates::Find("Thing"));
    }
    void TearDown() override { EXPECT_EQ(errors.lines, ""); }
};

TEST_F(AnimationTest, ContentCallsOperationsByName) {
    SceneObject& thing = Make(R"json({
        "Chest": {"onTap": "Open"},
        "children": [{"name": "A", "Chest": {"onTap": "Thing:Show(7)"}},
                     {"name": "B", "children": [{"name": "C", "Chest": {"onTap": "Wait(x)"}}]}]
    })json");
    Chest &root = *thing.Get<Chest>(), &a = *thing.Find("A")->Get<Chest>(),
          &c = *thing.Find("C")->Get<Chest>();
    EXPECT_TRUE(root.onTap.Run(root));
    // A's call names Thing as its target, so the 7 lands in the root's log and not in A's own.
    EXPECT_TRUE(a.onTap.Run(a));
    EXPECT_EQ(root.log, "o7");
    EXPECT_TRUE(c.onTap.Run(c));
    game.Frame();
    EXPECT_EQ(c.log, "xx");
    EXPECT_TRUE(Operations::Call(thing, "Show", "12"));
    EXPECT_EQ(root.log, "o712");
    EXPECT_FALSE(Operations::Call(thing, "Show", "twelve"));
    EXPECT_FALSE(Operations::Call(thing, "Close"));
    // A wrong name is reported when the template is read, before anything runs the call.
    Files::WriteTextAtomically(assets.path / "scenes/Wrong.json", R"({"Chest": {"onTap": "Opne"}})");
    SceneTemplates::Find("Wrong");
    for (const char* error : {"does not take \"twelve\"", "operation \"Close\" does not exist",
                              "Wrong.json:1: there is no operation \"Opne\""})
        EXPECT_TRUE(errors.Contains(error)) << errors.lines;
    // These messages were expected; left here they would fail TearDown.
    errors.lines.clear();
}

TEST_F(AnimationTest, AnAnimatorFollowsItsParametersAtTheNextStep) {
    // The exit beside the states belongs to none of them: it leads back from Opened, which has no
    // exits of its own. Opening has an exit without a condition, which is taken once its last keys
    // at 1 are passed.
    Files::WriteTextAtomically(assets.path / "data/Box.json", R"({
        "class": "AnimatorController",
        "exits": [{"to": "Closed", "when": ["reset"]}],
        "states": [
            {"name": "Closed", "length": 1, "loops": true, "events": [{"time": 0.5, "call": "Open"}],
             "exits": [{"to": "Opening", "when": ["open", "speed > 2"]}]},
            {"name": "Opening", "exits": [{"to": "Opened"}], "tracks": [
                {"target": "Lid/rotation", "keys": [[0, 0, 0, 0], [1, 90, 0, 0]], "easing": "Linear"},
                {"target": "Chest.glow", "keys": [[0.5, 0], [0.5001, 1]]},
                {"target": "Lid/active", "keys": [[0, true], [1, false]]}]},
            {"name": "Opened"}]
    })");
    SceneObject& thing =
        Make(R"({"Chest": {}, "Animator": {"controller": "Box"}, "children": [{"name": "Lid"}]})");
    Animator& animator = *thing.Get<Animator>();
    Chest& chest = *thing.Get<Chest>();
    const auto at = [&](const char* state, float time) {
        EXPECT_EQ(animator.StateName(), state);
        EXPECT_NEAR(animator.NormalizedTime(), time, 1e-4);
    };
    at("Closed", 0);
    // Time runs on through the loops: 0.75 passes the event at 0.5, and 2.75 passes it again at
    // 1.5 and 2.5. That makes three calls, two of them in one frame.
    game.Frame(0.75);
    game.Frame(2);
    at("Closed", 2.75f);
    EXPECT_EQ(chest.log, "ooo");
    animator.SetTrigger("open");
    // The exit needs both conditions, and 2 is not more than 2. The trigger is not lost meanwhile:
    // it still counts when speed becomes 3.
    animator.SetFloat("speed", 2);
    game.Frame(0.1);
    at("Closed", 2.85f);
    animator.SetFloat("speed", 3);
    at("Closed", 2.85f);
    // Exits are looked at in the frame, not when a parameter is set. The frame that enters Opening
    // leaves it at 0 and plays none of its 0.1 there.
    game.Frame(0.1);
    at("Opening", 0);
    // 0.6 of the way to 90 degrees is 54, and glow is past its step between 0.5 and 0.5001. The
    // single dot is the notice for that step.
    game.Frame(0.6);
    EXPECT_EQ(thing.Find("Lid")->transform.LocalRotation(), Quaternion::Euler(54, 0, 0));
    EXPECT_EQ(chest.glow, 1);
    EXPECT_EQ(chest.log, "ooo.");
    // 1.2 is past the last keys, yet their values must be applied before the state is left, or the
    // lid would stay active.
    game.Frame(0.6);
    at("Opened", 1);
    EXPECT_FALSE(thing.Find("Lid")->IsActiveSelf());
    animator.SetTrigger("reset");
    game.Frame(0.1);
    at("Closed", 0);
    game.Frame(0.1);
    at("Closed", 0.1f); // the trigger is used up
    // Speed 0 stops the time, but not the change of state that Play asks for.
    animator.speed = 0;
    animator.Play("Opening");
    game.Frame(5);
    at("Opening", 0);
}

struct SequenceTest : AnimationTest {
    int finished = 0;
    Sequence* sequence = nullptr;
    void Use(SceneObject& object) {
        sequence = object.Get<Sequence>();
        sequence->onFinished.Add(this, &SequenceTest::Finish);
    }
    void Finish(Sequence& sender) {
        EXPECT_EQ(&sender, sequence);
        finished++;
    }
};

TEST_F(SequenceTest, ALongFrameEndsItOnceAtItsDuration) {
    Use(Make(R"({"Sequence": {"duration": 2}})"));
    sequence->Play();
    EXPECT_TRUE(sequence->IsPlaying());
    // 3 seconds overshoot the duration of 2: the running time is cut to 2, and the second long
    // frame must not report the end again.
    game.Frame(3);
    game.Frame(3);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(sequence->IsPlaying());
    EXPECT_EQ(sequence->RunningTime(), 2);
    sequence->Play();
    game.Frame(1);
    // Being stopped does not count as finishing, so the listener is not called and the count stays
    // at 1.
    sequence->Stop();
    game.Frame(3);
    EXPECT_EQ(finished, 1);
    sequence->Owner().SetActive(false);
    sequence->Play();
    EXPECT_FALSE(sequence->IsPlaying());
}

TEST_F(SequenceTest, ActionsRunAtTheirTimesWithTheValuesOfTheirVariables) {
    // No duration is given, so the end follows from the actions: Coin ends at 1 + 2 and Text at 3,
    // hence the running time of 3 below. Call has no Chest of its own, and its Open reaches the
    // one on the parent.
    Use(Make(R"({
        "Sequence": {}, "Chest": {},
        "children": [
            {"name": "Goal", "position": [10, 0]},
            {"name": "Coin", "KoruTweenPositionObjects": {"start": 1, "duration": 2, "easing": "Linear"}},
            {"name": "Late", "KoruActionMatchPositionEvent": {"start": 2.5, "match": "Goal"}},
            {"name": "Text", "TweenPosition": {"from": "StartPosition", "to": "EndPosition", "duration": 3, "easing": "Linear"}},
            {"name": "Title", "Label": {}, "KoruActionSetTextEvent": {"variable": "labelText"}},
            {"name": "Call", "CallOperation": {"start": 0.5, "call": "Open"}},
            {"name": "Glow", "Chest": {}, "AnimateFields": {"duration": 1, "tracks": [{"target": "Chest.glow", "keys": [[0, 1], [1, 3]]}]}}
        ]
    })"));
    SceneObject& thing = sequence->Owner();
    const auto x = [&](const char* name) { return thing.Find(name)->transform.Position().x; };
    thing.Find("Coin")->Get<KoruTweenPositionObjects>()->toTrans = thing.Find("Goal");
    sequence->variables.GetVariable<KoruVPosition>("StartPosition")->value.SetWorldPosition({30, 0, 0});
    sequence->variables.GetVariable<KoruVPosition>("EndPosition")->value.SetLocalPosition({60, 0, 0});
    // A name belongs to one type: asked for as a text, the position gives null and a message.
    EXPECT_EQ(sequence->variables.GetVariable<KoruVText>("EndPosition"), nullptr);
    EXPECT_TRUE(errors.Contains("Variable of different type with same name EndPosition"));
    errors.lines.clear();

    sequence->variables.GetVariable<KoruVText>("labelText")->value = "Well done";
    // Actions that start at 0 take effect within Play, before any frame has run.
    sequence->Play();
    EXPECT_EQ(x("Text"), 30);
    EXPECT_EQ(thing.Find("Title")->Get<Label>()->Text(), "Well done");
    game.Frame(0.5);
    EXPECT_EQ(thing.Get<Chest>()->log, "o");
    EXPECT_FLOAT_EQ(thing.Find("Glow")->Get<Chest>()->glow, 2);
    // At 2 seconds Coin has done (2 - 1) / 2 of its way from 0 to 10, and Text two thirds of its
    // way from 30 to 60. Late waits for 2.5.
    game.Frame(1.5);
    EXPECT_FLOAT_EQ(x("Coin"), 5);
    EXPECT_FLOAT_EQ(x("Text"), 50);
    EXPECT_EQ(x("Late"), 0);
    game.Frame(5);
    EXPECT_FLOAT_EQ(x("Coin"), 10);
    EXPECT_EQ(x("Late"), 10);
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(sequence->RunningTime(), 3);
}

} // namespace
