#include "career/StageDefinition.h"

#include "base/Log.h"
#include "career/CareerLeaderboard.h"
#include "career/PlayerCareerStages.h"
#include "career/StageParams.h"
#include "foundation/switches/ABTest.h"
#include "foundation/switches/KoruTest.h"
#include "records/FindOrMake.h"

#include <algorithm>
#include <cmath>

using Stage = PoolGameParams::StageType;

void StageDefinition::Init(PlayerCareerStages& stages, int position, bool optional) {
    owner = &stages;
    index = position;
    isOptional = optional;
    for (size_t i = 0; i < subStages.size(); i++) {
        subStages[i].index_ = static_cast<int>(i);
        subStages[i].stage = this;
    }
    challenge = StageParams::OwnChallenge(
        gameParams.challengeName.empty() ? stageId : gameParams.challengeName, *this);
    const auto& rewards = groupDefinition().goalRewards;
    for (size_t i = 0; i < challenge->challenges.size() && i < rewards.size(); i++)
        challenge->challenges[i].TakeRewardsOf(rewards[i]);
    if (prevStage.index < 0) return;
    const auto& list =
        prevStage.listType == PlayerCareerStageId::ListType::Normal ? stages.stages : stages.optionalStages;
    const auto wanted = static_cast<size_t>(prevStage.index);
    if (wanted < list.size())
        prevStage.stage = list[wanted].get();
    else
        Log::Error("The stage " + stageId + " follows one that does not exist");
}

PlayerCareer& StageDefinition::career() const { return *owner->dataBackend; }

// ---- The player's way to it ----

// One stage after the other, as far as groups are open.
bool StageDefinition::isActive() const {
    if (isOptional) return prevStage.stage && prevStage.stage->isPassed();
    return index <= career().maxStageReached() && !groupDefinition().isLocked();
}

bool StageDefinition::isCurrent() const { return !isOptional && index == career().maxStageReached(); }

const StageGroupDefinition& StageDefinition::groupDefinition() const {
    const auto last = static_cast<int>(owner->stageGroups.size()) - 1;
    return owner->stageGroups[static_cast<size_t>(std::clamp(groupIndex, 0, last))];
}

StageGroupId StageDefinition::prevGroup() const {
    const bool isFirst =
        !isOptional &&
        (index == 0 || owner->stages[static_cast<size_t>(index) - 1]->groupIndex != groupIndex);
    return {isFirst ? &groupDefinition() : nullptr};
}

StageGroupId StageDefinition::nextGroup() const {
    const auto next = static_cast<size_t>(index) + 1;
    if (isOptional || next >= owner->stages.size() || owner->stages[next]->groupIndex == groupIndex)
        return {};
    return {&owner->stages[next]->groupDefinition()};
}

bool StageDefinition::isNormalModeEnabled() const {
    const bool isEliteFirst =
        hasEliteMode && mustPassEliteFirst && numStarsToUnlockEliteMode <= 0 && stageScore().stars2 <= 0;
    return !isEliteFirst || isPassed();
}

bool StageDefinition::isEliteModeEnabled() const {
    return stageScore().stars >= KoruTest::numberOfStarsForEliteMode();
}

bool StageDefinition::hasEnoughTeamMembersToPlay() const {
    return static_cast<int>(FriendProfilesManager::instance()->friendsProfiles().size()) >= minMyTeamMembers;
}

// ---- What was reached ----

const PlayerCareer::StageScore& StageDefinition::stageScore() const {
    return career().FindStageScore(stageId);
}

void StageDefinition::ChangeScore(const std::function<void(PlayerCareer::StageScore&)>& edit) {
    career().scoreDAO.Change(career().GetStageScore(stageId), edit);
}

const PlayerCareer::StageScore& StageDefinition::StageScoreForCue(const PoolCueDefinition& cue) const {
    return career().FindStageScore(stageId, cue);
}

void StageDefinition::SetBestPosition(int newPosition) {
    ChangeScore([=](PlayerCareer::StageScore& score) {
        score.bestPosition =
            score.isBestPositionSet ? std::min(score.bestPosition, newPosition) : newPosition;
        score.isBestPositionSet = true;
    });
}

std::shared_ptr<CareerLeaderboard> StageDefinition::GetLeaderboard() const {
    return std::make_shared<CareerLeaderboard>(*this);
}

std::optional<IStage::PlayerState>
StageDefinition::GetClosestPlayerToHuman(const PoolGameParams& params) const {
    const std::vector<PlayerState> above = PlayersToBeat(params);
    return above.empty() ? std::nullopt : std::optional(above.front());
}

// Elite stars are won anew, from the weakest on.
std::vector<IStage::PlayerState> StageDefinition::PlayersToBeat(const PoolGameParams& params) const {
    std::vector<PlayerState> above;
    for (const StageLeadPlayerEntryAdapter& entry : CareerLeaderboard(*this).playerEntries) {
        if (entry.isActivePlayer && params.isEliteMode) continue;
        if (entry.isActivePlayer) break;
        above.push_back(
            {entry.name, entry.points(), entry.secondsPlayed(), entry.textureUrl, entry.pictureName});
    }
    std::ranges::reverse(above);
    return above;
}

// A lost round, or the last one, begins the tournament anew.
StageDefinition::SubStageDefinition* StageDefinition::GetActiveSubstage() {
    if (subStages.empty()) return nullptr;
    const PlayerCareer::Progress& progress = career().GetStageProgress(stageId);
    const auto rounds = static_cast<int>(subStages.size());
    if (progress.wonGames < progress.playedGames || progress.playedGames >= rounds)
        career().progressDAO.Change(progress, [](auto& anew) { anew.playedGames = anew.wonGames = 0; });
    return &subStages[static_cast<size_t>(std::max(0, progress.playedGames))];
}

const StageDefinition::Progress& StageDefinition::GetStageChallengeDAO(const std::string& id) {
    return career().scoreDAO.Complete(career().GetStageScore(stageId), [&](auto& score) -> Progress& {
        return FindOrMake(score.challenges, &Progress::id, id, [] {});
    });
}

void StageDefinition::ChangeStageChallengeDAO(const std::string& id,
                                              const std::function<void(Progress&)>& edit) {
    career().scoreDAO.Change(GetStageChallengeDAO(id), edit);
}

// ---- What is played ----

bool StageDefinition::IsDuel() const {
    return type() == Stage::AIChallenge || type() == Stage::EightBallPoolAIPlayer;
}

int StageDefinition::realArenaIndex() const {
    const std::vector<int>& others = gameParams.arenaIndexes;
    if (!KoruTest::useArenaIndexes() || others.empty())
        return gameParams.arenaIndex > 0 ? gameParams.arenaIndex : groupDefinition().arenaIndex;
    const int last = static_cast<int>(others.size()) - 1;
    return others[static_cast<size_t>(std::clamp(KoruTest::arenaIndex(), 0, last))];
}

int StageDefinition::realEnergyRequired() const {
    const int base =
        gameParams.energyRequired > 0 ? gameParams.energyRequired : groupDefinition().energyRequired;
    ABTest& test = *ABTest::instance();
    const auto value = [&](ABTest::Variable variable, float otherwise) {
        return test.FloatValue(variable, static_cast<float>(index), 0, otherwise);
    };
    return static_cast<int>(
        std::lround(std::min(value(ABTest::Variable::StageEnergyCostMult, 1) * static_cast<float>(base),
                             value(ABTest::Variable::StageEnergyCostMax, 100))));
}

int StageDefinition::GetRewindCost(const RewindCostArguments&) const {
    return gameParams.rewindCost > 0 ? gameParams.rewindCost : groupDefinition().rewindCost;
}

L10NString StageDefinition::L10NStageName() const {
    return Loc::Format(L10N(stageName), index + 1).ToTitle();
}
