/*
 * Stores skill bonuses won in training in the player's record and offers them to the cue code
 * through the hook in CueBoosts::Provided(). AddBonus saves a bonus with the range of games over
 * which it fades, UpdateBonuses ages it, and InForce works out what is left of it at each reading.
 */
#include "career/TrainingTasksManager.h"

#include "career/TrainingChallenges.h"
#include "cues/PoolCueDefinition.h"
#include "records/FindOrMake.h"

#include <algorithm>

using ProtoModels::PlayerTrainingStats;

namespace {

const bool providesBoosts = (
    CueBoosts::Provided().training =
        [](CuProperty property) {
            return TrainingTasksManager::instance()->GetStatsBonusValueForProperty(property);
        },
    true);

} // namespace

const PlayerTrainingStats& TrainingTasksManager::Stats() const {
    return KoruPlayerSettings::instance()->model.Complete(
        [](auto& player) -> PlayerTrainingStats& { return FindOrMake(player.trainingStats); });
}

const TrainingTasksManager::TrainingStage& TrainingTasksManager::GetTraining(const std::string& name) const {
    return KoruPlayerSettings::instance()->model.Complete(Stats(), [&](auto& stats) -> TrainingStage& {
        return FindOrMake(stats.trainings, &TrainingStage::trainingId, name, [] {});
    });
}

void TrainingTasksManager::AddBonus(const StageChallengeSetup::PlayerSkillBonus& bonus) {
    const IntRange wearsOff = TrainingChallenges::instance()->gamesForDetrition;
    Change(Stats(), [&](PlayerTrainingStats& stats) {
        TrainingStatBonus& won = stats.bonuses.AddNew();
        won.statId = static_cast<int32_t>(bonus.property);
        won.additionalStats = bonus.addValue;
        won.gamesPlayedRangeMin = wearsOff.min;
        won.gamesPlayedRangeMax = wearsOff.max;
    });
}

// A bonus that has come down to 0 is no longer aged, but its entry stays in the list.
void TrainingTasksManager::UpdateBonuses(int games) {
    for (const auto& bonus : Stats().bonuses)
        if (InForce(*bonus) > 0) Change(*bonus, [=](auto& worn) { worn.numGamesPlayed += games; });
}

// With a range of 4 to 8 and a bonus of 10, fewer than 4 games leave all 10. After 6 games
// progress is 2 / 4 = 0.5, and the curve's value there is the share taken off. The divisor is at
// least 1, so a range with equal ends does not divide by zero.
float TrainingTasksManager::InForce(const TrainingStatBonus& bonus) {
    const int games = bonus.numGamesPlayed, min = bonus.gamesPlayedRangeMin, max = bonus.gamesPlayedRangeMax;
    if (games < min) return bonus.additionalStats;
    if (games > max) return 0;
    const float progress = static_cast<float>(games - min) / static_cast<float>(std::max(max - min, 1));
    return bonus.additionalStats * (1 - TrainingChallenges::instance()->detrition.Evaluate(progress));
}

float TrainingTasksManager::GetStatsBonusValueForProperty(CuProperty property) const {
    // Read straight from the model, not through Stats(), so that a player without a training
    // record simply gets 0.
    const auto& stats = KoruPlayerSettings::instance()->Model().trainingStats;
    if (!giveBonusesOverride || !stats) return 0;
    float sum = 0;
    for (const auto& bonus : stats->bonuses)
        if (bonus->statId == static_cast<int32_t>(property)) sum += InForce(*bonus);
    return sum;
}
