/*
 * Stores a ball's path as key frames and puts the ball back at any moment between them.
 * AddCurrentState appends until a frame is invisible, and the lookups search by time, so frames
 * must arrive in order. GetPosRotForTime blends two neighbours. SetVisualTransformToTime shows
 * that pose, while SetTransformToTime also places the physics body and turns the ball by its
 * recorded spin. Without frames both setters leave the ball untouched.
 */
#include "match/recording/BallMotion.h"

#include "base/Vector3Ex.h"
#include "engine/render/MeshRenderer.h"
#include "table/PoolBall.h"
#include "table/world/KoruPBody.h"

#include <algorithm>

using Vector3Ex::OnGround;

// -- Recording

bool BallMotion::IsWelcome(float time, bool skipIfPrevTimeSmaller) const {
    // Only the flag keeps out an earlier time; without it the caller has to keep the order. An
    // equal time is accepted either way, so two frames may share a moment.
    return isLastVisible() && !(skipIfPrevTimeSmaller && !states.empty() && time < states.back().time);
}

void BallMotion::AddCurrentState(float time, float height, bool skipIfPrevTimeSmaller) {
    AddCurrentState(time, height, body->currentTransform, body->myMotion, skipIfPrevTimeSmaller);
}

void BallMotion::AddCurrentState(float time, float height, const KoruPhysics::Transform& pose,
                                 const KoruPhysics::MotionParams& motion, bool skipIfPrevTimeSmaller) {
    if (!IsWelcome(time, skipIfPrevTimeSmaller)) return;
    states.push_back({time, usePoolBallInGame ? poolBall->inGame : body->isActive,
                      OnGround(pose.position, height), pose.rotation, motion.angularVelocity,
                      motion.velocity});
}

// -- Any moment

size_t BallMotion::IndexBefore(float time) const {
    // The first and last frames are left out of the search, so the result always has a successor.
    // With frames at 0, 1 and 2, a time of 1 gives index 1, anything before 1 gives 0, and 9 still
    // gives 1.
    const auto after = std::upper_bound(states.begin() + 1, states.end() - 1, time,
                                        [](float t, const BallState& state) { return t < state.time; });
    return static_cast<size_t>(after - states.begin()) - 1;
}

float BallMotion::FractionAt(size_t index, float time) const {
    return InverseLerp(states[index].time, states[index + 1].time, time);
}

BallMotion::PosRot BallMotion::GetPosRotForTime(float time) const {
    if (states.empty()) return {};
    const auto poseOf = [](const BallState& state) {
        return PosRot{state.position, state.rotation, state.angularVelocity, state.velocity, state.isVisible};
    };
    // The last frame answers for its own time and all later ones. A single frame must be caught
    // here, because IndexBefore needs two.
    if (states.size() == 1 || time >= states.back().time) return poseOf(states.back());
    const size_t before = IndexBefore(time);
    const BallState& next = states[before + 1];
    const float t = FractionAt(before, time);
    // Velocities and visibility stay those of the earlier frame; only position and rotation are
    // blended.
    PosRot pose = poseOf(states[before]);
    pose.position = Lerp(pose.position, next.position, t);
    pose.rotation = Lerp(pose.rotation, next.rotation, t);
    return pose;
}

void BallMotion::Show(Vector3 position, Quaternion rotation) const {
    poolBall->GetTransform().SetPosition(position);
    if (poolBall->ballRenderer) poolBall->ballRenderer->GetTransform().SetRotation(rotation);
}

void BallMotion::SetVisualTransformToTime(float time) const {
    if (states.empty()) return;
    const PosRot pose = GetPosRotForTime(time);
    Show(pose.position, pose.rotation);
    // With one frame the ball is placed, but whether it is active stays as it was.
    if (states.size() == 1) return;
    bool isVisible = pose.isVisible;
    if (time < states.back().time) { // it goes when the key frame without it is reached, not before
        const size_t before = IndexBefore(time);
        isVisible =
            states[before].isVisible && (states[before + 1].isVisible || FractionAt(before, time) != 1);
    }
    poolBall->Owner().SetActive(isVisible);
}

void BallMotion::SetTransformToTime(float time) const {
    if (states.empty()) return;
    poolBall->Get<KoruPBody>()->updateTransform = false;
    const size_t before = states.size() == 1 ? 0 : IndexBefore(time);
    const BallState& state = states[before];
    Vector3 position = state.position;
    Quaternion rotation = state.rotation;
    if (states.size() > 1) {
        const BallState& next = states[before + 1];
        const float t = FractionAt(before, time);
        position = Lerp(position, next.position, t);
        // Turned on by its spin: between two collisions a ball may turn more than once.
        const Vector3 turn = state.angularVelocity * (time - state.time);
        // The length of the spin vector is the angle per second in radians: 3 for half a second
        // gives 1.5, about 86 degrees. Multiplied from the left, the turn goes about the axes of
        // the table, not those of the ball.
        rotation = Quaternion::AngleAxis(turn.Magnitude() * radiansToDegrees, turn.Normalized()) * rotation;
        poolBall->Owner().SetActive(next.isVisible || t != 1);
    }
    // The key frames carry the height for the screen, so it is taken off for the body and kept for
    // what is shown.
    body->currentTransform = {OnGround(position), rotation};
    Show(position, rotation);
}
