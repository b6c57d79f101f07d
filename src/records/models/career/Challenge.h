/*
 * Describes a playable challenge as data: the table, the rules, the opponents, and the goals with
 * their rewards. Challenge owns the lists of opponents, goals, balls, table states and props, and
 * points to single parts such as the spread and the cue ball. Many settings come as a flag with a
 * value beside it, and nothing here keeps such a pair consistent. Strings start empty and not
 * unset, lists as emptyList, and pointers as null.
 */
#pragma once

#include "records/Record.h"
#include "records/models/Geometry.h"
#include "records/models/match/SpreadDefinition.h"

namespace ProtoModels::Snooker {

struct StageOpponent {
    // Starts as an empty string, yet the type still allows no value at all, so code that reads it
    // has to handle both.
    std::optional<std::string> opponentName = "";
    int32_t ballSelectionType = 0;
    float pointsPercent = 0;
    float maxRedsPercent = 0;
    float colorsPreference = 0;
    float secondsPerShot = 0;
    int32_t straightPoolBalls = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// One goal of a challenge and what it gives.
struct StageChallengeSetup {
    // Names the property by number and not by an enumeration, so a value outside the known
    // properties can be held as well.
    struct PlayerSkillBonus {
        int32_t property = 0;
        float addValue = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    std::optional<std::string> name = "";
    int32_t type = 0;
    // A list of plain numbers, empty at first; duplicates and order are kept as given, since the
    // list itself does not sort or filter.
    RecordList<int32_t> classifiers = emptyList;
    RecordList<int32_t> okBallsToPotWithReds = emptyList;
    int32_t allowedPocketType = 0;
    int32_t ballsPocketRestrictions = 0;
    bool countBalls = false;
    int32_t ballCount = 0;
    int32_t cashWon = 0;
    int32_t experience = 0;
    int32_t coinsWon = 0;
    int32_t energyDrinkWon = 0;
    int32_t needWinCount = 0;
    RecordList<PlayerSkillBonus> skillBonuses = emptyList;
    int32_t cardsWon = 0;
    int32_t boxesWon = 0;
    int32_t cuesWon = 0;
    std::optional<std::string> cueName = "";
    int32_t lootboxType = 0;
    int32_t lootboxSubtype = 0;
    // This flag and lockToCue are separate members, each with its own value beside it, so both can
    // be true at once.
    bool lockToCueType = false;
    int32_t lockCardType = 0;
    bool lockToCue = false;
    std::optional<std::string> lockCueName = "";
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// One table situation with its rules, opponents and goals. Enumerations are kept as their numbers.
struct Challenge {
    // Used for the balls of a challenge and for those of each table state. The position is a
    // pointer, so a ball can exist without one.
    struct BallSetting {
        std::shared_ptr<InternalVector3> position;
        int32_t type = 0;
        // Distinguishes a given scale from the initial 0, which would be no usable size for a
        // ball.
        bool isScaleSet = false;
        float scale = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // A whole situation of its own, with its cue ball, other balls and the shot's values. It does
    // not refer to the balls of the challenge that contains it.
    struct TableState {
        std::shared_ptr<BallSetting> cueBall;
        RecordList<BallSetting> balls = emptyList;
        std::shared_ptr<InternalVector3> velocityDirection;
        float power = 0;
        std::shared_ptr<InternalVector2> spin;
        float spinMult = 0;
        // Held besides velocityDirection and power; the struct does not derive one from the other,
        // so code that changes one has to see to the rest.
        std::shared_ptr<InternalVector3> velocity;
        std::shared_ptr<InternalVector3> angleVelocity;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct LevelItemDescription {
        std::optional<std::string> name = "";
        // Position, rotation and scale are each optional through their pointers. A null scale is
        // not the same as a scale of zero.
        std::shared_ptr<InternalVector3> position;
        std::shared_ptr<InternalVector3> rotation;
        std::shared_ptr<InternalVector3> scale;
        int32_t type = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    std::optional<std::string> name = "";
    int32_t numCueBalls = 0;
    int32_t challengeType = 0;
    int32_t rulesName = 0;
    int32_t nominateBallType = 0;
    // minScore is 0 by default, so the flag is what shows whether a minimum was meant.
    bool useMinScore = false;
    int32_t minScore = 0;
    int32_t player1StartScore = 0;
    int32_t player2StartScore = 0;
    int32_t minShotsTillRewind = 0;
    int32_t numRewinds = 0;
    bool canUseFreeWhenPassed = false;
    bool adjustFirstAimToFirstState = false;
    bool adjustFirstAimToBall = false;
    // Starts at 0, which is also the index of a first element, so the number alone cannot show
    // that a ball was chosen.
    int32_t firstAimBallIndex = 0;
    RecordList<StageOpponent> leadOpponents = emptyList;
    RecordList<StageChallengeSetup> challenges = emptyList;
    bool useOriginalPositionForColors = false;
    bool useTimeout = false;
    float timeoutSeconds = 0;
    float aimLengthMult = 0;
    bool disableVisualisePower = false;
    bool useRoom = false;
    int32_t roomType = 0;
    bool useSpread = false;
    // Can be null even when useSpread is true; check both before reading the ranges.
    std::shared_ptr<SpreadDefinition> spread;
    float minSpeed = 0;
    float maxSpeed = 0;
    int32_t tableConfigIndex = 0;
    bool useBaseState = false;
    std::optional<std::string> spinText = "";
    int32_t shotsTillSpinDisappear = 0;
    std::shared_ptr<InternalVector3> spinSetting;
    std::optional<std::string> challengeName = "";
    std::optional<std::string> introDescription = "";
    std::optional<std::string> introExplanation = "";
    bool useCoachDialog = false;
    bool skipFirstPart = false;
    bool skipSecondPart = false;
    std::optional<std::string> playingAgainstPlayer = "";
    int32_t aimingType = 0;
    float aimingPressure = 0;
    int32_t creationVersion = 0;
    int32_t energyRequired = 0;
    int32_t arenaIndex = 0;
    int32_t rewindCost = 0;
    int32_t nominationType = 0;
    // Separate from the cue balls in tableStates, each of which has its own.
    std::shared_ptr<BallSetting> cueBall;
    RecordList<BallSetting> balls = emptyList;
    RecordList<TableState> tableStates = emptyList;
    std::optional<std::string> cueNameOverride = "";
    int32_t cueLevelOverride = 0;
    bool isBallScaleOverriden = false;
    float ballScale = 0;
    bool alwaysShowIntro = false;
    bool isFirstShotBreakShot = false;
    // tablePhysicsIndex starts at 0, a possible index, so the override is marked by this flag and
    // not by a special value.
    bool shouldOverrideTablePhysics = false;
    int32_t tablePhysicsIndex = 0;
    int32_t playerType = 0;
    int32_t controlsIndex = 0;
    bool shouldOverridePlayerType = false;
    bool shouldOverrideControlsIndex = false;
    bool shouldRandomizeRotations = false;
    int32_t randomSeedForRotations = 0;
    RecordList<LevelItemDescription> props = emptyList;
    bool adjustSelectedBallToFirstSelected = false;
    int32_t firstSelectedBallIndex = 0;
    // The one number in this struct that does not start at 0. The table of fields states the same
    // 1.0 as its default, and the two have to change together.
    float topAimLengthMult = 1.0f;
    float minAimLineLength = 0;
    float addAimLineLength = 0;
    float addAimLineLengthTop = 0;
    // Stands apart from useTimeout and timeoutSeconds; both pairs can be set in the same
    // challenge.
    bool useTotalChallengeTimeout = false;
    float totalChallengeTimeInSeconds = 0;
    std::optional<std::string> cameraBehaviourDBOverride = "";
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels::Snooker
