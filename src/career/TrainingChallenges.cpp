#include "career/TrainingChallenges.h"

#include "career/GoalRewards.h"
#include "career/StageParams.h"
#include "career/TrainingTasksManager.h"
#include "foundation/switches/KoruTest.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "profile/KoruPlayerSettings.h"
#include "records/FindOrMake.h"

#include <algorithm>

DESCRIBED(TrainingChallenges)

namespace {
TrainingTasksManager& Trainings() { return *TrainingTasksManager::instance(); }
} // namespace

// ---- One exercise ----

void TrainingChallenge::Init() {
    challenge = StageParams::OwnChallenge(challengeName, *this);
    if (!challenge->challenges.empty()) challenge->challenges.front().skillBonuses = skillBonuses;
}

bool TrainingChallenge::isSeen() const { return Trainings().GetTraining(name).isSeen; }

void TrainingChallenge::SetSeen() {
    Trainings().Change(Trainings().GetTraining(name), [](auto& training) { training.isSeen = true; });
}

std::shared_ptr<PoolGameParams> TrainingChallenge::GetPoolGameParams() {
    const auto params = StageParams::ForStage(shared_from_this(), *this);
    params->ignoreEnergy = true;
    if (!challenge->shouldOverrideControlsIndex)
        params->controlsIndex = KoruTest::controlsIndexForStageChallenge();
    return params;
}

void TrainingChallenge::PoolMatchStart(PoolMatch&) {
    Trainings().Change(Trainings().Stats(), [](auto& stats) { stats.playedCurrentChallengeTimes++; });
}

TrainingChallenge::MatchContinueOption TrainingChallenge::PoolMatchEnd(const PoolMatchEndParameters& end) {
    PoolMatch& match = *end.match;
    Trainings().UpdateBonuses(1);
    if (!end.isWon) return MatchContinueOption::Continue;
    const auto result = ResultOf(match, shared_from_this());
    result->menuStyle = WinScreenParams::MenuStyle::Training;
    result->stars = GetStarCount(result->score);
    result->skipLeaderboards = true;
    FinishGoals(match.starter->gameParams->stageChallenges, *result, 0);
    StageResults::Show(StageResults::Screen::PoolWinScreenAnim, result);
    return MatchContinueOption::StopExecution;
}

const TrainingChallenge::Progress& TrainingChallenge::GetStageChallengeDAO(const std::string& id) {
    return KoruPlayerSettings::instance()->model.Complete(
        Trainings().GetTraining(name), [&](auto& training) -> Progress& {
            return FindOrMake(training.challenges, &Progress::id, id, [] {});
        });
}

void TrainingChallenge::ChangeStageChallengeDAO(const std::string& id,
                                                const std::function<void(Progress&)>& edit) {
    Trainings().Change(GetStageChallengeDAO(id), edit);
}

void TrainingChallenge::AddBonus(const StageChallengeSetup::PlayerSkillBonus& bonus) {
    Trainings().AddBonus(bonus);
}

// ---- The one on offer ----

void TrainingChallenges::UpdateData() {
    for (const auto& training : trainingChallenges)
        training->Init();
}

std::shared_ptr<TrainingChallenge> TrainingChallenges::CurrentTrainingChallenge() {
    if (trainingChallenges.empty()) return nullptr;
    const auto& stats = Trainings().Stats();
    if (stats.numGamesPlayedSinceLastGaveTraining >= numberOfGamesBeforeGiveTraining &&
        stats.playedCurrentChallengeTimes > 0)
        GiveNew();
    const int last = static_cast<int>(trainingChallenges.size()) - 1;
    return trainingChallenges[static_cast<size_t>(std::clamp(stats.currentTrainingIndex, 0, last))];
}

int TrainingChallenges::GamesTillNext() const {
    const auto& stats = Trainings().Stats();
    return stats.playedCurrentChallengeTimes > 0
               ? std::max(1, numberOfGamesBeforeGiveTraining - stats.numGamesPlayedSinceLastGaveTraining)
               : 0;
}

// One after the other; after the last any of them.
void TrainingChallenges::GiveNew() {
    Trainings().Change(Trainings().Stats(), [this](auto& stats) {
        const int last = static_cast<int>(trainingChallenges.size()) - 1;
        stats.numGamesPlayedSinceLastGaveTraining = 0;
        stats.playedCurrentChallengeTimes = stats.openedCurrentChallengeTimes = 0;
        stats.maxTrainingIndex = std::min(stats.maxTrainingIndex + 1, last);
        stats.currentTrainingIndex =
            stats.maxTrainingIndex < last ? stats.maxTrainingIndex : Chance::Play().Range(0, last + 1);
        stats.trainings = emptyList;
    });
}

void TrainingChallenges::OnMultiplayerGameStart() {
    numberOfGamesPlayedSinceShowedTraining++;
    Trainings().Change(Trainings().Stats(), [](auto& stats) { stats.numGamesPlayedSinceLastGaveTraining++; });
}

bool TrainingChallenges::shouldVisitMultiplayerRooms() const {
    return KoruPlayerSettings::instance()->TotalGamesPlayed() - gamesAtLastVisit >=
           numberOfGamesTillVisitMultiplayerRooms;
}

void TrainingChallenges::OnVisitedMultiplayerRooms() {
    gamesAtLastVisit = KoruPlayerSettings::instance()->TotalGamesPlayed();
}
