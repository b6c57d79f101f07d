/*
 * Computes where the cue lies behind the ball and where it stands upright at the table's edge, and
 * blends its transform and shadow between the two. The poses are plain values made from the
 * starter's table, its settings and the aim; SetTransforms then applies them. Each pose carries a
 * pointer to the settings it was made with, so that the shadow follows the same ones.
 */
#include "players/CueAnimator.h"

#include "aiming/UICue.h"
#include "base/Vector3Ex.h"
#include "cameras/CameraBehavioursDB.h"
#include "cues/CueModelCustomization.h"
#include "engine/render/Lamplight.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"

DESCRIBED(CueAnimator)

using Vector3Ex::OnGround;

const CueAnimatorSettings& CueAnimator::Settings(const PoolStarter& starter) {
    // Static, because callers keep pointers to the returned settings inside their poses; a local
    // fallback would be gone by then.
    static const CueAnimatorSettings none;
    const CameraBehavioursDB* cameras =
        CameraBehavioursDB::GetInstance(starter.selectedTableConfig->cameraBehaviourDBName);
    const CueAnimatorSettings* settings = cameras ? cameras->GetCueAnimatorSettings() : nullptr;
    return settings ? *settings : none;
}

CueAnimator::InnerTransform CueAnimator::GetNormalPosition(const PoolStarter& starter, float powerOffset,
                                                           Vector3 cueBallPosition, float horizontalAngle,
                                                           float verticalAngle, Vector3 spin) {
    const CueAnimatorSettings& settings = Settings(starter);
    const float reach = starter.ui && starter.ui->cue ? starter.ui->cue->circleRadius : 0.02f;
    const Quaternion rotation = Quaternion::Euler(verticalAngle, -horizontalAngle, 0);
    // Flattened and normalised before the cross product, as a steeply raised cue would otherwise
    // shorten the sideways offset.
    const Vector3 along = rotation * Axis::forward, left = Cross(OnGround(along).Normalized(), Axis::up);
    // Side spin moves the tip to the right and top spin straight up, however steep the cue is.
    // With a radius of 0.02, a spin of x 0.5 shifts it by 0.01.
    const Vector3 tip = (Axis::up * spin.y - left * spin.x) * reach;
    return {cueBallPosition + along * (settings.cueFwdOffset - powerOffset) + tip, rotation, &settings};
}

CueAnimator::InnerTransform CueAnimator::GetNormalPosition(const PoolMatch& match, float powerOffset,
                                                           Vector3 cueBallPosition, float horizontalAngle,
                                                           float verticalAngle, Vector3 spin) {
    return GetNormalPosition(*match.starter, powerOffset, cueBallPosition, horizontalAngle, verticalAngle,
                             spin);
}

float CueAnimator::DisplaceForPower(const PoolStarter& starter, float power) {
    // Without a cue on the screen there is no scale for the power, so the cue is not drawn back at
    // all.
    return starter.ui && starter.ui->cue ? starter.ui->cue->cueDisplaceWithPower.Lerp(power) : 0;
}

CueAnimator::PositionParams CueAnimator::GetCueUprightPosition(const PoolStarter& starter, float usedAngle,
                                                               Vector3 myPosition, float moveAwayModifier,
                                                               const CueAnimatorSettings* settings) const {
    const CueAnimatorSettings& s = settings ? *settings : Settings(starter);
    const TableConfig& config = *starter.selectedTableConfig;

    // Against the aim: from the given position back to the edge where the player would stand.
    const Vector3 back = Quaternion::Euler(0, 180 - usedAngle, 0) * Axis::forward;
    const BallTable::CollisionPoint edge =
        config.table->FindInnerCollisionPointWithPlayer(myPosition, back, roundedCornerRadiusFactor);
    const Vector3 inwards = OnGround(edge.normal).Normalized();
    // With useDir 0 the player faces squarely away from the cushion, with 1 along the aim, and in
    // between a blend of both.
    const Vector3 facing = OnGround(inwards + (-back - inwards) * Clamp01(s.useDir)).Normalized();
    const auto seenFrom = [&](Vector3 place, Vector3 displace) {
        return place + Vector3Ex::RotateBasedOnFwd(facing, displace);
    };
    const Vector3 stand = seenFrom(OnGround(edge.position, config.ballY()), s.cuePosDisplace);
    // Moving away shifts only the cue; the point it looks at is still taken from the unshifted
    // stand, so the rotation changes a little too.
    return {edge, stand - facing * moveAwayModifier, seenFrom(stand, s.cueLookPosDisplace), &s};
}

void CueAnimator::SetCue(const PoolCueDefinition& cue) {
    if (modelCustomization) modelCustomization->SetCue(cue);
}

void CueAnimator::SetNormalTransform(const InnerTransform& pose) {
    GetTransform().SetPose(pose.position, pose.rotation);
    SetShadows(0, pose.settings);
}

// At t 0.5 the cue has covered half the way but only a quarter of the turn; at 0 and 1 both agree
// with the given poses.
void CueAnimator::SetTransforms(const InnerTransform& lying, const PositionParams& upright, float t) {
    // Its tip is up and away before the butt sinks, which would dip through the table.
    GetTransform().SetPose(Lerp(lying.position, upright.position, t),
                           Lerp(lying.rotation, upright.rotation(), t * t));
    SetShadows(t, lying.settings);
}

// The shadow goes out once the cue is raised to the limit. Its size and depth follow the part of
// standupShadowRange that has been covered, and keep their values when there are no settings.
void CueAnimator::SetShadows(float standup, const CueAnimatorSettings* settings) {
    if (!shadowProjector) return;
    shadowProjector->SetActive(standup < maxStandiuppinesToShowShadow);
    ShadowProjector* projector = shadowProjector->Get<ShadowProjector>();
    if (!projector || !settings) return;
    const float t = settings->standupShadowRange.InverseLerp(standup);
    projector->orthographicSize = settings->orthoSizeRange.Lerp(t);
    projector->farClipPlane = settings->farClipPlaneRange.Lerp(t);
}

// The lying pose has no power offset, as the cue has already gone through its stroke. The ball's
// place from the hit is used for both ends, since the ball itself may have rolled on, and the
// curve turns time into how far the cue has risen.
void PoseCueDuringShot(CueAnimator& cue, const PoolPlayerBase& player, const HitBallParams& hitParams,
                       float time) {
    const PoolStarter& starter = *player.match->starter;
    const Vector3 ball = OnGround(hitParams.cueBallPosition, starter.selectedTableConfig->ballY());
    cue.SetTransforms(CueAnimator::GetNormalPosition(starter, 0, ball, hitParams.angle,
                                                     hitParams.verticalAngle, hitParams.spin),
                      cue.GetCueUprightPosition(starter, hitParams.angle, ball),
                      CueAnimator::Settings(starter).getUpCurveCue(time));
}
