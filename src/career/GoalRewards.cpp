/*
 * Pays the goals of a stage after a won match and fills the result that the screens show. ResultOf
 * makes that result from the match, and FinishGoals then needs it, since it finds the match and
 * its cue through `challengeGameType`. Each goal is judged, marked as completed and paid in turn,
 * before the next one is looked at.
 */
#include "career/GoalRewards.h"

#include "boxes/LootBoxesBackend.h"
#include "cues/PoolCueConfig.h"
#include "cues/PoolCueProperties.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>

namespace {

using Reward = StageChallengeSetup::RewardType;

// A name that no cue has pays nothing. An owned cue gets its cards too, but only a cue not owned
// before is listed in the result, so ownership is read before the cards are added.
void PayCards(const StageChallengeSetup& goal, WinScreenParams& result) {
    const PoolCueDefinition* cue = PoolCueConfig::instance()->GetCueForName(goal.cueName);
    if (!cue) return;
    const bool wasOwned = cue->isOwned();
    cue->AddCardsToCollection(goal.cardItemsWon(), false);
    if (!wasOwned) result.cueCardsWon.push_back({cue, goal.cardItemsWon()});
}

// Call it only after CanBePaid, because the free place for a box is used here without a test.
void Pay(const StageChallengeSetup& goal, WinScreenParams& result, int season) {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    player.walletManager->AddCurrency(CurrencyType::korudollars, goal.cashWon);
    player.walletManager->AddCurrency(CurrencyType::coins, goal.coinsWon);
    if (goal.experience > 0) player.AddExperience(goal.experience);
    player.model.Change([&](auto& model) {
        // The count stops at zero: with 2 drinks and a goal worth -3 it becomes 0, not -1.
        model.energyDrinkCount =
            std::max(0.0f, model.energyDrinkCount + static_cast<float>(goal.energyDrinkWon));
    });

    if (goal.isCardRewardType()) PayCards(goal, result);
    if (goal.rewardType() == Reward::Boxes)
        LootBoxesBackend::instance()->FirstFreeSpace()->PlaceBoxInSpace(goal.lootboxType, goal.lootboxSubtype,
                                                                        season, false, false);
    if (goal.backend)
        for (const auto& bonus : goal.skillBonuses)
            goal.backend->AddBonus(bonus);
}

bool CanBePaid(const StageChallengeSetup& goal) {
    return goal.rewardType() != Reward::Boxes || LootBoxesBackend::instance()->FirstFreeSpace();
}

} // namespace

std::shared_ptr<WinScreenParams> ResultOf(const PoolMatch& match, std::shared_ptr<IStage> stage) {
    auto result = std::make_shared<WinScreenParams>();
    result->score = match.gameType->GetChallengeScore();
    result->challengeGameType = match.gameType;
    result->matchRecorder = match.starter->gameParams->matchRecorder;
    result->stageInterface = std::move(stage);
    return result;
}

const PoolCueDefinition* CueOf(const PoolGameParams& params) {
    return params.player1CueOverride ? params.player1CueOverride->cue
                                     : PoolCueConfig::instance()->GetUsedCue();
}

void FinishGoals(const std::vector<std::shared_ptr<StageChallenge>>& goals, WinScreenParams& result,
                 int season) {
    const PoolCueDefinition* cue = CueOf(*result.challengeGameType->match->starter->gameParams);
    for (const auto& goal : goals) {
        if (!goal->setup.IsApplicableToCue(cue)) continue;
        // Called before IsCompleted is asked, and also for goals completed long ago.
        goal->OnGameWon(result);
        // Room is tested anew for each goal, after the earlier ones were paid.
        if (goal->setup.isCompleted() || !goal->IsCompleted() || !CanBePaid(goal->setup)) continue;
        goal->setup.SetCompleted(true);
        Pay(goal->setup, result, season);
        result.pasedChallenges.push_back(goal->setup);
    }
}
