#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class CueRubberBandAiming;
class InputControl;
class MoveControl;
class PoolMatchUI;
class SpinSelectButton;
class UIAimPowerVisualisation;
class UICue;
class UICueStrength;

// What a person aims with, as one piece on the screen and one on the table. When it is shown, it hands the
// parts that it has to the display of the match.
class AimingControls : public Component {
public:
    Ref<InputControl> inputControlWidget;
    Ref<UICue> cue;
    Ref<UIAimPowerVisualisation> powerVisualisation;
    Ref<CueRubberBandAiming> cueRubberBandAiming;
    Ref<UICueStrength> cueStrength;
    Ref<SpinSelectButton> spinSelect, lookSpin;
    Ref<MoveControl> moveControl;
    FIELDS(AimingControls, Component, inputControlWidget, cue, powerVisualisation, cueRubberBandAiming,
           cueStrength, spinSelect, lookSpin, moveControl)

    void GiveTo(PoolMatchUI& ui) const;
    // The upper edge of the hint between them, in units above the screen's lower edge.
    static float HintTop();

protected:
    void OnEnabled() override;
};
