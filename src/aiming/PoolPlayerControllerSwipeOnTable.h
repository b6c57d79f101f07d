#pragma once

#include "aiming/PoolPlayerControllerSwipe.h"

// The same with a way to stand up: a quick flick up, or the camera pushed past its highest place, and the
// player looks around the table while the aim goes where he looks. A flick down bends him over the cue again.
class PoolPlayerControllerSwipeOnTable : public PoolPlayerControllerSwipe {
public:
    float minY2Offset = -0.5f;  // bent lower than this, he is back at the cue
    bool topViewForMax = false; // the highest camera leads on to looking around
    bool flickToGetUp = false;
    float durationPerCircle = 2; // seconds, to turn to the first aim

    FIELDS(PoolPlayerControllerSwipeOnTable, PoolPlayerControllerSwipe, minY2Offset, topViewForMax,
           flickToGetUp, durationPerCircle)

    bool isControllingLookSpin() const override {
        return forceIsControllingLook || PoolPlayerControllerSwipe::isControllingLookSpin();
    }
    void StartTurn() override;
    void UpdateControls() override;

    void SetForceIsControllingLook(bool looks);

protected:
    float DragSideways(float turns) override;
    void DragUp(float rise) override;
    void Release(const TouchParams& finger) override;
    void Settle(float seconds) override;
    void MoveIn(float seconds) override;
    Vector3 lookSpinOffset() const override;

private:
    void HandleSecondTouch();

    bool forceIsControllingLook = false;
    TouchParams secondTouch;
    float startTilt = 0;
};
