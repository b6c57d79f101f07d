/*
 * Holds plain data about matches played against others. MultiplayerStats gathers one GameStats for
 * each match and one RoomStats for each room, and PlayerInfoStats wraps it together with facts
 * about the device and the app. PlayedGamesTracker keeps its own short entries and shares no data
 * with the other two. None of these types has logic, so values that depend on each other must be
 * kept in step by the code that fills them.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct MultiplayerStats {
    struct Break {
        int32_t score = 0;

        static const RecordTable recordTable;
    };

    // One match for a prize.
    struct GameStats {
        std::optional<std::string> roomName;
        int64_t timeWhenPlayedTicks = 0; // local time
        // The average, the least and the greatest are stored side by side, and nothing here
        // derives one from another.
        float shotTimeAverage = 0;
        float shotTimeMin = 0;
        float shotTimeMax = 0;
        float potPercentage = 0; // -1 when it was not counted
        // Stored apart from the list of breaks: adding a Break leaves breakMin, breakMax and
        // breakAverage as they were, so whoever adds one updates them too.
        int32_t breakMin = 0;
        int32_t breakMax = 0;
        float breakAverage = 0;
        RecordList<Break> breaks;
        std::optional<std::string> opponentId;
        std::optional<std::string> opponentName;
        std::optional<std::string> opponentImageUrl;
        int32_t opponentFlag = 0;
        int32_t myScore = 0;
        int32_t opponentScore = 0;
        bool isGameWon = false;
        bool isDisconnect = false;
        bool isPerfectBreak = false;
        int32_t gameIndex = 0;
        int32_t gameInRoomIndex = 0;
        double opponentLevel = 0;
        bool isMyClientExitGameBeforeEnd = false;
        int32_t roomIndex = 0;
        int32_t coins = 0;
        int32_t attemptedShots = 0;
        int32_t pottedBalls = 0;

        static const RecordTable recordTable;
    };

    struct RoomStats {
        // Starts unset, and an entry without it cannot be found by its key.
        std::optional<std::string> roomName; // the room's id, the key
        int32_t roomIdentifier = 0;
        int32_t roomIndex = 0;
        // Running totals beside the list of games; a match that is added to games does not count
        // here by itself.
        int32_t wonGames = 0;
        int32_t lostGames = 0;
        int64_t trophies = 0;

        static const RecordTable recordTable;
    };

    std::optional<std::string> playerId;
    int64_t startTrackingTimeTicks = 0;
    RecordList<GameStats> games; // oldest first
    RecordList<RoomStats> roomStats;

    static const RecordTable recordTable;
};

// What the lobby shows the other player.
struct PlayerInfoStats {
    std::optional<std::string> playerId;
    // Null until someone sets it, which tells a player without statistics from one whose numbers
    // are all 0.
    std::shared_ptr<MultiplayerStats> stats;
    std::optional<std::string> device;
    std::optional<std::string> appVersion;
    std::optional<std::string> appBuildNumber;

    static const RecordTable recordTable;
};

// Whom the player has met lately. Kept in "mp.bytes".
struct PlayedGamesTracker {
    struct PlayedGame {
        std::optional<std::string> opponentId;
        int32_t currency = 0;
        bool isWon = false;
        int64_t timePlayed = 0;
        int32_t room = 0;

        static const RecordTable recordTable;
    };

    RecordList<PlayedGame> playedGames;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
