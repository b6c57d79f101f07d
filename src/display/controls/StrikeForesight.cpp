/*
 * Previews, frame by frame, where the strike now being drawn would send the balls. OnFrame asks
 * IsWanted, then either hides the line or simulates the active player's motion at the present
 * power.
 */
#include "display/controls/StrikeForesight.h"

#include "aiming/UICueStrength.h"
#include "display/controls/UIAimLineWithPowerSimulator.h"
#include "engine/core/Scene.h"
#include "engine/data/Copy.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"

DESCRIBED(StrikeForesight)

bool StrikeForesight::IsWanted(const PoolStarter& hall) {
    // Relies on the caller to have tested hall.ui. A cue that isn't pulled has power 0 and gets no
    // preview.
    return hall.gameParams->stageType == PoolGameParams::StageType::PhysicsTest && hall.match &&
           hall.match->GetActivePlayer() && hall.match->GetActivePlayer()->isPlaying && hall.ui->cueStrength &&
           hall.ui->cueStrength->power() > 0;
}

void StrikeForesight::OnFrame(float) {
    const PoolStarter* hall = GetScene().Find<PoolStarter>();
    if (!hall || !hall->ui || !IsWanted(*hall)) {
        if (onCloth) onCloth->Hide();
        return;
    }
    // Copied once, in the first frame that wants it, and kept in onCloth for later strikes.
    if (!onCloth) onCloth = Copy(*lines, &hall->ui->Owner()).GetBelow<UIAimLineWithPowerSimulator>();
    const PoolMatch& match = *hall->match;
    onCloth->Simulate(*match.world, *match.cueBall,
                      match.GetActivePlayer()->GetNewMotion(hall->ui->cueStrength->power()));
}
