#include "engine/TestGame.h"

#include <gtest/gtest.h>

namespace {

// Writes what happens to it into a common line.
class Recorder : public Component {
public:
    std::string* log = nullptr;
    std::function<void(const std::string&)> react;

    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnDisabled() override { Note("disabled"); }
    void OnStarted() override { Note("started"); }
    void OnFrame(float) override { Note("frame"); }
    void OnLateFrame(float) override { Note("late"); }
    void OnDestroyed() override { Note("destroyed"); }

private:
    void Note(const std::string& what) {
        *log += Owner().name + " " + what + "\n";
        if (react) react(what);
    }
};

struct SceneTest : testing::Test {
    std::string log; // outlives the game, whose end still writes to it
    TestGame game;

    Recorder& Add(SceneObject& object, std::function<void(const std::string&)> react = {}) {
        return object.Add<Recorder>([&](Recorder& recorder) {
            recorder.log = &log;
            recorder.react = std::move(react);
        });
    }
    std::string Take() { return std::exchange(log, {}); }
};

TEST_F(SceneTest, CallbacksComeInOrder) {
    SceneObject& object = game.GetScene().Make("A");
    Add(object);
    EXPECT_EQ(Take(), "A created\nA enabled\n");
    game.Frame();
    EXPECT_EQ(Take(), "A started\nA frame\nA late\n");
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(Take(), "A disabled\nA enabled\n");
    Ref<SceneObject> ref = &object;
    object.Destroy();
    EXPECT_FALSE(ref);
    ref = nullptr; // the last one goes before the object does
    EXPECT_TRUE(object.IsDestroyed());
    EXPECT_EQ(Take(), "A disabled\n");
    object.Destroy();
    object.SetIndex(0);
    game.Frame();
    EXPECT_EQ(Take(), "A destroyed\n");
}

TEST_F(SceneTest, TheLastRefMayGoBeforeTheDestroyedObjectIsFreed) {
    Ref<SceneObject> ref = &game.GetScene().Make("A");
    ref->Destroy();
    ref = nullptr;
    game.Frame();
    EXPECT_TRUE(game.GetScene().Roots().empty());
}

TEST_F(SceneTest, HidingTheTreeInEnabledSparesTheRest) {
    SceneObject& parent = game.GetScene().Make("P");
    parent.SetActive(false);
    Add(parent.AddChild("A"), [&](const std::string& what) {
        if (what == "enabled") parent.SetActive(false);
    });
    Add(parent.AddChild("B"));
    Take();
    parent.SetActive(true);
    EXPECT_EQ(Take(), "A enabled\nA disabled\n");
    EXPECT_FALSE(parent.IsActiveSelf());
}

TEST_F(SceneTest, ANewObjectReplacesTheDestroyedOneAtOnce) {
    SceneObject& maker = game.GetScene().Make("Maker");
    const Ref<SceneObject> old = &game.GetScene().Make("Old");
    Add(maker, [&, old](const std::string& what) {
        if (what != "frame" || !old) return;
        old->Destroy();
        Add(game.GetScene().Make("New"));
        EXPECT_EQ(game.GetScene().FindAll<Recorder>().size(), 2u);
        EXPECT_EQ(game.GetScene().Find("Old"), nullptr);
    });
    Add(*old);
    Take();
    game.Frame();
    EXPECT_EQ(
        Take(),
        "Maker started\nMaker frame\nOld disabled\nNew created\nNew enabled\nMaker late\nOld destroyed\n");
    game.Frame();
    EXPECT_EQ(Take(), "New started\nMaker frame\nNew frame\nMaker late\nNew late\n");
}

TEST_F(SceneTest, AnErrorEndsOneCallbackOnly) {
    Log::Capture errors;
    Add(game.GetScene().Make("A"), [](const std::string& what) {
        if (what == "frame") throw std::runtime_error("no chalk");
    });
    Add(game.GetScene().Make("B"));
    game.Frame();
    EXPECT_TRUE(errors.Contains("Recorder.OnFrame: no chalk"));
    EXPECT_NE(log.find("B frame"), std::string::npos);
}

TEST_F(SceneTest, AnErrorInOnePartOfTheFrameKeepsNoOtherFromSaving) {
    struct Part : FramePart {
        void OnDraw() override { throw std::runtime_error("no picture"); }
        void OnSuspend() override { throw std::runtime_error("no disk"); }
    } broken;
    struct Saving : FramePart {
        int saves = 0;
        void OnSuspend() override { saves++; }
    } saving;
    Log::Capture errors;
    game.app.AddPart(broken);
    game.app.AddPart(saving);
    game.Frame();
    game.app.SetPaused(true);
    EXPECT_EQ(saving.saves, 1);
    game.app.quitWork = {[] { throw std::runtime_error("no farewell"); },
                         []() -> bool { throw std::runtime_error("no end"); }};
    game.app.CloseWindow();
    game.Frame();
    EXPECT_TRUE(game.app.HasEnded());
    EXPECT_EQ(saving.saves, 2);
    for (const char* error : {"no picture", "no disk", "no farewell", "no end"})
        EXPECT_TRUE(errors.Contains(error)) << error;
}

TEST_F(SceneTest, NewParentsKeepTheWorldPose) {
    SceneObject& parent = game.GetScene().Make("P");
    parent.transform.SetLocalPosition({1, 2, 3});
    parent.transform.SetLocalRotation(Quaternion::Euler(0, 90, 0));
    parent.transform.SetLocalScale({2, 2, 2});
    SceneObject& child = game.GetScene().Make("C");
    child.transform.SetLocalPosition({5, 0, 0});
    child.SetParent(&parent);
    EXPECT_EQ(child.transform.Position(), (Vector3{5, 0, 0}));
    EXPECT_EQ(parent.transform.PointToLocal(parent.transform.PointToWorld({1, 2, 3})), (Vector3{1, 2, 3}));
    parent.transform.SetLocalPosition({2, 2, 3});
    EXPECT_EQ(child.transform.Position(), (Vector3{6, 0, 0}));
    EXPECT_EQ(parent.FindPath("C/.."), &parent);
}

TEST_F(SceneTest, PauseAndQuitReachEveryComponent) {
    class Listener : public Component {
    public:
        int pauses = 0, resumes = 0;
        int* quits = nullptr;
        void OnApplicationPause(bool paused) override { (paused ? pauses : resumes)++; }
        void OnApplicationQuit() override { ++*quits; }
    };
    int quits = 0, asked = 0;
    auto& listener = game.GetScene().Make("L").Add<Listener>([&](Listener& l) { l.quits = &quits; });
    Add(listener.Owner());
    game.Frame();
    game.app.SetPaused(true);
    game.Frame(10);
    game.app.SetPaused(false);
    game.Frame(0.016);
    EXPECT_NEAR(game.app.clock.RealDelta(), 0.016f, 1e-5);
    EXPECT_NEAR(game.app.clock.RealDeltaWithPause(), 10.016f, 1e-4);
    EXPECT_EQ(listener.pauses * 10 + listener.resumes, 11);

    std::string windows;
    const Subscription window =
        game.app.onWindowVisible.Subscribe([&](bool on) { windows += on ? '+' : '-'; });
    game.app.quitWork = {{}, [&] { return ++asked == 3; }};
    game.app.CloseWindow();
    game.app.CloseWindow();
    for (int frame = 1; frame <= 3; frame++) {
        EXPECT_FALSE(game.app.HasEnded());
        game.Frame();
    }
    EXPECT_TRUE(game.app.HasEnded());
    EXPECT_EQ(windows.substr(0, 1), "-");
    EXPECT_EQ(quits, 1);
    EXPECT_NE(log.find("L destroyed"), std::string::npos);
}

} // namespace
