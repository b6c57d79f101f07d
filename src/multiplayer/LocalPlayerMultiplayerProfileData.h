#pragma once

#include "multiplayer/MultiplayerProfileData.h"

#include <optional>

// The player of this device, as boards and dialogs show him.
class LocalPlayerMultiplayerProfileData : public MultiplayerProfileData {
public:
    // From now on the cups are those of this moment, whatever the match changes.
    void LockTrophies();

    bool isLocalPlayer() const override { return true; }
    int numWins() const override;
    int numPlayedGames() const override;
    int64_t totalCoinsOwned() const override;
    std::string playerName() const override;
    std::string avatarImageUrl() const override;
    int playerFlag() const override;
    int experience() const override;
    int64_t multiplayerCupsCollected() const override;
    double rankLevel() const override;

private:
    std::optional<int64_t> trophies;
};
