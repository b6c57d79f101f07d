#pragma once

#include "records/Record.h"
#include "records/models/CollectableItemsModel.h"
#include "records/models/UserChallengeDetails.h"

namespace FBModels {

struct Response {
    std::optional<std::string> callbackHandle;
    std::optional<std::string> status;
    std::optional<std::string> data = "";
    std::optional<std::string> error = "";
    Bytes unknownFields;

    static const RecordType recordType;
};

} // namespace FBModels

namespace ProtoModels {

struct CompetitionMessage {
    int32_t competitionIndex = 0;
    int64_t compEndTimestamp = 0;
    Bytes unknownFields;

    static const RecordType recordType;
};

struct FBLogin {
    std::optional<std::string> fbId;
    std::optional<std::string> pid;
    Bytes unknownFields;

    static const RecordType recordType;
};

struct UserChallengeLeaderboardResponse {
    RecordList<userchallengeleaderboard> leaderboards = emptyList;
    int32_t responseCode = 0;
    Bytes unknownFields;

    static const RecordType recordType;
};

struct LeagueMemberDAO {
    std::optional<std::string> name;
    bool isHuman = false;
    int32_t flag = 0;
    int32_t wins = 0;
    int32_t points = 0;
    int32_t difficulty = 0;
    int32_t prevRank = 0;

    static const RecordType recordType;
};

struct LeagueDAO {
    RecordList<LeagueMemberDAO> participants;
    int32_t machesPlayed = 0;
    int64_t nextMatchActiveTime = 0;
    int64_t creationTime = 0;
    int32_t leagueLevel = 0;

    static const RecordType recordType;
};

struct TournamentDAO {
    RecordList<LeagueMemberDAO> participants;
    int32_t machesPlayed = 0;
    int32_t tournamentType = 0;
    std::optional<std::string> stage;
    std::optional<std::string> semiName;
    std::optional<std::string> quarterName;
    std::optional<std::string> tirdPlaceName;
    std::optional<std::string> finalsName;
    std::optional<std::string> buttonName;

    static const RecordType recordType;
};

struct TournamentCareerDAO {
    struct GenericEventStats {
        int32_t eventId = 0;
        int32_t timesPlayed = 0;
        int32_t numberOfWins = 0;
        int32_t numberOfLosses = 0;

        static const RecordType recordType;
    };

    struct NamedEventPerformance {
        int32_t namedEventId = 0;
        int32_t score = 0;

        static const RecordType recordType;
    };

    struct ActiveSeasonInterval {
        struct ActiveEvent {
            std::shared_ptr<NamedEventPerformance> eventInfo;
            bool isStarted = false;
            bool isFinished = false;
            int32_t stageIndex = 0;

            static const RecordType recordType;
        };

        int32_t seasonId = 0;
        int32_t seasonIntervalId = 0;
        RecordList<ActiveEvent> currentEvents;

        static const RecordType recordType;
    };

    RecordList<GenericEventStats> genericTournamentStats;
    RecordList<NamedEventPerformance> namedTournamentPerformances;
    std::shared_ptr<ActiveSeasonInterval> activeSeasonInterval;

    static const RecordType recordType;
};

struct RoomDecoration {
    struct VisualObject {
        std::optional<std::string> name;
        bool isOwned = false;
        int32_t selectedVariationIndex = 0;

        static const RecordType recordType;
    };

    struct VariantGroup {
        std::optional<std::string> name;
        int32_t selectedVariationIndex = 0;

        static const RecordType recordType;
    };

    struct Room {
        std::optional<std::string> name;
        bool isPassed = false;
        RecordList<VisualObject> visualObjects;
        RecordList<VariantGroup> variantGroups;

        static const RecordType recordType;
    };

    RecordList<Room> rooms;
    int32_t selectedRoomIndex = 0;

    static const RecordType recordType;
};

struct DecoratingRoom {
    std::optional<std::string> name;
    RecordList<CollectableItemsModel::VarietyItem> items;

    static const RecordType recordType;
};

struct DecoratingRooms {
    RecordList<DecoratingRoom> rooms;

    static const RecordType recordType;
};

struct MailMessages {
    struct Message {
        std::optional<std::string> senderName;
        std::optional<std::string> text;
        bool isRead = false;
        int64_t timeReceived = 0;
        int64_t timeRead = 0;
        std::optional<std::string> action;

        static const RecordType recordType;
    };

    RecordList<Message> messages;

    static const RecordType recordType;
};

enum class BoosterType : int32_t { BombBooster, VericalRocketBooster, DiscoBooster };

constexpr std::string_view MembersOf(BoosterType) {
    return "BombBooster, VericalRocketBooster, DiscoBooster";
}

struct Match3Stages {
    struct Stage {
        std::optional<std::string> stageName;
        int32_t stageIndex = 0;
        bool isPassed = false;
        RecordList<int32_t> forbittenBoosters; // each a BoosterType
        bool isIntroMessageShown = false;
        int32_t timesPlayed = 0;

        static const RecordType recordType;
    };

    int32_t passedStages = 0;
    RecordList<Stage> stages;

    static const RecordType recordType;
};

struct GameplayAchievementDAO {
    int32_t scoreAchieved = 0;
    int32_t stageReported = 0;
    std::optional<std::string> name;
    RecordList<std::string> items;

    static const RecordType recordType;
};

struct GameplayAchievementsDAO {
    RecordList<GameplayAchievementDAO> achievements;

    static const RecordType recordType;
};

struct Promotions {
    struct Promotion {
        static const RecordType recordType;
    };

    RecordList<Promotion> promotions;

    static const RecordType recordType;
};

struct GameScoreDAO {
    int32_t player1Pts = 0;
    int32_t player1Games = 0;
    int32_t player2Pts = 0;
    int32_t player2Games = 0;

    static const RecordType recordType;
};

struct CareerGroupStageDAO {
    int32_t timesPlayed = 0;
    int32_t stars = 0;

    static const RecordType recordType;
};

struct CareerGroupDAO {
    int32_t playedGames = 0;
    int32_t wonGames = 0;
    int32_t bestWonGames = 0;
    int32_t timesWon = 0;
    int64_t startWaitTime = 0;
    int64_t waitDuration = 0;
    RecordList<GameScoreDAO> scores;
    RecordList<GameScoreDAO> bestScores;
    int32_t id = 0;
    bool isActive = false;
    RecordList<CareerGroupStageDAO> stages;

    static const RecordType recordType;
};

struct CareerDAO {
    RecordList<CareerGroupDAO> groups;

    static const RecordType recordType;
};

struct CarrerStageDAO {
    std::optional<std::string> name;
    int32_t stars = 0;
    int32_t bestScore = 0;
    int32_t timesPlayed = 0;

    static const RecordType recordType;
};

struct CarrerDAO {
    RecordList<CarrerStageDAO> stages;
    int32_t flag = 0;
    std::optional<std::string> name;

    static const RecordType recordType;
};

struct ScoreDAO {
    int32_t tournamentType = 0;
    int32_t gold = 0;
    int32_t silver = 0;
    int32_t bronze = 0;

    static const RecordType recordType;
};

struct TournamentScoreDAO {
    RecordList<ScoreDAO> participants;

    static const RecordType recordType;
};

} // namespace ProtoModels
