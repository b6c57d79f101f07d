#pragma once

#include "base/Color.h"
#include "career/StageDefinition.h"
#include "career/Story.h"
#include "engine/data/DataAsset.h"
#include "foundation/core/GameConstants.h"

#include <memory>
#include <string>
#include <vector>

// Stages that open together.
struct StageGroupDefinition {
    std::string name;
    Color color, bckColor;
    Vector3 position, positionWorld, leaderboardPosition; // of its gate
    bool usingLeaderboard = false;
    int starsNeeded = 0, cupsNeeded = 0; // of the whole career

    // Where its stages are played, what they cost and give, where they don't say otherwise.
    int arenaIndex = 0, energyRequired = 0, rewindCost = 0;
    int rewindIncreaseSpeed = 1,
        maxRewindCostIncrease = 5;                // each second chance costs so much more, up to that
    std::vector<StageChallengeSetup> goalRewards; // for the first goal, the second ...

    FIELDS(StageGroupDefinition, NoBase, name, color, bckColor, position, positionWorld, leaderboardPosition,
           usingLeaderboard, starsNeeded, cupsNeeded, arenaIndex, energyRequired, rewindCost,
           rewindIncreaseSpeed, maxRewindCostIncrease, goalRewards)

    PlayerCareerStages* owner = nullptr;
    int index = 0;

    L10NString L10NStageGroupName() const { return L10N(name); }
    const StageGroupDefinition* prevGroup() const;
    std::vector<std::shared_ptr<StageDefinition>> GetStagesForGroup() const;
    int starsCollected() const;
    int totalStars() const;
    int cupsCollected() const; // goals reached
    bool isLocked() const;
};

// Somebody whom the player meets in the career.
struct CareerOpponentPlayer {
    std::string name, avatarName, fullName, greeting;
    int age = 0;
    GameConstants::Flags flag{};
    std::string says; // to whoever looks at his stage; the greeting comes before the frame
    FIELDS(CareerOpponentPlayer, NoBase, name, avatarName, fullName, greeting, age, flag, says)
};

// The stages of a road, in order, with the groups that open one after the other.
class PlayerCareerStages : public DataAsset {
public:
    using StageList = std::vector<std::shared_ptr<StageDefinition>>;
    // Where the camera flies over the world, and what stands there.
    struct CameraPathPoint {
        Vector3 position;
        Quaternion rotation;
        FIELDS(CameraPathPoint, NoBase, position, rotation)
    };
    struct CameraPath {
        float cameraFieldOfView = 50;
        float buttonScaleMult = 1;
        std::vector<CameraPathPoint> pathPoints;
        FIELDS(CameraPath, NoBase, cameraFieldOfView, buttonScaleMult, pathPoints)
    };
    struct PropDefinition {
        std::string propName;
        Vector3 position, scale{1, 1, 1};
        Color color{1, 1, 1, 1};
        Quaternion rotation;
        FIELDS(PropDefinition, NoBase, propName, position, scale, color, rotation)
    };
    struct StageProps {
        std::vector<PropDefinition> stageProps;
        FIELDS(StageProps, NoBase, stageProps)
    };

    // Where the stages of a group lie on both maps, for those that name no place of their own.
    struct Road {
        std::vector<Vector3> places;
        float groupHeight = 0;            // from a group's places to those of the next one
        std::vector<float> acrossInWorld; // every other group goes the other way round
        float stepInWorld = 0, gateInWorld = 0;
        FIELDS(Road, NoBase, places, groupHeight, acrossInWorld, stepInWorld, gateInWorld)
    };

    Road road;
    StageList stages, optionalStages;
    std::vector<StageGroupDefinition> stageGroups;
    std::vector<CareerOpponentPlayer> players;
    CameraPath cameraPath;
    StageProps stageProps;
    Story passedStory; // told once, when the last stage is passed
    FIELDS(PlayerCareerStages, DataAsset, road, stages, optionalStages, stageGroups, players, cameraPath,
           stageProps, passedStory)

    static PlayerCareerStages* instance();    // the career
    static PlayerCareerStages* Tournaments(); // whose stages are played in rounds

    void Init(PlayerCareer* career);
    PlayerCareer* dataBackend = nullptr;

    StageDefinition* GetStage(const std::string& stageId) const; // none when there is none
    const CareerOpponentPlayer* GetPlayer(const std::string& name) const;

    int totalStarsCollected() const { return dataBackend->TotalNumberOfStars(); }
    int totalCupsCollected() const;
    int TotalStarsCollectedForCue(const PoolCueDefinition& cue) const; // with it, where stars improve cues
    int totalStagesPassed() const { return dataBackend->PassedStages(); }

    // The one to play next: the first open one that is not passed, else the last that is. None without any.
    StageDefinition* ActiveStage() const;
    const StageGroupDefinition& HighestOpenStageGroup() const;
    void GiveOwedBoxes() const; // of passed stages, as far as there are places

    void UpdateData() { OnLoaded(); } // of the defaults, where there is no file

private:
    void OnLoaded() override;
    void LayOutRoad();
};
