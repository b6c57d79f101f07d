/*
 * Steers the aim and the perspective camera together through a turn, the shot and the watching
 * after it. UpdateControlsInternal reads the fingers, then either steps the opening flight or lets
 * SetCameraPosition ease the camera towards what TargetForView asks for. The mode, yOffset and the
 * two headings are the shared state; aim and camera heading are tied through
 * persona.collisionPoint, a point at the table's edge, so a change to one has to go through
 * ChangePlayerAngle or ChangeCameraAngle. TakeView must come first, since it sets the player up
 * and marks the controller as initialized.
 */
#include "aiming/PoolPlayerControllerSwipeOnTablePosition.h"

#include "aiming/AimSight.h"
#include "aiming/CueAimingBase.h"
#include "aiming/StrikeMotion.h"
#include "aiming/UICueStrength.h"
#include "base/Vector3Ex.h"
#include "cameras/CameraBehavioursDB.h"
#include "cameras/TopViewCameraRender.h"
#include "engine/core/GameClock.h"
#include "engine/core/Scene.h"
#include "engine/render/Camera.h"
#include "foundation/switches/KoruTest.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"

DESCRIBED(PoolPlayerControllerSwipeOnTablePosition)

using Vector3Ex::OnGround;

// -- Entering

void PoolPlayerControllerSwipeOnTablePosition::TakeView(PoolPlayerBase& newPlayer,
                                                        const CameraDefinition& view) {
    PoolPlayerController::EnterControl(newPlayer, view, true);
    dissableYOffsetReturn = false;
    canPullDownCamera = false;
    cueStandUp = 0;
    touch = secondTouch = {}; // fingers that steered something else meanwhile start anew
    // Otherwise the drift left from an earlier turn would go on in the new one.
    yOffsetAimSpeed = xOffsetAimSpeed = 0;
    initialized = true;
    pictureFromAbove = GetScene().Find<TopViewCameraRender>();
    TakeCamera(view.groupType, SnookerCameraType::FlyAroundCamera);
    ui().ShowPerspectiveCamera();
}

void PoolPlayerControllerSwipeOnTablePosition::EnterControl(PoolPlayerBase& newPlayer,
                                                            const CameraDefinition& view, bool) {
    TakeView(newPlayer, view);
    // No finger is read here. The call after it places the camera at once, whatever easing this
    // one began.
    UpdateControlsInternal(false);
    SetCameraPosition(true);
}

void PoolPlayerControllerSwipeOnTablePosition::StartTurnWithControl(PoolPlayerBase& newPlayer,
                                                                    const CameraDefinition& view, bool) {
    TakeView(newPlayer, view);
    modeAfterComplete = Mode::Play;
    // Created last, so that the flight starts from the state that TakeView has reset.
    moveInEnumerator = TurnFlight::Create(*this);
}

void PoolPlayerControllerSwipeOnTablePosition::StartTurn() {
    isSpectating = false;
    // This flag slows the camera in SetCameraPosition; the flight is a separate thing, and
    // isInMoveInAnimation() tells of the flight alone.
    inMoveInAnimation = true;
}

void PoolPlayerControllerSwipeOnTablePosition::StopMoveInAnimation() {
    inMoveInAnimation = false;
    moveInEnumerator = nullptr;
}

void PoolPlayerControllerSwipeOnTablePosition::FinishMoveInAnimation() {
    // Finish has to run while the flight still exists, as the next call destroys it.
    if (moveInEnumerator) moveInEnumerator->Finish();
    StopMoveInAnimation();
}

// -- Modes

void PoolPlayerControllerSwipeOnTablePosition::SetModeToPlay() {
    StopMoveInAnimation();
    // Exactly 0 is taken as a height that nobody has chosen; another height is kept.
    if (yOffset == 0) yOffset = restingHeight();
    mode_ = Mode::Play;
}

void PoolPlayerControllerSwipeOnTablePosition::SetModeToSpectate() {
    StopMoveInAnimation();
    mode_ = Mode::Spectate;
    centerOfAttention = {};
    yOffset = 1;
}

void PoolPlayerControllerSwipeOnTablePosition::SetModeToNominatingPocket(bool interruptAnimation) {
    // Both are set, so that a flight which is not interrupted finds the same mode to end in.
    mode_ = modeAfterComplete = Mode::NominatingPocket;
    if (interruptAnimation) StopMoveInAnimation();
    centerOfAttention = ballPosition();
    yOffset = 0;
}

void PoolPlayerControllerSwipeOnTablePosition::SwitchFromPlayToSpectate(
    const PlayerHitProgressParams& progress) {
    lastParams = progress;
    mode_ = Mode::SwitchPlayToSpectate;
    // Standing up can raise the camera but not lower it: standupiness 0.5 gives 0, and a camera
    // already at 1.5 stays there.
    yOffset = std::max(yOffset, Lerp(-1, 1, progress.standupiness));
    if (progress.standupiness < 1) return;

    // The player has stood up: a shot that reaches far is watched from where its ball will end.
    const Vector3 size = table().table->innerTableSize();
    const float length = std::max(size.x, size.z);
    const auto reach = [](float from, float to, float value) {
        return Lerp(-0.5f, 1, InverseLerp(from, to, value));
    };
    const float sideways =
        std::max(std::fabs(progress.minEventDistance.x), std::fabs(progress.maxEventDistance.x));
    // The widest of three reaches counts. On a table 4 long, 1 reaches sideways from 1 to 4, so
    // 2.5 gives 0.25; it gets to 1 at 4 sideways, 1 backwards or 6 forwards, and any one of these
    // is enough.
    const float spread = std::max({reach(0.25f * length, length, sideways),
                                   reach(0, 0.25f * length, -progress.minEventDistance.z),
                                   reach(0, 1.5f * length, progress.maxEventDistance.z)});
    if (spread >= 1) centerOfAttention = progress.lastPosition;
    // Set directly, because SetModeToSpectate would put centerOfAttention back to the middle of
    // the table. The height is at least 1 by now.
    mode_ = Mode::Spectate;
}

// -- What it hears

bool PoolPlayerControllerSwipeOnTablePosition::isControllingLookSpin() const {
    // The override comes before the test for a player, so it also answers when there is none.
    if (overrideLookSpin) return overridenLookSpin;
    return player && PoolPlayerController::isControllingLookSpin();
}

Vector3 PoolPlayerControllerSwipeOnTablePosition::lookSpinOffset() const {
    // A forced offset counts even while the look control is off.
    if (forceLookSpin) return forcedLookSpin;
    return isControllingLookSpin() ? ui().lookSpinOffset() : Vector3{};
}

InputControl::InputControlData& PoolPlayerControllerSwipeOnTablePosition::inputControl() {
    if (disableDirectControl) return fakeData;
    return touchInput();
}

// -- Aim and heading

Vector3 PoolPlayerControllerSwipeOnTablePosition::ballPosition() const { return CentreOf(aimingBall()); }

// Searches backwards along the aim, so the point found lies behind the origin, on the camera's
// side.
BallTable::CollisionPoint PoolPlayerControllerSwipeOnTablePosition::FindEdge(Vector3 origin, float angle,
                                                                             float extra,
                                                                             float corner) const {
    return table().table->FindCollisionPointWithTable(origin, -AimDirection(angle), extra, corner);
}

void PoolPlayerControllerSwipeOnTablePosition::SetYOffset(float height) {
    yOffset = height;
    // A turn by 0 keeps the aim, but finds the edge point and the camera's heading again with the
    // present distance().
    ChangeAngle(0);
}

// The aim leads: the edge point is found behind the ball, and the camera looks from there to the
// table's centre. An edge point at x -1, z -2 gives a heading along 1, 2.
void PoolPlayerControllerSwipeOnTablePosition::ChangePlayerAngle(float newPlayerAngle) {
    SetAimAngle(newPlayerAngle);
    persona.collisionPoint = FindEdge(ballPosition(), newPlayerAngle, distance());
    SetCameraAimAngle(AngleForAim(-OnGround(persona.collisionPoint.position)));
}

// The reverse: the edge point is found behind the centre, and the aim runs from it through the
// ball. With the edge point at x -1, z -2 and the ball at 0, 1, the aim is along 1, 3.
void PoolPlayerControllerSwipeOnTablePosition::ChangeCameraAngle(float newCameraAimAngle) {
    SetCameraAimAngle(newCameraAimAngle);
    persona.collisionPoint = FindEdge({}, newCameraAimAngle, distance());
    SetAimAngle(AngleForAim(OnGround(ballPosition() - persona.collisionPoint.position)));
}

void PoolPlayerControllerSwipeOnTablePosition::SetPlayerAimAnglePreserveDistance(float newPlayerAimAngle) {
    // Read first, since ChangePlayerAngle overwrites it.
    const float before = aimAngle();
    ChangePlayerAngle(newPlayerAimAngle);
    // Distance is traded for height only between the lowest view and the standard one; at -1 there
    // is nothing left to sink.
    if (!sinksWhileTurning || yOffset <= -1 || yOffset > 0) return;

    const SwipeOnTableSettings& s = GetSwipeOnTableSettings();
    const Vector3 ball = ballPosition();
    const auto toEdge = [&](float angle) {
        const Vector3 edge = FindEdge(ball, angle, s.middleLcs.cameraDisplace.z, 0).position;
        return Vector3Ex::HorizontalDistance(ball, edge);
    };
    const float lowest = s.humanCameraSettings.cameraDisplace.z;
    // The distance now, then the height that gives the same one at the new angle. With lowest 1,
    // an edge at 3 and height -0.5 it is 2; if the edge moves to 5, that is a quarter of the way,
    // so the height becomes -0.75.
    const float kept = Lerp(lowest, toEdge(before), yOffset + 1);
    yOffset = Lerp(-1, 0, InverseLerp(lowest, toEdge(newPlayerAimAngle), kept));
}

void PoolPlayerControllerSwipeOnTablePosition::CueBallPositionChanged(Vector3 newPosition) {
    // The camera keeps its heading and the aim is adapted to the moved ball, but not while the
    // player uses another controller.
    if (player && player->usedPlayerController() == this) ChangeCameraAngle(cameraAimAngle());
    centerOfAttention = newPosition;
}

void PoolPlayerControllerSwipeOnTablePosition::MoveAttention(float fraction) {
    centerOfAttention = Lerp(centerOfAttention, ballPosition(), fraction);
}

// -- The frame

void PoolPlayerControllerSwipeOnTablePosition::UpdateControlsInternal(bool updateAim) {
    if (isMovingCueBall()) {
        // The finger that moves the ball must not go on as an aiming drag when the ball is put
        // down.
        touch = {};
        return;
    }
    const bool isPlaying = player->isPlaying;
    if (isPlaying && !KoruTest::skipMax3()) {
        const bool isSettingPower = ui().cueStrength && ui().cueStrength->power() > 0;
        // Finished before the heights are set to 0, so that the zeros below have the last word
        // over what the flight leaves.
        if (isSettingPower) FinishMoveInAnimation();
        if (isSettingPower || isControllingSpin()) desiredCueStandup = cueStandUp = yOffset = 0;
    }
    if (updateAim && mode_ != Mode::Spectate) AdjustAim();
    // Just the wish is set, and TargetForView raises the cue gradually; going down for power or
    // spin sets both values at once.
    if (isPlaying && isControllingLookSpin()) desiredCueStandup = 1;
    if (!isPlaying) StopMoveInAnimation();
    if (moveInEnumerator) {
        const float haste = isMoving() ? 3 : 1; // a finger cannot wait to aim
        // While the flight goes on it has the frame to itself, and the steps below are skipped.
        // With a finger down, 0.02 seconds count as 0.06. In the frame in which it ends, the
        // normal camera takes over at once.
        if (moveInEnumerator->Step(GameClock::Current().Delta() * haste)) return;
        StopMoveInAnimation();
    }
    ShowPictureFromAbove();
    SetCameraPosition(false);
}

void PoolPlayerControllerSwipeOnTablePosition::HidePictureFromAbove() {
    if (pictureFromAbove) pictureFromAbove->Hide();
}

void PoolPlayerControllerSwipeOnTablePosition::ShowPictureFromAbove() {
    if (!showTopViewOnTopRange || !pictureFromAbove) return;
    const FloatRange& heights = yOffsetRangeForTopViewCamera;
    const bool isHalf = ui().activeCameraRect.width < 1; // the other half shows the table from above
    // Below the range, while a pocket is named, on a split screen or when the player is not
    // playing, the picture goes away.
    if (!player->isPlaying || yOffset < heights.min || mode_ == Mode::NominatingPocket || isHalf)
        return HidePictureFromAbove();
    // The part of the height range that is passed: at 1.5 in a range from 1 to 2 it is 0.5, which
    // then picks alpha and scale from their own ranges.
    const float shown = heights.InverseLerp(yOffset);
    pictureFromAbove->Show(*player);
    pictureFromAbove->SetAlphaScale(alphaRangeForTopViewCamera.Lerp(shown),
                                    scaleRangeForTopViewCamera.Lerp(shown));
}

void PoolPlayerControllerSwipeOnTablePosition::UpdateCamera() {
    if (cameraBeh) cameraBeh->Update();
}

void PoolPlayerControllerSwipeOnTablePosition::SetCameraPosition(bool forceInstant) {
    Camera* camera = perspectiveCamera();
    if (!camera) return;
    // More than a query: it moves cueStandUp on by a step and may change the aim, so an extra call
    // in a frame is not without effect.
    const PosRotParams target = TargetForView(false);
    camera->view.isOrthographic = false;

    const Vector3 ahead = OnGround(camera->GetTransform().Forward());
    // Negative when the two directions are more than 90 degrees apart on the ground.
    const bool facesAway = Dot(ahead, OnGround(target.viewPos - target.pos)) < 0;
    const float seconds = GameClock::Current().RealDelta();
    // The order decides: the slow start of a turn comes before the jump for a camera that faces
    // away. In a frame of 0.02 seconds the eased parts are 0.004 at the start of a turn, 0.08 on
    // the way back to play and 0.2 otherwise.
    if (forceInstant || mode_ == Mode::Spectate)
        Place(target, 1);
    else if (inMoveInAnimation)
        Place(target, 0.2f * seconds);
    else if (facesAway && alwaysAllowFastSwitch)
        Place(target, 1);
    else
        Place(target, (mode_ == Mode::SwitchSpectateToPlay ? 4 : 10) * seconds);
}

// Needs a camera, which SetCameraPosition has checked.
void PoolPlayerControllerSwipeOnTablePosition::Place(const PosRotParams& target, float fraction) {
    Camera& camera = *perspectiveCamera();
    Transform& transform = camera.GetTransform();
    camera.view.fieldOfView = Lerp(camera.view.fieldOfView, target.fov, fraction);
    ui().SetPerspectiveCamera(Lerp(transform.Position(), target.pos, fraction));
    // Taken from the target's own position, not from the eased one, so the rotation does not
    // depend on how far the camera has come.
    const Quaternion towards = Quaternion::LookRotation(target.viewPos - target.pos);
    transform.SetRotation(fraction >= 1 ? towards : Lerp(transform.Rotation(), towards, fraction));
}

// Where the camera shall be, with the aim of watching modes and the look-around view brought in line.
PoolPlayerControllerSwipeOnTablePosition::PosRotParams
PoolPlayerControllerSwipeOnTablePosition::TargetForView(bool forFlight) {
    const float seconds = GameClock::Current().RealDelta();
    cueStandUp = Lerp(cueStandUp, desiredCueStandup, 7 * seconds);
    ChangeAngle(0);
    const bool isLooking = isControllingLookSpin();
    // When looking around ends in play, the cue drops at once instead of sinking slowly.
    if (mode_ == Mode::Play && !isLooking && desiredCueStandup > 0) desiredCueStandup = cueStandUp = 0;

    PosRotParams target = GetFullParams();
    if (const std::optional<float> heading = WatchingHeading(target)) {
        // The new aim moves the edge point, so the parameters are worked out a second time.
        ChangePlayerAngle(*heading);
        target = GetFullParams();
    }
    // Leaves before the values below are renewed, so the look-around view keeps its own angle and
    // height while it is on.
    if (isLooking) return DesiredParamsLook(GetSwipeOnTableSettings());

    // Looking around begins from what the player aims at.
    const CueAimingBase* aiming = player->usedAimingBase();
    if (forFlight) {
        if (aiming) centerOfAttentionLooking = aiming->currentCollisionPosition;
    } else if (!player->ifNeedAssignAimingBall()) {
        centerOfAttentionLooking = aiming ? aiming->currentCollisionPosition : ballPosition();
    }
    lookCameraAngle = aimAngle();
    lookCameraYOffset = 0.5f;
    return target;
}

// Whoever watches looks along the table, or at least not away from it.
std::optional<float>
PoolPlayerControllerSwipeOnTablePosition::WatchingHeading(const PosRotParams& target) const {
    const Camera* camera = perspectiveCamera();
    // Whoever aims keeps his own heading, and so does the change back to play.
    if (canAim() || mode_ == Mode::SwitchSpectateToPlay || !camera) return {};
    const Vector3 ahead = OnGround(camera->GetTransform().Forward()).Normalized();
    // Picks the end of the table that the camera faces more; an x of exactly 0 goes to the left.
    if (mode_ == Mode::Spectate) return AngleForAim(ahead.x > 0 ? Axis::right : -Axis::right);
    const bool facesAway = Dot(ahead, OnGround(target.viewPos - target.pos)) < 0;
    // Takes over the camera's present heading rather than let it swing round, but not before
    // TakeView has run.
    return initialized && facesAway ? std::optional(AngleForAim(ahead)) : std::nullopt;
}
