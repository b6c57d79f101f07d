/*
 * Blends between a view from behind the cue ball and a high view that takes in the pockets.
 * GetAimResult builds both from the aim and mixes them by yOffset, and Update eases the camera
 * there. The high view's distance follows from the pockets, the field of view and the screen's
 * aspect, so it adapts to table and window.
 */
#include "cameras/aiming/StrategicSnookerCamera.h"

#include "base/Vector3Ex.h"
#include "cameras/aiming/AimedView.h"
#include "engine/render/Camera.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/AimedWay.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

using Vector3Ex::OnGround;

void StrategicSnookerCamera::Start(Camera& cam, AimedView* controller, bool instant) {
    SnookerCameraBehaviour::Start(cam, controller, instant);
    yOffset = 0;
}

void StrategicSnookerCamera::Update() {
    if (!camera) return;
    const AimResult aim = GetAimResult();
    EaseTo(aim.position, aim.rotation);
}

const TableConfig& StrategicSnookerCamera::Table() const {
    return *playerController->player->match->starter->selectedTableConfig;
}

void StrategicSnookerCamera::FillTablePockets(Points& list, Vector3 pos, float dist) const {
    const Vector3 size = Table().table->tableSize();
    // The size is half the table, so these are the four corners and the two middle pockets, moved
    // outwards by dist.
    const float x = size.x + dist, z = size.z + dist;
    list.insert(
        list.end(),
        {{x, pos.y, z}, {-x, pos.y, z}, {-x, pos.y, -z}, {x, pos.y, -z}, {0, pos.y, -z}, {0, pos.y, z}});
}

void StrategicSnookerCamera::FillTablePocketsForward(Vector3 pos, Vector3 forward, const Points& pockets,
                                                     Points& list, float minDot) {
    for (Vector3 pocket : pockets) {
        const float ahead = Dot(forward, OnGround(pocket - pos).Normalized());
        // Pockets behind the ball are drawn towards the table's middle so that they demand less
        // room: with minDot 0, one at -0.5 is halved, and one directly behind lands in the middle.
        // The height is kept.
        if (ahead <= minDot) pocket = OnGround(pocket * InverseLerp(-1, minDot, ahead), pocket.y);
        list.push_back(pocket);
    }
}

StrategicSnookerCamera::AimResult StrategicSnookerCamera::GetAimResult() {
    const PoolPlayerBase& player = *playerController->player;
    const Vector3 ball = OnGround(player.match->cueBall->body().currentTransform.position, Table().ballY());
    const float aim = playerController->aimAngle();
    const Quaternion heading = Quaternion::AngleAxis(-aim, Axis::up);
    const Vector3 forward = heading * Axis::forward;
    // Offsets count x and z backwards, hence the signs.
    const auto behind = [&](Vector3 by) { return ball + heading * Vector3{-by.x, by.y, -by.z}; };

    const Vector3 near = behind(offset);
    const Quaternion nearView = Quaternion::LookRotation(behind(lookOffset) - near);
    const float nearPitch =
        std::atan2(std::fabs(offset.y - lookOffset.y), std::fabs(offset.z - lookOffset.z)) * radiansToDegrees;
    // Starts from the near view's own pitch, so that raising the camera tilts it steadily towards
    // angle.
    const Quaternion farView = heading * Quaternion::AngleAxis(Lerp(nearPitch, angle, yOffset), Axis::right);

    const KoruPhysics::Collision hit = SphereCastCueBall(player);
    const bool meetsBall = hit.isColliding && hit.collidingBody2()->tag == PoolGameType::PoolBallTag;
    // Halfway to the ball that will be hit, or the table's middle when the shot meets none.
    const Vector3 middle =
        meetsBall ? OnGround((ball + hit.collidingBody2()->currentTransform.position) / 2, ball.y)
                  : Vector3{0, ball.y, 0};
    const Vector3 pivot = Lerp(ball, middle, Lerp(0, meanPosFactor, yOffset));

    // The lists outlive the call, so they are emptied or pockets would pile up frame by frame.
    pockets.clear();
    seenPockets.clear();
    FillTablePockets(pockets, ball, addPocketDistance);
    FillTablePocketsForward(ball, forward, pockets, seenPockets, minDot);
    // How far back from the pivot each pocket comes into view.
    const float half = std::tan(fov * 0.5f * degreesToRadians);
    float least = 0, most = 0;
    for (const Vector3& pocket : seenPockets) {
        // In the view's own axes x and y are the distance from the centre of the picture and z is
        // the depth.
        const Vector3 seen = farView.Inverse() * (pocket - pivot);
        // The height visible at a depth grows with half, the width with the aspect as well. With
        // half 0.5, a pocket 1 up and 1 deep needs 1 / 0.5 - 1 = 1 of stepping back.
        const float back = std::max(std::fabs(seen.x) / camera->Aspect(), std::fabs(seen.y)) / half - seen.z;
        // The first pocket sets both limits, as a distance can be negative and zero would be a
        // wrong start.
        const bool isFirst = &pocket == &seenPockets.front();
        least = isFirst ? back : std::min(least, back);
        most = isFirst ? back : std::max(most, back);
    }
    // Fully raised it takes the largest distance, which brings in even the most demanding pocket.
    const float back = Lerp(least, most, yOffset);
    return {Lerp(near, pivot - farView * Axis::forward * back, yOffset), Lerp(nearView, farView, yOffset)};
}
