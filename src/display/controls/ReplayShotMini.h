/*
 * Declares the offer to take a shot back as a component with a clock, a price and two places to
 * stand at. Show receives the offer along with a completion for a bool, and members of the same
 * types hold them, because the answer can come many frames later. OnFrame gives the component its
 * turn in each frame.
 */
#pragma once

#include "play/display/ReplayShotMini.h"
#include "ui/animation/UIAnimationElement.h"
#include "ui/widgets/UISprite.h"

class Label;

// Takes the player's last shot back, as long as its ring runs.
class ReplayShotMini : public Component, public MatchDisplay::ReplayShotMini {
public:
    Ref<UISprite> timerFill;
    Ref<Label> timeLabel, priceLabel;
    Ref<Widget> arrowAnimation;
    Ref<SceneObject> sidePlace, centrePlace; // where it stands
    FIELDS(ReplayShotMini, Component, timerFill, timeLabel, priceLabel, arrowAnimation, sidePlace,
           centrePlace)

    void Show(const Offer& offer, Completion<bool> onComplete) override;
    void Hide() override;
    bool isFinished() const override;

    void OnOk();
    void ListOperations(OperationList& list) override;

private:
    void OnFrame(float) override;
    void ShowTime();
    void TryAgain();
    void Answer(bool isAccepted);

    Offer offer;
    Completion<bool> onComplete;
    float time = 0;
    bool isInShop = false;
    int showings = 0;
};
