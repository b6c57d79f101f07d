#pragma once

#include "physics/PhysicsBody.h"
#include "play/PoolBallType.h"

#include <vector>

// One ball's way through a shot as key frames, and that ball at any moment of it.
class BallMotion {
public:
    struct BallState {
        float time = 0; // seconds since the strike
        bool isVisible = false;
        Vector3 position; // of the ball on the screen: its body moves on height 0
        Quaternion rotation;
        Vector3 angularVelocity, velocity;
    };
    struct PosRot {
        Vector3 position;
        Quaternion rotation{0, 0, 0, 0};
        Vector3 angular, velocity;
        bool isVisible = false;
    };

    KoruPhysics::PhysicsBody* body = nullptr;
    Ref<PoolBall> poolBall;
    bool usePoolBallInGame = false; // the ball tells whether it is visible, otherwise its body
    std::vector<BallState> states;  // in order of time

    // Nothing is stored behind an invisible key frame: that ball has left the table. `height` is the ball's
    // on the screen.
    void AddCurrentState(float time, float height, bool skipIfPrevTimeSmaller);
    void AddCurrentState(float time, float height, const KoruPhysics::Transform& pose,
                         const KoruPhysics::MotionParams& motion, bool skipIfPrevTimeSmaller);

    BallState lastState() const { return states.empty() ? BallState{} : states.back(); }
    void SetLastState(const BallState& state) {
        if (!states.empty()) states.back() = state;
    }
    bool isLastVisible() const { return states.empty() || states.back().isVisible; }
    float lastTime() const { return states.empty() ? 0 : states.back().time; }
    bool isPotted() const { return !states.empty() && states.front().isVisible && !states.back().isVisible; }

    PosRot GetPosRotForTime(float time) const; // all zero without key frames
    // Only what is seen; then the body with it.
    void SetVisualTransformToTime(float time) const;
    void SetTransformToTime(float time) const;

private:
    bool IsWelcome(float time, bool skipIfPrevTimeSmaller) const;
    size_t IndexBefore(float time) const; // of two key frames at least
    float FractionAt(size_t index, float time) const;
    void Show(Vector3 position, Quaternion rotation) const;
};
