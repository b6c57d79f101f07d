#include "screens/cues/CueCards.h"

#include "cues/PoolCueConfig.h"
#include "engine/core/Operations.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(InteractiveCueCard)
DESCRIBED(CueStatLine)
DESCRIBED(CueStats)

void InteractiveCueCard::ListOperations(OperationList& list) { list.Add("OnClick", &InteractiveCueCard::OnClick); }

void InteractiveCueCard::OnClick() {
    if (cue && onClick) onClick(*cue);
}

void InteractiveCueCard::Init(const PoolCueDefinition& newCue, OnCardClicked newOnClick) {
    cue = &newCue;
    onClick = std::move(newOnClick);
    const std::string rarity = EnumText(cue->cardDefinition.type);
    UITools::ChangeSprite(cueSprite, cue->spriteName);
    Loc::ChangeText(nameLabel, cue->L10NCueName());
    Loc::ChangeText(rarityLabel, L10N(rarity));
    UITools::ChangeStyle(Ref<Widget>(rarityLabel.Get()), "Rarity." + rarity);
    UITools::ChangeStyle(glow, "Glow." + rarity);
    Refresh();
}

void InteractiveCueCard::Refresh() {
    const bool isOwned = cue->isOwned(), isFull = cue->isMaxCollectableLevelReached();
    const int needed = isOwned ? cue->numCardsForNextUpgrade() : cue->minCards();
    const int held = isOwned ? cue->collectableItem().currentLevelCollectedCount : needed - cue->cardsLeftToOwn();
    UITools::SetActive(lockMark, !isOwned);
    UITools::SetActive(upgradeMark, cue->canBeUpgraded());
    UITools::SetActive(usedMark, cue->isUsed());
    UITools::SetAlpha(cueSprite, isOwned ? 1 : 0.35f);
    UITools::ChangeStyle(Ref<Widget>(nameLabel.Get()), isOwned ? "Text" : "Text.Disabled");
    UITools::ChangeText(levelLabel, isOwned ? "Lv " + std::to_string(cue->currentLevel() + 1) : "");
    UITools::ChangeText(cardsLabel, isFull ? "max" : std::to_string(held) + "/" + std::to_string(needed));
    UITools::SetFill(cardsFill, isFull || needed <= 0 ? 1 : std::clamp(static_cast<float>(held) / static_cast<float>(needed), 0.0f, 1.0f));
    UITools::ChangeSprite(cardsFill, cue->canBeUpgraded() ? "bar-green" : "bar-amber");
}

void InteractiveCueCard::SetChosen(bool isChosen) { UITools::SetActive(chosenMark, isChosen); }

void CueStatLine::Init(const PoolCueDefinition& cue, CuProperty property, bool showsNext) {
    const auto now = cue.GetDisplayProperties(property);
    const auto next = showsNext ? cue.GetDisplayProperties(cue.nextUpgradeableParam(), property) : now;
    const long added = std::lround(next.displayValue) - std::lround(now.displayValue);
    Loc::ChangeText(nameLabel, PoolCueDefinition::GetPropertyName(property).ToSentence());
    UITools::ChangeText(valueLabel, static_cast<int64_t>(std::lround(now.displayValue)));
    UITools::ChangeText(addedLabel, added > 0 ? "+" + std::to_string(added) : "");
    UITools::SetFill(fill, now.fill);
    UITools::SetActive(nextFill, added > 0);
    UITools::SetFill(nextFill, next.fill);
}

void CueStats::SetCue(const PoolCueDefinition& cue, bool showsNext) {
    lines.ClearPool(false);
    for (const auto& shown : cue.config().displayProperties)
        if (auto* line = lines.NextElement<CueStatLine>()) line->Init(cue, shown.property, showsNext);
    lines.HideUnused();
}
