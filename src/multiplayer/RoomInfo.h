#pragma once

#include "base/Color.h"
#include "economy/LockCondition.h"
#include "play/PoolGameParams.h"
#include "records/models/rooms/MultiplayerRoomsData.h"

class L10NString;
class MultiplayerRooms;
class PoolCueDefinition;
class SponsorshipTask;
struct ConnectionDescription;

// A table where players meet for money: what a match there costs and pays, its rules, aim and look, and who
// may enter. What the player has done in it lives in his record and is reached from here.
struct RoomInfo {
    // Newer versions of the game may play by other formats.
    struct RoomFormats {
        struct RoomFormatRange {
            int minVersion = -1, maxVersion = -1; // both fit too; below 0 is open
            PoolGameParams::Format format = PoolGameParams::Format::Clasic;
            FIELDS(RoomFormatRange, NoBase, minVersion, maxVersion, format)
        };
        PoolGameParams::Format defaultFormat = PoolGameParams::Format::Clasic;
        std::vector<RoomFormatRange> ranges;
        FIELDS(RoomFormats, NoBase, defaultFormat, ranges)
    };
    struct TaskProbability { // of the kinds of tasks that a cue's sponsor gives
        float probability = 0;
        int typeInt = 0;
        FIELDS(TaskProbability, NoBase, probability, typeInt)
    };
    enum class StarsType { GoldStars, EliteStars };
    friend ENUM_NAMES(StarsType, GoldStars, EliteStars);
    enum class ConnectionFlowType { ConnectToHostCloud, ConnectToKoruServer }; // a server of the room's own

    // ---- The card ----
    MultiplayerRoomType room = MultiplayerRoomType::PeeWee;
    std::string roomName; // the key of its text
    std::string roomNameExtension;
    std::string roomSprite, roomUrl, description, openLink;
    std::string overrideWinMsgOnCard, overrideFeeMsgOnCard;
    float stars = 0;
    StarsType starsType = StarsType::GoldStars;
    bool isElite = false;
    bool hideOnAndroid = false, hideOnIOS = false;

    // ---- Who may enter ----
    LockCondition lockCondition;
    int minGamesToPlayBeforeOpen = 0, maxStarRankForEntry = 0, minVersion = 0;

    // ---- Money ----
    int fee = 0, prize = 0;
    bool allIn = false; // the stakes follow what both players have:
    int minStake = 0, maxStake = 0;
    int experienceForWin = 50, experienceForLose = 5;
    int mt = 0;                  // cups: the most one can have here; 0 for none
    int wt = 0, lt = 0;          // ... for a win, for a loss (below 0 takes some)
    int bonusForMySeasonCue = 0; // for playing with a cue of the room's season
    int bonusForMySeasonCueMin = 0, bonusForMySeasonCueMax = 0;
    int lootBoxSeason = 0;
    bool giveLootBox = false; // for a win
    int maxTimesToGiveLootBox = 0;
    bool isGivingSponsorships = false;
    int64_t timeIntervalForUpdateSponsorshipsInSeconds = 0;
    std::vector<TaskProbability> taskProbabilities;

    // ---- The opponent ----
    bool isOffline = false; // the computer
    std::string rankedConnectionName;
    int connectionFlowType = 0; // a ConnectionFlowType, with an address for the second:
    std::string customServerAddress;
    int serverPort = 0, connectionProtocol = 0;
    int connectionProtocolExtended = 0; // 2: the match server says who meets whom; 1 is like 0
    bool showProfilesInGame = false;

    // ---- The game ----
    PoolGameParams::GameRules gameRules = PoolGameParams::GameRules::Snooker;
    PoolGameParams::Format format = PoolGameParams::Format::ShootOut;
    RoomFormats formats;
    int numBalls = 6, numLines = 3;
    PoolGameParams::RedsConfiguration redsConfiguration = PoolGameParams::RedsConfiguration::Triangle;
    float rackVelocityMult = 0.0001f;
    float maxTimeForPlayerTurn = 30;
    bool useNominatePockets = false, use8BallNominatePockets = false;
    int snookersRequiredToWin = 0;
    bool useSnookerStateGameTypeIfPossible = false;

    // ---- Table, aim and view ----
    std::string arenaName;
    int arenaIndex = 0, tableConfigIndex = 0;
    std::vector<int> arenaIndexes; // of an experiment
    std::string tableNameConfigIndex;
    bool overrideTableConfig = false;
    int physicsTableIndex = 0;
    bool overrideBallScale = false;
    float ballScale = 1;
    PoolGameParams::AimingType aimingType = PoolGameParams::AimingType::Base;
    float aimingPressure = 0, aimLengthMult = 1;
    FloatRange lengthRange{1.1f, 0.35f};
    bool useAimingMultWhenLessThanBalls = false;
    float aimingMultWhenLessThenBalls = 0;
    int minBallsBeforeAimingMult = 0;
    SpreadDefinition spreadDef;
    bool canUseShear = false, disableVisualisePower = false;
    int controlsIndex = 0;
    bool canUseTopView = true, useTopViewCameraForShots = true, preferTopView = false, topViewPrimary = false;
    bool useFx = false;

    // ---- Carried along for other programs ----
    std::string ribbonSprite, coinSprite, roomStyleBase;
    bool useRibbonSprite = true;
    Color ribbonColor{1, 1, 1, 1};
    float score = 0, influenceOfSkill = 0, skillOffset = 0, inflounceOfEquipment = 0;
    int EloRatingK = 0;
    bool shouldReportToServer = false, shouldShowIntro = false, useFxIfHasFXDefinedInSettings = false;
    float racketInfluence = 0, shoeInfluence = 0, rewindTime = 6.2f;
    FloatRange maxSkillDifference{-1000, 1000};

    FIELDS(RoomInfo, NoBase, room, lockCondition, roomName, roomNameExtension, roomSprite, ribbonSprite,
           coinSprite, useRibbonSprite, ribbonColor, roomStyleBase, roomUrl, description, openLink,
           overrideWinMsgOnCard, overrideFeeMsgOnCard, stars, starsType, isElite, hideOnAndroid, hideOnIOS,
           minGamesToPlayBeforeOpen, maxStarRankForEntry, minVersion, fee, prize, allIn, minStake, maxStake,
           experienceForWin, experienceForLose, mt, wt, lt, bonusForMySeasonCue, bonusForMySeasonCueMin,
           bonusForMySeasonCueMax, lootBoxSeason, giveLootBox, maxTimesToGiveLootBox, isGivingSponsorships,
           timeIntervalForUpdateSponsorshipsInSeconds, taskProbabilities, isOffline, rankedConnectionName,
           connectionFlowType, customServerAddress, serverPort, connectionProtocol,
           connectionProtocolExtended, showProfilesInGame, gameRules, format, formats, numBalls, numLines,
           redsConfiguration, rackVelocityMult, maxTimeForPlayerTurn, useNominatePockets,
           use8BallNominatePockets, snookersRequiredToWin, useSnookerStateGameTypeIfPossible, arenaName,
           arenaIndex, tableConfigIndex, arenaIndexes, tableNameConfigIndex, overrideTableConfig,
           physicsTableIndex, overrideBallScale, ballScale, aimingType, aimingPressure, aimLengthMult,
           lengthRange, useAimingMultWhenLessThanBalls, aimingMultWhenLessThenBalls, minBallsBeforeAimingMult,
           spreadDef, canUseShear, disableVisualisePower, controlsIndex, canUseTopView,
           useTopViewCameraForShots, preferTopView, topViewPrimary, useFx, score, influenceOfSkill,
           skillOffset, inflounceOfEquipment, EloRatingK, shouldReportToServer, shouldShowIntro,
           useFxIfHasFXDefinedInSettings, racketInfluence, shoeInfluence, rewindTime, maxSkillDifference)

    MultiplayerRooms* rooms = nullptr; // the catalogue it is in

    // ---- Names ----
    std::string id() const;             // keys its statistics: "room1_Pro"
    std::string roomNameString() const; // begins the names of meeting places and leaderboards
    L10NString L10NRoomName() const;
    bool isHidden() const;

    // ---- What a match costs and pays ----
    int GetFee(int myCash, int opponentCash) const;
    int GetFee(const PoolGameParams::MultiplayerParams& match) const;
    int GetPrize(int myCash, int opponentCash) const;
    int GetPrize(const PoolGameParams::MultiplayerParams& match) const;

    // ---- The player here; whatever is set is saved ----
    const ProtoModels::MultiplayerRoomsData::MultiplayerRoomData& roomDataBackend() const;
    bool isSeenUnlocked() const;
    void SetSeenUnlocked(bool seen) const;
    bool isLocked() const; // never again once it was seen open
    int64_t trophiesWon() const;
    void SetTrophiesWon(int64_t trophies) const;
    bool hasTrophies() const { return mt > 0; }
    bool shouldGiveLootBoxNow() const;
    // What the sponsor of a cue asks of the player here; none while the time isn't known.
    std::shared_ptr<SponsorshipTask> FindSponsorsTask(const PoolCueDefinition& cue) const;

    int realTableConfigIndex() const;
    int realArenaIndex() const;
    const ConnectionDescription& connectionDescription() const;

    // ---- What a match here is started from ----
    // What the games of both players know. A guest of the house knows all.
    struct Agreement {
        bool hasStates = true, hasOfficialSnooker = true;
    };
    // The same whoever sits opposite: rules, clock, rack, table and aim, and what may be used or taken back.
    void FillGame(PoolGameParams& params, Agreement agreed) const;
    void FillGameParams(PoolGameParams& params, const MIntro& myIntro, const MIntro& opponentIntro);
    void FillGameParams(PoolGameParams& params); // without an opponent yet

    // For the parameters of a match. It lives as long as its catalogue.
    std::shared_ptr<RoomInfo> Shared() { return {std::shared_ptr<void>(), this}; }

private:
};
