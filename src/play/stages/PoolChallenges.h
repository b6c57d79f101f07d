#pragma once

#include "base/Quaternion.h"
#include "economy/MultiplayerRoomType.h"
#include "engine/core/PerGame.h"
#include "engine/data/DataAsset.h"
#include "play/PoolGameParams.h"
#include "play/stages/ChallengeScore.h"
#include "play/stages/StageChallenge.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

enum class ChallengeType : int32_t {
    Score_Deprecated_DontUse,
    OfficialScoreAndTime,
    PotAllBalls,
    PotAllReds,
    PotEightBallBalls,
    StraighBall
};
ENUM_NAMES(ChallengeType, Score_Deprecated_DontUse, OfficialScoreAndTime, PotAllBalls, PotAllReds,
           PotEightBallBalls, StraighBall)

// A ball of a position.
struct BallSetting {
    Vector3 position;
    Quaternion rotation;
    PoolBallType type = PoolBallType::CueBall;
    bool isScaleSet = false;
    float scale = 1;
    FIELDS(BallSetting, NoBase, position, rotation, type, isScaleSet, scale)

    float realScale() const { return isScaleSet ? scale : 1; }
};

// A position on the way through a challenge, and the strike that leads on from it.
struct TableState {
    std::optional<BallSetting> cueBall;
    std::vector<BallSetting> balls;
    Vector3 velocityDirection;
    float power = 0;
    Vector2 spin;
    float spinMult = 0;
    Vector3 velocity, angleVelocity;
    FIELDS(TableState, NoBase, cueBall, balls, velocityDirection, power, spin, spinMult, velocity,
           angleVelocity)
};

// A thing that stands on the table of a challenge.
struct LevelItemDescription {
    enum class Type : int32_t { Item, Ball };
    friend ENUM_NAMES(Type, Item, Ball);

    std::string name;
    Vector3 position, rotation, scale{1, 1, 1};
    Type type = Type::Item;
    FIELDS(LevelItemDescription, NoBase, name, position, rotation, scale, type)
};

// Somebody of the stage's list: how well he did there.
struct StageOpponent {
    enum class BallSelectionType : int32_t { Any };
    friend ENUM_NAMES(BallSelectionType, Any);

    std::string opponentName; // of the career's players
    BallSelectionType ballSelectionType = BallSelectionType::Any;
    float pointsPercent = 0; // of the highest score
    float maxRedsPercent = 0, colorsPreference = 0;
    float secondsPerShot = 0;
    int straightPoolBalls = 0;
    FIELDS(StageOpponent, NoBase, opponentName, ballSelectionType, pointsPercent, maxRedsPercent,
           colorsPreference, secondsPerShot, straightPoolBalls)

    ChallengeScore challengeScore; // known after the challenge's Init, as are the stars that it is worth
    int stars = 0;
    int points() const { return challengeScore.points; }
    float secondsPlayed() const { return challengeScore.secondsPlayed; }
};

// A position with a task: the balls, the rules, the aim, the scores to beat and the goals.
struct Challenge {
    // The most that a position gives.
    struct ScoreDescription {
        int score = 0;
        int maxColor = 0, minColor = 0; // values of colours
        int colorCount = 0, redsCount = 0;
        int shotsPlayed = 0; // pots that clear the table
    };

    std::string name;
    int numCueBalls = 1; // attempts: a foul or a miss spends one
    ChallengeType challengeType = ChallengeType::OfficialScoreAndTime;
    RulesName rulesName = RulesName::SnookerRules;
    PoolBallType nominateBallType = PoolBallType::RedBall;
    bool useMinScore = false;
    int minScore = 0;
    int player1StartScore = 0, player2StartScore = 0;
    int minShotsTillRewind = 0, numRewinds = 0;
    bool canUseFreeWhenPassed = false;
    bool adjustFirstAimToFirstState = false;
    bool adjustFirstAimToBall = false;
    int firstAimBallIndex = 0;
    std::vector<StageOpponent> leadOpponents; // the weakest first
    std::vector<StageChallengeSetup> challenges;
    bool useOriginalPositionForColors = false;
    bool useTimeout = false;
    float timeoutSeconds = 30;
    float aimLengthMult = 0; // 0: as ever
    bool disableVisualisePower = false;
    bool useRoom = false;
    MultiplayerRoomType roomType = MultiplayerRoomType::PeeWee;
    bool useSpread = false;
    SpreadDefinition spread;
    float minSpeed = 0, maxSpeed = 0;
    int tableConfigIndex = 0;
    bool useBaseState = false; // the balls of the challenge, whatever its table states say
    std::string spinText;
    int shotsTillSpinDisappear = 0;
    Vector3 spinSetting;
    std::string challengeName, introDescription, introExplanation;
    bool useCoachDialog = false, skipFirstPart = false, skipSecondPart = false;
    std::string playingAgainstPlayer;
    PoolGameParams::AimingType aimingType = PoolGameParams::AimingType::Base;
    float aimingPressure = 0;
    int creationVersion = 0;
    int energyRequired = 0;
    int arenaIndex = 0;
    int rewindCost = 1;
    PoolGameParams::PocketNominationType nominationType = PoolGameParams::PocketNominationType::NoNomination;
    std::optional<BallSetting> cueBall;
    std::vector<BallSetting> balls;
    std::vector<TableState> tableStates;
    std::string cueNameOverride;
    int cueLevelOverride = 0;
    bool isBallScaleOverriden = false;
    float ballScale = 1;
    bool alwaysShowIntro = false;
    bool isFirstShotBreakShot = false;
    bool shouldOverrideTablePhysics = false;
    int tablePhysicsIndex = 0;
    PoolGameParams::Opponent playerType = PoolGameParams::Opponent::HumanPlayerExtendPos;
    int controlsIndex = 0;
    bool shouldOverridePlayerType = false, shouldOverrideControlsIndex = false;
    bool shouldRandomizeRotations = false;
    int randomSeedForRotations = 0;
    std::vector<LevelItemDescription> props;
    bool adjustSelectedBallToFirstSelected = false;
    int firstSelectedBallIndex = 0;
    float topAimLengthMult = 1; // 0: as ever
    float minAimLineLength = 0, addAimLineLength = 0, addAimLineLengthTop = 0;
    bool useTotalChallengeTimeout = false;
    float totalChallengeTimeInSeconds = 0;
    std::string cameraBehaviourDBOverride;

    FIELDS(Challenge, NoBase, name, numCueBalls, challengeType, rulesName, nominateBallType, useMinScore,
           minScore, player1StartScore, player2StartScore, minShotsTillRewind, numRewinds,
           canUseFreeWhenPassed, adjustFirstAimToFirstState, adjustFirstAimToBall, firstAimBallIndex,
           leadOpponents, challenges, useOriginalPositionForColors, useTimeout, timeoutSeconds, aimLengthMult,
           disableVisualisePower, useRoom, roomType, useSpread, spread, minSpeed, maxSpeed, tableConfigIndex,
           useBaseState, spinText, shotsTillSpinDisappear, spinSetting, challengeName, introDescription,
           introExplanation, useCoachDialog, skipFirstPart, skipSecondPart, playingAgainstPlayer, aimingType,
           aimingPressure, creationVersion, energyRequired, arenaIndex, rewindCost, nominationType, cueBall,
           balls, tableStates, cueNameOverride, cueLevelOverride, isBallScaleOverriden, ballScale,
           alwaysShowIntro, isFirstShotBreakShot, shouldOverrideTablePhysics, tablePhysicsIndex, playerType,
           controlsIndex, shouldOverridePlayerType, shouldOverrideControlsIndex, shouldRandomizeRotations,
           randomSeedForRotations, props, adjustSelectedBallToFirstSelected, firstSelectedBallIndex,
           topAimLengthMult, minAimLineLength, addAimLineLength, addAimLineLengthTop,
           useTotalChallengeTimeout, totalChallengeTimeInSeconds, cameraBehaviourDBOverride)

    // For variants: moves that a level allows, and those bought or chosen on top.
    int numMoves = 0, additionalMoves = 0;

    // Works out the scores of the list, and says who keeps the progress of the goals; nobody: nothing does.
    void Init(StageChallengeSetup::StageChallengeDataBackend* backend);
    std::unique_ptr<Challenge> Clone() const { return std::make_unique<Challenge>(*this); }

    // Table, aim, rules and whatever it overrides. The rest is read from the challenge in play.
    void FillPoolGameParams(PoolGameParams& params) const;

    // The balls that an attempt begins with.
    const std::optional<BallSetting>& startCueBall() const;
    const std::vector<BallSetting>& startBalls() const;
    const BallSetting* firstAimBallSetting() const; // none when there is no such ball
    int numberOfPlayableBalls() const;
    float realBallScale() const { return isBallScaleOverriden ? ballScale : 1; }

    ScoreDescription maxScore() const; // of the start
    static ScoreDescription GetMaxScore(const PoolBalls& balls);
    ChallengeScore minLeadScore() const; // the lowest of the list

    // Its task is done as the table stands; and the stars that a score then gives.
    bool IsDone(const PoolGameType& attempt) const;
    int GetStarCount(const ChallengeScore& score) const;
    int GetStarCount(const PoolGameType& attempt) const;

    bool shouldShowIntro() const { return !tableStates.empty() || alwaysShowIntro; }
    L10NString L10NIntroExplanation() const { return L10N(introExplanation); }
    bool doesChallengeRequireAppToUpgrade() const; // made with a later version of the game
};

// A challenge as content writes it: like all others, or shorter.
struct AuthoredChallenge : Challenge {
    AuthoredChallenge() { rulesName = RulesName::SevenBallRules; } // any ball, in any order

    // Begins with the balls of this one.
    std::string from;
    // Then lays balls in hundredths of a metre from the middle: "W -60,-30; 1 60,30; R 125,35". W is the
    // white, R a red. "colours" makes it snooker and puts them on their spots; "blue; black" only these. A
    // ball that lies there already moves, and "5 FrozenBall" makes it another kind.
    std::string layout;
    // "R2 C1 *": pot two in a row, one in a corner, win with three stars; see play/AuthoredChallenge.cpp.
    std::string goals;
    // The stage's list of three, with this time for each shot. In a duel the longest run counts, so they need
    // less.
    float leaderSeconds = 0;
    bool isDuel = false;
    FIELDS(AuthoredChallenge, Challenge, from, layout, goals, leaderSeconds, isDuel)

    void Expand(const Challenge* base);
};

// A catalogue of challenges. The first one serves every match that names none.
class PoolChallenges : public DataAsset {
public:
    std::vector<AuthoredChallenge> entries;
    FIELDS(PoolChallenges, DataAsset, entries)
    std::vector<std::shared_ptr<Challenge>> challenges; // made of them

    static PoolChallenges* instance(); // the one of an experiment, or else the game's own
    static PoolChallenges* GetChallenges(const std::string& name); // of that file, or else the usual one
    static PoolChallenges* roomTemplatesInstance(); // what stages of the player's own begin with

    std::shared_ptr<Challenge> GetChallenge(const std::string& name) const; // none when there is none
    std::shared_ptr<Challenge> GetChallengeOrDefault(const std::string& name) const; // else the first

private:
    void OnLoaded() override;
};
