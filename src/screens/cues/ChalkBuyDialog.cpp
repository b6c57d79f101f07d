#include "screens/cues/ChalkBuyDialog.h"

#include "cues/PoolCueConfig.h"
#include "engine/core/Operations.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/KoruFormat.h"
#include "screens/goods/Purse.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/CurrencySprite.h"

#include <cmath>

DESCRIBED(ChalkBuyDialogItemContainer)
DESCRIBED(ChalkBuyDialog)

namespace {

// What it adds to the cue, line by line, as the cue's own stats are named.
std::string EffectOf(const ChalkDefinition& chalk) {
    std::string lines;
    for (const auto& shown : PoolCueConfig::instance()->displayProperties) {
        const long added = std::lround(chalk.GetValueAmountForProperty(shown.property));
        if (added <= 0) continue;
        if (!lines.empty()) lines += "\n";
        lines += PoolCueDefinition::GetPropertyName(shown.property).ToSentence().ToString() + " +" +
                 std::to_string(added);
    }
    return lines;
}

} // namespace

void ChalkBuyDialogItemContainer::ListOperations(OperationList& list) {
    list.Add("OnClick", &ChalkBuyDialogItemContainer::OnClick);
}

void ChalkBuyDialogItemContainer::Init(const ChalkDefinitionDB::PricedOffer& pricedOffer,
                                       OnOfferSelectedDelegate newOnOfferSelected) {
    offer = &pricedOffer;
    onOfferSelected = std::move(newOnOfferSelected);
    const auto& [chalkName, count] = offer->offer;
    Loc::ChangeText(packLabel,
                    Loc::Format(Loc::StrPlural("{0} Chalk Pack", count, "{0} Chalks Pack"), count));
    UITools::ChangeText(priceLabel, KoruFormat::FormatPriceLong(offer->price.cost));
    UITools::ChangeSprite(priceIcon, CurrencySprite(offer->price.currency));
    const ChalkDefinition* chalk = ChalkDefinitionDB::instance()->GetChalk(chalkName);
    if (!chalk) return;
    Loc::ChangeText(nameLabel, chalk->L10NName());
    UITools::ChangeText(effectLabel, EffectOf(*chalk));
    UITools::ChangeSprite(chalkSprite, chalk->spriteName);
    UITools::ChangeStyle(glow, "Glow." + std::string(EnumText(chalk->rarity)));
}

void ChalkBuyDialog::ListOperations(OperationList& list) { list.Add("OnClose", &ChalkBuyDialog::OnClose); }

void ChalkBuyDialog::Open(std::function<void()> onBuyEnd) {
    auto* dialog = NavigationManager::instance()->GetObject<ChalkBuyDialog>();
    if (!dialog) return;
    dialog->onBuyEnd = std::move(onBuyEnd);
    dialog->chalksPool.ClearPool(false);
    for (const auto& offer : ChalkDefinitionDB::instance()->offers)
        if (auto* item = dialog->chalksPool.NextElement<ChalkBuyDialogItemContainer>())
            item->Init(offer, [dialog](const ChalkDefinitionDB::PricedOffer& chosen) {
                dialog->OnItemSelected(chosen);
            });
    dialog->chalksPool.HideUnused();
    NavigationManager::instance()->PushModal(&dialog->Owner());
}

void ChalkBuyDialog::OnClose() { NavigationManager::instance()->Pop(); }

void ChalkBuyDialog::OnItemSelected(const ChalkDefinitionDB::PricedOffer& offer) {
    const ChalkDefinition* chalk = ChalkDefinitionDB::instance()->GetChalk(offer.offer.chalkName);
    if (!chalk) return;
    if (!offer.price.Pay()) return ShowShopFor(offer.price);
    chalk->SetNumOwned(chalk->numOwned() + offer.offer.count);
    UISounds::Play("coins");
    Analytics::ChalkBoughtEvent(&offer).Send();
    if (onBuyEnd) onBuyEnd();
    OnClose();
}
