/*
 * Moves the perspective camera to its playing pose over several frames, while driving the
 * controller's aim angle, view height and cue. Create picks a straight or a swinging flight from
 * the present camera. Step begins the flight once, lets Fly show the present time and then adds
 * the frame's seconds; when Fly returns false, Finish settles the end state and the mode. Flights
 * write straight into the controller, which they hold by reference, so it must outlive them.
 */
#include "aiming/TurnFlight.h"

#include "aiming/PoolPlayerControllerSwipeOnTablePosition.h"
#include "aiming/StrikeMotion.h"
#include "base/Vector3Ex.h"
#include "cameras/CameraBehavioursDB.h"
#include "cameras/GameCamera.h"
#include "engine/render/Camera.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"

using Controller = PoolPlayerControllerSwipeOnTablePosition;
using Vector3Ex::OnGround;

namespace {

// The curve's value is passed on unclamped; a caller that needs 0 to 1 clamps it itself, as the
// cue's drop does.
float Eased(const Curve& curve, float t) { return curve.IsEmpty() ? t : curve(t); }

// Brings an angle above -180 and up to 180: 270 becomes -90, -190 becomes 170, and 180 stays.
float Normalised(float angle) {
    const float turned = Repeat(angle, 360);
    return turned > 180 ? turned - 360 : turned;
}

} // namespace

// Ball place, aim and desired angle are copied at creation, so later changes in the controller do
// not bend the flight. The settings stay a reference, and the camera is read only in Begin, at the
// first Step.
TurnFlight::TurnFlight(Controller& controller)
    : c(controller), settings(controller.flight), ball(controller.ballPosition()),
      startAngle(controller.aimAngle()), desiredAngle(controller.player->desiredAimAngle) {}

// Both Step and Finish come through here, so a flight that is finished before its first frame has
// still begun when Arrive runs.
void TurnFlight::BeginOnce() {
    if (hasBegun) return;
    hasBegun = true;
    c.mode_ = Controller::Mode::Play;
    c.centerOfAttention = ball;
    Begin();
}

bool TurnFlight::Step(float seconds) {
    BeginOnce();
    if (!Fly()) {
        Finish();
        return false;
    }
    // Added after the frame was shown, so the first frame shows time 0: with steps of 0.1 the
    // flight shows 0, 0.1, 0.2 and so on.
    time += seconds;
    return true;
}

void TurnFlight::Finish() {
    BeginOnce();
    Arrive();
    // Comes last, in place of the Play mode that BeginOnce set for the duration of the flight.
    c.mode_ = c.modeAfterComplete;
}

// Straight to the place behind the ball.
class StraightFlight : public TurnFlight {
public:
    StraightFlight(Controller& controller, bool isFromAbove)
        : TurnFlight(controller), isFromAbove(isFromAbove) {}

private:
    void Begin() override {
        desiredAngle = Normalised(desiredAngle);
        if (isFromAbove)
            StartFromAbove();
        else
            StartFromView();
        turning = settings.changeAngleTimeRange;
        const float way = std::fabs(isFromAbove ? desiredAngle : DeltaAngle(heading, desiredAngle));
        // A wide turn puts off the end of the turning. At 2 seconds for a circle, 90 degrees take
        // 0.5 seconds after turning.min, unless the configured maximum is later still.
        turning.max = std::max(turning.min + way / 360 * settings.changeAngleTimeForCircle, turning.max);
    }

    void StartFromAbove() {
        constexpr float fov = 30;
        PoolPlayerBase& player = *c.player;
        const auto& views = c.cameras().topViewCameras;
        // A view from above need not have a perspective pose, so the first top-view camera
        // supplies one for this field of view. Without such a camera the present position serves.
        start.pos = views.empty() ? c.perspectiveCamera()->GetTransform().Position()
                                  : views.front().GetCameraSizeSettingsForPerspective(player, fov).pos;
        start.pos.z -= 0.01f; // straight down has no heading
        start.viewPos = {0, c.table().ballY(), 0};
        start.fov = fov;
        // With several balls to choose from the player shall see the table, not only what lies behind.
        const float widest = player.availableBalls.size() > 1 ? 140 : 180;
        // With two balls to choose from, 170 becomes 140. With one, the limit of 180 changes
        // nothing, as Begin has already normalised the angle. Begin measures the way afterwards,
        // so the time fits the clamped angle.
        desiredAngle = Clamp(desiredAngle, -widest, widest);
    }

    void StartFromView() {
        const Camera& camera = *c.perspectiveCamera();
        start.pos = camera.GetTransform().Position();
        // A camera has a direction but no point that it looks at, so one is set a unit ahead for
        // Fly to blend with the target's.
        start.viewPos = start.pos + camera.GetTransform().Forward();
        start.fov = camera.view.fieldOfView;
        heading = AngleForAim(OnGround(camera.GetTransform().Forward()));
    }

    bool Fly() override {
        // Turning and moving run on separate clocks, and the flight lasts until the later one is
        // over: with a turn until 1.2 and a move until 2 seconds, it ends at the first frame at 2
        // or after.
        if (time >= std::max(turning.max, settings.changePerspectiveTimeRange.max)) return false;
        c.centerOfAttention = ball;
        const float turned = Eased(settings.changeAngleCurve, turning.InverseLerp(time));
        const float moved =
            Eased(settings.changePerspectiveCurve, settings.changePerspectiveTimeRange.InverseLerp(time));
        const bool isTurning = time >= turning.min;
        const float from = isFromAbove ? startAngle : heading;
        if (isTurning) {
            c.yOffset = Lerp(settings.desiredStartTurnYOffsetMax, c.restingHeight(), turned);
            c.desiredCueStandup = c.cueStandUp = 1 - Clamp01(Eased(settings.standupDropCurve, turned));
            c.SetAimAngle(LerpAngle(from, desiredAngle, Eased(settings.rotateCurve, turned)));
        } else {
            c.yOffset = settings.desiredStartTurnYOffsetMax;
            c.cueStandUp = 1;
            c.SetAimAngle(isFromAbove ? 0 : heading);
        }
        // Asked anew in each frame, while the aim angle holds the direction that the camera shall
        // have now. The lines below then set the aim that the rest of the game sees, so this call
        // must stay between the two.
        const Controller::PosRotParams target = c.GetPosRotForSetCameraPosition();
        if (!isFromAbove)
            c.SetAimAngle(desiredAngle); // the camera turns, the aim is there
        else if (!isTurning)
            c.SetAimAngle(startAngle);
        Controller::PosRotParams shown = target;
        shown.pos = Lerp(start.pos, target.pos, moved);
        shown.viewPos = Lerp(start.viewPos, target.viewPos, moved);
        shown.fov = Lerp(start.fov, target.fov, moved);
        c.Place(shown, 1);
        return true;
    }

    // A frame never ends exactly on time, the flight does.
    void Arrive() override {
        if (isFromAbove) c.SetAimAngle(desiredAngle);
        c.yOffset = c.restingHeight();
        c.desiredCueStandup = c.cueStandUp = 0;
    }

    const bool isFromAbove;
    Controller::PosRotParams start;
    float heading = 0; // of the camera
    FloatRange turning;
};

// Around the point that the camera looks at, which moves over the table.
class SphericalFlight : public TurnFlight {
public:
    using TurnFlight::TurnFlight;
    explicit SphericalFlight(Controller& controller) : TurnFlight(controller) {}

private:
    // A camera pose as a pivot on the table and an arm to the camera. Blending these parts swings
    // the camera around the pivot, where blending positions would take it along a straight line.
    struct SphericalCameraParams {
        Vector3 lookAtOrigin;
        Quaternion rotation; // towards the camera
        float distanceFromOrigin = 0;
        float fieldOfView = 0;

        Vector3 cameraPosition() const {
            // The rotation was made from the reversed view direction, so its forward axis leads
            // from the pivot back to the camera.
            return lookAtOrigin + rotation * Axis::forward * distanceFromOrigin;
        }
    };

    // None for a camera that looks above the table.
    static std::optional<SphericalCameraParams> Around(Vector3 position, Vector3 forward, float fov) {
        const std::optional<float> distance =
            Ray{position, forward}.HitPlane(Controller::movePlanePoint, Axis::up);
        if (!distance) return {};
        return SphericalCameraParams{position + forward * *distance, Quaternion::LookRotation(-forward),
                                     *distance, fov};
    }

    void Begin() override {
        // Height, cue and aim take their final values before the target pose is asked for, so that
        // the swing heads for the pose that belongs to them.
        c.yOffset = c.restingHeight();
        c.desiredCueStandup = c.cueStandUp = 0;
        c.SetAimAngle(desiredAngle);
        c.player->lastAngleSpinResult = c.player->GetAngleSpinResult(); // a raised cue raises the view
        const Camera& camera = *c.perspectiveCamera();
        const Vector3 position = camera.GetTransform().Position(), ahead = camera.GetTransform().Forward();
        const Controller::PosRotParams target = c.GetPosRotForSetCameraPosition();
        from = Around(position, ahead, camera.view.fieldOfView);
        to = Around(target.pos, (target.viewPos - target.pos).Normalized(), target.fov);
        // Without a pivot at both ends there is nothing to swing around. The straight flight
        // starts from the view, since Create makes a swinging one only when the camera is not
        // above.
        if (!from || !to) {
            straight = std::make_unique<StraightFlight>(c, false);
            return;
        }
        const float turn = std::fabs(DeltaAngle(AngleForAim(OnGround(ahead)), Normalised(desiredAngle)));
        // The longest of three times wins. With a range of 0.5 to 1.2, a quarter turn at 2 seconds
        // for a circle gives 1 second, and 6 metres at 0.25 give 1.5, so the flight takes 1.5
        // seconds.
        total = std::max({settings.changeAngleTimeRangeSpherical.min +
                              settings.changeAngleTimeForCircleSpherical * turn / 360,
                          settings.changeAngleTimeRangeSpherical.max,
                          Distance(from->cameraPosition(), to->cameraPosition()) *
                              settings.changeAngleTimeForDistanceSpherical});
    }

    bool Fly() override {
        if (straight) {
            // Step wants the seconds of one frame but only the total time is known here, so the
            // difference to the last call is passed on. The first one is 0.
            const float step = time - straightTime;
            straightTime = time;
            return straight->Step(step);
        }
        if (time > total) return false;
        const float n = Eased(settings.changeAngleCurveSpherical, InverseLerp(0, total, time));
        const SphericalCameraParams now{Lerp(from->lookAtOrigin, to->lookAtOrigin, n),
                                        Lerp(from->rotation, to->rotation, n),
                                        Lerp(from->distanceFromOrigin, to->distanceFromOrigin, n),
                                        Lerp(from->fieldOfView, to->fieldOfView, n)};
        Controller::PosRotParams shown;
        shown.pos = now.cameraPosition();
        shown.viewPos = now.lookAtOrigin;
        shown.fov = now.fieldOfView;
        c.Place(shown, 1);
        return true;
    }

    std::optional<SphericalCameraParams> from, to;
    float total = 0;
    std::unique_ptr<StraightFlight> straight;
    float straightTime = 0;
};

std::unique_ptr<TurnFlight> TurnFlight::Create(Controller& controller) {
    const Camera* camera = controller.perspectiveCamera();
    // A controller without a perspective camera gets no flight, so the caller must expect null.
    if (!camera) return nullptr;
    const GameCamera* game = camera->Get<GameCamera>();
    const bool isFromAbove = camera->view.isOrthographic || (game && game->isInTopView);
    if (!isFromAbove && controller.flight.useSphericalIntro)
        return std::make_unique<SphericalFlight>(controller);
    return std::make_unique<StraightFlight>(controller, isFromAbove);
}
