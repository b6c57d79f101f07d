#pragma once

#include "editor/ChallengeRoomsDB.h"
#include "play/PoolMatchEvents.h"
#include "play/stages/IStage.h"
#include "play/stages/PoolChallenges.h"
#include "records/models/career/LocalStages.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

class UploadChallengeRequest;

// A stage that the player lays himself. Each change is kept at once, and one after another can be taken back.
// It counts as cleared when he has potted all of its balls in one attempt, until the balls change. Then he
// may publish it.
struct UserChallenge : IStage,
                       IChallengeStage,
                       PoolMatchEventsDelegate,
                       std::enable_shared_from_this<UserChallenge> {
    using Record = ProtoModels::Snooker::LocalStages::LocalStage;
    using Room = ChallengeRoomsDB::Room;

    // Throws CantConvertException when a later version of the game has made it.
    explicit UserChallenge(std::shared_ptr<Record> record) { Take(std::move(record)); }
    void Take(std::shared_ptr<Record> record); // as another device has left it; likewise
    static std::shared_ptr<Record> NewRecord(std::string name, const Room& room); // the white alone

    // For developers: this position, as the first stage of the career.
    static std::shared_ptr<Record> RecordOfFirstStage(const Challenge& position);

    const Record& Data() const { return *stageProto; }
    const Challenge& Position() const { return *currentChallenge; }
    const Room& room() const;
    void Rename(std::string name);

    // ---- Laying: balls and props go by their place in the position's lists ----

    static constexpr int white = -1, firstProp = 1000, mostCueBalls = 9;
    const BallSetting* Ball(int index) const; // none when there is no such ball
    const LevelItemDescription* Prop(int index) const;
    std::optional<Vector3> PlaceOf(int index) const; // of either
    const void* Thing(int index) const {
        return Prop(index) ? static_cast<const void*>(Prop(index)) : Ball(index);
    }
    int mostBalls() const { return room().maxBallsOnTable; }
    bool isFull() const { return std::ssize(currentChallenge->balls) >= mostBalls(); }
    void BeginStep() { isNewStep = true; } // the changes until the next one are taken back together
    std::optional<int> AddBall(PoolBallType type, Vector3 wish);       // none: there is no room, or too much
    std::optional<int> AddProp(const std::string& name, Vector3 wish); // likewise
    bool Move(int index, Vector3 wish);                                // false when there is no room
    void Remove(int index);                                            // the white stays
    void ChangeBallColor(int index, PoolBallType type);                // and stays white
    void RemoveAllBalls();
    void SetCueBalls(int count);
    bool canUndo() const { return !steps.empty(); }
    void Undo();

    // ---- Playing and publishing ----

    int minBallCount() const;       // for an attempt
    bool isPlayable() const;        // enough balls lie
    float validateProgress() const; // how much of it was potted in one attempt, from 0 to 1
    bool isCleared() const { return isPlayable() && validateProgress() >= 1; }
    std::shared_ptr<PoolGameParams> GetGameParamsForValidate();
    static bool CanBePublished(); // by anybody: there is a server

    bool isPublished() const { return stageProto->isUploadedToServer; }
    // Only a cleared one. The answer comes once. One that is published already is there under its new name
    // from then on, and keeps what others reached in it.
    std::shared_ptr<UploadChallengeRequest> Upload(std::string name,
                                                   std::function<void(bool isPublished)> onComplete);

    // For developers: whether it was cleared or not, and it does not count as published.
    void UploadUnproven(std::function<void(bool isReceived)> onComplete);

    std::string GetStageName() const override { return stageProto->stageName.value_or(""); }
    std::shared_ptr<Challenge> GetChallenge() const override { return currentChallenge; }
    int GetStarCount(const ChallengeScore&) const override { return 1; }
    int GetRewindCost(const RewindCostArguments&) const override { return 1; }
    int GetEnergyCost() const override { return room().energyWhenValidating; }
    int GetStarCount(const PoolGameType& attempt) const override;
    float GetChallengeProgress(const PoolGameType& attempt) const override; // pots, whatever they are worth

    void PoolMatchStart(PoolMatch&) override {}
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override;

private:
    template<class Edit> void Change(Edit edit);
    void ChangeRecord(const std::function<void(Record&)>& edit); // and saves

    std::shared_ptr<Record> stageProto; // shared with the file's record
    std::shared_ptr<Challenge> currentChallenge;
    std::vector<Record> steps; // as it was before each of them
    bool isNewStep = true;
};
