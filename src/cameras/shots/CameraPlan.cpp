/*
 * Chooses one camera for a replay and drives it by the time of the shot. Each plan clears the old
 * one, clones a camera from the database that the table's config names, and stores it with its
 * time window and a setup function. SetCameraTime then runs setup, start and update for the asked
 * moment, so the view is built from that time and not from the frame before. If the shot lacks the
 * needed event or the database has no fitting camera, the plan stays empty.
 */
#include "cameras/shots/CameraPlan.h"

#include "base/Vector3Ex.h"
#include "cameras/CameraBehavioursDB.h"
#include "cameras/shots/ShotCameraController.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "table/PocketDefinition.h"
#include "table/PoolBall.h"

using Vector3Ex::OnGround;

namespace {

// The first is the end of a window where the shot gives none; the second is added to the time of a
// pot, so that the view stays a little longer.
constexpr float tillTheEnd = 100, afterPot = 1; // seconds

const CollisionEvent* FirstHit(const HitInfo& hit, const PoolMatch& match) {
    return hit.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallHitBall, match.cueBall.Get());
}

const CollisionEvent* PotOf(const PoolBall* ball, const HitInfo& hit) {
    return hit.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallPotted, ball);
}

} // namespace

// Gives null both when the database has no entry of that type and when the entry is of another
// class than Kind. The clone keeps the state of this replay out of the shared entry.
template<class Kind> std::shared_ptr<Kind> CameraPlan::Begin(SnookerCameraType type, const PoolMatch& match) {
    Clear();
    const std::string& cameras = match.starter->selectedTableConfig->cameraBehaviourDBName;
    const auto* entry =
        CameraBehavioursDB::GetInstance(cameras)->GetShotCamera(CameraGroupType::Group0, type);
    return entry ? std::dynamic_pointer_cast<Kind>(entry->Clone()) : nullptr;
}

void CameraPlan::WatchPocket(const AtPocket& moment, PoolMatch& match) {
    auto camera = Begin<PocketShotCameraTrack>(SnookerCameraType::PocketCamera, match);
    if (!camera) return;
    const float ballY = match.starter->selectedTableConfig->ballY();
    const PocketShotCameraTrack::State state{.trackedBall = moment.trackedBall,
                                             .cueBall = match.cueBall,
                                             .hitTime = moment.hitTime,
                                             .pocketPosition = OnGround(moment.pocket, ballY),
                                             .hitPosition = OnGround(moment.hitPosition, ballY)};
    // The setup holds its own copy of the state and a share in the camera. It writes the whole
    // state back before each start, so nothing that the camera changed in the last frame is
    // carried over; only the time differs.
    point = {.camera = camera,
             .time = moment.from,
             .duration = moment.until - moment.from,
             .setup = [camera, state](ShotCameraController&, float time) {
                 camera->state = state;
                 camera->state.time = time;
             }};
}

void CameraPlan::CreatePlanPotBall(const HitInfo& currentHit, PoolMatch& match) {
    // WatchPocket clears too, but it is not reached without a pot, and the old plan must not
    // survive then.
    Clear();
    const CollisionEvent* first = FirstHit(currentHit, match);
    const CollisionEvent* pot = first ? PotOf(first->GetOtherBall(match.cueBall.Get()), currentHit) : nullptr;
    // The window opens at 0, the default of from. A pot at 3.2 s makes it last until 4.2 s.
    if (pot)
        WatchPocket({.trackedBall = pot->ball1.Get(),
                     .hitPosition = first->collision.collisionPoint,
                     .pocket = pot->pot->currentTransform.position,
                     .hitTime = first->time,
                     .until = pot->time + afterPot},
                    match);
}

void CameraPlan::CreatePlanMissedPotBall(PoolBall& attemptedBall, const PocketDefinition& attemptedPocket,
                                         const HitInfo& currentHit, PoolMatch& match) {
    constexpr float longest = 10; // seconds
    Clear();
    // The hit gives only its time and place here. Ball and pocket come from the caller, because a
    // missed ball has no pot event to read them from.
    if (const CollisionEvent* first = FirstHit(currentHit, match))
        WatchPocket({.trackedBall = &attemptedBall,
                     .hitPosition = first->collision.collisionPoint,
                     .pocket = attemptedPocket.GetTransform().Position(),
                     .hitTime = first->time,
                     .until = longest},
                    match);
}

void CameraPlan::CreatePlanFollowBall(const HitInfo& currentHit, PoolMatch& match) {
    auto camera = Begin<FollowBallCamera>(SnookerCameraType::FollowBallCamera, match);
    const CollisionEvent* first = FirstHit(currentHit, match);
    // Begin has already cleared the plan, so leaving here keeps it empty. The test must come
    // before first is used for the object ball.
    if (!camera || !first) return;
    PoolBall* object = first->GetOtherBall(match.cueBall.Get());
    const CollisionEvent* pot = PotOf(object, currentHit);
    const FollowBallCamera::Settings settings{.cueBall = match.cueBall,
                                              .objectBall = object,
                                              .collisionPoint = first->collision.collisionPoint,
                                              .fwdDirection =
                                                  OnGround(currentHit.hitBallParams.newVelocity).Normalized(),
                                              .timeToSwitchToObject = first->time,
                                              .ballY = match.starter->selectedTableConfig->ballY()};
    // A pot at 3 s ends the view at 4 s; without one it goes on to 100 s.
    point = {.camera = camera,
             .duration = pot ? pot->time + afterPot : tillTheEnd,
             .setup = [camera, settings](ShotCameraController&, float time) {
                 camera->settings = settings;
                 camera->settings.time = time;
             }};
}

void CameraPlan::CreatePlanTop(PoolMatch& match) { WatchFromAbove(0, tillTheEnd, match); }

void CameraPlan::WatchFromAbove(float from, float until, PoolMatch& match) {
    auto camera = Begin<TopShotCamera>(SnookerCameraType::TopCamera, match);
    if (!camera) return;
    // The match is held as a Ref and tested before each use, as the setup may run long after the
    // plan was made. The time is ignored, since nothing in this setup depends on it.
    point = {.camera = camera,
             .time = from,
             .duration = until - from,
             .setup = [camera, shown = Ref(&match)](ShotCameraController& controller, float) {
                 if (shown) camera->Init(controller, *controller.table().table, *shown->ui);
             }};
}

bool CameraPlan::SetCameraTime(float time, ShotCameraController& controller) {
    // Both ends belong to the window: from 2 s with a duration of 3 s, 2 and 5 are still shown.
    // Outside it the controller is not touched.
    if (!point.camera || time < point.time || time > point.time + point.duration) return false;
    // The setup has to come first, because the camera starts from the state that it writes.
    point.setup(controller, time);
    point.camera->Start(controller);
    point.camera->Update();
    return true;
}
