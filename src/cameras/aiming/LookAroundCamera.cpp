/*
 * Moves the camera along the rail while the player looks the table over. DesiredParams blends the
 * camera's own settings with the lowest or highest ones by y2Offset, finds the place at the rail
 * and derives view and cue from it. Update eases towards that result, or back to the pose saved by
 * Start as y2Offset nears its lowest. An onlooker's camera is set directly. CueInHand uses the
 * same parameters, so the cue keeps to the place at the rail.
 */
#include "cameras/aiming/LookAroundCamera.h"

#include "base/Vector3Ex.h"
#include "cameras/aiming/AimedView.h"
#include "engine/render/Camera.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/AimedWay.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <cmath>

using Vector3Ex::OnGround;

void LookAroundCamera::Start(Camera& cam, AimedView* controller, bool instant) {
    // Must be saved before the base starts, as an instant start overwrites both pose and angle.
    original = {cam.GetTransform().Position(), {}, cam.view.fieldOfView};
    originalCameraRotation = cam.GetTransform().Rotation();
    SnookerCameraBehaviour::Start(cam, controller, instant);
}

void LookAroundCamera::Update() {
    if (!camera) return;
    const PosRotParams p = DesiredParams();
    if (playerController->isOnlooker()) { // at once: what there is to see does not wait
        camera->GetTransform().SetPose(p.pos, Quaternion::LookRotation(p.viewPos - p.pos));
        camera->view.fieldOfView = p.fov;
        return;
    }
    // With minY2OffsetForCamera 0.5, a y2Offset of -0.5 shows the walking view in full, -0.725
    // half of it, and -0.95 the original pose.
    const float shown = 1 - InverseLerp(minY2OffsetForCamera, 0.95f, -y2Offset);
    // EaseTo reads the fov field, so it is lent the blended angle and restored afterwards;
    // DesiredParams needs the standard one in the next frame.
    const float standard = std::exchange(fov, Lerp(original.fov, p.fov, shown));
    EaseTo(Lerp(original.pos, p.pos, shown),
           Lerp(originalCameraRotation, Quaternion::LookRotation(p.viewPos - p.pos), shown));
    fov = standard;
}

LookAroundCamera::PosRotParams LookAroundCamera::DesiredParams() const {
    const PoolMatch& match = *playerController->player->match;
    const TableConfig& config = *match.starter->selectedTableConfig;
    const Vector3 white = match.cueBall->body().currentTransform.position;
    const Vector3 ball =
        OnGround(useCenterOfInterest ? playerController->attention().value_or(white) : white, config.ballY());
    // At zero the choice does not matter, because n is zero too and the camera's own values
    // remain.
    const CameraSettings& other = y2Offset > 0 ? maxSettings : minSettings;
    const float n = Clamp01(std::fabs(y2Offset));
    const auto blend = [n](auto own, auto others) { return Lerp(own, others, n); };

    // At the rail, on the line from the ball back towards the player.
    const float heading =
        LerpAngle(playerController->cameraAimAngle(), playerController->aimAngle(), -y2Offset);
    // Scaled towards the origin: 0 walks around the table's middle, 1 around the ball.
    const Vector3 pivot =
        OnGround(ball * Clamp01(blend(useCueBallPosition, other.useCuePosition)), config.ballY());
    const BallTable::CollisionPoint rail = config.table->FindInnerCollisionPointWithPlayer(
        pivot, -AimDirection(heading), roundedCornerRadiusFactor);
    const Vector3 displace = blend(cameraDisplace, other.cameraDisplace);
    PosRotParams p;
    // The rail's normal points into the table, so subtracting it steps back behind the rail.
    p.pos = OnGround(rail.position, config.ballY() + displace.y) - rail.normal * displace.z;
    p.fov = blend(fov, other.fovDisplace);

    const Vector3 view = blend(viewDisplace, other.useViewDisplaceRange ? other.viewDisplaceRange.Lerp(n)
                                                                        : other.viewDisplace);
    const Vector3 ahead = OnGround(ball * Clamp01(blend(origPosOffset, other.origPosOffset)) - p.pos);
    const Vector3 turned = Quaternion::AngleAxis(angleRange.x * lookingOffset.x, Axis::up) * ahead;
    // A tangent is the rise over one unit of length: 45 degrees lifts the point by 1.
    const float up = std::tan(angleRange.y * lookingOffset.y * degreesToRadians);
    const Vector3 seen = OnGround(p.pos) + turned + Vector3{view.x, config.ballY() + view.y + up, view.z};
    const Vector3 walking =
        OnGround(rail.position, config.ballY() + view.y + view.z * up) - ahead.Normalized() * view.z;
    p.viewPos = Lerp(seen, walking, Clamp01(blend(lookWhereWalkingOffset, other.lookWhereWalkingOffset)));

    const Vector3 facing =
        OnGround(Lerp(OnGround(rail.normal).Normalized(), AimDirection(heading), Clamp01(useDir)))
            .Normalized();
    // Turns an offset of side, height and depth into table space, relative to the way the cue is
    // held.
    const auto seenFrom = [side = Cross(facing, Axis::up), facing](Vector3 from, Vector3 way) {
        return from + side * way.x + Axis::up * way.y + facing * way.z;
    };
    p.cuePos = seenFrom(OnGround(rail.position, config.ballY()), cuePosDisplace);
    p.cueLookAtPos =
        seenFrom(p.cuePos, Lerp(cueLookPosDisplace, cueLookPosDisplaceMax, Clamp01(lookingOffset.x)));
    return p;
}

LookAroundCamera::HeldCue LookAroundCamera::CueInHand() const {
    // A zero cueLookPosDisplace marks a camera without a held cue, and the result is then all
    // zeros.
    if (cueLookPosDisplace == Vector3{}) return {};
    const PosRotParams p = DesiredParams();
    // At y2Offset -0.95 the cue lies on the ball, at -0.475 it is half raised, at 0 it is upright.
    return {p.cuePos, p.cueLookAtPos, 1 - InverseLerp(0, 0.95f, -y2Offset)};
}

Vector3 LookAroundCamera::DesiredPosition() { return DesiredParams().pos; }

Quaternion LookAroundCamera::DesiredRotation() {
    const PosRotParams p = DesiredParams();
    return Quaternion::LookRotation(p.viewPos - p.pos);
}
