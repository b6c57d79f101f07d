#pragma once

#include "engine/data/Fields.h"
#include "foundation/core/KoruNotificationCenter.h"

#include <string>
#include <vector>

// A feat of matches against others. It can be done again and again; how often, stands in the player's record.
class GameAchievementBase {
public:
    enum class Kind { WinStreak, Domination, PerfectBreak, SnookerEscape, LeaguePlace };
    friend ENUM_NAMES(Kind, WinStreak, Domination, PerfectBreak, SnookerEscape, LeaguePlace);

    struct AchievementChangedMessage : BusEvent {
        const GameAchievementBase* achievement = nullptr;
        int prevProgress = 0, curProgress = 0;
        int prevTimesComplete = 0, curTimesComplete = 0;
    };

    std::string name; // its record's
    Kind kind = Kind::WinStreak;
    std::string displayName, description, icon;
    int priority = 0;                    // higher ones are shown first
    std::vector<int> levelDefinitions;   // how many steps each completion takes; the last number from then on
    bool allBallsNeedToBePotted = false; // a perfect break clears the table
    std::string leaderboardPrizeName;    // the prize that a place in the league brings
    std::vector<std::string> betterPrizeNames; // those of still better places
    std::vector<std::string> excludedRooms;    // types of rooms where the feats of snooker don't count
    FIELDS(GameAchievementBase, NoBase, name, kind, displayName, description, icon, priority,
           levelDefinitions, allBallsNeedToBePotted, leaderboardPrizeName, betterPrizeNames, excludedRooms)

    int numberOfTimesCompleted() const;
    int numStepsCompleted() const; // towards the next time
    int numberNeedToComplete() const { return NeedAfter(numberOfTimesCompleted()); }
    int NeedAfter(int timesCompleted) const;

    // Saved at once; who listens to the bus hears of it. Steps beyond a completion are dropped.
    void AddSteps(int steps) const;
    void StartAgain() const; // no step is left, as when a streak ends
    void Complete() const;

private:
    void Send(int progressBefore, int timesBefore) const;
};
