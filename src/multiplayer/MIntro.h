#pragma once

#include <string>
#include <vector>

// How a player introduces himself before a match over the network.
struct MIntro {
    struct AchievementData {
        std::string name;
        int numTimesCompleted = 0;
    };

    int version = 0;
    float timeStamp = 0; // the later one takes seat 0 on its own side
    int myFlag = 0;
    std::string myName;
    float eloRank = 0;
    int multiplayerWins = 0, multiplayerLoses = 0;
    int level = 0;
    int experience = 0;
    int opponentCoins = 0;           // the sender's
    std::string supportRoomNameGUID; // where to meet again after a disconnect
    std::string remoteCueId;
    int cueLevel = 0;
    std::string opponentPid; // the sender's
    std::string opponentImageUrl;
    std::string privateId;
    std::vector<AchievementData> achievements;

    bool hasPatchForReconnect() const { return version > 2; }
    bool moveToShootOutFromDRules() const { return version > 3; }
    bool supportsStateMatches() const { return version > 5; }
    bool isStateSnookerCapable() const { return version > 9; }
};
