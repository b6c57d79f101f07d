#pragma once

#include "base/Color.h"
#include "economy/LockCondition.h"
#include "economy/MultiplayerRoomType.h"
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

        // How hard it is to aim there, whatever lies on the table.
        struct DifficultyDefinition {
            std::string name;
            float aimLengthMult = 1, aimingPressure = 1;
            PoolGameParams::AimingType aimingType = PoolGameParams::AimingType::Pressure;
            bool useRoom = false; // aims spread as in this room of the lobby
            MultiplayerRoomType roomType = MultiplayerRoomType::PeeWee;
            FIELDS(DifficultyDefinition, NoBase, name, aimLengthMult, aimingPressure, aimingType, useRoom,
                   roomType)

            void ApplyToChallenge(Challenge& challenge) const;
        };

        std::string roomName; // the key of what was laid and bought here, for ever
        std::string displayName, description;
        RulesName rulesName = RulesName::SevenBallRules;
        int tableConfigIndex = 0, arenaIndex = 0;
        int minBallsOnTable = 1, maxBallsOnTable = 15;
        std::string challengeTemplateName; // of PoolChallenges.json: what lies there already
        std::vector<DifficultyDefinition> difficulties;
        int difficultyIndex = 0;
        bool isBallScaleOverriden = false;
        float ballScale = 1;
        Color cloth{0.09f, 0.48f, 0.3f, 1};
        PoolGameParams::Opponent playerType = PoolGameParams::Opponent::HumanPlayerExtendPos;
        int controlsIndex = 1;
        // Of the attempts that prove a stage.
        int freeReplaysWhenValidating = 0, energyWhenValidating = 0;
        // Of a published stage, for those who play it.
        int rewindCost = 1, freeReplaysWhenPlaying = 0, energyWhenPlaying = 0;
        int minClientVersionThatCanPlay = 0;
        // How wide the editor sees, in degrees: at first (0: all of the table), at the nearest and all of it.
        float editorInitialFOV = 0, minEditorCameraFOV = 6, maxEditorCameraFOV = 28;
        std::vector<RoomProperties> properties;
        LockCondition lockCondition;
        SingleCurrencyPrice price;
        FIELDS(Room, NoBase, roomName, displayName, description, rulesName, tableConfigIndex, arenaIndex,
               minBallsOnTable, maxBallsOnTable, challengeTemplateName, difficulties, difficultyIndex,
               isBallScaleOverriden, ballScale, cloth, playerType, controlsIndex, freeReplaysWhenValidating,
               energyWhenValidating, rewindCost, freeReplaysWhenPlaying, energyWhenPlaying,
               minClientVersionThatCanPlay, editorInitialFOV, minEditorCameraFOV, maxEditorCameraFOV,
               properties, lockCondition, price)

        bool isOwned() const;
        bool PayAndOwn() const; // false when there is not enough; then nothing changes
        const DifficultyDefinition* selectedDifficulty() const; // none without any
        // Table, rules, aim and costs; the balls stay.
        void ApplyTo(Challenge& challenge) const;
        std::vector<PoolBallType> BallsForRule() const; // what lies in the tray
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
