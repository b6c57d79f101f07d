#pragma once

#include "cues/PoolCueDefinition.h"
#include "engine/core/Curve.h"
#include "screens/cues/CueAction.h"
#include "ui/navigation/UILayer.h"

class CuePanel;
class CueTurntable;
class Label;
class SwitchCueOnCueDetails;
class UITabButton;

// A cue on the table, to be looked at from all sides. One that the player doesn't have yet lies in its case.
class PoolCueDetails : public UILayer {
public:
    struct PartButton {
        PoolCueDefinition::CuePartDescription::PartType part =
            PoolCueDefinition::CuePartDescription::PartType::Butt;
        float side = 0; // from where it is seen best: 0 is before the tip, 180 behind the cue
        Ref<UITabButton> button;
        FIELDS(PartButton, NoBase, part, side, button)
    };
    Ref<CuePanel> panel;
    Ref<CueTurntable> turntable;
    Ref<SwitchCueOnCueDetails> switchCue;
    Ref<Label> partDescriptionLabel;
    std::vector<PartButton> sectionButtons;
    Vector3 leftDisplacePos, rightDisplacePos; // where cues slide out and come from
    float toScale = 0.6f, initialAimAngle = 0, openCase = 0.6f;
    FIELDS(PoolCueDetails, UILayer, panel, turntable, switchCue, partDescriptionLabel, sectionButtons,
           leftDisplacePos, rightDisplacePos, toScale, initialAimAngle, openCase)

    // None: the one in use. A shop says what else can be done with each.
    static void Open(const PoolCueDefinition* cue,
                     std::function<std::optional<CueAction>(const PoolCueDefinition&)> ownAction = {});

    void ListOperations(OperationList& list) override;
    void Callback_Hide();

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    void ShowArena(int index) const; // a shop shows each cue in the hall that its maker has chosen
    void ShowOnTable(float part, const PoolCueDefinition& current, const PoolCueDefinition& next);
    void SetDisplace(const PoolCueDefinition& cue, size_t place, float progress);
    void ShowPart();

    const PoolCueDefinition* cue = nullptr;
};
