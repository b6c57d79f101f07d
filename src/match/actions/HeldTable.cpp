/*
 * Takes a match out of its normal running and puts it back, with board and view as recorded.
 */
#include "match/actions/HeldTable.h"

#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"

#include <utility>

void HeldTable::Take(PoolMatch& taken) {
    // A table that is still held goes back first, or its recorded board and view would be
    // overwritten.
    GiveBack();
    isHeld = true;
    match = &taken;
    board.RecordStatesFromMatch(taken);
    taken.dontUpdateBodies = true;
    taken.gameType->SetControllingCamera(true);
    if (const Camera* camera = taken.ui->perspectiveCamera.Get()) {
        eye = camera->GetTransform().Position();
        heading = camera->GetTransform().Rotation();
        view = camera->view;
    }
}

void HeldTable::GiveBack() {
    // The flag falls before the other tests, so a second call ends here.
    if (!std::exchange(isHeld, false) || !match || !match->hasBallOnTable()) return;
    match->dontUpdateBodies = false;
    board.SetState(*match);
    if (Camera* camera = match->ui->perspectiveCamera.Get()) {
        camera->GetTransform().SetPose(eye, heading);
        camera->view = view;
    }
    if (match->gameType) match->gameType->SetControllingCamera(false);
}
