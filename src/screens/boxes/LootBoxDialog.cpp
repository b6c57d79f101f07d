/*
 * Shows one box with its contents, its time and its price, and lets the player start its unlocking
 * or open it now. Show stores the description and fills the fixed parts through Init, while
 * Refresh redraws on each frame what depends on the box's state. Opening goes through OpenNow,
 * which closes the dialog and hands the loot to LootShow. If that fails and there is a price, the
 * shop is shown and OpenNow is tried again from its callback.
 */
#include "screens/boxes/LootBoxDialog.h"

#include "boxes/Loot.h"
#include "boxes/LootShow.h"
#include "cues/PoolCueDefinition.h"
#include "engine/core/Operations.h"
#include "foundation/analytics/Analytics.h"
#include "screens/goods/Purse.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/SettingsUI.h"
#include "ui/tools/UITools.h"

DESCRIBED(LootBoxDialog)

using State = ChestDescriptionBase::State;

void LootBoxDialog::ListOperations(OperationList& list) {
    list.Add("OnStartOpening", &LootBoxDialog::OnStartOpening);
    list.Add("OnWantsToPurchase", &LootBoxDialog::OnWantsToPurchase);
    list.Add("OnClose", &LootBoxDialog::OnClose);
}

void LootBoxDialog::Show(std::shared_ptr<ChestDescriptionBase> description) {
    NavigationManager* screens = NavigationManager::instance();
    auto* dialog = screens ? screens->GetObject<LootBoxDialog>() : nullptr;
    // Init reads the box without a test, so a description with no box must be turned away here.
    if (!dialog || !description->box()) return;
    dialog->chest = std::move(description);
    dialog->Init();
    screens->PushModal(&dialog->Owner());
}

void LootBoxDialog::Init() {
    const BoxDescriptor& box = *chest->box();
    const LootDescription& loot = box.GetVariationOrDefault(chest->subtype()).GetForSeason(chest->season());
    Loc::ChangeText(boxNameLabel, box.L10NName());
    UITools::ChangeSprite(boxSprite, box.spriteName);
    Loc::ChangeText(seasonLabel, SeasonOfBox(chest->season()));
    Loc::ChangeText(cardCountLabel,
                    Loc::Format(Loc::StrPlural("X{0} Card", loot.cardCount, "X{0} Cards"), loot.cardCount));
    const auto promise = [](const Ref<SceneObject>& container, const Ref<Label>& label, int count,
                            const char* rarity) {
        // A rarity with no guaranteed cards hides its whole container, so "X0" is not seen.
        UITools::SetActive(container, count > 0);
        Loc::ChangeText(label, Loc::Format("X{0} {1}", count, SettingsUI::instance()->GetString(rarity)));
    };
    promise(rareContainer, rareCountLabel, loot.guaranteedRareCount, "cards.rare.title");
    promise(epicContainer, epicCountLabel, loot.guaranteedEpicCount, "cards.epic.title");
    Refresh();
}

void LootBoxDialog::Refresh() {
    const State state = chest->state();
    const auto price = chest->priceNow();
    UITools::SetActive(timeLeftContainer, state == State::Opening || state == State::Waiting);
    Loc::ChangeText(timeLabel, chest->headline());
    const L10NString why = chest->explanation();
    Loc::ChangeText(explanationLabel,
                    state == State::Opening && Loc::IsNullOrEmpty(why) ? L10N("open in:").ToTitle() : why);
    // Starting and opening are judged apart: a closed box that has a price shows both buttons. A
    // ready box without a price can still be opened, and its button then reads just "open".
    const bool canStart = state == State::Closed, canOpen = price || state == State::Ready;
    UITools::SetActive(buttons, canStart || canOpen);
    UITools::SetActive(startButton, canStart);
    Loc::ChangeText(startLabel, Loc::Format("start unlock {0}", chest->headline().ToString()).ToTitle());
    UITools::SetActive(openNowButton, canOpen);
    Loc::ChangeText(priceLabel, !price ? L10N("open").ToTitle()
                                : state == State::ForSale
                                    ? Loc::StrNotLoc(price->ToPriceString())
                                    : Loc::Format("open now: {0}", price->ToPriceString()));
}

void LootBoxDialog::OnFrame(float seconds) {
    UILayer::OnFrame(seconds);
    // The box is tested on each frame because the description may come to have none while the
    // dialog is up.
    if (chest && chest->box()) Refresh();
}

void LootBoxDialog::OnClose() { NavigationManager::instance()->Pop(); }

void LootBoxDialog::OnStartOpening() {
    chest->StartOpening();
    OnClose();
}

bool LootBoxDialog::OpenNow() {
    // Price, kind, subtype and season are read before Open, since opening may change what the
    // description tells.
    const auto price = chest->priceNow();
    const auto kind = chest->box() ? chest->box()->type : LootBoxType::Box1;
    const auto subtype = chest->subtype();
    const int season = chest->season();
    const auto loot = chest->Open();
    // Nothing has been closed or reported yet, so the dialog stays as it was and the caller can
    // offer the shop.
    if (!loot) return false;
    if (price && !price->isFree())
        Analytics::LootboxEvent(chest->state() == State::ForSale
                                    ? Analytics::LootboxEvent::EventType::Bought
                                    : Analytics::LootboxEvent::EventType::Speedup,
                                kind, subtype, season, &*price)
            .Send();
    // The dialog goes first: Pop names no layer and would otherwise meet whatever LootShow puts
    // up.
    OnClose();
    LootShow::Show(*loot);
    return true;
}

void LootBoxDialog::OnWantsToPurchase() {
    const auto price = chest->priceNow();
    // Without a price there is nothing to buy that would help, so a failed opening ends here. The
    // price is read before the attempt for the same reason as in OpenNow.
    if (OpenNow() || !price) return;
    // The player may have closed the dialog in the meantime; then the box is left unopened.
    ShowShopToBuy(*price, [self = Ref(this)] {
        if (self && self->IsActive()) self->OpenNow();
    });
}
