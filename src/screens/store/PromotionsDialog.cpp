/*
 * Shows the active offers of InAppPromotionManager as a row of cards, and a button elsewhere that
 * leads to them. The dialog takes cards from a pool and gives each its offer through Init; from
 * then on the card works with its own copy. Fill runs on opening, on the manager's onChange, and
 * when the number of active offers is no longer the one last shown. Buying and following links go
 * back to the manager, once the offer is known to suit this version of the game.
 */
#include "screens/store/PromotionsDialog.h"

#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "foundation/requests/KoruFetchTextureIncremental.h"
#include "foundation/requests/KoruServerConstants.h"
#include "multiplayer/ForeignText.h"
#include "screens/store/PackButton.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UpdateDialog.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/SpriteButton.h"
#include "ui/widgets/UIRemoteImage.h"

#include <algorithm>

DESCRIBED(PromotionCard)
DESCRIBED(PromotionsDialog)
DESCRIBED(PromotionsEntry)

// ---- One offer ----

void PromotionCard::ListOperations(OperationList& list) {
    list.Add("OnBuy", &PromotionCard::OnBuy);
    list.Add("OnLink", &PromotionCard::OnLink);
}

void PromotionCard::Init(const InAppPromotion& promotion) {
    // The copy comes first because `bundle` below refers into it, and because the taps and the
    // countdown read it long after Init.
    shown = promotion;
    const InAppObject& bundle = shown.PromotionBundle;
    const std::string& title = bundle.titleText.empty() ? bundle.name : bundle.titleText;
    // The bundle's title text is preferred, then its name, then the Id of the offer, so an offer
    // without a bundle title still has a heading.
    UITools::ChangeText(titleLabel, ForeignText(title.empty() ? shown.Id : title, 40));
    UITools::ChangeText(goodsLabel, shown.hasBundle() ? PackContents(bundle) : "");
    UITools::ChangeSprite(picture, shown.hasBundle() ? PackPicture(bundle) : "icon-gift");
    const std::string url = ForeignPictureUrl(shown.DisplayImageUrl);
    UITools::SetActive(Ref<Component>(remoteImage.Get()), !url.empty());
    if (!url.empty() && remoteImage) remoteImage->Init(url);
    UITools::SetActive(buyButton, shown.hasBundle());
    UITools::SetActive(linkButton, !shown.RedirectLink.empty());
    if (auto* button = buyButton ? buyButton->Get<SpriteButton>() : nullptr)
        button->Wear(bundle.freeItem || PackShop::IsThereAStore() ? "button-main" : "button", {buttonLabel});
    const std::string price = InAppPurchase::instance()->GetFormatedPrice(bundle.productId);
    // The order of the cases matters: a free bundle says so even where there is no store, and a
    // price that is still empty gives way to the plain word for buying.
    Loc::ChangeText(buttonLabel, bundle.freeItem              ? L10N("Free")
                                 : !PackShop::IsThereAStore() ? L10N("Not sold here")
                                 : price.empty()              ? L10N("buy").ToTitle()
                                                              : Loc::StrNotLoc(price));
    InAppPromotionManager::instance()->SetSeen(shown);
    // Sets the countdown at once, so that a card reused from the pool doesn't show the time of its
    // former offer until the next frame.
    OnFrame(0);
}

void PromotionCard::OnFrame(float) {
    const auto end = InAppPromotionManager::instance()->End(shown);
    UITools::SetActive(timer, end.has_value());
    if (!end) return;
    // An end that has passed counts as 0 and never as negative time. Hours aren't wrapped into
    // days: 3725 seconds give 1:02:05, and 90061 give 25:01:01.
    const auto left =
        static_cast<int>(std::max<Ticks>(0, *end - GameClock::Current().UtcNow()) / ticksPerSecond);
    UITools::ChangeText(timerLabel,
                        Text::Format("{0}:{1:D2}:{2:D2}", left / 3600, left / 60 % 60, left % 60));
}

// Asks and acts in one: when an update is needed it opens the offer to update and returns false,
// so callers must simply stop then.
bool PromotionCard::IsForThisVersion() const {
    if (!shown.needsUpdate()) return true;
    OfferUpdate(L10N("update game").ToTitle(), L10N("This offer requires you to update the game"),
                L10N("update").ToTitle(), L10N("cancel").ToTitle());
    return false;
}

void PromotionCard::OnBuy() {
    if (!IsForThisVersion()) return;
    // Free bundles pass without a store, as no money is involved; others end at the message below.
    if (shown.PromotionBundle.freeItem || PackShop::IsThereAStore())
        return InAppPromotionManager::instance()->Buy(
            InAppPromotion(shown)); // the card may show another then
    BrisaDialog::instance()->Tell(
        L10N("Not sold here"),
        L10N("Real money can't be spent on this device, and nothing in the game needs it."));
}

void PromotionCard::OnLink() {
    if (IsForThisVersion()) InAppPromotionManager::instance()->FollowLink(shown);
}

// ---- All of them ----

void PromotionsDialog::OpenPromotionsDialog() { NavigationManager::Open<PromotionsDialog>(); }

// Both subscriptions are kept in members, which OnDisabled resets, so they last as long as the
// dialog is shown.
void PromotionsDialog::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    changes = InAppPromotionManager::instance()->onChange.Subscribe([this] { Fill(); });
    purchases = InAppPurchase::instance()->onPurchased.Subscribe([](const auto& response) {
        if (response.success()) UISounds::Play("coins");
    });
    Fill();
}

void PromotionsDialog::Fill() {
    const auto active = InAppPromotionManager::instance()->Active();
    // Remembered for OnFrame, which compares it with the present number. It has to be set on every
    // Fill, or OnFrame would fill the row again each frame.
    count = active.size();
    // The pool is used in a fixed order: clear it, take one element per offer, then hide what was
    // left over from a longer list.
    offers.ClearPool(false);
    for (const InAppPromotion* promotion : active)
        if (auto* card = offers.NextElement<PromotionCard>()) card->Init(*promotion);
    offers.HideUnused();
    UITools::SetActive(nothing, active.empty());
    const InterfaceRoot* root = InterfaceRoot::Current();
    // Reckons 420 units of width per card: on a root 1280 wide three cards (1260) fit, while four
    // (1680) start the scroll to the left.
    if (root && static_cast<float>(active.size()) * 420 > root->Width())
        Start(UITools::DoAlignToLeftOnScroll(row, scrollView, 24, 3)); // they have no room
}

void PromotionsDialog::OnFrame(float seconds) {
    UILayer::OnFrame(seconds);
    if (InAppPromotionManager::instance()->Active().size() != count) Fill(); // one is over, or bought
}

// ---- The way there ----

void PromotionsEntry::ListOperations(OperationList& list) {
    list.Add("ShowPromotionsScreen", &PromotionsEntry::ShowPromotionsScreen);
}

void PromotionsEntry::OnEnabled() {
    // Subscribed before the request goes out, so that a change it brings is not missed. The
    // Refresh below shows what is known already, without waiting.
    changes = InAppPromotionManager::instance()->onChange.Subscribe([this] { Refresh(); });
    if (!KoruServerConstants::instance()->Address().empty())
        InAppPromotionManager::instance()->RequestServer();
    Refresh();
}

// Their pictures come ahead of their page.
void PromotionsEntry::Refresh() {
    const auto offers = InAppPromotionManager::instance()->Active();
    UITools::SetActive(button, !offers.empty());
    std::vector<KoruFetchTextureIncremental::TextureRequest> pictures;
    for (const InAppPromotion* offer : offers)
        if (std::string url = ForeignPictureUrl(offer->DisplayImageUrl); !url.empty())
            pictures.push_back({static_cast<int>(pictures.size()), std::move(url)});
    if (!pictures.empty())
        KoruFetchTextureIncremental::instance()->GetTicketForFetchTexturesQueue(std::move(pictures), {});
}
