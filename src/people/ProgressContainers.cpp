#include "people/ProgressContainers.h"

#include "ai/CareerPoolAIPlayer.h"
#include "career/CityDefinition.h"
#include "engine/widgets/Widget.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(ProgressContainerAvatar)
DESCRIBED(ProgressDot)
DESCRIBED(BossScreenProgressContainer)
DESCRIBED(SmallPlayerCard)
DESCRIBED(PlayerProgressContainer)

// ---- A city's crew ----

void ProgressContainerAvatar::Init(const BossDefinition& boss) {
    boss_ = &boss;
    UITools::ChangeSprite(avatarSprite, boss.characterSpriteName);
    UITools::ChangeText(nameLabel, boss.characterName);
    SetStyle(boss.isPassed()     ? StyleType::Passed
             : boss.isSelected() ? StyleType::Selected
                                 : StyleType::NotAvailable);
}

void ProgressContainerAvatar::SetStyle(StyleType type) {
    const StyleDefinition* definition = GetStyle(type);
    UITools::HideAndApply(widgetsToHide, definition ? definition->style : UIStyledItem::StyleSet{});
}

const ProgressContainerAvatar::StyleDefinition* ProgressContainerAvatar::GetStyle(StyleType type) const {
    const auto found = std::ranges::find(styles, type, &StyleDefinition::styleType);
    return found == styles.end() ? nullptr : &*found;
}

void ProgressDot::Init(bool useActiveStyle) {
    UITools::HideAndApply(widgetsToHide, useActiveStyle ? activeStyle : notActiveStyle);
}

// The row is centred. The first and the last dot of each way lie below the portraits.
void BossScreenProgressContainer::Init(CityDefinition& city) {
    dotPool.ClearPool(false);
    cardPool.ClearPool(false);
    const float width = cardPool.templateWidth(), step = width + static_cast<float>(spaceBetweenCards);
    const auto count = static_cast<float>(city.players.size());
    const float begin = width / 2 - (width * count + (count - 1) * static_cast<float>(spaceBetweenCards)) / 2;
    for (const BossDefinition& boss : city.players) {
        const float x = begin + step * static_cast<float>(boss.index_);
        if (auto* avatar = cardPool.NextElement<ProgressContainerAvatar>()) {
            avatar->Init(boss);
            avatar->Owner().transform.SetLocalPosition({x, 0, 0});
        }
        if (&boss == &city.players.back()) break;
        for (int j = 0; j <= dotsBetweenCards; j++) {
            auto* dot = dotPool.NextElement<ProgressDot>();
            if (!dot) break;
            dot->Owner().transform.SetLocalPosition(
                {x + step / static_cast<float>(dotsBetweenCards) * static_cast<float>(j), 0, 0});
            dot->Init(boss.isPassed() || (j == 0 && boss.isSelected()));
        }
    }
    dotPool.HideUnused();
    cardPool.HideUnused();
}

ProgressContainerAvatar*
BossScreenProgressContainer::GetAvatarForPlayer(const CareerPoolAIPlayer& player) const {
    for (const auto& card : cardPool.UsedObjects())
        if (auto* avatar = card->Get<ProgressContainerAvatar>(); avatar->boss()->aiPlayer == player.nameId)
            return avatar;
    return nullptr;
}

// ---- Any opponents ----

void SmallPlayerCard::Init(std::shared_ptr<const CareerPoolAIPlayer> newPlayer) {
    player = std::move(newPlayer);
    UITools::ChangeSprite(avatarSprite, player->spriteAvatarName);
    UITools::ChangeText(avatarName, player->playerName);
    UITools::ResetAlphaScale(resetAlphaScale);
}

void SmallPlayerCard::SetSelected(bool isSelected) {
    UITools::SetActive(hideWidgets, false);
    if (isSelected) selectedStyle.Apply();
}

void PlayerProgressContainer::Init(const std::vector<PlayerDefinition>& players) {
    const float width = playersPool.templateWidth(), step = width + static_cast<float>(padding);
    const auto count = static_cast<float>(players.size());
    playersPool.ClearPool(false);
    float x = width / 2 - (count * step - 1) / 2;
    for (const PlayerDefinition& definition : players) {
        auto* card = playersPool.NextElement<SmallPlayerCard>();
        if (!card) break;
        card->Owner().transform.SetLocalPosition({x, 0, 0});
        card->Init(definition.player());
        x += step;
    }
    playersPool.HideUnused();
}

void PlayerProgressContainer::SetCardSelected(const CareerPoolAIPlayer* player) {
    for (const auto& card : playersPool.UsedObjects()) {
        auto* small = card->Get<SmallPlayerCard>();
        small->SetSelected(small->player.get() == player);
    }
}

SmallPlayerCard* PlayerProgressContainer::GetCard(const CareerPoolAIPlayer* player) const {
    for (const auto& card : playersPool.UsedObjects())
        if (auto* small = card->Get<SmallPlayerCard>(); small->player.get() == player) return small;
    return nullptr;
}
