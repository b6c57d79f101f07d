#pragma once

#include "cues/PoolCueDefinition.h"
#include "cues/Requests.h"
#include "foundation/core/BehaviourSingleton.h"
#include "records/models/rooms/MultiplayerRoomsData.h"

#include <span>

// One thing that a sponsor asks of the player in a match with the cue. What is set is saved, unless the offer
// has been replaced meanwhile.
class SponsorshipTask {
public:
    using Sponsorship = ProtoModels::MultiplayerRoomsData::MultiplayerRoomData::RoomSponsorship::Sponsorship;
    using Type = Sponsorship::Task::Type;
    using Reward = Sponsorship::Reward;

    SponsorshipTask(std::shared_ptr<Sponsorship> offer, std::shared_ptr<Sponsorship::Task> task)
        : offer(std::move(offer)), task(std::move(task)) {}

    Type type() const { return task->type; }
    int count() const { return task->count; }
    int countAchieved() const { return task->countAchieved; }
    bool isCompleted() const { return task->isTaskCompleted; }
    bool isRewardClaimed() const { return task->isRewardClaimed; }
    std::string taskId() const { return task->taskId.value_or(""); }
    const Reward& reward() const { return task->reward ? *task->reward : *offer->reward; }
    L10NString description() const;
    L10NString shortDescription() const;

    void OnTrickshot();                                  // the person has potted a ball by one
    void OnMatchEnd(bool hasWon, CurrencyType currency); // pays a task that is done, once

private:
    std::shared_ptr<Sponsorship> offer;
    std::shared_ptr<Sponsorship::Task> task;
};

// A room as sponsors see it.
struct SponsoredRoom {
    struct TaskProbability {
        float probability = 0;
        int typeInt = 0; // a SponsorshipTask::Type
    };
    bool isGivingSponsorships = false;
    MultiplayerRoomType room = MultiplayerRoomType::PeeWee;
    int lootBoxSeason = 0;
    int bonusForMySeasonCueMin = 0, bonusForMySeasonCueMax = 0;
    int64_t timeIntervalForUpdateSponsorshipsInSeconds = 0;
    std::vector<TaskProbability> taskProbabilities;
};

// Sponsors offer a task for each cue in each of their rooms, and another one when their time has passed.
class AllSponsorships {
public:
    // The task that is still to be done; none where nobody sponsors, and when it is done. `all` are the rooms
    // of the lobby: for a cue of an older season the best room of that season pays.
    std::shared_ptr<SponsorshipTask> GetSponsorshipsForRoomAndCue(const SponsoredRoom& room,
                                                                  std::span<const SponsoredRoom> all,
                                                                  const PoolCueDefinition& cue) const;
};

// Hands them out as soon as the clock knows the time.
class SponsorshipManager : public BehaviourSingleton<SponsorshipManager> {
public:
    using Waiting = Requests<int, AllSponsorships>;
    void RequestSponsorships(const Object& asker, Waiting::Callback callback);
    void CancelCallback(const Object& asker) { requests.CancelAll(asker); }

protected:
    void OnFrame(float) override { AnswerAll(); }

private:
    void AnswerAll();
    Waiting requests;
};
