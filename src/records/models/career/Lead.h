/*
 * Holds the leaderboards of a competition or event, the answer to a score update, the positions of
 * players, and the winnings kept for the player. The ranking and prize types of Lead::Leaderboard
 * are reused by the segmented boards, and the prize also by PlayerPositions, while
 * UpdateLeadResponse declares its own pair. Strings start present but empty and lists start as
 * emptyList, whereas the shared_ptr members start null and have to be tested before use. A member
 * added to a type here also needs a number in that type's RECORD list.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

// One competition with its leaderboards.
struct Lead {
    // An undivided board: one list of ranked players, with the prizes beside them in a list of
    // their own rather than inside each ranking.
    struct Leaderboard {
        struct Ranking {
            std::optional<std::string> name = "";
            std::optional<std::string> playerId = "";
            // Stars and scores are text, so convert them before comparing: as strings "9" sorts
            // after "10".
            std::optional<std::string> stars = "";
            std::optional<std::string> country = "";
            std::optional<std::string> score = ""; // a whole number
            // 0 is also the default, so an entry without a rank has to be given its negative value
            // explicitly.
            int32_t leaderboardIndex = 0;          // 0 is the top; negative when not ranked
            std::optional<std::string> imageUrl = "";
            std::optional<std::string> score2 = "";
            std::optional<std::string> scoreComposit = "";
            std::optional<std::string> replayId = "";
            std::optional<std::string> replayLikes = "";
            std::optional<std::string> rank2 = "";
            Bytes unknownFields;

            static const RecordTable recordTable;
        };

        struct Prize {
            int32_t prize_rank = 0;
            int32_t prize_cash = 0;
            int32_t prize_coins = 0;
            std::optional<std::string> name = "";
            // A prize has this pair of bounds as well as the single prize_rank; they are separate
            // members, and setting one does not update the other.
            int32_t min_rank = 0;
            int32_t max_rank = 0;
            std::optional<std::string> min_rank_value_type = "";
            std::optional<std::string> max_rank_value_type = "";
            int32_t prize_group_id = 0;
            std::optional<std::string> rewards = "";
            Bytes unknownFields;

            static const RecordTable recordTable;
        };

        std::optional<std::string> name = "";
        RecordList<Ranking> rankings = emptyList;
        // Held apart from rankings, so the player's own entry can be present even when the list
        // does not contain it.
        std::shared_ptr<Ranking> player;
        RecordList<Prize> prizes = emptyList;
        // Null means there is no winnings entry at all, which differs from an entry whose amounts
        // are 0.
        std::shared_ptr<Prize> winnings;
        int32_t totalInLead = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // A board split into ranges: players and prizes belong to a range here, not to the board as in
    // Leaderboard. To visit all listed players, go through rankRange and then through the players
    // of each range.
    struct SegmentedLeaderboard {
        struct RankRange {
            // Not the type of the prizes member below, which points to a Leaderboard::Prize.
            struct Prizes {
                int32_t gets_coins = 0;
                int32_t gest_cash = 0;
                Bytes unknownFields;

                static const RecordTable recordTable;
            };

            std::optional<std::string> name = "";
            // A single prize entry for the range, or null, despite the plural; Leaderboard has a
            // list in this place.
            std::shared_ptr<Leaderboard::Prize> prizes;
            RecordList<Leaderboard::Ranking> players = emptyList;
            Bytes unknownFields;

            static const RecordTable recordTable;
        };

        std::optional<std::string> name = "";
        int32_t priority = 0;
        RecordList<RankRange> rankRange = emptyList;
        std::shared_ptr<Leaderboard::Ranking> player;
        std::shared_ptr<Leaderboard::Prize> winnings;
        int32_t totalInLead = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    int32_t competitionIndex = 0;
    RecordList<Leaderboard> leaderboards = emptyList;
    int64_t compEndTimestamp = 0; // seconds from the answer to the end
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// Like Lead, but with segmented and undivided boards in two lists, so code that handles the whole
// competition has to go through both.
struct CombinationLeads {
    int32_t competitionIndex = 0;
    RecordList<Lead::SegmentedLeaderboard> segmentedLeaderboards = emptyList;
    RecordList<Lead::Leaderboard> nonSegmentedLeaderboards = emptyList;
    int64_t compEndTimestamp = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// Boards of both kinds with a start as well as an end; the event has a text id next to the numeric
// competitionIndex.
struct EventLeads {
    int32_t competitionIndex = 0;
    int64_t endTimestamp = 0;
    int64_t startTimestamp = 0;
    RecordList<Lead::SegmentedLeaderboard> segmentedLeaderboards = emptyList;
    RecordList<Lead::Leaderboard> nonSegmentedLeaderboards = emptyList;
    std::optional<std::string> eventId = "";
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct UpdateLeadResponse {
    struct LeaderboardUpdate {
        // A separate type from Lead::Leaderboard::Ranking, with score1 and score where that one
        // has score and scoreComposit. No conversion is declared, so values have to be copied
        // member by member.
        struct Ranking {
            std::optional<std::string> name = "";
            std::optional<std::string> playerId = "";
            std::optional<std::string> stars = "";
            std::optional<std::string> country = "";
            std::optional<std::string> score1 = "";
            int32_t leaderboardIndex = 0;
            std::optional<std::string> imageUrl = "";
            std::optional<std::string> score2 = "";
            std::optional<std::string> score = "";
            Bytes unknownFields;

            static const RecordTable recordTable;
        };

        // Has the same members as Lead::Leaderboard::Prize but is a distinct type, so a shared_ptr
        // to one can't be assigned to the other.
        struct Prize {
            int32_t prize_rank = 0;
            int32_t prize_cash = 0;
            int32_t prize_coins = 0;
            std::optional<std::string> name = "";
            int32_t min_rank = 0;
            int32_t max_rank = 0;
            std::optional<std::string> min_rank_value_type = "";
            std::optional<std::string> max_rank_value_type = "";
            int32_t prize_group_id = 0;
            std::optional<std::string> rewards = "";
            Bytes unknownFields;

            static const RecordTable recordTable;
        };

        std::optional<std::string> name = "";
        std::shared_ptr<Ranking> player;
        std::shared_ptr<Prize> winnings;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // 0 is also the value in an object that was never filled in, so it does not by itself show
    // that an answer arrived.
    int32_t responseCode = 0;
    RecordList<LeaderboardUpdate> updatedLeaderboards = emptyList;
    RecordList<LeaderboardUpdate> lastPlaces = emptyList;
    bool shouldUploadReplay = false;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// Turned the other way round from Lead: grouped by player, with the boards listed under each one.
struct PlayerPositions {
    struct PlayerPosition {
        struct LeadPosition {
            // The board is given by name only; there is no pointer to the Leaderboard itself.
            std::optional<std::string> leadName = "";
            std::shared_ptr<Lead::Leaderboard::Prize> prize;
            int32_t leaderboardIndex = 0;
            int32_t totalInLead = 0;
            Bytes unknownFields;

            static const RecordTable recordTable;
        };

        std::optional<std::string> name = "";
        std::optional<std::string> playerId = "";
        std::optional<std::string> stars = "";
        std::optional<std::string> country = "";
        std::optional<std::string> imageUrl = "";
        std::optional<std::string> score = "";
        RecordList<LeadPosition> leadPositions = emptyList;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    RecordList<PlayerPosition> players = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// Prizes fetched for the player. Kept in "winningsDao.bytes".
struct WinningsDAO {
    // This and combWinningsLead are independent pointers, so either, both or neither can be set,
    // while ackReceived is one flag for the two.
    std::shared_ptr<Lead> winningsLead;
    bool ackReceived = false;
    std::shared_ptr<CombinationLeads> combWinningsLead;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
