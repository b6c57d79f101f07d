/*
 * Hands the aiming widgets to the match display when the component is enabled, and tells the
 * camera code how high the hint reaches.
 */
#include "aiming/AimingControls.h"

#include "aiming/CueRubberBandAiming.h"
#include "aiming/MoveControl.h"
#include "aiming/SpinSelectButton.h"
#include "aiming/UIAimPowerVisualisation.h"
#include "aiming/UICue.h"
#include "aiming/UICueStrength.h"
#include "engine/core/Scene.h"
#include "engine/render/Screen.h"
#include "play/PoolMatchUI.h"
#include "ui/widgets/InputControl.h"

#include <algorithm>

DESCRIBED(AimingControls)

void AimingControls::OnEnabled() {
    if (PoolMatchUI* ui = GetScene().Find<PoolMatchUI>()) GiveTo(*ui);
}

void AimingControls::GiveTo(PoolMatchUI& ui) const {
    const auto give = [](const auto& from, auto& to) {
        // An empty reference is skipped, so a second piece does not wipe out what the first has
        // given.
        if (from) to = from;
    };
    give(inputControlWidget, ui.inputControlWidget);
    give(cue, ui.cue);
    give(powerVisualisation, ui.powerVisualisation);
    give(cueRubberBandAiming, ui.cueRubberBandAiming);
    give(cueStrength, ui.cueStrength);
    give(spinSelect, ui.spinSelect);
    give(lookSpin, ui.lookSpin);
    give(moveControl, ui.moveControl);
    if (cueRubberBandAiming) cueRubberBandAiming->ui = &ui;
}

// A safe area of 0 gives 64 + 24 = 88; one of 34 gives 64 + 42 = 106. It counts from 16 up.
float AimingControls::HintTop() { return 64 + std::max(24.0f, Screen::Current().SafeArea().bottom + 8); }
