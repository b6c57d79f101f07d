/*
 * Turns the state of aiming into timed actions of a match record and writes only what has changed.
 * Sample passes each watched value to Write, which compares it with the end of its own list and
 * either appends an action or marks the last one as held. HoldView and HoldAll set that mark
 * without appending anything. What was seen before lives in the lists alone, so a new sampler can
 * be made for every look, with the time of that look.
 */
#include "match/recording/ActionSampling.h"

#include "aiming/UICue.h"
#include "engine/render/Camera.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace KoruMatchRec {

using Record = ProtoModels::Snooker::RecMatch;

std::shared_ptr<ProtoModels::Snooker::InternalVector3> RecordOf(Vector3 vector) {
    return std::make_shared<ProtoModels::Snooker::InternalVector3>(vector.x, vector.y, vector.z);
}

std::shared_ptr<ProtoModels::Snooker::InternalVector4> RecordOf(Quaternion rotation) {
    return std::make_shared<ProtoModels::Snooker::InternalVector4>(rotation.x, rotation.y, rotation.z,
                                                                   rotation.w);
}

namespace {

// The limit is a squared distance: 1e-10 allows a hundred-thousandth of a unit.
bool IsSamePlace(const ProtoModels::Snooker::InternalVector3& old, Vector3 place) {
    return (Vector3{old.x, old.y, old.z} - place).SqrMagnitude() < 1e-10f;
}

// For unit quaternions this sum is the cosine of half the angle between them, so the limit allows
// a turn of about 0.16 degrees.
bool IsSameRotation(const ProtoModels::Snooker::InternalVector4& old, Quaternion now) {
    return old.x * now.x + old.y * now.y + old.z * now.z + old.w * now.w > 1 - 1e-6f;
}

template<class Action> void Hold(const RecordList<Action>& list) {
    if (!list.empty()) list.back()->didNotChange = true;
}

// Writes a new action unless the last one still holds.
template<class Action, class Holds>
bool Write(RecordList<Action>& list, const Action& current, Holds&& stillHolds) {
    // Compared with the last written action, not with the last look. A slow drift therefore adds
    // up until it passes the tolerance and is written. An empty list takes its first action
    // without any comparison.
    if (!list.empty() && stillHolds(*list.back())) {
        Hold(list);
        return false;
    }
    list.AddNew() = current;
    return true;
}

bool IsSameView(const Record::ChangePerspectiveCameraAction& old, const Camera& camera) {
    const Transform& view = camera.GetTransform();
    return IsSameRotation(*old.rotation, view.Rotation()) && IsSamePlace(*old.position, view.Position()) &&
           old.fov == camera.view.fieldOfView;
}

} // namespace

// A camera that has moved leaves the list as it is; the new view is not written here.
void ActionSampling::HoldView(PlayerActions& actions) const {
    const auto& views = actions.changePerspectiveCameraActions;
    const Camera* camera = match.ui->perspectiveCamera.Get();
    if (camera && !views.empty() && IsSameView(*views.back(), *camera)) Hold(views);
}

// Sets the marks without looking at the screen, which is why it needs neither match nor time. The
// lists for the cue's visibility and the cue ball's position are left out.
void ActionSampling::HoldAll(PlayerActions& actions) {
    Hold(actions.changePerspectiveCameraActions);
    Hold(actions.changeAimActions);
    Hold(actions.changeSpinAction);
    Hold(actions.changePowerActions);
}

bool ActionSampling::Sample(PlayerActions& actions, bool isBallInHand) const {
    // Gathered with |=, which evaluates its right side every time. With a short-circuiting || the
    // lists after the first change would be neither written nor held.
    bool isAnyNew = false;
    const UICue* cue = match.ui->cue.Get();
    // The cue's own object is needed for its visibility only; aim, spin and power are sampled
    // without it.
    if (cue && cue->cue)
        isAnyNew |=
            Write(actions.changeCueShowActions, {.timeOfAction = now, .showCue = cue->cue->IsActiveSelf()},
                  [&](const auto& old) { return old.showCue == cue->cue->IsActiveSelf(); });
    if (const Camera* camera = match.ui->perspectiveCamera.Get())
        isAnyNew |= Write(actions.changePerspectiveCameraActions,
                          {.timeOfAction = now,
                           .rotation = RecordOf(camera->GetTransform().Rotation()),
                           .position = RecordOf(camera->GetTransform().Position()),
                           .fov = camera->view.fieldOfView},
                          [&](const auto& old) { return IsSameView(old, *camera); });
    if (cue) {
        const Vector3 spin = cue->displayedSpin;
        isAnyNew |= Write(actions.changeAimActions, {.timeOfAction = now, .aimAngle = cue->aimAngle},
                          [&](const auto& old) { return old.aimAngle == cue->aimAngle; });
        isAnyNew |= Write(actions.changeSpinAction,
                          {.timeOfAction = now,
                           .spin = std::make_shared<ProtoModels::Snooker::InternalVector2>(spin.x, spin.y),
                           .horizontalAngle = cue->angleDeg},
                          [&](const auto& old) {
                              // Spin has a tolerance of 1e-5, whereas the angle beside it, like
                              // aim and power, must be exactly equal. Only x and y are stored, so
                              // a change in z writes nothing.
                              const float x = old.spin->x - spin.x, y = old.spin->y - spin.y;
                              return x * x + y * y < 1e-10f && old.horizontalAngle == cue->angleDeg;
                          });
        isAnyNew |= Write(actions.changePowerActions, {.timeOfAction = now, .power = cue->displayedPower},
                          [&](const auto& old) { return old.power == cue->displayedPower; });
    }
    // The cue ball's place is sampled only while it is in hand, and from its physics body, not
    // from what is drawn.
    if (!isBallInHand || !match.cueBall) return isAnyNew;
    const KoruPhysics::Transform& ball = match.cueBall->body().currentTransform;
    // Write stands to the left of || so that it runs even if something else was new already.
    return Write(actions.changeCueBallPositionActions,
                 {.timeOfAction = now,
                  .rotation = RecordOf(ball.rotation),
                  .position = RecordOf(ball.position)},
                 [&](const auto& old) {
                     return IsSamePlace(*old.position, ball.position) &&
                            IsSameRotation(*old.rotation, ball.rotation);
                 }) ||
           isAnyNew;
}

} // namespace KoruMatchRec
