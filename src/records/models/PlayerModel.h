#pragma once

#include "records/Record.h"
#include "records/models/PlayerTrainingStats.h"
#include "records/models/career/CitiesData.h"
#include "records/models/goods/CollectableItemsModel.h"
#include "records/models/goods/LootCratesModel.h"
#include "records/models/goods/PlayerCards.h"
#include "records/models/rooms/MultiplayerRoomsData.h"
#include "records/models/rooms/MultiplayerStats.h"
#include "records/models/server/ExperimentsData.h"

// Times are ticks (base/Clock.h) unless a field says otherwise. Fields that no code reads stay here so that
// their values survive in the files of players who have them.

namespace ProtoModels {

enum class HandednessSettings : int32_t { RightHand, LeftHand };
ENUM_NAMES(HandednessSettings, RightHand, LeftHand)

enum class SkillType : int32_t { Serve, Defence, Setup, Attack };
ENUM_NAMES(SkillType, Serve, Defence, Setup, Attack)

enum class TrainingType : int32_t { Attribute, Skill };
ENUM_NAMES(TrainingType, Attribute, Skill)

struct SkillLevel {
    SkillType type = SkillType::Serve;
    float level = 0;
    int32_t skillTypeInt = 0;

    static const RecordTable recordTable;
};

struct Training {
    TrainingType trainingType = TrainingType::Attribute;
    int32_t statIndex = 0;
    float statVal = 0;

    static const RecordTable recordTable;
};

struct ActiveTraining {
    int32_t id = 0;
    int64_t startTime = 0;

    static const RecordTable recordTable;
};

// The item that the player uses of one type, by the item's id.
struct UsedItemProperty {
    int32_t type = 0;
    std::optional<std::string> activeId; // "" when none

    static const RecordTable recordTable;
};

struct CharacterLookProperty {
    int32_t type = 0;
    int32_t activeIndex = 0;

    static const RecordTable recordTable;
};

// One purchase paid with money.
struct InAppPurchaseDAO {
    int32_t coins = 0;
    bool purchasedSomething = false;
    std::optional<std::string> productId;
    int64_t timeUtc = 0;
    std::optional<std::string> receipt; // the store's purchase token
    std::optional<std::string> tag;

    static const RecordTable recordTable;
};

// Progress of one achievement, found by its name.
struct AchivementDAO {
    int32_t numStepsCompleted = 0; // towards the next completion
    int32_t numStepsReported = 0;
    std::optional<std::string> name;
    int32_t numStepsSync = 0;
    int32_t numTimesCompleted = 0; // complete when above 0

    static const RecordTable recordTable;
};

struct AchivementsDAO {
    RecordList<AchivementDAO> achivements;

    static const RecordTable recordTable;
};

// All that a player has and has reached. Kept in "player.bytes".
struct PlayerModel {
    // The player's own profile in the social network.
    struct PlayerProfileData {
        int64_t timeLastSet = 0; // UTC; 0 while nothing is known
        std::optional<std::string> fbPlayerId;
        std::optional<std::string> avatarImageUrl;
        std::optional<std::string> playerName;
        std::optional<std::string> playerFlag;
        std::optional<std::string> lastKnowPid;
        bool isPidKnown = false;
        bool isFbDataKnown = false;

        static const RecordTable recordTable;
    };

    // One play session. Times are local.
    struct UsageData {
        int64_t timeSessionStart = 0;
        int64_t lastTimeSessionExit = 0; // the last pause
        int64_t timeCameBack = 0;        // the last return that continued the session
        int64_t countTimesCameBack = 0;
        int32_t coinsUsed = 0;
        int32_t levelsPassed = 0;

        static const RecordTable recordTable;
    };

    struct GivenGiftsData {
        int32_t lastStageWhenGivenGift = 0;

        static const RecordTable recordTable;
    };

    bool shownTutorial = false;
    bool playerRatedApp = false;
    int32_t coinCount = 0;
    bool shownMainMenuTutorial = false;
    int32_t score = 0;
    int32_t leagueGamesPlayed = 0;
    int32_t arcadeGamesPlayed = 0;
    bool playerLikedFacebookPage = false;
    int32_t coins = 0;
    bool starsForCoinsTipShown = false;
    int64_t creationTime = 0; // UTC
    int32_t numBalls = 0;
    int64_t lastBallsDelivery = 0;
    bool leagueTutorialShown = false;
    bool spinTutorialShown = false;
    bool multiplayerMatchPlayed = false;
    int32_t multiplayerWins = 0;
    int32_t multiplayerLoses = 0;
    int64_t timeStartedCollectingPoints = 0;
    int64_t countryPoints = 0;
    int64_t rankingsScore = 0;
    int64_t competitionStart = 0;
    int64_t competitionEnd = 0;
    int32_t usedCourt = 0;
    int32_t usedLook = 0;
    int32_t usedCameraView = 0;
    RecordList<SkillLevel> skills;
    int32_t skillPoints = 0;
    RecordList<ActiveTraining> trainings;
    std::optional<std::string> name; // as the player chose it
    int32_t flag = 0;
    RecordList<ActiveTraining> trainingsCooldown;
    RecordList<ActiveTraining> trainingsToDisplay;
    RecordList<CharacterLookProperty> look;
    bool lookChosen = false;
    int64_t lastTimeTookEnergy = 0;
    float energy = 0;
    float energyDrinkCount = 0;
    bool energyDrinkGiven = false;
    int32_t version = 0; // of this record; older ones are upgraded when they are loaded
    RecordList<InAppPurchaseDAO> purchases;
    bool notificationsOff = false;
    float eloRating = 0; // 0 while not yet rated
    int64_t idNum = 0;
    int64_t timeToNextFreeCoins = 0;
    float gamesWon = 0;
    int64_t timeToNextDailyCoins = 0;
    int32_t DailyCoinsCount = 0;
    RecordList<std::string> multiplayerMessages; // the player's chat phrases
    int32_t lumoDollars = 0;                     // cash
    int32_t practiceModeGamesPlayed = 0;
    int32_t x01ModeGamesPlayed = 0;
    int32_t aroundTheClockGamesPlayed = 0;
    int32_t aiGamesPlayed = 0;
    int32_t passAndPlayGamesPlayed = 0;
    std::optional<std::string> pid; // the player's id at the backend
    int32_t coinsSinceLastSync = 0;
    int32_t dollarsSinceLastSync = 0;
    float gamesWonSinceLastSync = 0;
    int32_t aimTutorialShownTimes = 0;
    int32_t markTutorialShownTimes = 0;
    int32_t coinsSinceLastSyncAtSync = 0;
    int32_t dollarsSinceLastSyncAtSync = 0;
    float gamesWonSinceLastSyncAtSync = 0;
    bool shownCloudSyncLogin = false;
    RecordList<SkillLevel> attributes;
    int64_t timeToTrainingFinished = 0;
    RecordList<Training> activeTraining;
    int32_t genderSelect = 0;
    bool sfxOff = false;
    bool musicOff = false;
    int64_t lastTimeMoodBoost = 0; // local time
    float mood = 0;
    bool hasLoggedIntoFacebook = false;
    RecordList<UsedItemProperty> usedItems;
    bool hasShownTrainingTutorial = false;
    bool canCloudSync = false;
    float sfxVolume = 0;
    float musicVolume = 0;
    int32_t diamonds = 0; // tokens
    HandednessSettings handedness = HandednessSettings::RightHand;
    int64_t timeWhenLastCollectedFreeCoins = 0; // UTC
    int64_t timeWhenLastCollectedDailyCoins = 0;
    bool multiplayerTutorialShown = false;
    int32_t timesCollectedFreeCoins = 0;
    bool isPromotedUser = false;
    std::shared_ptr<ExperimentsData> experiments;
    bool isFreeEnergyGiven = false;
    std::shared_ptr<PlayerCards> playerCards;
    float ambientVolume = 0;
    int32_t rankLevel = 0;
    int32_t rankExperience = 0; // before rankExperienceLong
    std::shared_ptr<AchivementsDAO> achievements;
    int32_t rankLevelFloat = 0;
    double rankLevelDouble = 0; // with the way to the next level as its fraction
    int64_t totalCashWon = 0;   // in matches against others
    bool disableReplays = false;
    int64_t rankExperienceLong = 0;
    bool acceptedTermsOfService = false;
    std::shared_ptr<LootCratesModel> lootCratesModel;
    std::shared_ptr<CollectableItemsModel> collectableItems;
    int64_t maxReportedTime = 0;
    std::shared_ptr<MultiplayerRoomsData> multiplayerRoomsData;
    std::shared_ptr<PlayerProfileData> profileData;
    RecordList<std::string> selectedCues; // names, by position
    std::optional<std::string> selectedPoolCueConfig;
    std::shared_ptr<PlayerTrainingStats> trainingStats;
    bool disableProfileImageInMultiplayer = false;
    bool disableFacebookNameInMultiplayer = false;
    int32_t lastPolicyUpdateShown = 0; // the version of this record then
    std::optional<std::string> analyticsGuid;
    std::optional<std::string> language; // the language's name
    std::shared_ptr<CityBossesData> cityBossesData;
    std::shared_ptr<CitiesData> citiesData;
    RecordList<UsageData> usageDataList; // one for each play session
    bool isFirstReplayUsed = false;
    std::shared_ptr<MultiplayerStats> multiplayerStats;
    std::shared_ptr<GivenGiftsData> givenGiftsData;
    bool isTestUser = false;
    bool awaitsFirstLoss = false; // since the first match in a room, until one is lost to its end

    static const RecordTable recordTable;
};

} // namespace ProtoModels
