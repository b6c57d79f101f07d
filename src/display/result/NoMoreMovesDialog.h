#pragma once

#include "play/display/NoMoreMovesDialog.h"
#include "ui/animation/ResetAnimations.h"

class Label;

// Offers more moves when a challenge has run out of them: for a price, or free.
class NoMoreMovesDialog : public Component, public MatchDisplay::NoMoreMovesDialog {
public:
    Ref<Label> numMovesToBuyLabel, buttonLabel;
    Ref<Widget> arrowContainer; // points at the button whenever the player can pay
    ResetAnimations reset;
    Ref<UIAnimationElement> inAnimation;
    FIELDS(NoMoreMovesDialog, Component, numMovesToBuyLabel, buttonLabel, arrowContainer, reset, inAnimation)

    void Show(Settings newSettings) override;
    void Hide() override;

    void Callback_OnClose(); // gives up
    void Callback_OnPlayOn();
    void ListOperations(OperationList& list) override;

private:
    void Init();
    void TryToBuyAgain();
    bool BuyAndComplete();
    void Complete(bool playsOn);

    Settings settings;
    int offer = 0;       // counts the showings
    bool isOpen = false; // the present one waits for its answer
};
