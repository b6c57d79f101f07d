#pragma once

#include "screens/cues/CueCards.h"

class CenterOnChild;
class ScrollView;

// All cues in a strip that stops on one of them: the one in the middle is chosen.
class SwitchCueOnCueDetails : public Component {
public:
    UIElementPool cardsPool;
    Ref<CenterOnChild> center;
    Ref<ScrollView> scrollView;
    Ref<SceneObject> middle; // of the window
    FIELDS(SwitchCueOnCueDetails, Component, cardsPool, center, scrollView, middle)

    using OnChangedCard = std::function<void(const PoolCueDefinition&)>;
    // `part` of the way from one cue to the next, while the strip moves.
    using OnChangedCardPos =
        std::function<void(float part, const PoolCueDefinition& current, const PoolCueDefinition& next)>;
    void Show(const PoolCueDefinition& selected, OnChangedCard onChangedCard,
              OnChangedCardPos onChangedCardPos);
    void RefreshCards();

private:
    void OnFrame(float) override;
    void CenterOn(const PoolCueDefinition& cue, bool atOnce);

    OnChangedCard onChangedCard;
    OnChangedCardPos onChangedCardPos;
    std::vector<const PoolCueDefinition*> cues;
    const PoolCueDefinition* selected = nullptr;
    int framesToSettle = 0; // the strip finds its size first
};
