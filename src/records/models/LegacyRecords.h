/*
 * Declares plain data structs for leagues, tournaments, careers, room decoration, mail, stages and
 * scores, the larger ones holding lists of the smaller. No logic keeps related values together, so
 * code that changes a count, a flag or a list has to update its neighbours itself. Strings start
 * as nullopt unless a default is given, numbers as 0 and flags as false.
 */
#pragma once

#include "records/Record.h"
#include "records/models/career/UserChallengeDetails.h"
#include "records/models/goods/CollectableItemsModel.h"

// Records without a feature of their own. They keep their form, so that files and answers that hold them can
// still be read and written.

namespace FBModels {

struct Response {
    std::optional<std::string> callbackHandle;
    std::optional<std::string> status;
    // data and error start engaged, while callbackHandle and status start as nullopt, so
    // has_value() does not show whether anyone has assigned data.
    std::optional<std::string> data = "";
    std::optional<std::string> error = "";
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace FBModels

namespace ProtoModels {

struct CompetitionMessage {
    int32_t competitionIndex = 0;
    int64_t compEndTimestamp = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct FBLogin {
    std::optional<std::string> fbId;
    std::optional<std::string> pid;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct UserChallengeLeaderboardResponse {
    // Starts from emptyList explicitly; the other lists in this header have no initialiser and
    // take RecordList's own default.
    RecordList<userchallengeleaderboard> leaderboards = emptyList;
    int32_t responseCode = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// Used by both LeagueDAO and TournamentDAO, so a new member or default here reaches both.
struct LeagueMemberDAO {
    std::optional<std::string> name;
    bool isHuman = false;
    int32_t flag = 0;
    int32_t wins = 0;
    int32_t points = 0;
    int32_t difficulty = 0;
    int32_t prevRank = 0;

    static const RecordTable recordTable;
};

struct LeagueDAO {
    RecordList<LeagueMemberDAO> participants;
    int32_t machesPlayed = 0;
    int64_t nextMatchActiveTime = 0;
    int64_t creationTime = 0;
    int32_t leagueLevel = 0;

    static const RecordTable recordTable;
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

    static const RecordTable recordTable;
};

struct TournamentCareerDAO {
    struct GenericEventStats {
        int32_t eventId = 0;
        int32_t timesPlayed = 0;
        int32_t numberOfWins = 0;
        int32_t numberOfLosses = 0;

        static const RecordTable recordTable;
    };

    struct NamedEventPerformance {
        int32_t namedEventId = 0;
        int32_t score = 0;

        static const RecordTable recordTable;
    };

    struct ActiveSeasonInterval {
        struct ActiveEvent {
            // Null until set. The struct does not link it to namedTournamentPerformances, so a
            // score written through it need not show in that list.
            std::shared_ptr<NamedEventPerformance> eventInfo;
            bool isStarted = false;
            bool isFinished = false;
            int32_t stageIndex = 0;

            static const RecordTable recordTable;
        };

        int32_t seasonId = 0;
        int32_t seasonIntervalId = 0;
        RecordList<ActiveEvent> currentEvents;

        static const RecordTable recordTable;
    };

    RecordList<GenericEventStats> genericTournamentStats;
    RecordList<NamedEventPerformance> namedTournamentPerformances;
    // Null until assigned, so there may be no interval at all; check it before reading seasonId or
    // currentEvents.
    std::shared_ptr<ActiveSeasonInterval> activeSeasonInterval;

    static const RecordTable recordTable;
};

struct RoomDecoration {
    struct VisualObject {
        std::optional<std::string> name;
        bool isOwned = false;
        // Index 0 is the default, so an untouched object and one set to variation 0 look alike.
        int32_t selectedVariationIndex = 0;

        static const RecordTable recordTable;
    };

    struct VariantGroup {
        std::optional<std::string> name;
        int32_t selectedVariationIndex = 0;

        static const RecordTable recordTable;
    };

    struct Room {
        std::optional<std::string> name;
        bool isPassed = false;
        RecordList<VisualObject> visualObjects;
        // Groups carry a selectedVariationIndex of their own beside the one in VisualObject;
        // neither is derived from the other here.
        RecordList<VariantGroup> variantGroups;

        static const RecordTable recordTable;
    };

    RecordList<Room> rooms;
    // Starts at 0 even when rooms is empty, so check the list's size before indexing rooms with
    // it.
    int32_t selectedRoomIndex = 0;

    static const RecordTable recordTable;
};

struct DecoratingRoom {
    std::optional<std::string> name;
    RecordList<CollectableItemsModel::VarietyItem> items;

    static const RecordTable recordTable;
};

struct DecoratingRooms {
    RecordList<DecoratingRoom> rooms;

    static const RecordTable recordTable;
};

struct MailMessages {
    struct Message {
        std::optional<std::string> senderName;
        std::optional<std::string> text;
        // Setting this flag does not fill in timeRead; the two need separate writes.
        bool isRead = false;
        int64_t timeReceived = 0;
        int64_t timeRead = 0;
        std::optional<std::string> action;

        static const RecordTable recordTable;
    };

    RecordList<Message> messages;

    static const RecordTable recordTable;
};

// Without explicit values the enumerators are 0, 1 and 2, and forbittenBoosters holds such
// numbers. Inserting a new one at the front would make a 0 already held there mean the new name
// instead of BombBooster.
enum class BoosterType : int32_t { BombBooster, VericalRocketBooster, DiscoBooster };
// Repeats the enumerators, so a name added to the enum has to be added here as well.
ENUM_NAMES(BoosterType, BombBooster, VericalRocketBooster, DiscoBooster)

struct Match3Stages {
    struct Stage {
        std::optional<std::string> stageName;
        int32_t stageIndex = 0;
        bool isPassed = false;
        // An enum class does not convert by itself: comparing an entry with
        // BoosterType::DiscoBooster needs a static_cast<int32_t>, which gives 2.
        RecordList<int32_t> forbittenBoosters; // each a BoosterType
        bool isIntroMessageShown = false;
        int32_t timesPlayed = 0;

        static const RecordTable recordTable;
    };

    // A plain number beside the isPassed flags in stages; passing a stage has to change both if
    // they are to agree.
    int32_t passedStages = 0;
    RecordList<Stage> stages;

    static const RecordTable recordTable;
};

struct GameplayAchievementDAO {
    int32_t scoreAchieved = 0;
    int32_t stageReported = 0;
    std::optional<std::string> name;
    RecordList<std::string> items;

    static const RecordTable recordTable;
};

struct GameplayAchievementsDAO {
    RecordList<GameplayAchievementDAO> achievements;

    static const RecordTable recordTable;
};

struct Promotions {
    struct Promotion {
        static const RecordTable recordTable;
    };

    RecordList<Promotion> promotions;

    static const RecordTable recordTable;
};

struct GameScoreDAO {
    int32_t player1Pts = 0;
    int32_t player1Games = 0;
    int32_t player2Pts = 0;
    int32_t player2Games = 0;

    static const RecordTable recordTable;
};

struct CareerGroupStageDAO {
    int32_t timesPlayed = 0;
    int32_t stars = 0;

    static const RecordTable recordTable;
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

    static const RecordTable recordTable;
};

struct CareerDAO {
    RecordList<CareerGroupDAO> groups;

    static const RecordTable recordTable;
};

// Not interchangeable with CareerGroupStageDAO: this one adds a name and a bestScore and has
// another member order, so field 1 is a string here and an integer there.
struct CarrerStageDAO {
    std::optional<std::string> name;
    int32_t stars = 0;
    int32_t bestScore = 0;
    int32_t timesPlayed = 0;

    static const RecordTable recordTable;
};

struct CarrerDAO {
    RecordList<CarrerStageDAO> stages;
    int32_t flag = 0;
    std::optional<std::string> name;

    static const RecordTable recordTable;
};

struct ScoreDAO {
    int32_t tournamentType = 0;
    int32_t gold = 0;
    int32_t silver = 0;
    int32_t bronze = 0;

    static const RecordTable recordTable;
};

struct TournamentScoreDAO {
    // These participants are ScoreDAO entries, whereas those of LeagueDAO and TournamentDAO are
    // LeagueMemberDAO entries.
    RecordList<ScoreDAO> participants;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
