#pragma once

#include "base/Color.h"
#include "economy/LockCondition.h"
#include "economy/SingleCurrencyPrice.h"
#include "foundation/core/AssetSingleton.h"
#include "play/PoolGameParams.h"

#include <string>
#include <vector>

struct Challenge;

// The tables on which players lay stages of their own: assets/data/ChallengeRoomsDB.json.
class ChallengeRoomsDB : public AssetSingleton<ChallengeRoomsDB> {
public:
    struct Room {
        // A bar on its card.
        struct RoomProperties {
            std::string text;
            float fill = 0;
            FIELDS(RoomProperties, NoBase, text, fill)
        };

        std::string roomName; // the key of what was laid and bought here, for ever
        std::string displayName, description;
        RulesName rulesName = RulesName::SevenBallRules;
        int tableConfigIndex = 0, arenaIndex = 0;
        int minBallsOnTable = 1, maxBallsOnTable = 15;
        float aimLengthMult = 1;
        Color cloth{0.09f, 0.48f, 0.3f, 1};
        // Of a published stage, for those who play it.
        int rewindCost = 1, freeReplaysWhenPlaying = 0, energyWhenPlaying = 0;
        int minClientVersionThatCanPlay = 0;
        std::vector<RoomProperties> properties;
        LockCondition lockCondition;
        SingleCurrencyPrice price;
        FIELDS(Room, NoBase, roomName, displayName, description, rulesName, tableConfigIndex, arenaIndex,
               minBallsOnTable, maxBallsOnTable, aimLengthMult, cloth, rewindCost, freeReplaysWhenPlaying,
               energyWhenPlaying, minClientVersionThatCanPlay, properties, lockCondition, price)

        bool isOwned() const;
        bool PayAndOwn() const; // false when there is not enough; then nothing changes
        // Table, rules and costs; the balls stay.
        void ApplyTo(Challenge& challenge) const;
        // What lies in the tray, and how many of it the table takes.
        std::vector<PoolBallType> BallsForRule() const;
        static int MostOf(PoolBallType type) { return type == PoolBallType::RedBall ? 15 : 1; }
    };
    // How hard players find each other's stages, in words.
    struct DifficultyDescriptor {
        std::string name, displayName, styleName;
        int rating = 0;
        FIELDS(DifficultyDescriptor, NoBase, name, displayName, styleName, rating)
    };
    std::vector<Room> rooms;
    std::vector<DifficultyDescriptor> difficultyDescriptors;
    FIELDS(ChallengeRoomsDB, DataAsset, rooms, difficultyDescriptors)

    // The first one for stages that were laid before there were rooms, and for rooms that are gone.
    const Room& GetRoomForName(const std::string& roomName) const;
    // The last one for a rating that has none of its own; none without any.
    const DifficultyDescriptor* GetDifficultyForRating(int rating) const;
};
