#pragma once

#include "ai/CareerPoolAIPlayer.h"
#include "multiplayer/MultiplayerProfileData.h"

// A computer opponent, shown as people are: his name, his face and his flag, and nothing of his past.
class CareerAIPlayerMultiplayerProfileData : public MultiplayerProfileData {
public:
    CareerAIPlayerMultiplayerProfileData(const CareerPoolAIPlayer& player, std::string shownName)
        : player(player), shownName(std::move(shownName)) {}

    std::string playerName() const override { return shownName; }
    std::string avatarSpriteName() const override { return player.avatarSprite; }
    int64_t totalCoinsOwned() const override { return -1; } // he keeps that to himself
    int playerFlag() const override { return static_cast<int>(player.flag); }

private:
    const CareerPoolAIPlayer& player; // content, which stays
    const std::string shownName;
};
