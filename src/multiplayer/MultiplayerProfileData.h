#pragma once

#include <cstdint>
#include <memory>
#include <string>

class GameAchievementBase;
namespace ProtoModels {
struct MultiplayerStats;
}

// What boards and dialogs show about a player, whoever it is. This base is a player nobody knows.
class MultiplayerProfileData {
public:
    virtual ~MultiplayerProfileData() = default;

    int fee = 0; // of the match that is shown

    virtual std::string readeableIdString() const { return {}; }
    virtual int totalPlaysRoom() const { return 0; }
    virtual int totalWinsRoom() const { return 0; }
    virtual int64_t totalPrizeRoom() const { return 0; }
    virtual bool isLocalPlayer() const { return false; }
    virtual float winPercent() const {
        return numPlayedGames() < 1 ? 1
                                    : static_cast<float>(numWins()) / static_cast<float>(numPlayedGames());
    }
    virtual int numWins() const { return 0; }
    virtual int numPlayedGames() const { return 0; }
    virtual int64_t totalCoinsOwnedBeforeFee() const { return totalCoinsOwned() + fee; }
    virtual int64_t totalCoinsOwned() const { return 0; } // below 0: not known
    virtual int64_t totalCoinsWon() const { return 0; }
    virtual std::string playerName() const { return {}; }
    virtual std::string avatarSpriteName() const { return "Avatar"; }
    virtual std::string avatarImageUrl() const { return {}; }
    virtual int playerFlag() const { return 0; }
    virtual int experience() const { return 0; }
    virtual int64_t multiplayerCupsCollected() const { return 0; }
    virtual double rankLevel() const { return 0; }
    virtual int NumTimesAchieved(const GameAchievementBase&) const { return 0; }
    virtual int AchievementProgress(const GameAchievementBase&) const { return -1; } // -1: not known
    virtual std::shared_ptr<const ProtoModels::MultiplayerStats> stats() const { return nullptr; }
};
