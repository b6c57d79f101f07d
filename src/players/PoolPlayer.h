#pragma once

#include "players/PoolPlayerExtendedPos.h"

class PoolPlayerControllerSwipe;

// The person's seat as it was first: a camera that flies behind the cue, and a strike like that of all
// others, without a stroke to be seen.
class PoolPlayer : public PoolPlayerExtendedPos {
public:
    Ref<PoolPlayerControllerSwipe> swipeControl;
    FIELDS(PoolPlayer, PoolPlayerExtendedPos, swipeControl)

    KoruPhysics::MotionParams GetNewMotion(float normPower, float angle) const override;
    float GetMaxLineLength() const override;
    void PlaceCueBall(Vector3 desiredPosition) override; // the aim keeps its target

protected:
    PoolPlayerController* ControllerFor(const CameraDefinition& camera) const override;
    void HoldCue() override;
};

// And as it was next: the player may stand up and look around the table, and a turn begins on the pot that is
// hardest to miss.
class PoolPlayerExtended : public PoolPlayer {
public:
    FIELDS(PoolPlayerExtended, PoolPlayer)

    void Init(PoolMatch& poolMatch, int seat) override;
};
