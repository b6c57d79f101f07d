#pragma once

#include "engine/core/Component.h"
#include "play/PoolPlayerBase.h"

#include <optional>

// Whoever steers the aim, as cameras see it: the seat that plays, and where it looks.
class AimedView : public Component {
public:
    Ref<PoolPlayerBase> player; // since it was first entered

    float cameraAimAngle() const { return cameraAimAngle_; }
    virtual void SetCameraAimAngle(float angle) { cameraAimAngle_ = angle; }
    virtual float aimAngle() const { return player->aimAngle; }
    virtual bool isControllingLookSpin() const { return false; }    // looks around
    virtual bool isOnlooker() const { return false; }               // somebody else plays
    virtual std::optional<Vector3> attention() const { return {}; } // the point of the table that matters

private:
    float cameraAimAngle_ = 0;
};
