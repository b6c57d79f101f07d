#pragma once

#include "play/IStage.h"
#include "play/PoolChallenges.h"
#include "play/PoolMatchEvents.h"
#include "records/models/LocalStages.h"

#include <memory>
#include <vector>

// A stage that the player lays himself. Each change is kept at once, and one after another can be taken back.
// It counts as cleared when he has potted all of its balls in one attempt, until the balls change.
struct UserChallenge : IStage, PoolMatchEventsDelegate, std::enable_shared_from_this<UserChallenge> {
    using Record = ProtoModels::Snooker::LocalStages::LocalStage;

    // Throws CantConvertException when a later version of the game has made it.
    explicit UserChallenge(std::shared_ptr<Record> record);
    static std::shared_ptr<Record> NewRecord(std::string name); // the white alone

    const Record& Data() const { return *stageProto; }
    const Challenge& Position() const { return *currentChallenge; }
    const BallSetting* FindBall(PoolBallType type) const; // none when it does not lie there

    static constexpr int mostCueBalls = 9;
    void BeginStep() { isNewStep = true; }         // the changes until the next one are taken back together
    bool LayBall(PoolBallType type, Vector3 wish); // or moves it there; false when there is no room
    void RemoveBall(PoolBallType type);            // the white stays
    void RemoveAllBalls();
    void SetCueBalls(int count);
    bool canUndo() const { return !steps.empty(); }
    void Undo();

    bool isPlayable() const { return currentChallenge->numberOfPlayableBalls() > 0; }
    bool isCleared() const;
    std::shared_ptr<PoolGameParams> GetGameParamsForValidate();

    std::string GetStageName() const override { return stageProto->stageName.value_or(""); }
    std::shared_ptr<Challenge> GetChallenge() const override { return currentChallenge; }
    int GetStarCount(const ChallengeScore&) const override { return 1; }
    int GetStarCount(const PoolGameType& attempt) const override;

    void PoolMatchStart(PoolMatch&) override {}
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override;

private:
    template<class Edit> void Change(Edit edit);
    void Keep();

    const std::shared_ptr<Record> stageProto; // shared with the file's record
    std::shared_ptr<Challenge> currentChallenge;
    std::vector<Challenge> steps; // before each of them
    bool isNewStep = true;
};
