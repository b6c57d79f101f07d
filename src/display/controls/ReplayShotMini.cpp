#include "display/controls/ReplayShotMini.h"

#include "display/result/RewindMenuCenter.h"
#include "engine/core/Operations.h"
#include "engine/widgets/Label.h"
#include "foundation/core/RealTime.h"
#include "foundation/localisation/L10NString.h"
#include "ui/tools/UITools.h"

#include <cmath>

DESCRIBED(ReplayShotMini)

void ReplayShotMini::ListOperations(OperationList& list) { list.Add("OnOk", &ReplayShotMini::OnOk); }

void ReplayShotMini::Show(const Offer& newOffer, Completion<bool> whenAnswered) {
    offer = newOffer;
    onComplete = std::move(whenAnswered);
    time = 0;
    isInShop = false;
    showings++;
    Owner().SetActive(true);
    if (const Ref<SceneObject>& place = offer.isCentre ? centrePlace : sidePlace)
        GetTransform().SetPosition(place->transform.Position());
    const bool isGift = offer.price.isFree() && offer.freeLeft > 0;
    UITools::SetActive(priceLabel, !offer.isAlwaysOn && (isGift || !offer.price.isFree()));
    UITools::ChangeText(priceLabel, isGift ? Loc::Format("Free ({0} left)", offer.freeLeft).ToString()
                                           : offer.price.ToPriceString());
    UITools::SetActive(arrowAnimation, offer.hasArrow);
    ShowTime();
}

void ReplayShotMini::OnFrame(float) {
    if (!onComplete || isInShop) return;
    time += RealTime::deltaTime();
    if (offer.isAlwaysOn) return;
    ShowTime();
    if (time > offer.seconds) Answer(false);
}

void ReplayShotMini::ShowTime() {
    const float left = MathEx::Max(offer.seconds - time, 0.0f);
    UITools::SetFill(timerFill, offer.isAlwaysOn ? 1 : left / offer.seconds);
    UITools::SetActive(timeLabel, !offer.isAlwaysOn);
    UITools::ChangeText(timeLabel, static_cast<int64_t>(std::lround(left)));
}

// An offer without an end holds a computer up no longer than others; then it stands until the strike.
bool ReplayShotMini::isFinished() const {
    return !onComplete || (offer.isAlwaysOn && !isInShop && time > offer.seconds);
}

void ReplayShotMini::OnOk() {
    if (!onComplete || isInShop) return;
    if (offer.price.isFree() || offer.price.Pay()) return Answer(true);
    isInShop = RewindMenuCenter::OpenShop(offer.price, [self = Ref<ReplayShotMini>(this), asked = showings] {
        if (self && self->onComplete && self->showings == asked) self->TryAgain();
    });
}

void ReplayShotMini::TryAgain() {
    isInShop = false;
    if (offer.price.Pay()) Answer(true);
}

void ReplayShotMini::Answer(bool isAccepted) {
    Completion<bool> tell = std::move(onComplete);
    Hide();
    tell(isAccepted);
}

void ReplayShotMini::Hide() {
    onComplete.Clear();
    Owner().SetActive(false);
}
