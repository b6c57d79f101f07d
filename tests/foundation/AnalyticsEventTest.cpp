/*
 * Sends analytics events over the notification centre to two separate dispatchers. Each listener
 * must hear a cue purchase once, and must be able to read the cue back only as the type it was
 * made from.
 */
#include "engine/TestGame.h"
#include "foundation/analytics/Analytics.h"

#include <gtest/gtest.h>

namespace {

struct Cue {
    std::string name;
};
struct Stage {};

TEST(AnalyticsEvents, ReachWhoeverListensForTheirClass) {
    TestGame game;
    struct Listener {
        std::string heard;
        void OnBought(const Analytics::CueBoughtEvent& event) {
            if (const Cue* cue = event.cueConfig.As<Cue>()) heard += cue->name;
            // A wrong type has to yield null; a "?" in the text would show a cast that ignores the
            // class.
            if (event.cueConfig.As<Stage>()) heard += "?";
        }
    } first, second;
    KoruNotificationCenter::EventDispatcher one, two;
    KoruNotificationCenter::instance()->AddEventDispatcher(one);
    KoruNotificationCenter::instance()->AddEventDispatcher(two);
    one.AssignListener(&first, &Listener::OnBought);
    two.AssignListener(&second, &Listener::OnBought);

    const Cue cue{"Ash"};
    Analytics::CueBoughtEvent(&cue).Send();
    Analytics::CueBoughtEvent(nullptr).Send();
    // Another event class, so OnBought must stay silent here.
    Analytics::CueOwnedEvent(&cue, true).Send();
    EXPECT_EQ(first.heard, "Ash");
    EXPECT_EQ(second.heard, "Ash");
}

} // namespace
