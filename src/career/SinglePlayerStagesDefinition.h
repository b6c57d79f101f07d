#pragma once

#include "engine/core/Ref.h"
#include "foundation/core/AssetSingleton.h"
#include "foundation/localisation/L10NString.h"
#include "play/PoolGameParams.h"
#include "play/PoolMatchEvents.h"

#include <memory>
#include <string>
#include <vector>

// Somebody to play for money. The fee is taken when the match begins.
struct CityOpponent : PoolMatchEventsDelegate, std::enable_shared_from_this<CityOpponent> {
    std::string playerName, text;
    std::string aiPlayer; // how he plays, one of the computer's
    RulesName rulesName = RulesName::EightBallPoolRules;
    double rankLevel = 0; // as players have it: the fraction is the way to the next
    int coinsCost = 0, prize = 0, energyRequired = 0;
    float pressure = 0; // on the player's aim
    FIELDS(CityOpponent, NoBase, playerName, text, aiPlayer, rulesName, rankLevel, coinsCost, prize,
           energyRequired, pressure)

    int index = 0, roomIndex = 0;
    bool requiresEnergy() const { return energyRequired > 0; }
    bool requiresEntryFee() const { return coinsCost > 0; }
    bool isPassed() const;
    std::shared_ptr<PoolGameParams> GetPoolGameParams();

    void PoolMatchStart(PoolMatch& match) override;
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override;

private:
};

// The back rooms of the city, each with those who wait there.
class SinglePlayerStagesDefinition : public AssetSingleton<SinglePlayerStagesDefinition> {
public:
    struct Room {
        std::string name;
        std::vector<std::shared_ptr<CityOpponent>> opponents;
        FIELDS(Room, NoBase, name, opponents)

        L10NString L10NName() const { return L10N(name); }
        CityOpponent* GetActiveOpponent() const; // the first not passed, else the last; none in an empty room
    };
    std::vector<Room> rooms;
    FIELDS(SinglePlayerStagesDefinition, DataAsset, rooms)

    const Room* GetRoom(const std::string& roomName) const; // none when there is none
    void UpdateData() override;
};
