#pragma once

#include "engine/core/Curve.h"
#include "foundation/core/AssetSingleton.h"
#include "play/PoolMatchEvents.h"
#include "play/stages/IStage.h"
#include "play/stages/PoolChallenges.h"

#include <memory>
#include <string>
#include <vector>

// An exercise. Its goal lends some skill for the next games.
class TrainingChallenge : public IStage,
                          public PoolMatchEventsDelegate,
                          public StageChallengeSetup::StageChallengeDataBackend,
                          public std::enable_shared_from_this<TrainingChallenge> {
public:
    std::string name, description;
    std::string challengeName; // in the catalogue of challenges
    std::vector<StageChallengeSetup::PlayerSkillBonus> skillBonuses;
    FIELDS(TrainingChallenge, NoBase, name, description, challengeName, skillBonuses)

    void Init();
    std::vector<StageChallengeSetup>& challenges() const { return stageChallenges(); }
    bool isSeen() const;
    void SetSeen();
    std::shared_ptr<PoolGameParams> GetPoolGameParams();

    std::string GetStageName() const override { return name; }
    L10NString GetL10NStageName() const override { return L10N(name); }
    std::string tagline() const override { return description; }
    L10NString L10NTagline() const override { return L10N(description); }
    std::shared_ptr<Challenge> GetChallenge() const override { return challenge; }
    int GetStarCount(const ChallengeScore& score) const override { return challenge->GetStarCount(score); }
    int GetStarCount(const PoolGameType& attempt) const override { return challenge->GetStarCount(attempt); }

    void PoolMatchStart(PoolMatch& match) override;
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override;

    const Progress& GetStageChallengeDAO(const std::string& id) override;
    void ChangeStageChallengeDAO(const std::string& id, const std::function<void(Progress&)>& edit) override;
    void AddBonus(const StageChallengeSetup::PlayerSkillBonus& bonus) override;

private:
    std::shared_ptr<Challenge> challenge;
};

// Which exercise is on offer, and when menus suggest it. A new one comes after some games against others,
// once the last was tried.
class TrainingChallenges : public AssetSingleton<TrainingChallenges> {
public:
    std::vector<std::shared_ptr<TrainingChallenge>> trainingChallenges;
    int numberOfGamesBeforeGiveTraining = 3;
    int numberOfGamesBeforeShowTraining = 5;
    int numberOfGamesTillVisitMultiplayerRooms = 4;
    bool dontVisitRoomsIfFail = false, alwaysVisitRooms = false;
    IntRange gamesForDetrition{5, 15}; // in which a bonus wears off, by this curve from 0 to 1
    Curve detrition = Curve::Linear(0, 0, 1, 1);
    FIELDS(TrainingChallenges, DataAsset, trainingChallenges, numberOfGamesBeforeGiveTraining,
           numberOfGamesBeforeShowTraining, numberOfGamesTillVisitMultiplayerRooms, dontVisitRoomsIfFail,
           alwaysVisitRooms, gamesForDetrition, detrition)

    void UpdateData() override;
    std::shared_ptr<TrainingChallenge> CurrentTrainingChallenge(); // none without any
    int GamesTillNext() const; // 0 while this one has not been tried

    void OnMultiplayerGameStart();
    int numberOfGamesPlayedSinceShowedTraining = 0; // for this run of the game
    bool shouldShowTraining() const {
        return numberOfGamesPlayedSinceShowedTraining >= numberOfGamesBeforeShowTraining;
    }
    void OnShowTraining() { numberOfGamesPlayedSinceShowedTraining = 0; }
    bool shouldVisitMultiplayerRooms() const;
    void OnVisitedMultiplayerRooms();

private:
    void GiveNew();
    int gamesAtLastVisit = 0;
};
