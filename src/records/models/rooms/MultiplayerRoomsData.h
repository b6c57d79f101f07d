#pragma once

#include "records/Record.h"

namespace ProtoModels {

// What the player has done in each room.
struct MultiplayerRoomsData {
    struct MultiplayerRoomData {
        struct RoomSponsorship {
            // The offer for one cue, found by its name.
            struct Sponsorship {
                struct Reward {
                    enum class Type : int32_t { coins, korudollars };
                    friend ENUM_NAMES(Type, coins, korudollars);

                    Type type = Type::coins;
                    int32_t cost = 0;

                    static const RecordTable recordTable;
                };

                struct Task {
                    enum class Type : int32_t { Win, Finish, Trickshot, Base };
                    friend ENUM_NAMES(Type, Win, Finish, Trickshot, Base);

                    Type type = Type::Win;
                    int32_t count = 0;
                    int32_t countAchieved = 0;
                    std::shared_ptr<Reward> reward; // the offer's reward when absent
                    bool isRewardClaimed = false;
                    std::optional<std::string> taskId;
                    bool isTaskCompleted = false;

                    static const RecordTable recordTable;
                };

                std::shared_ptr<Reward> reward;
                RecordList<Task> tasks;
                std::optional<std::string> cueName;
                bool isClaimed = false;
                int64_t currentUpdateIteration = 0; // of the room when this offer was made

                static const RecordTable recordTable;
            };

            RecordList<Sponsorship> sponsorships;
            int64_t timeOfLastUpdate = 0;
            int64_t currentUpdateIteration = 0; // counts the refreshes of all offers

            static const RecordTable recordTable;
        };

        int32_t roomType = 0; // the key
        std::optional<std::string> roomName;
        int32_t timesPlayed = 0;
        bool seenUnlocked = false; // from then on the room stays open
        int64_t totalCashWon = 0;
        int32_t wonGames = 0;
        int32_t wonGamesInRow = 0;
        std::shared_ptr<RoomSponsorship> roomSponsorship;

        static const RecordTable recordTable;
    };

    // A match that was lost because the player's line was dead, and what that has cost him.
    struct BrokenOffMatch {
        int64_t service = 0; // that it was played on: when that one had begun
        int32_t fee = 0;
        float rating = 0;
        int32_t winsInRow = 0;

        static const RecordTable recordTable;
    };

    RecordList<MultiplayerRoomData> rooms;
    RecordList<BrokenOffMatch> brokenOff; // until the service says whether it was gone itself

    static const RecordTable recordTable;
};

} // namespace ProtoModels
