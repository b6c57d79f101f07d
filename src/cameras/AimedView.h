#pragma once

#include "engine/core/Component.h"
#include "play/PoolPlayerBase.h"

// Whoever steers the aim, as cameras see it: the seat that plays, and where it looks.
class AimedView : public Component {
public:
    Ref<PoolPlayerBase> player; // since it was first entered

    float cameraAimAngle() const { return cameraAimAngle_; }
    virtual void SetCameraAimAngle(float angle) { cameraAimAngle_ = angle; }
    virtual float aimAngle() const { return player->aimAngle; }
    virtual bool isControllingLookSpin() const { return false; } // looks around

private:
    float cameraAimAngle_ = 0;
};
