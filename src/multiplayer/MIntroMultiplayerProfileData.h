#pragma once

#include "multiplayer/MultiplayerProfileData.h"

#include <memory>
#include <optional>

struct MIntro;
struct RoomInfo;

// The opponent of a match over the network, by what he said about himself. His texts are his own: labels show
// them as they are, without colours or signs.
class MIntroMultiplayerProfileData : public MultiplayerProfileData {
public:
    MIntroMultiplayerProfileData(std::shared_ptr<MIntro> intro, std::shared_ptr<RoomInfo> roomInfo)
        : intro(std::move(intro)), roomInfo(std::move(roomInfo)) {}

    const std::shared_ptr<MIntro> intro;
    const std::shared_ptr<RoomInfo> roomInfo;

    std::string readeableIdString() const override;
    int totalPlaysRoom() const override;
    int totalWinsRoom() const override;
    int64_t totalPrizeRoom() const override;
    int numWins() const override;
    int numPlayedGames() const override;
    int64_t totalCoinsOwned() const override;
    int64_t totalCoinsWon() const override;
    std::string playerName() const override;
    std::string guestName() const;
    std::string avatarImageUrl() const override;
    int playerFlag() const override;
    int experience() const override;
    int64_t multiplayerCupsCollected() const override;
    double rankLevel() const override;
    int NumTimesAchieved(const GameAchievementBase& achievement) const override;
    // His past matches. They come some time after his intro, and stay when he has gone.
    std::shared_ptr<const ProtoModels::MultiplayerStats> stats() const override;

    // What the last match has changed, when both play again.
    void BeginRematch(int coinsNow, int cupsBrought);

private:
    std::optional<int> coins;
    std::optional<int64_t> cups;
    mutable std::shared_ptr<const ProtoModels::MultiplayerStats> pastGames;
};
