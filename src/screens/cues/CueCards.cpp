#include "screens/cues/CueCards.h"

#include "cues/ChalkDefinitionDB.h"
#include "cues/PoolCueConfig.h"
#include "engine/core/Operations.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(InteractiveCueCard)
DESCRIBED(CueStatLine)
DESCRIBED(CueStats)

void InteractiveCueCard::ListOperations(OperationList& list) {
    list.Add("OnClick", &InteractiveCueCard::OnClick);
}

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
    const int held =
        isOwned ? cue->collectableItem().currentLevelCollectedCount : needed - cue->cardsLeftToOwn();
    UITools::SetActive(lockMark, !isOwned);
    UITools::SetActive(upgradeMark, cue->canBeUpgraded());
    UITools::SetActive(usedMark, cue->isUsed());
    UITools::SetActive(newMark, isOwned && cue->isNew());
    UITools::SetAlpha(cueSprite, isOwned ? 1 : 0.35f);
    UITools::ChangeStyle(Ref<Widget>(nameLabel.Get()), isOwned ? "Text" : "Text.Disabled");
    UITools::ChangeText(levelLabel, isOwned ? "Lv " + std::to_string(cue->currentLevel() + 1) : "");
    UITools::ChangeText(cardsLabel, isFull ? "max" : std::to_string(held) + "/" + std::to_string(needed));
    UITools::SetFill(cardsFill,
                     isFull || needed <= 0
                         ? 1
                         : std::clamp(static_cast<float>(held) / static_cast<float>(needed), 0.0f, 1.0f));
    UITools::ChangeSprite(cardsFill, cue->canBeUpgraded() ? "bar-green" : "bar-amber");
}

void InteractiveCueCard::SetChosen(bool isChosen) { UITools::SetActive(chosenMark, isChosen); }

void CueStatLine::Init(const PoolCueDefinition& cue, CuProperty property, bool showsNext,
                       const ChalkDefinition* chalk, const PoolCueDefinition* other) {
    const auto now = cue.GetDisplayProperties(property);
    const auto next = showsNext ? cue.GetDisplayProperties(cue.nextUpgradeableParam(), property) : now;
    const auto& training = CueBoosts::Current().training;
    float bonus =
        ((training ? training(property) : 0) + (chalk ? chalk->GetValueAmountForProperty(property) : 0)) /
        100;
    if (!ChalkDefinitionDB::instance()->canTotalStatsGoOver100)
        bonus = std::clamp(bonus, 0.0f, std::max(0.0f, 1 - now.fill));
    const long added = std::lround(next.displayValue) - std::lround(now.displayValue);
    Loc::ChangeText(nameLabel, PoolCueDefinition::GetPropertyName(property).ToSentence());
    UITools::ChangeText(valueLabel, static_cast<int64_t>(std::lround(now.displayValue + 100 * bonus)));
    UITools::ChangeText(addedLabel, added > 0 ? "+" + std::to_string(added) : "");
    UITools::SetFill(fill, now.fill);
    UITools::SetActive(Ref<Component>(bonusFill.Get()), bonus > 0);
    UITools::SetFill(bonusFill, now.fill + bonus);
    UITools::SetActive(Ref<Component>(nextFill.Get()), added > 0);
    UITools::SetFill(nextFill, next.fill + bonus);
    UITools::SetActive(Ref<Component>(mark.Get()), other);
    if (other && mark && fill)
        UITools::SetPositionX(Ref<Widget>(mark.Get()), (other->GetDisplayProperties(property).fill - 0.5f) *
                                                           static_cast<float>(fill->Width()));
}

void CueStatLine::ShowBetween(const DisplayPropertiesForParam& from, const DisplayPropertiesForParam& to,
                              float part) {
    const auto now = from + (to - from) * part;
    const long added = std::lround(to.displayValue - from.displayValue);
    Loc::ChangeText(nameLabel, PoolCueDefinition::GetPropertyName(from.property).ToSentence());
    UITools::ChangeText(valueLabel, static_cast<int64_t>(std::lround(now.displayValue)));
    UITools::ChangeText(addedLabel, added > 0 ? "+" + std::to_string(added) : "");
    UITools::SetFill(fill, from.fill);
    UITools::SetActive(Ref<Component>(nextFill.Get()), added > 0);
    UITools::SetFill(nextFill, now.fill);
}

void CueStats::SetCue(const PoolCueDefinition& cue, bool showsNext, const ChalkDefinition* chalk,
                      const PoolCueDefinition* other) {
    lines.ClearPool(false);
    for (const auto& shown : cue.config().displayProperties)
        if (auto* line = lines.NextElement<CueStatLine>())
            line->Init(cue, shown.property, showsNext, chalk, other);
    lines.HideUnused();
}
