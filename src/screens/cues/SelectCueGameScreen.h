#pragma once

#include "cues/CueChoice.h"
#include "screens/cues/CuePanel.h"
#include "ui/navigation/UILayer.h"

class ScrollView;

// Changes the cue during a match: the one that is touched is in the player's hands at once.
class SelectCueGameScreen : public UILayer {
public:
    UIElementPool cardsPool;
    Ref<ScrollView> scrollView;
    Ref<CuePanel> panel;
    FIELDS(SelectCueGameScreen, UILayer, cardsPool, scrollView, panel)

    static void Open(const CueChoice::Cues& cues, const PoolCueDefinition* inHand,
                     CueChoice::OnChosen onCardSelected);
    void Choose(const PoolCueDefinition& cue);

private:
    void OnCreated() override;
    void ShowChosen(const PoolCueDefinition& cue);

    CueChoice::OnChosen onCardSelected;
};
