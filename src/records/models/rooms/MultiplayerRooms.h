/*
 * Carries the setup of the online rooms, with the ways to connect players and the rules for user
 * names beside the list of rooms. A room is mainly a flat record of numbers and flags, in which an
 * unset number cannot be told from a real 0; for some of them a flag stands beside the value to
 * settle that. Larger parts, such as formats, spreadDef and lockCondition, are shared pointers and
 * null when not given. FloatRange is borrowed from SpreadDefinition.h, which is why a header about
 * matches is included.
 */
#pragma once

#include "records/Record.h"
#include "records/models/Geometry.h"
#include "records/models/career/LockCondition.h"
#include "records/models/match/SpreadDefinition.h"

namespace ProtoModels::Snooker {

struct ConnectionDescription {
    struct ConnectionTry {
        int32_t numConnectionTries = 0;
        float timeBetweenConnectTries = 0;
        int32_t connectionCriteria = 0;
        float maxSkillLevelDifference = 0;
        // A range and not a fixed time, and null when none is given, so it has to be tested before
        // its min and max are read.
        std::shared_ptr<SpreadDefinition::FloatRange> waitInRoom;
        int32_t repeatTimes = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    std::optional<std::string> name = "";
    // A list, so one description can hold several stages, each with its own number of tries, pause
    // and skill limit.
    RecordList<ConnectionTry> connectionTry = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct TaskProbability {
    // Nothing in the record makes the probabilities of a list add up to 1, so code that draws from
    // them cannot take that for granted.
    float probability = 0;
    int32_t typeInt = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// The online rooms, as the server may send them in place of the shipped ones.
struct MultiplayerRooms {
    // Data for choosing a format by version. With defaultFormat 1 and one range from 10 to 20 with
    // format 3, version 15 lies in the range and gets 3, while 25 lies in none and is left with 1.
    // Nothing here stops two ranges from overlapping, so the order of the list can matter.
    struct RoomFormats {
        struct RoomFormatRange {
            int32_t minVersion = 0;
            int32_t maxVersion = 0;
            int32_t format = 0;
            Bytes unknownFields;

            static const RecordTable recordTable;
        };

        int32_t defaultFormat = 0;
        RecordList<RoomFormatRange> ranges = emptyList;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct RoomInfo {
        std::optional<std::string> roomSprite = "";
        bool useRibbonSprite = false;
        std::optional<std::string> ribbonSprite = "";
        std::shared_ptr<InternalColor> ribbonColor;
        std::optional<std::string> coinSprite = "";
        int32_t fee = 0;
        int32_t numBalls = 0;
        int32_t redsConfiguration = 0;
        int32_t numLines = 0;
        bool allIn = false;
        int32_t minStake = 0;
        int32_t maxStake = 0;
        int32_t experienceForWin = 0;
        int32_t experienceForLose = 0;
        std::optional<std::string> rankedConnectionName = "";
        int32_t minGamesToPlayBeforeOpen = 0;
        bool canUseTopView = false;
        float aimLengthMult = 0;
        std::shared_ptr<SpreadDefinition::FloatRange> lengthRange;
        int32_t prize = 0;
        int32_t room = 0;
        std::optional<std::string> roomName = "";
        float score = 0;
        int32_t EloRatingK = 0;
        std::optional<std::string> overrideWinMsgOnCard = "";
        std::optional<std::string> overrideFeeMsgOnCard = "";
        std::optional<std::string> arenaName = "";
        int32_t arenaIndex = 0;
        int32_t tableConfigIndex = 0;
        int32_t maxStarRankForEntry = 0;
        float influenceOfSkill = 0;
        float skillOffset = 0;
        float inflounceOfEquipment = 0;
        bool shouldReportToServer = false;
        bool shouldShowIntro = false;
        float stars = 0;
        int32_t starsType = 0;
        float racketInfluence = 0;
        float shoeInfluence = 0;
        std::shared_ptr<SpreadDefinition::FloatRange> maxSkillDifference;
        std::optional<std::string> description = "";
        bool isElite = false;
        bool canUseShear = false;
        std::shared_ptr<SpreadDefinition> spreadDef;
        int32_t format = 0;
        // Null when the room has no formats by version, which leaves the plain format above.
        std::shared_ptr<RoomFormats> formats;
        bool disableVisualisePower = false;
        std::shared_ptr<LockCondition> lockCondition;
        std::optional<std::string> roomUrl = "";
        std::optional<std::string> roomNameExtension = "";
        int32_t aimingType = 0;
        float aimingPressure = 0;
        // Belongs to this room alone; the minVersion of MultiplayerRooms belongs to the whole set.
        int32_t minVersion = 0;
        bool showProfilesInGame = false;
        int32_t controlsIndex = 0;
        int32_t gameRules = 0;
        int32_t lootBoxSeason = 0;
        bool giveLootBox = false;
        // Has to be read before the multiplier, which is 0 by default and would turn what it
        // scales into 0.
        bool useAimingMultWhenLessThanBalls = false;
        float aimingMultWhenLessThenBalls = 0;
        int32_t minBallsBeforeAimingMult = 0;
        bool useNominatePockets = false;
        bool use8BallNominatePockets = false;
        float rackVelocityMult = 0;
        bool overrideTableConfig = false;
        int32_t physicsTableIndex = 0;
        // Tells a wanted scale from an unset one: without an override ballScale may still be 0,
        // and a ball scaled by that would have no size.
        bool overrideBallScale = false;
        float ballScale = 0;
        int32_t bonusForMySeasonCue = 0;
        int32_t bonusForMySeasonCueMin = 0;
        int32_t bonusForMySeasonCueMax = 0;
        // Counted in seconds, so a refresh once a day is 86400.
        int64_t timeIntervalForUpdateSponsorshipsInSeconds = 0;
        int32_t connectionFlowType = 0;
        std::optional<std::string> customServerAddress = "";
        int32_t serverPort = 0;
        int32_t connectionProtocol = 0;
        bool isOffline = false;
        int32_t maxTimesToGiveLootBox = 0;
        float rewindTime = 0;
        std::optional<std::string> roomStyleBase = "";
        float maxTimeForPlayerTurn = 0;
        bool useTopViewCameraForShots = false;
        std::optional<std::string> tableNameConfigIndex = "";
        bool isGivingSponsorships = false;
        RecordList<TaskProbability> taskProbabilities = emptyList;
        RecordList<int32_t> arenaIndexes = emptyList;
        std::optional<std::string> openLink = "";
        bool preferTopView = false;
        bool useFx = false;
        bool useFxIfHasFXDefinedInSettings = false;
        // Both hide flags start as false, so a room that says nothing about platforms is hidden on
        // neither.
        bool hideOnAndroid = false;
        bool hideOnIOS = false;
        bool topViewPrimary = false;
        int32_t snookersRequiredToWin = 0;
        bool useSnookerStateGameTypeIfPossible = false;
        int32_t mt = 0;
        int32_t wt = 0;
        int32_t lt = 0;
        int32_t connectionProtocolExtended = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct UsernameRule {
        std::optional<std::string> matchPattern = "";
        bool ignoreCase = false;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    RecordList<RoomInfo> rooms = emptyList;
    int32_t minVersion = 0;
    RecordList<ConnectionDescription> connectionDescriptions = emptyList;
    RecordList<UsernameRule> usernameRules = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels::Snooker
