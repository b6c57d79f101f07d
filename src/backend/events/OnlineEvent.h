#pragma once

#include "backend/events/EventScoreReport.h"
#include "backend/events/OnlineEvents.h"
#include "engine/text/Dates.h"
#include "play/PoolGameParams.h"
#include "play/PoolMatchEvents.h"
#include "play/stages/IStage.h"
#include "play/stages/StageChallenge.h"
#include "records/models/career/StageDefinition.h"

namespace KoruMatchRec {
class RecMatch;
}

// One online event, and the stage that is played in it.
class OnlineEvent : public IStage,
                    public PoolMatchEventsDelegate,
                    public StageChallengeSetup::StageChallengeDataBackend,
                    public std::enable_shared_from_this<OnlineEvent> {
public:
    using Record = ProtoModels::OnlineEvent;
    using Score = ProtoModels::OnlineEventsData::OnlineEventScore;

    // `serverTime` is when the answer was given: its distance to this device's clock moves all times.
    OnlineEvent(std::shared_ptr<const Record> model, int64_t serverTime);

    const std::shared_ptr<const Record> model;
    std::string eventId() const { return model->eventId.value_or(""); }
    Ticks startTime() const { return LocalTime(model->startTimeTimestamp); }
    Ticks endTime() const { return LocalTime(model->endTimeTimestamp); }
    bool isStarted() const;
    bool isEnded() const;
    bool isActive() const { return isStarted() && !isEnded(); }
    bool IsOpen() const; // may be played; developers try it before it starts
    int minVersion() const { return model->min_client_version; }
    const std::vector<std::shared_ptr<Record::EventMessage>>& eventMessages() const { return messages; }

    // The player's part in it.
    Score GetScore() const;
    void SetMaxScore(double points, double seconds);
    std::string GetRank() const;
    int GetRankPlace() const;
    void SetRank(const std::string& name, int place);

    // The answer also tells the player's own best, and whom to beat next.
    void GetLeaderboards(std::function<void(std::shared_ptr<LeaderboardsAdapter>)> onComplete);
    bool NeedsUpdate() const; // made for a newer game
    bool IsLiked(const std::string& playerId, const std::string& replayId) const;
    void LikeReplay(const LeaderboardsAdapter::Ranking& ranking, std::function<void(bool)> onComplete);

    // False when the challenge is missing or can't be played.
    bool CanBePlayed() const { return challenge != nullptr; }
    std::shared_ptr<PoolGameParams> GetPoolGameParams();
    std::shared_ptr<KoruMatchRec::RecMatch> matchRecorder; // of the latest match
    std::shared_ptr<EventScoreReport> report;              // of the latest win; the result's screen shows it
    std::optional<PlayerState> opponent;                   // whom to beat next

    std::string GetStageName() const override { return model->name.value_or(""); }
    L10NString GetL10NStageName() const override { return L10N(GetStageName()); }
    std::string tagline() const override { return model->description.value_or(""); }
    L10NString L10NTagline() const override { return L10N(tagline()); }
    std::shared_ptr<Challenge> GetChallenge() const override { return challenge; }
    std::optional<PlayerState> GetClosestPlayerToHuman(const PoolGameParams& params) const override;
    int GetStarCount(const ChallengeScore& score) const override;
    int GetStarCount(const PoolGameType& attempt) const override;
    int GetRewindCost(const RewindCostArguments&) const override { return stage.rewindCost; }
    int GetEnergyCost() const override { return stage.energyRequired; }
    int ArenaIndex() const { return stage.arenaIndex; }

    void PoolMatchStart(PoolMatch& match) override;
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override;

    const Progress& GetStageChallengeDAO(const std::string& id) override;
    void ChangeStageChallengeDAO(const std::string& id, const std::function<void(Progress&)>& edit) override;
    void AddBonus(const StageChallengeSetup::PlayerSkillBonus&) override {} // events make nobody stronger

private:
    void NoteStanding(const LeaderboardsAdapter::SingleSegmentedLeaderboard& board);
    template<class T> std::shared_ptr<T> GetDataProto(const std::string& name) const;
    Ticks LocalTime(int64_t serverTimestamp) const;

    const int64_t serverTime;
    const Ticks received; // local time
    std::vector<std::shared_ptr<Record::EventMessage>> messages;
    std::shared_ptr<Challenge> challenge;
    ProtoModels::Snooker::StageDefinition::GameParameters stage;
    int stageVersion = 0;
};
