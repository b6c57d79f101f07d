#pragma once

#include "economy/MultiplayerRoomType.h"
#include "engine/data/Fields.h"
#include "foundation/localisation/L10NString.h"

#include <functional>
#include <string>
#include <vector>

// What opens a room, a cue, a section of the shop or a quest. A new one is open.
class LockCondition {
public:
    enum class LockConditionType : int32_t {
        Stars,
        Stage,
        EliteStars,
        CollectAllCues,
        CollectXCues,
        Achievement,
        Level,
        PlayGamesInRoom,
        WinGamesInRoom,
        MultiplayerTrophies,
    };
    friend ENUM_NAMES(LockConditionType, Stars, Stage, EliteStars, CollectAllCues, CollectXCues, Achievement,
                      Level, PlayGamesInRoom, WinGamesInRoom, MultiplayerTrophies);

    LockConditionType lockType = LockConditionType::Stars;
    int numStarsToUnlock = 0; // trophies, too
    int stageIndex = 0;
    std::string cueManufacturerName, cueSectionName; // whose cues count
    int levelToUnlock = 0;
    std::vector<std::string> achievementsToUnlock;
    MultiplayerRoomType roomType = MultiplayerRoomType::PeeWee;
    int playsInRoomType = 0; // wins, too
    int cuesToUnlock = 0;

    FIELDS(LockCondition, NoBase, lockType, numStarsToUnlock, stageIndex, cueManufacturerName, cueSectionName,
           levelToUnlock, achievementsToUnlock, roomType, playsInRoomType, cuesToUnlock)

    bool isLocked() const { return currentProgress() < totalProgress(); }
    bool isAlwaysOpen() const { return totalProgress() == 0; }
    float unlockProgress() const; // from 0 to 1
    int currentProgress() const;
    int totalProgress() const;
    int starsStillNeededToUnlock() const; // or whatever it asks for

    // "Win 2 more games in Dockside to unlock!"
    L10NString lockExplanation(std::string_view careerName = "Career") const;
    L10NString lockExplanation2() const { return lockExplanation(); }
    L10NString shortLockExplanation() const; // "2 wins"
    L10NString L10NStageNameToPass() const;

    // What opened since the states were last saved is new. For this run of the game.
    void saveLockedState() const { isLockedState = isLocked(); }
    bool isNewUnlocked() const { return isLockedState && !isLocked(); }

private:
    mutable bool isLockedState = false;
};

// How far the player is, as the rooms say that keep it; each sets its part when the program starts. What
// nobody answers has not been reached.
struct LockFacts {
    struct Count {
        int current = 0, total = 0;
    };
    std::function<int()> stars, eliteStars;
    std::function<bool(int stage)> isStagePassed;
    std::function<L10NString(int stage)> stageName;
    std::function<Count(const std::string& manufacturer, const std::string& section)> ownedCues;
    std::function<L10NString(MultiplayerRoomType)> roomName;
    std::function<int()> highestOpenStageGroup; // of the career

    static LockFacts& Provided();
    // Up to which season cues are found and sold: as far as the career or the rooms have led.
    static int HighestSeasonReached();
};
