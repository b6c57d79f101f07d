/*
 * Describes a player to the opponent: rank, cue, winnings and the room formats by app version. The
 * message refers to its formats and statistics through pointers, and both are null until set.
 */
#pragma once

#include "records/Record.h"
#include "records/models/rooms/MultiplayerStats.h"

namespace ProtoModels::Snooker {

struct RoomFormats {
    struct RoomFormatRange {
        int32_t minVersion = 0;
        int32_t maxVersion = 0;
        int32_t format = 0;

        static const RecordTable recordTable;
    };

    // Stands beside the ranges as the format that belongs to none of them.
    int32_t defaultFormat = 0;
    RecordList<RoomFormatRange> ranges;

    static const RecordTable recordTable;
};

// What two players tell each other before a match.
struct RoomIntroMessage {
    std::shared_ptr<RoomFormats> formats;
    double rankLevel = 0;
    int64_t totalCashWon = 0;
    std::optional<std::string> cueName;
    int32_t cueLevel = 0;
    std::optional<std::string> analyticsId;
    int32_t gamesPlayed = 0;
    int32_t gamesWon = 0;
    int64_t totalCashWonInRoom = 0;
    int32_t version = 0;
    std::optional<std::string> chalkID;
    bool isNameVerified = false;
    bool isRegisteredUser = false;
    bool wantsStategame = false;
    // The member is spelled this way in the record table too, so both places change together.
    std::shared_ptr<MultiplayerStats> mutliplayerStats;
    int32_t trophies = 0;

    static const RecordTable recordTable;
};

} // namespace ProtoModels::Snooker
