/*
 * Exercises the event bus: events go to every registered dispatcher, and each dispatcher hands
 * them to the listeners assigned for that event's exact class. The tests cover listeners that
 * throw, listeners assigned twice, and dispatchers that are destroyed or added while an event is
 * on its way. The last one sends a plain text message through an operation called by name.
 */
#include "engine/TestGame.h"
#include "engine/core/Operations.h"
#include "foundation/core/KoruNotificationCenter.h"

#include <gtest/gtest.h>

#include <optional>

namespace {

struct Goal : BusEvent {
    explicit Goal(int points) : points(points) {}
    int points;
};
// Derives from Goal to show that inheritance does not count: a listener for Goal must not hear an
// OwnGoal.
struct OwnGoal : Goal {
    using Goal::Goal;
};

struct Reporter {
    std::string& notes;
    void OnGoal(const Goal& goal) { notes += "goal " + std::to_string(goal.points) + "; "; }
    void OnOwnGoal(const OwnGoal&) { notes += "own; "; }
    void Fail(const Goal&) { throw std::runtime_error("no pencil"); }
};

TEST(EventBus, DeliversToListenersOfExactlyThatClass) {
    TestGame game;
    KoruNotificationCenter& bus = *KoruNotificationCenter::instance();
    std::string notes;
    Reporter first{notes}, second{notes};

    KoruNotificationCenter::EventDispatcher extra;
    bus.AddEventDispatcher(extra);
    extra.AssignListener(&second, &Reporter::OnGoal);
    // Assigned first, so the exception comes before the other listeners of this dispatcher have
    // been called; it is logged and they still get the event.
    bus.defaultEventDispatcher.AssignListener(&first, &Reporter::Fail);
    bus.defaultEventDispatcher.AssignListener(&first, &Reporter::OnGoal);
    // Assigning the same object and method again changes nothing: "goal 3; " appears twice, once
    // from second and once from first, not three times.
    bus.defaultEventDispatcher.AssignListener(&first, &Reporter::OnGoal);
    bus.defaultEventDispatcher.AssignListener(&first, &Reporter::OnOwnGoal);

    const Log::Capture log;
    bus.BroadcastEvent(Goal(3));
    EXPECT_EQ(notes, "goal 3; goal 3; ");
    EXPECT_TRUE(log.Contains("error: ERROR IN DELEGATE"));
    notes.clear();
    bus.BroadcastEvent(OwnGoal(1));
    EXPECT_EQ(notes, "own; ");
}

TEST(EventBus, SurvivesPartiesThatComeAndGoMeanwhile) {
    TestGame game;
    KoruNotificationCenter& bus = *KoruNotificationCenter::instance();
    using Dispatcher = KoruNotificationCenter::EventDispatcher;
    struct Party {
        KoruNotificationCenter& bus;
        // Held as optionals so that a handler can destroy one dispatcher and create the other
        // during a broadcast.
        std::optional<Dispatcher> own{std::in_place}, late{};
        int heard = 0;
        void Leave(const Goal&) {
            heard++;
            // Destroys the dispatcher that is delivering this very event. The bus must not touch
            // it afterwards, yet has to finish its list of listeners.
            own.reset();
            bus.AddEventDispatcher(late.emplace());
            late->AssignListener(this, &Party::Stay);
        }
        void Stay(const Goal&) { heard += 10; }
    } party{bus};
    bus.AddEventDispatcher(*party.own);
    party.own->AssignListener(&party, &Party::Leave);
    party.own->AssignListener(&party, &Party::Stay);
    std::string notes;
    Reporter reporter{notes};
    // Registered behind the one that disappears, to show that the broadcast does not lose its
    // place.
    Dispatcher after;
    bus.AddEventDispatcher(after);
    after.AssignListener(&reporter, &Reporter::OnGoal);

    bus.BroadcastEvent(Goal(1));
    // 1 from Leave, 10 from Stay on the old list and 10 from Stay on the new dispatcher make 21.
    EXPECT_EQ(party.heard, 21); // the rest of its own list, and the one that came meanwhile
    EXPECT_EQ(notes, "goal 1; ");
    bus.BroadcastEvent(Goal(2));
    // Only the late dispatcher is left, so the second event adds 10.
    EXPECT_EQ(party.heard, 31);
}

TEST(EventBus, BroadcastsMessages) {
    TestGame game;
    std::string heard;
    const Subscription subscription =
        KoruNotificationCenter::instance()->onMessage.Subscribe([&](const std::string& m) { heard += m; });
    const Log::Capture log;
    // Object and method are both found by their names in text, so renaming either breaks such
    // calls.
    EXPECT_TRUE(
        Operations::Call(*game.GetScene().Find("KoruNotificationCenter"), "Broadcast", "Rate.Success"));
    EXPECT_EQ(heard, "Rate.Success");
    EXPECT_EQ(log.lines, "info: KoruNotificationCenter.Broadcast('Rate.Success')\n");
}

} // namespace
