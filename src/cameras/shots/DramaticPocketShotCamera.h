#pragma once

#include "cameras/shots/PocketShotCamera.h"

#include <functional>

// The pocket camera for a shot that is shown on a clock of its own, and so may run slowly.
class DramaticPocketShotCamera : public PocketShotCamera {
public:
    FIELDS(DramaticPocketShotCamera, PocketShotCamera)

    // Seconds of the shot that have been shown. Given by whoever shows it, before each start.
    std::function<float()> shotTime;

    std::shared_ptr<ShotCameraBehaviour> Clone() const override {
        return std::make_shared<DramaticPocketShotCamera>(*this);
    }
    bool ProbeAppropriate(ShotCameraController& forController) override;
    void OnCollision(const KoruPhysics::Collision& collision) override;
    void Update() override;

private:
    float hitTime = 0; // of the last thing that the ball has met
    bool isPotted = false;
};
