/*
 * Runs logging actions through an ActionManager queue and compares the log after each stage. An
 * action starts when it reaches the head of the queue and hands over by calling EndAction from its
 * coroutine.
 */
#include "play/ActionManager.h"

#include "engine/TestGame.h"

#include <gtest/gtest.h>

namespace {

// Takes as many frames as it is told and writes down what becomes of it.
class Waiting : public ActionBase {
public:
    Waiting(std::string name, int frames, std::string& log)
        : name(std::move(name)), frames(frames), log(log) {
        interuptionHandler = [this] { this->log += "interrupted " + this->name + ";"; };
    }
    void Start(ActionManager& startedBy) override {
        ActionBase::Start(startedBy);
        log += "start " + name + ";";
        StartRoutine(Wait());
    }
    void OnDestroy() override { log += "drop " + name + ";"; }

private:
    // With 0 frames it never waits, so it ends while Start is still running, and the queue has to
    // cope with that.
    Routine Wait() {
        for (int i = 0; i < frames; i++)
            co_await NextFrame{};
        log += "end " + name + ";";
        EndAction();
    }

    const std::string name;
    const int frames;
    std::string& log;
};

TEST(ActionManager, RunsOneActionAfterTheOther) {
    std::string log;
    TestGame game;
    ActionManager& queue = game.GetScene().Make("Queue").Add<ActionManager>();
    const auto a = std::make_shared<Waiting>("A", 2, log), b = std::make_shared<Waiting>("B", 0, log),
               c = std::make_shared<Waiting>("C", 9, log);
    const auto told = [&] { return std::exchange(log, {}); };

    queue.AddActionToQueue(a);
    EXPECT_EQ(told(), "start A;");
    queue.AddActionToQueue(b);
    queue.AddActionToQueue(c);
    game.Frame();
    EXPECT_EQ(told(), "");
    game.Frame();
    EXPECT_EQ(told(), "end A;start B;end B;start C;"); // all within the frame

    queue.AddActionToQueue(a); // once more
    queue.StopAllActions();
    // Only the running action is interrupted; one still waiting is just dropped.
    EXPECT_EQ(told(), "interrupted C;drop C;drop A;");
    queue.StopAllActions();
    game.Frames(10);
    EXPECT_EQ(told(), "");

    queue.AddActionToQueue(c);
    // Destroying the owner drops the running action without calling its interruption handler.
    queue.Owner().Destroy();
    game.Frame();
    EXPECT_EQ(told(), "start C;drop C;");
}

} // namespace
