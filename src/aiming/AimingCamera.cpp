// Where the camera of the position controller stands and looks.

#include "aiming/AimingControls.h"
#include "aiming/AimingPressureConfig.h"
#include "aiming/PoolPlayerControllerSwipeOnTablePosition.h"
#include "aiming/StrikeMotion.h"
#include "aiming/UICueStrength.h"
#include "base/Vector3Ex.h"
#include "cameras/CameraBehavioursDB.h"
#include "cues/PoolCueProperties.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"
#include "foundation/switches/KoruTest.h"
#include "play/GameRecord.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/stages/PoolChallenges.h"
#include "table/PoolBall.h"

using Controller = PoolPlayerControllerSwipeOnTablePosition;
using PosRotParams = Controller::PosRotParams;
using Vector3Ex::OnGround;

namespace {

// Of a point seen from the camera, in the upright plane of its view; radians.
float GetAngleForPoint(Vector3 point, Vector3 camera, Vector3 forward) {
    // The dot product is the way along forward, so forward must be level and of length one. A
    // point 1 below and 1 ahead gives atan2(-1, 1), about -0.785.
    return std::atan2(point.y - camera.y, Dot(point - camera, forward));
}

// A narrow screen sees a little more: its controls would cover the balls beside the player.
float OnThisScreen(float fov, const Camera* camera) {
    // At 16:9 the root is 1 and nothing changes; at 4:3 it is sqrt(16 / 12), about 1.155, just
    // under the cap. Wider screens are held at 1.
    const float wider = camera ? Clamp(std::sqrt(16 / (9 * camera->Aspect())), 1.0f, 1.16f) : 1;
    // The factor widens the tangent of the half angle, not the angle itself: 40 degrees on 4:3
    // become about 45.6.
    return 2 * std::atan(wider * std::tan(fov / 2 * degreesToRadians)) * radiansToDegrees;
}

PosRotParams Blend(const PosRotParams& close, const PosRotParams& far, float n) {
    // The two offsets come whole from the far view at any n, because the close view leaves them at
    // zero.
    return {Lerp(close.pos, far.pos, n),
            Lerp(close.viewPos, far.viewPos, n),
            far.cameraOffset,
            Lerp(close.fov, far.fov, n),
            far.cueOffset,
            Lerp(close.viewMoveSpeed, far.viewMoveSpeed, n)};
}

} // namespace

const SwipeOnTableSettings& Controller::GetSwipeOnTableSettings() const {
    const CameraBehavioursDB& db = cameras();
    return match().starter->gameParams->isEliteMode ? db.GetSwipeOnTableSettingsElite()
                                                    : db.GetSwipeOnTableSettings();
}

// -- Heights

float Controller::restingHeight() const {
    return match().starter->gameParams->preferLowFirstPersonView ? -0.5f : 0;
}

// At the table the lower end is 0, so a yOffset of -0.5 counts as 0 here, while a watcher keeps
// it. The close view gets the negative part directly from GetFullParams.
float Controller::GetY2Offset(float height) const {
    const bool isAtTheTable = canAim() || mode_ == Mode::SwitchPlayToSpectate;
    return Clamp(height, isAtTheTable ? 0.0f : -1.0f, 3.0f);
}

Vector3 Controller::GetCameraDisplace(float y2Offset, const SwipeOnTableSettings& s) const {
    const auto between = [](const CameraSettings& from, const CameraSettings& to, float n) {
        return Lerp(from.cameraDisplace, to.cameraDisplace, n);
    };
    // The settings stand at the heights -1, 0, 1, 2 and 3, and each branch blends two neighbours:
    // 1.5 lies halfway from maxLcs to max2Lcs. At a whole height both sides agree, so the camera
    // does not jump.
    if (y2Offset > 2) return between(s.max2Lcs, s.max3Lcs, y2Offset - 2);
    if (y2Offset > 1) return between(s.maxLcs, s.max2Lcs, y2Offset - 1);
    if (y2Offset > 0) return between(s.middleLcs, s.maxLcs, y2Offset);
    return between(s.middleLcs, s.minLcs, -y2Offset);
}

float Controller::distance() const {
    return GetCameraDisplace(GetY2Offset(yOffset), GetSwipeOnTableSettings()).z;
}

// -- The choice of view

PosRotParams Controller::GetFullParams() {
    // A close and a far view are worked out for the same moment and blended by yOffset; the early
    // returns leave out what is not needed.
    const SwipeOnTableSettings& s = GetSwipeOnTableSettings();
    const bool isFlat = KoruTest::skipMax3(); // only the view behind the cue
    // The shot view leaves before anything below is renewed, so it works with the aimHit and
    // ghostPosition found before.
    if (!isFlat && isPower() && mode_ != Mode::Spectate) return DesiredParamsShot(s);

    // Must precede the far view, which reads activeBallPosition when its settings ask for it. Off
    // the table a yOffset below -0.01 keeps the earlier position.
    if (mode_ != Mode::OffTable)
        activeBallPosition = centerOfAttention;
    else if (yOffset >= -0.01f)
        activeBallPosition = GetActiveBallPosition();

    const float height = GetY2Offset(yOffset);
    const bool isAiming = canAim() || mode_ == Mode::SwitchSpectateToPlay;
    // The far view stands one step higher than yOffset: 0 asks for height 1, and 1 for height 2.
    const PosRotParams far =
        isAiming ? DesiredParams(std::max(1.0f, height + 1), s) : DesiredParamsWatch(height + 1, s);
    // For an aiming player the blend at the end is wholly far at exactly 2 as well, so this return
    // makes no jump.
    if ((yOffset >= 2 && !isFlat) || (!isAiming && mode_ != Mode::SwitchPlayToSpectate)) return far;

    // The close view reads aimHit and ghostPosition, so the cast has to come first. Without it
    // they keep their last values.
    if (isAiming && player->isPlaying) UpdateObjectCollision();
    const bool isSettingSpin = isControllingSpin();
    // While spin is set the view is held at level 0; yOffset itself stays, so the chosen height is
    // not lost.
    const float shown = isSettingSpin ? 0 : yOffset;
    // The flat view spreads the heights 0 to 2 over the levels 0 to 1, so 1 becomes 0.5; otherwise
    // 1 is already the top level.
    const float level = isFlat && shown > 0 ? InverseLerp(0, 2, shown) : Clamp(shown, -1.0f, 1.0f);
    const PosRotParams close =
        DesiredParamsClose2(level, s, isSettingSpin ? s.spinCameraSettings : s.humanCameraSettings);
    if (isFlat) return Blend(close, far, 0);
    // An aiming player leaves the close view between 1 and 2, where 1.5 is half of each; after the
    // shot the change lies between 0 and 1.
    return Blend(close, far, isAiming ? InverseLerp(1, 2, shown) : InverseLerp(0, 1, shown));
}

// -- From the rail

// Two settings, how far between them, and where to look.
struct Controller::FarView {
    // t = 1 is wholly used, t = 0 wholly middle. These are references into the caller's settings,
    // so a FarView must not outlive them.
    const CameraSettings &used, &middle;
    float t;
    float distance; // of the camera behind the rail, to find out how it faces
    float angle;
    Vector3 center;
};

PosRotParams Controller::DesiredParams(float y2Offset, const SwipeOnTableSettings& s) {
    const float behind = GetCameraDisplace(y2Offset, s).z;
    // Both settings are the same here, so t has no effect on blended values.
    if (y2Offset <= 2)
        return DesiredParamsFar({s.max2Lcs, s.max2Lcs, 1, behind, aimAngle(), centerOfAttention});
    if (canAim()) return DesiredParamsFar({s.max3Lcs, s.max3Lcs, 1, behind, aimAngle(), centerOfAttention});
    return DesiredParamsFar({s.maxLook, s.max2Lcs, y2Offset - 2, behind, aimAngle(), centerOfAttention});
}

PosRotParams Controller::DesiredParamsWatch(float y2Offset, const SwipeOnTableSettings& s) {
    const float behind = GetCameraDisplace(y2Offset, s).z;
    // At 2 the blended values of both branches meet in max2Lcs: below, t has reached 1; above, it
    // starts at 0. A height under 1 is clamped to minLcs.
    if (y2Offset > 2)
        return DesiredParamsFar(
            {s.maxLook, s.max2Lcs, Clamp01(y2Offset - 2), behind, aimAngle(), centerOfAttention});
    return DesiredParamsFar(
        {s.max2Lcs, s.minLcs, Clamp01(y2Offset - 1), behind, aimAngle(), centerOfAttention});
}

// Looking has its own height, angle and centre, apart from those of the aim. It passes look1 at
// -1, look2 at 0 and look3 at 1, so -0.25 is three quarters of the way from look1 to look2.
PosRotParams Controller::DesiredParamsLook(const SwipeOnTableSettings& s) {
    const float height = lookCameraYOffset;
    const float behind = GetCameraDisplace(height, s).z;
    if (height < 0)
        return DesiredParamsFar(
            {s.look2, s.look1, Clamp01(height + 1), behind, lookCameraAngle, centerOfAttentionLooking});
    yOffset = Clamp01(height); // aiming goes on from there
    return DesiredParamsFar(
        {s.look3, s.look2, Clamp01(height), behind, lookCameraAngle, centerOfAttentionLooking});
}

// Places the camera first, by rays against the rails, then finds its direction: sideways from the
// point it looks at, up and down from two rails. Numbers are blended by t, but flags such as
// useActiveBall and centerOnView come from the used settings alone, whatever t is.
PosRotParams Controller::DesiredParamsFar(const FarView& view) {
    const CameraSettings &U = view.used, &M = view.middle;
    const float t = view.t;
    const auto blend = [&](float CameraSettings::*field) { return Lerp(M.*field, U.*field, t); };
    const auto edgeAlong = [this](Vector3 from, Vector3 way, float extra, float corner) {
        return table().table->FindCollisionPointWithTable(from, way, extra, corner);
    };
    const float ballY = table().ballY();
    const Vector3 center = OnGround(view.center, ballY);
    const Vector3 ball = U.useActiveBall ? OnGround(activeBallPosition, ballY) : center;
    const Vector3 back = -AimDirection(view.angle);
    // The table's middle is the world's origin, so scaling slides the ball's position towards it:
    // a factor of 0.5 puts x = 0.8 at 0.4.
    const Vector3 origin = ball * Clamp01(blend(&CameraSettings::useCuePosition));

    // How squarely it faces a long rail decides distance and field of view.
    const float normal = std::fabs(edgeAlong(origin, back, view.distance, 0.25f).normal.z);
    const Vector3 offset =
        Lerp(M.GetCameraDisplace(normal),
             U.GetCameraDisplace(U.useCurveForNormal ? U.curveForNormal(normal) : normal), t);
    const float fov = Lerp(M.GetFovDisplace(normal),
                           U.useFovDisplaceRange ? U.fovDisplaceRange.max : U.GetFovDisplace(normal), t);

    // Behind the rail, or square behind the long side.
    const BallTable::CollisionPoint rail =
        edgeAlong(origin, back, offset.z, blend(&CameraSettings::roundedCornerRadiusFactor));
    const Vector3 side{0, 0, back.z < 0 ? -1.0f : 1.0f};
    // The flags become 0 and 1 so that they blend like the rest: 0 casts along side, 1 against the
    // normal of the rail that was met.
    const float alongRail = Lerp(M.sideOfTableNormal ? 0 : 1, U.sideOfTableNormal ? 0 : 1, t);
    const Vector3 square = edgeAlong(origin, Lerp(side, -rail.normal, alongRail), offset.z, 0.25f).position;
    const float useNormal = Clamp01(blend(&CameraSettings::useNormal));
    // Both points are laid on one height, so useNormal moves the camera only across the ground.
    const Vector3 pos = OnGround(Lerp(rail.position, square, useNormal), ball.y + offset.y);

    // It looks at the table, or ahead where the player walks.
    const Vector3 viewOffset =
        Lerp(M.viewDisplace, U.useViewDisplaceRange ? U.viewDisplaceRange.Lerp(t) : U.viewDisplace, t);
    const float cueOffset = blend(&CameraSettings::origPosOffset);
    const float useCenter = Clamp01(U.useCenterOfAttentionForView);
    const Vector3 base = Lerp(OnGround(ball) * Clamp01(cueOffset), center, useCenter);
    const Vector3 towardsBase = OnGround(base - pos).Normalized();
    const Vector3 walking =
        OnGround(Lerp(Lerp(towardsBase, rail.normal, blend(&CameraSettings::useViewNormal)),
                      OnGround(rail.normal).Normalized(), useNormal))
            .Normalized();
    const Vector3 atTable = base + Vector3{viewOffset.x, viewOffset.y + ball.y, viewOffset.z};
    const Vector3 ahead =
        OnGround(pos + walking * (std::fabs(offset.z) + viewOffset.z), ball.y + viewOffset.y);
    // Only the direction of look on the ground is used below; its height is dropped there, and
    // elevation decides the tilt.
    const Vector3 look = Lerp(atTable, ahead, blend(&CameraSettings::lookWhereWalkingOffset));

    // Up or down so that near and far rail are both seen, the far one first.
    const Vector3 middle = Lerp(origin, center, useCenter);
    const Vector3 gaze = OnGround(middle - pos).Normalized();
    const Vector3 farRail =
        OnGround(edgeAlong(middle, gaze, 0, 0.25f).position, ballY + blend(&CameraSettings::heightFar));
    const Vector3 nearRail = OnGround(edgeAlong(middle, -gaze, 0, 0.25f).position, ballY);
    const float toFar = GetAngleForPoint(farRail, pos, gaze) * radiansToDegrees;
    const float toNear = GetAngleForPoint(nearRail, pos, gaze) * radiansToDegrees;
    const float widest = Lerp(M.GetMaxAngleDiff(1), U.GetMaxAngleDiff(t), t);
    // If the rails lie too far apart, the upper edge goes to the far one: toFar -10, toNear -50
    // and widest 30 give -25, which shows -10 to -40. With toNear -30 both fit and the mean, -20,
    // is taken.
    const float elevation = std::fabs(toFar - toNear) > widest ? toFar - widest / 2 : (toFar + toNear) / 2;

    const Vector3 looking = lookSpinOffset();
    // An x of 0.2 turns the view by 7 degrees. The y part is added at the end, so that it also
    // works when the view rests on the hit.
    const Vector3 heading =
        Quaternion::AngleAxis(35 * looking.x, Axis::up) * OnGround(look - pos).Normalized();
    // The heading has length one, so the tangent of the tilt is the height to add: -45 degrees
    // puts the point 1 lower.
    Vector3 viewPos = pos + heading + Axis::up * std::tan(elevation * degreesToRadians);
    const bool looksAtHit = U.centerOnView && aimHit.isColliding;
    if (looksAtHit) viewPos = OnGround(ghostPosition, ballY);
    if (isControllingLookSpin()) viewPos.y += looking.y;
    return {pos, viewPos, offset, fov, cueOffset, looksAtHit ? 1.0f : 0.0f};
}

// -- Behind the cue

// How far the player's cue lets them see. What lies beyond does not draw the view to it.
float Controller::AimLineLength() const {
    // Length 0 makes every hit count as beyond the line in DesiredParamsClose2, so the hit ball
    // does not turn the view.
    if (mode_ == Mode::NominatingPocket) return 0;
    const PoolGameParams& params = *match().starter->gameParams;
    using AimingType = PoolGameParams::AimingType;
    const PoolCueProperties* cue = player->GetUsedCueProperties();
    // The pressure table answers when there is no cue or the aiming type is neither of these two.
    // It is asked for the game's own pressure, not the one kept in the config.
    if (!cue || (params.aimingLineType != AimingType::CueControlled &&
                 params.aimingLineType != AimingType::CueControlledAdvancedMaxDistance))
        return AimingPressureConfig::instance()->GetParamsForPressure(params.aimingPressure).AimLineMaxLen;
    if (params.isEliteMode) return cue->maxAimDistance() * params.eliteModeMult;
    const StartTurnParams& turn = player->turnParams;
    // The turn's factor counts only if its flag is set, and not in elite mode, which has returned
    // above.
    return cue->maxAimDistance() * (turn.useAimLineDistanceMult ? turn.aimLineDistanceMult : 1);
}

// Stands behind the ball along the aim, then fits height, field of view and tilt one after
// another. The order matters, as each step measures angles from the one before: pos must be final
// before fov is chosen, and fov before viewPos.y is limited.
PosRotParams Controller::DesiredParamsClose2(float level, const SwipeOnTableSettings& s,
                                             const SwipeOnTableSettings::HumanCameraSettings& cs) {
    const float ballY = table().ballY(), angle = aimAngle();
    const Vector3 ball = OnGround(centerOfAttention, ballY);
    const Vector3 standing =
        OnGround(FindEdge(ball, angle, KoruTest::skipMax3() ? 0 : distance()).position, ballY);
    const Vector3 towardsBall = OnGround(ball - standing).Normalized();
    const Vector3 farRail =
        OnGround(table().table->FindCollisionPointWithTable(ball, towardsBall, 0, 0.25f).position, ballY);
    const float lowered = Clamp01(-level);

    Vector3 offset = cs.cameraDisplaceDelta.LerpZeroCenter(level, cs.cameraDisplace);
    float viewHeight = cs.viewDisplaceDelta.LerpZeroCenter(level, cs.viewDisplace).y;
    float heading = angle, leaning = cs.yOffsetFactorAngle;
    // With no hit, a lowered view is based on the standing place; a hit replaces this by a point
    // on the way to it.
    Vector3 target = standing;
    if (aimHit.isColliding) {
        heading = HeadingOfHitBall(cs.maxAngleChange);
        const Vector3 toHit = OnGround(aimHit.point - ball);
        const float away = toHit.Magnitude();
        // Goes a share of the way to the hit, up to a cap: with away 2, maxMagnitude 0.5 and a cap
        // of 0.8 the point lies 0.8 from the ball, not 1.
        target = ball + toHit.Normalized() * std::min(away * cs.maxMagnitude, cs.cameraDistanceRange.max);
        if (away >= AimLineLength()) {
            // Without leaning, forward stays on the aim angle and gives no hint of the hit ball's
            // way.
            leaning = 0;
            if (level < 0) {
                offset = Lerp(cs.cameraDisplace, cs.cameraDisplaceMinShort, lowered);
                viewHeight = Lerp(cs.viewDisplace.y, cs.viewDisplaceMinShort.y, lowered);
            }
        }
    }

    Vector3 base = Lerp(ball, target, lowered);
    if (cs.moveToEdgeOfTable) base = Lerp(base, standing, level);
    // At level -1 a leaning of 0.5 turns the view half the way from the aim to the hit ball's
    // heading; at level 0 it does not turn.
    const Vector3 forward = AimDirection(LerpAngle(angle, heading, -leaning * level));
    Vector3 pos = base + Axis::up * (offset.y + RiseWithCue(offset.z, cs)) - forward * offset.z;

    // The far rail and the tip of the cue must both be seen: come down until they are.
    constexpr float widest = 0.5061455f; // 29 degrees
    constexpr int steps = 100;
    const Vector3 farPoint = farRail + Axis::up * viewHeight;
    const Vector3 cuePoint =
        ball - Axis::up * table().ballRadius() - forward * cs.distanceFromCue.Lerp(level);
    const float highest = pos.y, lowest = cs.cameraDisplaceDelta.min.y + ballY;
    float toFar = 0, toCue = 0;
    // Step 0 tests the height as it is, so a view that fits is not moved. From 1.2 to 0.2 each
    // step is 0.01. If none fits, the camera ends at the lowest height, with toFar and toCue
    // measured there for the lines below.
    for (int step = 0; step <= steps; step++) {
        pos.y = Lerp(highest, lowest, static_cast<float>(step) / steps);
        toFar = GetAngleForPoint(farPoint, pos, forward);
        toCue = GetAngleForPoint(cuePoint, pos, forward);
        if (std::fabs(toFar - toCue) <= widest) break;
    }

    Vector3 viewPos = cs.useCenterPos ? (farPoint + cuePoint) / 2
                                      : pos + forward + Axis::up * std::tan((toFar + toCue) / 2);
    // A ball at the far end is small: the view narrows with the way to it, as far as the struck ball and the
    // far rail still fit between thumbs and boards.
    const float usual = OnThisScreen(
        Lerp(cs.fov, level < 0 ? cs.fovRange.min : cs.fovRange.max, std::fabs(level)), perspectiveCamera());
    // A cushion, or a break that must show the baulk, counts as distance 0 instead of its true
    // length.
    const float away = aimHit.isBall && !MustShowBaulk() ? OnGround(aimHit.point - ball).Magnitude() : 0;
    float fov = usual * Lerp(1, cs.fovMultWhenFar, cs.distanceWhenFar.InverseLerp(away));
    // Holds fov by reference, so the loop below gets a new limit after each widening. A view any
    // higher would push the ball into the lowest part of the screen.
    const auto highestView = [&] {
        constexpr float ballAndTip = 36; // above the hint, which a bar at the screen's lower edge lifts
        // Shares of a screen 720 units high. A HintTop of 88 gives (88 + 36) / 720 = 0.172, so
        // 0.18 holds; 106 gives 0.197 and keeps the ball higher.
        const float thumbs = std::max(0.18f, (AimingControls::HintTop() + ballAndTip) / 720);
        return GetAngleForPoint(ball, pos, forward) +
               std::atan((1 - 2 * thumbs) * std::tan(fov * 0.5f * degreesToRadians));
    };
    // Widens until the limit for the boards is no higher than that for the ball, and ends at usual
    // in any case: with usual 40, 38.5 goes to 39.5 and then to 40.
    while (fov < usual && LowestView(pos, forward, fov) > highestView())
        fov = std::min(fov + 1, usual);
    if (!cs.useCenterPos) { // rather up than that the boards lie on the table, but never away from the ball
        // This holds because viewPos is here one unit ahead of pos, where a tangent is a height.
        const auto height = [&](float angle) { return pos.y + std::tan(angle); };
        // The min comes last, so the ball wins when both limits cannot be met.
        viewPos.y =
            std::min(std::max(viewPos.y, height(LowestView(pos, forward, fov))), height(highestView()));
    }
    const bool looksAtHit = cs.centerOnAimBall && aimHit.isColliding;
    if (looksAtHit) viewPos = OnGround(ghostPosition, ballY);
    return {pos, viewPos, {}, fov, 0, looksAtHit ? 1.0f : 0.0f};
}

// At the break of snooker a colour stands on each side; on a narrow screen one would lie below the controls.
bool Controller::MustShowBaulk() const {
    const Camera* camera = perspectiveCamera();
    // 4:3 is below 1.6 and 16:9 is not. With no camera the answer is false.
    return player->turnParams.isFirstBreak && camera && camera->Aspect() < 1.6f &&
           GameRecord::Of(*match().starter->gameParams).isSnooker();
}

// Radians: with it the highest corner of the table is seen just below the boards, and the goals of a stage.
float Controller::LowestView(Vector3 eye, Vector3 forward, float fov) const {
    const auto& stage = match().starter->gameParams->internalChallenge;
    const bool hasGoals = stage && !stage->challenges.empty();
    const float boards = (hasGoals ? 156 : 122) / 720.0f;
    constexpr float rail = 0.16f, railHeight = 0.04f;
    const Vector3 size = table().table->innerTableSize();
    // In radians, about 57 degrees down. If no corner counts it stays, and the result hardly asks
    // for any lift.
    float highest = -1;
    for (const float x : {-size.x - rail, size.x + rail})
        for (const float z : {-size.z - rail, size.z + rail}) {
            const Vector3 corner{x, table().ballY() + railHeight, z};
            // A corner beside or behind the eye would give a steep or turned-over angle, so it is
            // left out.
            if (Dot(corner - eye, forward) > 0.5f)
                highest = std::max(highest, GetAngleForPoint(corner, eye, forward));
        }
    // Boards of 122 units leave 0.661 of the half picture: at 40 degrees the view may lie 13.5
    // degrees below the highest corner.
    return highest - std::atan((1 - 2 * boards) * std::tan(fov * 0.5f * degreesToRadians));
}

// The view turns along with the ball that will be hit, a little in each frame.
float Controller::HeadingOfHitBall(float maxAngleChange) const {
    if (!aimHit.isBall) return aimAngle();
    // From the cue ball's centre at the hit to the point of contact, the line of centres along
    // which a struck ball leaves.
    const Vector3 path = aimHit.point - aimHit.ghost;
    // Headings start at +z: a path along z gives 90 - 90 = 0, one along x gives -90.
    const float heading = std::atan2(path.z, path.x) * radiansToDegrees - 90;
    const float difference = std::fabs(DeltaAngle(cameraAimAngle(), heading));
    // 20 degrees off with maxAngleChange 2 is a tenth of the way, so 2 degrees per call. Within 1
    // degree the heading is taken at once, which also keeps the divisor away from zero.
    return difference > 1 ? LerpAngle(cameraAimAngle(), heading, maxAngleChange / difference) : heading;
}

// Lifts the camera along the slope of the cue: 10 degrees over a distance of 1 give 0.176 times
// the factor. The cap on the distance limits the climb of a camera far behind.
float Controller::RiseWithCue(float behind, const SwipeOnTableSettings::HumanCameraSettings& cs) const {
    return std::tan(player->lastAngleSpinResult.angleDeg * degreesToRadians) *
           std::min(behind, cs.offsetAngleMaxDistance) * cs.offsetAngleHeightMult;
}

// -- While the power is set

PosRotParams Controller::DesiredParamsShot(const SwipeOnTableSettings& s) {
    const SwipeOnTableSettings::ShootCameraSettings& sh = s.shootLcs;
    const Vector3 ball = OnGround(centerOfAttention, table().ballY());
    const Vector3 standing = FindEdge(ball, aimAngle(), distance()).position;
    const Vector3 towardsBall = OnGround(ball - standing).Normalized();
    const Vector3 farRail = table().table->FindCollisionPointWithTable(ball, towardsBall, 0, 0.25f).position;

    const float power = sh.powerRange.InverseLerp(sh.usePowerRange ? normalizedVisualPower() : 0);
    const Vector3 camera = sh.usePowerRange ? sh.cameraDisplaceRange.Lerp(power) : sh.cameraDisplace;
    const Vector3 view = sh.usePowerRange ? sh.viewDisplaceRange.Lerp(power) : sh.viewDisplace;
    const Vector3 forward = AimDirection(aimAngle());
    const bool looksAtHit = sh.centerOnView && aimHit.isColliding;

    PosRotParams result;
    result.pos =
        ball + Axis::up * (camera.y + RiseWithCue(camera.z, s.humanCameraSettings)) - forward * camera.z;
    // Here yOffset slides the point along the table: 0 is the ball, 1 the far rail.
    result.viewPos =
        looksAtHit ? OnGround(ghostPosition, ball.y)
                   : Lerp(ball, OnGround(farRail, ball.y), yOffset) + Axis::up * view.y + forward * view.z;
    result.fov = sh.fov;
    result.viewMoveSpeed = looksAtHit ? 1 : 0;
    return result;
}

float Controller::normalizedPower() {
    // After the strike the last power is kept, so the view does not follow the bar any more. A
    // display without a bar counts as 0.
    if (mode_ != Mode::SwitchPlayToSpectate) lastPower = ui().cueStrength ? ui().cueStrength->power() : 0;
    return lastPower;
}

float Controller::normalizedVisualPower() {
    const PoolCueProperties* cue = player->GetUsedCueProperties();
    const float power = normalizedPower();
    return cue ? cue->GetVisualNormalizedPower(power, player->turnParams.isFirstBreak) : power;
}

bool Controller::isPower() const {
    if (ui().cueStrength && ui().cueStrength->power() > 0) return true;
    // Keeps GetFullParams on the shot view until standupiness passes 0.01.
    return mode_ == Mode::SwitchPlayToSpectate && lastParams.standupiness <= 0.01f; // struck just now
}

// -- What the aim meets

void Controller::UpdateObjectCollision() {
    const KoruPhysics::Collision hit = SphereCastCueBall(*player);
    // Cleared before the return, so a miss leaves no old hit behind; ghostPosition is kept.
    aimHit = {};
    if (!hit.isColliding) return;
    aimHit = {true, hit.collidingBody2()->tag == PoolGameType::PoolBallTag,
              hit.collidingBody1PositionAtCollision(), hit.collisionPoint};
    const float seconds = GameClock::Current().RealDelta();
    // During the move-in the ghost slides by a share of the remaining way: at 1/60 s and a speed
    // of 6, a tenth per call.
    ghostPosition = inMoveInAnimation ? Lerp(ghostPosition, aimHit.ghost, seconds * collisionBallChangeSpeed)
                                      : aimHit.ghost;
}

Vector3 Controller::GetActiveBallPosition() const {
    if (const PoolPlayerBase* active = match().GetActivePlayer()) {
        const KoruPhysics::Collision hit = SphereCastCueBall(*active);
        if (hit.isColliding) return hit.collidingBody2PositionAtCollision();
    }
    return ballPosition();
}
