#pragma once

#include "base/Range.h"
#include "display/TableMarker.h"
#include "engine/core/Event.h"
#include "foundation/localisation/L10NString.h"
#include "play/display/RewindRequest.h"
#include "ui/animation/UIAnimationElement.h"

#include <vector>

class InAppObject;
class Label;
class SpriteButton;
class UISprite;
class Widget;

// Offers to take a shot back, and in a stage what else can be done after a miss. The player pays here, and
// has until the ring is full.
class RewindMenuCenter : public Component, public MatchDisplay::RewindRequest {
public:
    Ref<Label> titleLabel, priceLabel, foulReasonLabel, secondsLabel, cueBallsLeftLabel;
    Ref<Label> inAppLabel; // on the button while something can be bought right here
    Ref<Widget> inAppContainer;
    Ref<Widget> cueBallsLeftContainer, starsContanier, exitButton;
    Ref<SpriteButton> cueBallButton, takeBackButton;
    Ref<Label> cueBallCaption, takeBackCaption;
    TableMarker missedMark;         // round the ball that should have dropped
    std::vector<Ref<Widget>> stars; // that the player has, on the button that ends the attempt
    Ref<UISprite> fillSprite;
    Ref<UIAnimationElement> inAnimation;         // the time begins after it
    float duration = 10, snookeredDuration = 12; // seconds
    Ref<Widget> pulseContainer;                  // beats in the last of them
    float secondsBeforePulse = 3, pulseDuration = 1;
    FloatRange pulseScale{1, 1.12f};

    FIELDS(RewindMenuCenter, Component, titleLabel, priceLabel, foulReasonLabel, secondsLabel,
           cueBallsLeftLabel, inAppLabel, inAppContainer, cueBallsLeftContainer, starsContanier, exitButton,
           cueBallButton, takeBackButton, cueBallCaption, takeBackCaption, missedMark, stars, fillSprite,
           inAnimation, duration, snookeredDuration, pulseContainer, secondsBeforePulse, pulseDuration,
           pulseScale)

    void Show(const MatchDisplay::RewindOffer& offer,
              Completion<MatchDisplay::RewindAnswer> onAnswer) override;
    void Hide() override;

    // Where who has too little gets more. False when there is no shop.
    static bool OpenShop(const SingleCurrencyPrice& price, std::function<void()> onClosed,
                         bool namesPrice = true);

    void OnOk();
    void OnExit() { Answer(MatchDisplay::RewindAnswer::Decline); }
    void OnTimeOver() { Answer(offer.Silence()); }
    void OnCueBallSelected() { Answer(MatchDisplay::RewindAnswer::CueBall); }
    void ListOperations(OperationList& list) override;

protected:
    void OnFrame(float) override;
    void OnLateFrame(float) override;

private:
    void ShowTexts();
    void ShowWaysOn();
    float TimeToDecide() const;
    void ShowQuickBuy();
    void ShowTime();
    bool Pay();
    void TryAgain();
    void Answer(MatchDisplay::RewindAnswer answer);

    MatchDisplay::RewindOffer offer;
    Completion<MatchDisplay::RewindAnswer> onAnswer;
    float time = 0, realDuration = 0;
    bool isInShop = false;
    int showings = 0;
    const InAppObject* quickBuy = nullptr; // real money for what is missing, without the shop
    Subscription purchases;
};
