#include "display/result/RewindMenuCenter.h"

#include "display/WaysFromMatch.h"
#include "engine/core/Operations.h"
#include "engine/core/Scene.h"
#include "engine/widgets/Label.h"
#include "foundation/core/RealTime.h"
#include "foundation/switches/KoruTest.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "store/InAppPurchase.h"
#include "table/PoolBall.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/SpriteButton.h"
#include "ui/widgets/UISprite.h"

#include <cmath>
#include <numbers>
#include <utility>

DESCRIBED(RewindMenuCenter)

namespace {
Subject ForTheMatch() { return Subject(Application::Current().scene.Find<PoolMatch>()); }
} // namespace

using MatchDisplay::RewindAnswer;

void RewindMenuCenter::ListOperations(OperationList& list) {
    list.Add("OnOk", &RewindMenuCenter::OnOk);
    list.Add("OnExit", &RewindMenuCenter::OnExit);
    list.Add("OnCueBallSelected", &RewindMenuCenter::OnCueBallSelected);
}

void RewindMenuCenter::Show(const MatchDisplay::RewindOffer& newOffer,
                            Completion<RewindAnswer> whenAnswered) {
    offer = newOffer;
    onAnswer = std::move(whenAnswered);
    time = 0;
    realDuration = TimeToDecide();
    isInShop = false;
    showings++;
    Owner().SetActive(true);
    ShowTexts();
    ShowWaysOn();
    ShowQuickBuy();
    ShowTime();
    UITools::PlayAnimation(inAnimation);
}

float RewindMenuCenter::TimeToDecide() const {
    if (offer.seconds > 0) return offer.seconds;
    constexpr float withAStar = 0.75f;
    return (offer.isHard ? snookeredDuration : duration) * (offer.stars > 0 ? withAStar : 1);
}

void RewindMenuCenter::ShowTexts() {
    UITools::ChangeText(titleLabel,
                        offer.title.empty() ? L10N("rewind?").ToSentence().ToString() : offer.title);
    UITools::ChangeText(foulReasonLabel, offer.reason);
    UITools::SetActive(foulReasonLabel, !offer.reason.empty());
    UITools::ChangeText(priceLabel, offer.price.isFree() ? L10N("free").ToSentence().ToString()
                                                         : offer.price.ToPriceString());
}

// What is not to be had leaves no button. Nobody gives away what is free, unless there are stars to take
// home. The main way on costs no money, as long as there is one.
void RewindMenuCenter::ShowWaysOn() {
    UITools::SetActive(exitButton, !offer.price.isFree() || offer.stars > 0);
    UITools::SetActive(cueBallsLeftContainer, offer.cueBallsLeft > 0);
    UITools::ChangeText(cueBallsLeftLabel, Text::Format("x{0}", offer.cueBallsLeft));
    const bool isCueBallFirst = offer.cueBallsLeft > 0 && !offer.price.isFree();
    if (cueBallButton)
        cueBallButton->Wear(isCueBallFirst ? "button-main" : "button", {cueBallCaption, cueBallsLeftLabel});
    if (takeBackButton)
        takeBackButton->Wear(isCueBallFirst ? "button" : "button-main", {takeBackCaption, priceLabel});
    UITools::SetActive(starsContanier, offer.showStars);
    for (size_t i = 0; i < stars.size(); i++)
        UITools::ChangeStyle(stars[i], static_cast<int>(i) >= offer.stars ? "Star.NotActive"
                                       : offer.isElite                    ? "Star.Active.Elite"
                                                                          : "Star.Active");
}

void RewindMenuCenter::OnFrame(float) {
    const bool isComing = inAnimation && inAnimation->isPlaying() && !offer.isPlain;
    const bool isPaused = GameClock::Current().Scale() == 0;
    if (!onAnswer || isInShop || isComing || isPaused) return;
    time += RealTime::deltaTime();
    ShowTime();
    if (time > realDuration) OnTimeOver();
}

// The camera stands by now.
void RewindMenuCenter::OnLateFrame(float) {
    const PoolMatchUI* ui = GetScene().Find<PoolMatchUI>();
    const bool isMarked = offer.missedBall && offer.missedBall->Owner().IsActive() && ui;
    UITools::SetActive(missedMark.mainContainer, isMarked);
    if (!isMarked) return;
    missedMark.mainCamera = ui->perspectiveCamera;
    missedMark.trackedWorldPosition = offer.missedBall->GetTransform().Position();
    missedMark.SetToPosition();
    constexpr float boards = 230; // no ring lies over them
    const bool isCovered = missedMark.mainContainer->GetTransform().LocalPosition().y > boards;
    UITools::SetAlpha(missedMark.mainContainer, isCovered ? 0 : 1);
}

void RewindMenuCenter::ShowTime() {
    const float left = realDuration - time;
    UITools::SetFill(fillSprite, time / realDuration);
    UITools::ChangeText(secondsLabel, static_cast<int64_t>(std::ceil(MathEx::Max(left, 0.0f))));
    const float beat =
        left < secondsBeforePulse && !offer.isPlain ? (secondsBeforePulse - left) / pulseDuration : 0;
    const float swing = (1 - std::cos(2 * std::numbers::pi_v<float> * beat)) / 2;
    UITools::SetScale(pulseContainer, pulseScale.Lerp(swing));
}

// -- The choice

void RewindMenuCenter::OnOk() {
    if (!onAnswer || isInShop || Pay()) return;
    // Whatever comes after the answer is too late.
    const auto tryAgain = [self = Ref<RewindMenuCenter>(this), asked = showings] {
        if (self && self->onAnswer && self->showings == asked) self->TryAgain();
    };
    if (!quickBuy) {
        isInShop = OpenShop(offer.price, tryAgain, !offer.isPlain);
        return;
    }
    isInShop = true;
    purchases = InAppPurchase::instance()->onPurchased.Subscribe([tryAgain](const auto&) { tryAgain(); });
    InAppPurchase::instance()->BuyProduct(quickBuy->productId, ForTheMatch);
}

bool RewindMenuCenter::OpenShop(const SingleCurrencyPrice& price, std::function<void()> onClosed,
                                bool namesPrice) {
    if (!WaysFromMatch::ToShop.HasScreen()) return false;
    const L10NString title =
        namesPrice ? Loc::Format(L10N("1 rewind costs {0}"), price.ToPriceString()) : Loc::Empty();
    WaysFromMatch::ToShop(title, price, std::move(onClosed), ForTheMatch);
    return true;
}

// Packs for second chances first, then any that is large enough.
void RewindMenuCenter::ShowQuickBuy() {
    quickBuy = nullptr;
    const bool isNeeded = !offer.isPlain && !offer.price.isFree() && !offer.price.isPlayerAbleToBuy();
    if (isNeeded && KoruTest::isQuickBuyOnRewindEnabled() &&
        KoruInAppPurchase::instance().IsInventoryAvailable()) {
        const InAppPurchase& store = *InAppPurchase::instance();
        std::vector<const InAppObject*> packs = store.RewindOffers();
        const bool isCash = offer.price.currency == CurrencyType::korudollars;
        std::ranges::copy(
            store.GetItemsForType(isCash ? InAppObject::ItemType::Dollars : InAppObject::ItemType::Coins),
            std::back_inserter(packs));
        const auto found = std::ranges::find_if(packs, [this](const InAppObject* pack) {
            return pack->canBeDisplayedInShop() &&
                   pack->AmmountForCurrency(offer.price.currency) >= offer.price.cost;
        });
        if (found != packs.end()) quickBuy = *found;
    }
    UITools::SetActive(inAppContainer, quickBuy);
    if (!quickBuy) return;
    const SingleCurrencyPrice gets{quickBuy->AmmountForCurrency(offer.price.currency), offer.price.currency};
    UITools::ChangeText(inAppLabel,
                        Text::Format("{0}: {1}", gets.ToPriceString(),
                                     InAppPurchase::instance()->GetFormatedPrice(quickBuy->productId)));
}

void RewindMenuCenter::TryAgain() {
    isInShop = false;
    purchases = {};
    if (!Pay() && time > realDuration) OnTimeOver();
}

bool RewindMenuCenter::Pay() {
    if (!offer.price.isFree() && !offer.price.Pay()) return false;
    Answer(RewindAnswer::TakeBack);
    return true;
}

void RewindMenuCenter::Answer(RewindAnswer answer) {
    Completion<RewindAnswer> tell = std::move(onAnswer);
    Hide();
    tell(answer);
}

void RewindMenuCenter::Hide() {
    onAnswer.Clear();
    purchases = {};
    Owner().SetActive(false);
}
