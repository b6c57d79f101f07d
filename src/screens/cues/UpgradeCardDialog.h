#pragma once

#include "screens/cues/CueCards.h"
#include "ui/navigation/UILayer.h"

#include <functional>

class UITexture;

// Celebrates a level that a cue has already gained: its cards go, its stats grow one after another. A tap
// ends all that moves.
class UpgradeCardDialog : public UILayer {
public:
    Ref<UITexture> cueSprite;
    Ref<UISprite> progressSprite;
    Ref<UIStyledItem> glow;
    Ref<Label> nameLabel, levelLabel, collectedLabel;
    UIElementPool lines; // of stats
    Ref<SceneObject> okButton;
    float fillDuration = 0.7f, levelScaleDuration = 0.4f, levelScaleFrom = 2, scaleInDuration = 0.2f,
          fillPropertyDuration = 0.35f; // seconds
    FIELDS(UpgradeCardDialog, UILayer, cueSprite, progressSprite, glow, nameLabel, levelLabel, collectedLabel,
           lines, okButton, fillDuration, levelScaleDuration, levelScaleFrom, scaleInDuration,
           fillPropertyDuration)

    static void Show(const PoolCueDefinition& cue, std::function<void()> onComplete = {});

    void ListOperations(OperationList& list) override;
    void ClickToGoFaster() { shouldGoQuicker = true; }
    void OnOk();

private:
    void OnEnabled() override;
    Routine DoShowWithAnimation();
    Routine DoStep(float duration, std::function<void(float)> showPart); // from 0 to 1, at once after a tap

    const PoolCueDefinition* cue = nullptr;
    std::function<void()> onComplete;
    bool shouldGoQuicker = false;
};
