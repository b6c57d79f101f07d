/*
 * Checks which local notifications are scheduled when the game is paused, and how the end of a
 * session is recorded. The first two tests put a Phone in place of the platform's notifications;
 * pausing the app fills its set and resuming empties it again. The last two close the window and
 * read the session's exit time from the player settings.
 */
#include "social/Notifications.h"
#include "economy/EnergyControlConfig.h"
#include "economy/EnergyManager.h"
#include "engine/TestGame.h"
#include "engine/text/Dates.h"
#include "foundation/core/ConfigBase.h"
#include "profile/KoruPlayerSettings.h"
#include "social/KoruNotifications.h"

#include <gtest/gtest.h>

namespace {

class Phone : public KoruNotifications {
public:
    std::vector<Notification> set;
    void CancelAllLocalNotifications() override { set.clear(); }
    void ScheduleLocalNotification(const Notification& notification) override { set.push_back(notification); }
};

TEST(Notifications, RemindOfFullEnergyByDay) {
    struct Case {
        int hour, minute, minutesTillFull;
        const char* reminder;
    };
    // A time late in the evening or at night moves to the hour of nine with its minutes kept:
    // 22:00 and 100 minutes make 23:40, so the reminder comes at 09:40 on the 3rd, while 22:55 is
    // still early enough.
    for (const Case& c : {Case{14, 0, 10, "02 14:30"}, // not right after he has left
                          {12, 15, 100, "02 13:55"},
                          {20, 0, 175, "02 22:55"},
                          {22, 0, 100, "03 09:40"},
                          {22, 30, 120, "03 09:30"}}) {
        TestGame game;
        game.time.utc = *CalendarTime{2026, 1, 2, c.hour, c.minute, 0}.ToTicks();
        EnergyControlConfig& config = *EnergyControlConfig::instance();
        config.maxEnergy = 5;
        // Five points are missing, so each takes a fifth of the time: 10 minutes make 120 seconds
        // a point.
        config.secondsToRefreshPoint = c.minutesTillFull * 60 / 5;
        EnergyManager::instance()->SetEnergy(0);
        auto owned = std::make_unique<Phone>();
        // Taken before the move, after which owned is null and no longer leads to the phone.
        const Phone& phone = *owned;
        *KoruNotifications::platform = std::move(owned);

        Notifications::instance();
        game.app.SetPaused(true);
        ASSERT_EQ(phone.set.size(), 3u);
        EXPECT_EQ(Text::Date(phone.set[0].fireDate, "dd HH:mm"), c.reminder);
        game.app.SetPaused(false);
        EXPECT_TRUE(phone.set.empty());
        KoruPlayerSettings::instance()->model.Change([](auto& player) { player.notificationsOff = true; });
        game.app.SetPaused(true);
        EXPECT_TRUE(phone.set.empty());
    }
}

TEST(Notifications, RemindOfWhatWillBeReadyAndTheSecondEditionOfABoss) {
    TestGame game;
    game.time.utc = *CalendarTime{2026, 1, 2, 20, 0, 0}.ToTicks();
    Reminders& ready = Reminders::Provided();
    // Provided hands out a reference to shared reminders, hence the copy that is put back at the
    // end.
    const Reminders before = ready;
    ready.boxes = [] {
        return std::vector<Reminders::Reminder>{{"Box", "Open it", TimeSpan::FromSeconds(3600)}};
    };
    ready.cues = [] {
        return std::vector<Reminders::Reminder>{{"Cue", "Cue", TimeSpan::FromSeconds(4 * 3600)}};
    };
    ready.boss = [] { return "Bruno"; };
    auto owned = std::make_unique<Phone>();
    const Phone& phone = *owned;
    *KoruNotifications::platform = std::move(owned);
    Notifications::instance();
    game.app.SetPaused(true);
    // Three as in the test above, then the box and the cue. Four hours from 20:00 is midnight,
    // which moves to 09:00.
    ASSERT_EQ(phone.set.size(), 5u);
    EXPECT_EQ(phone.set[3].alertBody + Text::Date(phone.set[3].fireDate, " dd HH:mm"), "Open it 02 21:00");
    EXPECT_EQ(phone.set[4].alertBody + Text::Date(phone.set[4].fireDate, " dd HH:mm"), "Cue 03 09:00");

    game.app.SetPaused(false);
    ConfigBase::instance()->gameName = ConfigBase::KoruGameName::Marrowick;
    EnergyManager::instance()->SetOwnedPlayCoins(1);
    game.app.SetPaused(true);
    // The return has cleared the five, and now a single daily one is set, with the boss's name in
    // capitals.
    ASSERT_EQ(phone.set.size(), 1u);
    EXPECT_TRUE(phone.set[0].alertBody.starts_with("BRUNO")) << phone.set[0].alertBody;
    EXPECT_EQ(phone.set[0].repeat, KoruNotifications::RepeatInterval::Day);
    ready = before;
}

TEST(Notifications, ASessionLastsUntilTheGameIsLeft) {
    TestGame game;
    Notifications::instance()->ClearNotifications();
    const auto& sessions = KoruPlayerSettings::instance()->usageDataList();
    ASSERT_EQ(sessions.size(), 1u);
    game.time.Advance(600);
    const Ticks left = game.time.utc;
    game.app.CloseWindow();
    game.Frame();
    EXPECT_TRUE(game.app.HasEnded());
    EXPECT_EQ(sessions.back()->lastTimeSessionExit, left);
}

TEST(Notifications, ClosingAMinimisedGameIsNoReturn) {
    TestGame game;
    Notifications::instance()->ClearNotifications();
    const auto& sessions = KoruPlayerSettings::instance()->usageDataList();
    game.time.Advance(60);
    const Ticks left = game.time.utc;
    game.app.SetPaused(true);
    game.time.Advance(8 * 3600);
    game.app.CloseWindow();
    game.Frame();
    EXPECT_TRUE(game.app.HasEnded());
    ASSERT_EQ(sessions.size(), 1u);
    // The exit stays at the moment of minimising: the eight hours until the window closes are
    // neither played nor a return.
    EXPECT_EQ(sessions.back()->lastTimeSessionExit, left);
    EXPECT_EQ(sessions.back()->countTimesCameBack, 0);
}

} // namespace
