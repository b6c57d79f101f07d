#pragma once

#include "multiplayer/MultiplayerProfileData.h"

#include <memory>
#include <optional>

struct RoomInfo;

// The player of this device, as boards and dialogs show him.
class LocalPlayerMultiplayerProfileData : public MultiplayerProfileData {
public:
    explicit LocalPlayerMultiplayerProfileData(std::shared_ptr<RoomInfo> room = nullptr)
        : room(std::move(room)) {}

    // From now on the cups are those of this moment, whatever the match changes.
    void LockTrophies();

    std::string readeableIdString() const override;
    int totalPlaysRoom() const override;
    int totalWinsRoom() const override;
    int64_t totalPrizeRoom() const override;
    bool isLocalPlayer() const override { return true; }
    int numWins() const override;
    int numPlayedGames() const override;
    int64_t totalCoinsOwned() const override;
    int64_t totalCoinsWon() const override;
    std::string playerName() const override;
    std::string avatarSpriteName() const override { return "portrait-you"; }
    std::string avatarImageUrl() const override;
    int playerFlag() const override;
    int experience() const override;
    int64_t multiplayerCupsCollected() const override;
    double rankLevel() const override;
    int NumTimesAchieved(const GameAchievementBase& achievement) const override;
    int AchievementProgress(const GameAchievementBase& achievement) const override;
    std::shared_ptr<const ProtoModels::MultiplayerStats> stats() const override;

private:
    const std::shared_ptr<RoomInfo> room; // whose matches are told; none outside rooms
    std::optional<int64_t> trophies;
};
