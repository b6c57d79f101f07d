/*
 * Nests room progress and sponsorship: a room may point to a RoomSponsorship, which lists
 * Sponsorships, each with tasks and a reward. Reward and Task both have an enum called Type, so
 * outside code needs the full path to tell them apart. The pointers start null, so a room without
 * a sponsorship and a task without a reward are both possible states.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct MultiplayerRoomsData {
    struct MultiplayerRoomData {
        struct RoomSponsorship {
            struct Sponsorship {
                struct Reward {
                    enum class Type : int32_t { coins, korudollars };

                    // coins is 0, so a default Reward is a coins reward with cost 0; only a null
                    // pointer to Reward can show that there is none.
                    Type type = Type::coins;
                    int32_t cost = 0;

                    static const RecordType recordType;
                };

                struct Task {
                    enum class Type : int32_t { Win, Finish, Trickshot, Base };

                    Type type = Type::Win;
                    int32_t count = 0;
                    int32_t countAchieved = 0;
                    std::shared_ptr<Reward> reward;
                    // Claiming is tracked per task here and per sponsorship by isClaimed, so the
                    // two need separate updates.
                    bool isRewardClaimed = false;
                    std::optional<std::string> taskId;
                    bool isTaskCompleted = false;

                    static const RecordType recordType;
                };

                std::shared_ptr<Reward> reward;
                RecordList<Task> tasks;
                std::optional<std::string> cueName;
                bool isClaimed = false;
                int64_t currentUpdateIteration = 0;

                static const RecordType recordType;
            };

            RecordList<Sponsorship> sponsorships;
            int64_t timeOfLastUpdate = 0;
            int64_t currentUpdateIteration = 0;

            static const RecordType recordType;
        };

        int32_t roomType = 0;
        std::optional<std::string> roomName;
        int32_t timesPlayed = 0;
        bool seenUnlocked = false;
        int64_t totalCashWon = 0;
        int32_t wonGames = 0;
        int32_t wonGamesInRow = 0;
        std::shared_ptr<RoomSponsorship> roomSponsorship;

        static const RecordType recordType;
    };

    RecordList<MultiplayerRoomData> rooms;

    static const RecordType recordType;
};

// Standing in ProtoModels, the namespace around the class, lets argument-dependent lookup find
// this overload from the nested enum.
constexpr std::string_view
MembersOf(MultiplayerRoomsData::MultiplayerRoomData::RoomSponsorship::Sponsorship::Reward::Type) {
    return "coins, korudollars";
}

constexpr std::string_view
MembersOf(MultiplayerRoomsData::MultiplayerRoomData::RoomSponsorship::Sponsorship::Task::Type) {
    // The order is that of the enum, so position gives the value: Trickshot is third and has value
    // 2.
    return "Win, Finish, Trickshot, Base";
}

} // namespace ProtoModels
