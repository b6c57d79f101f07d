/*
 * Poses the cue for a strike that is shown, at whatever time the owner passes in. Init comes
 * first: it copies the strike and works out the upright pose, which the later calls read from the
 * shared state. During the stroke the cue lies along the shot; before and after it, the camera
 * decides whether the cue blends towards upright or slides off backwards.
 */
#include "players/ShotProgression.h"

#include "aiming/UICue.h"
#include "base/Vector3Ex.h"
#include "engine/render/Camera.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/shots/AimedWay.h"

#include <cmath>

void CueAnimator::ShotProgression::Init(CueAnimator& cueAnimator, const PoolStarter& starter,
                                        const PoolCueDefinition* playerCue, const HitBallParams& hitParams) {
    // Replacing the whole state also clears isBeforeEye from the strike before, so this must
    // precede the lines that fill it.
    state = {{p, starter, playerCue, hitParams}};
    state.durationUp = p.durationUp;
    state.starter = &starter;
    state.cueAim = &cueAnimator;
    state.hitParams = hitParams;
    state.cuePositon = Vector3Ex::OnGround(hitParams.cueBallPosition, starter.selectedTableConfig->ballY());
    state.uprightPosition = cueAnimator.GetCueUprightPosition(starter, hitParams.angle, state.cuePositon, 0);
}

void CueAnimator::ShotProgression::SetTransformsToTime(float time) {
    if (!state.cueAim || !state.starter) return;
    const HitBallParams& hit = state.hitParams;
    InnerTransform lying = GetNormalPosition(*state.starter, state.OffsetAt(time), state.cuePositon,
                                             hit.angle, hit.verticalAngle, hit.spin);
    // Seconds outside the stroke, on either side: if it lasts 1.2, both -0.3 and 1.5 give 0.3. The
    // stroke's own duration is meant here, without durationUp.
    const float up = time < 0 ? -time : time - state.totalDuration();
    if (up <= 0) {
        state.isBeforeEye.reset();
        return state.cueAim->SetNormalTransform(lying);
    }
    // Decided once and kept until the stroke's own times clear it, so a turning camera cannot make
    // the cue jump between the two ways.
    if (!state.isBeforeEye) state.isBeforeEye = IsBeforeEye(hit.angle);
    if (*state.isBeforeEye) {
        constexpr float acceleration = 20; // metres a second, each second
        // 0.1 m after 0.1 s, 2.5 m after 0.5 s; durationUp does not limit it.
        lying.position -= lying.rotation * Axis::forward * (0.5f * acceleration * up * up);
        return state.cueAim->SetNormalTransform(lying);
    }
    const float t = state.durationUp > 0 ? Clamp01(up / state.durationUp) : 1;
    state.cueAim->SetTransforms(lying, state.uprightPosition, lying.settings->getUpCurveCue(t));
}

bool CueAnimator::ShotProgression::IsBeforeEye(float angle) const {
    constexpr float widest = 60; // degrees between the cue and the view
    const Camera* camera = state.starter->ui ? state.starter->ui->perspectiveCamera.Get() : nullptr;
    if (!camera) return false;
    const Vector3 view = Vector3Ex::OnGround(camera->GetTransform().Forward());
    // The cosine of 60 degrees is 0.5, and the product must exceed it.
    return Dot(view, AimDirection(angle)) > std::cos(widest * degreesToRadians);
}

CueAnimator::PositionParams CueAnimator::ShotProgression::GetUprightPosition(float angle, Vector3 cuePositon,
                                                                             float moveAwayModifier) const {
    return state.cueAim->GetCueUprightPosition(*state.starter, angle, cuePositon, moveAwayModifier);
}

void CueAnimator::ShotProgression::AnimateFromPos(float time, float angle, Vector3 cuePositon,
                                                  float moveAwayModifier) {
    if (!state.cueAim || !state.starter) return;
    const float k = p.changeCuePositionTime > 0 ? Clamp01(time / p.changeCuePositionTime) : 1;
    const float seenFrom = LerpAngle(angle, state.hitParams.angle, k);
    const PositionParams pose =
        GetUprightPosition(seenFrom, Lerp(cuePositon, state.cuePositon, k), moveAwayModifier);
    // Asked anew at each call, since the angle changes on the way.
    state.cueAim->Owner().SetActive(!IsBeforeEye(seenFrom));
    state.cueAim->GetTransform().SetPosition(pose.position);
    state.cueAim->GetTransform().SetRotation(pose.rotation());
}

void CueAnimator::ShotProgression::HideLines() const {
    const UICue* lines = state.starter && state.starter->ui ? state.starter->ui->cue.Get() : nullptr;
    if (!lines) return;
    lines->Owner().SetActive(false);
    if (lines->cue) lines->cue->SetActive(false);
}
