#include "screens/career/StageGoals.h"

#include "boxes/LootBoxesDB.h"
#include "cues/PoolCueConfig.h"
#include "engine/widgets/SpriteEmitter.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(AchievementListItem)
DESCRIBED(AchievementsList)

namespace {

struct Prize {
    std::string sprite, amount;
};

Prize PrizeOf(const StageChallengeSetup& goal) {
    using Reward = StageChallengeSetup::RewardType;
    if (!goal.skillBonuses.empty()) {
        std::string text;
        for (const auto& bonus : goal.skillBonuses)
            text += (text.empty() ? "+" : " +") + std::to_string(std::lround(bonus.addValue)) + " " +
                    PoolCueDefinition::GetPropertyName(bonus.property).ToString();
        return {"", text};
    }
    if (goal.energyDrinkWon >= 1) return {"money-energy", "+" + std::to_string(goal.energyDrinkWon)};
    if (goal.cashWon >= 1) return {"money-cash", "+" + std::to_string(goal.cashWon)};
    if (goal.coinsWon >= 1) return {"money-coin", "+" + std::to_string(goal.coinsWon)};
    if (goal.isCardRewardType()) return {"money-cards", "+" + std::to_string(goal.cardItemsWon())};
    if (goal.rewardType() == Reward::Boxes) return {"money-box", "+" + std::to_string(goal.boxesWon)};
    return {};
}

bool Has(const std::vector<StageChallengeSetup>& list, const StageChallengeSetup& goal) {
    return std::ranges::any_of(list, [&](const auto& other) { return other.name == goal.name; });
}

} // namespace

void AchievementListItem::Init(const StageChallengeSetup& challenge, int) {
    goalName = challenge.name;
    L10NString description = challenge.L10NDescription();
    if (const int wins = challenge.winCount(); wins > 0 && wins < challenge.needWinCount)
        description = description + Text::Format(" ({0}/{1})", wins, challenge.needWinCount);
    const PoolCueDefinition* cue =
        challenge.isCardRewardType() ? PoolCueConfig::instance()->GetCueForName(challenge.cueName) : nullptr;
    Loc::ChangeText(challengeLabel,
                    cue ? Loc::Format("{0}: [FFFF00]{1}[-]", description, cue->L10NCueName()) // its cards
                    : challenge.experience >= 1
                        ? Loc::Format("{0} ([FFFF00]{1} exp[-]", description, challenge.experience)
                        : description);
    const Prize won = PrizeOf(challenge);
    const bool isWord = won.sprite.empty();
    UITools::ChangeText(wonLabel, isWord ? "" : won.amount);
    UITools::ChangeText(skillLabel, isWord ? won.amount : "");
    UITools::SetActive(prize, !isWord);
    if (!isWord) UITools::ChangeSprite(prize, won.sprite);
    SetComplete(challenge.isCompleted());
}

void AchievementListItem::SetComplete(bool isCompleted) {
    UITools::SetActive(completeParts, isCompleted);
    UITools::SetActive(notCompleteParts, !isCompleted);
    if (!dimsCompleted) return;
    UITools::ChangeStyle(Ref<Widget>(challengeLabel.Get()), isCompleted ? "Text.Second" : "Text");
    UITools::SetAlpha(prize, isCompleted ? 0.5f : 1);
    for (const Ref<Label>& label : {wonLabel, skillLabel})
        UITools::SetAlpha(label, isCompleted ? 0.5f : 1);
}

void AchievementsList::Init(const std::vector<StageChallengeSetup>& list,
                            const std::vector<StageChallengeSetup>& pasedChallenges,
                            const PoolCueDefinition* usedCue) {
    std::vector<const StageChallengeSetup*> inOrder;
    for (const auto& goal : list)
        inOrder.push_back(&goal);
    std::ranges::stable_partition(inOrder, [&](const auto* goal) { return Has(pasedChallenges, *goal); });

    pool.ClearPool(false);
    int row = 0;
    for (const StageChallengeSetup* goal : inOrder) {
        if (usedCue && goal->isCardRewardType() && !goal->IsApplicableToCue(usedCue)) continue;
        if (auto* item = pool.NextElement<AchievementListItem>()) item->Init(*goal, row++);
    }
    pool.HideUnused();
    pool.RepositionTable(false);

    const auto completed = std::ranges::count_if(list, [](const auto& goal) { return goal.isCompleted(); });
    Loc::ChangeText(countLabel, Loc::Format("complete: {0}/{1}", completed, list.size()).ToSentence());
    UITools::ChangeText(topCountLabel, std::to_string(completed) + "/" + std::to_string(list.size()));
}

AchievementListItem* AchievementsList::GetListItem(const StageChallengeSetup& challenge) const {
    for (const auto& row : pool.UsedObjects())
        if (auto* item = row ? row->Get<AchievementListItem>() : nullptr;
            item && item->goalName == challenge.name)
            return item;
    return nullptr;
}
