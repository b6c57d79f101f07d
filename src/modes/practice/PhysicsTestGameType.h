#pragma once

#include "modes/practice/PoolHitGameType.h"
#include "physics/PhysicsBody.h"

#include <vector>

// For whoever looks into the physics: every strike is shown once more, slowly and from above, and one that
// pots nothing is set up again, so that it can be struck once more.
class PhysicsTestGameType : public PoolHitGameType {
public:
    FIELDS(PhysicsTestGameType, PoolHitGameType)

    // How a body lies and moves, to be brought back.
    struct BackupParams {
        KoruPhysics::PhysicsBody* body = nullptr;
        KoruPhysics::Transform transform;
        KoruPhysics::MotionParams motion;

        void BackupCurrent();
        void RestoreCurrent() const;
    };

    float normalizedTime = 0; // of the shot that is shown again

    void OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hitParams) override;
    void OnShotComplete() override;

private:
    void OnFrame(float seconds) override;
    Routine DoPlayRange(FloatRange timeRange, float speedFactor);

    std::vector<BackupParams> before;
};
