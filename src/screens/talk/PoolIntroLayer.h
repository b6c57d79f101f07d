#pragma once

#include "ui/navigation/UILayer.h"

class PromoPath;
class Widget;

// The very first picture of the game, where nothing else begins it: the table of the first stage comes out of
// the dark, and a tap leads on to the career.
class PoolIntroLayer : public UILayer {
public:
    enum class WaitingState { NotWaiting, WaitingForClick, Clicked };

    Ref<Widget> bckFade, tapLabel;
    float fadeOutDuration = 0.5f;
    Ref<PromoPath> introPath, outroPath; // before the tap, and after it
    bool skipOutro = false, waitForClickOnOutro = false;
    FIELDS(PoolIntroLayer, UILayer, bckFade, tapLabel, fadeOutDuration, introPath, outroPath, skipOutro,
           waitForClickOnOutro)

    void ListOperations(OperationList& list) override;
    void OnWaitingClick();
    void GoBack() override { Finish(); }

private:
    void OnEnabled() override;
    void ShowTable() const;
    Routine DoIntro();
    Routine DoWaitForClick();
    void Finish();

    WaitingState waitingState = WaitingState::NotWaiting;
};
