#include "screens/cues/CueTurntable.h"

#include "cameras/CameraBehavioursDB.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "table/MenuSceneController.h"

#include <cmath>

DESCRIBED(CueTurntable)

void CueTurntable::Begin(float newAngle) {
    begun = angle = newAngle;
    height = 1;
    velocity = secondsAtRest = 0;
    isHeld = isTurning = false;
    Place(1);
}

float CueTurntable::Side() const {
    const float round = Repeat(angle - centerAngle, 360);
    return round > 180 ? 360 - round : round;
}

void CueTurntable::TurnTo(float side) {
    const float round = Repeat(angle - centerAngle, 360);
    wanted = angle + (round > 180 ? 360 - side : side) - round;
    isTurning = true;
    velocity = secondsAtRest = 0;
}

void CueTurntable::OnPress(bool pressed) {
    isHeld = pressed;
    isTurning = false;
    secondsAtRest = 0;
    if (pressed) velocity = 0;
}

void CueTurntable::OnDrag(Vector2 delta) {
    const Screen& screen = Screen::Current();
    const float turn = delta.x / static_cast<float>(screen.Width()) * rotationSpeed;
    angle += turn;
    constexpr float highest = 2; // above 1 it goes ever harder, and springs back
    float rise = -delta.y / static_cast<float>(screen.Height()) * rotationYSpeed;
    if (rise > 0) rise *= 1 - InverseLerp(1, highest, height);
    height = Clamp(height + rise, -1.0f, highest);
    if (turn != 0) direction = turn > 0 ? 1 : -1;
    const float seconds = std::max(GameClock::Current().RealDelta(), 0.001f);
    velocity = Lerp(velocity, turn / seconds, 0.4f);
}

void CueTurntable::OnFrame(float) {
    const float seconds = GameClock::Current().RealDelta();
    secondsAtRest += seconds;
    if (isHeld) {
        secondsAtRest = 0;
    } else if (isTurning) {
        angle = Lerp(angle, wanted, Clamp01(4 * seconds));
        if (std::fabs(angle - wanted) < 0.5f) isTurning = false;
        secondsAtRest = 0;
    } else {
        angle += velocity * seconds;
        velocity = Lerp(velocity, 0.0f, Clamp01(seconds * friction));
        if (std::fabs(angle - begun) > widestAutomove) direction = angle > begun ? -1 : 1;
        if (secondsAtRest > timeBeforeAutomove) angle += direction * autoMoveSpeed * seconds;
    }
    if (!isHeld && height > 1) height = Lerp(height, 1, Clamp01(5 * seconds));
    Place(-1);
}

// `part` of the way there; below 0 as fast as the camera's content says.
void CueTurntable::Place(float part) {
    const MenuSceneController* menu = MenuSceneController::instance();
    Camera* camera = menu && menu->starter->ui ? menu->starter->ui->perspectiveCamera.Get() : nullptr;
    const auto& cameras = CameraBehavioursDB::instance()->cueDetailsCameras;
    if (!camera || cameras.empty()) return;
    size_t i = 0;
    while (i + 1 < cameras.size() && cameras[i + 1].angleRange.min <= Side())
        i++;
    const CueDetailsCamera &one = cameras[i], &next = cameras[std::min(i + 1, cameras.size() - 1)];
    const float blend = &one == &next ? 0 : InverseLerp(one.angleRange.max, next.angleRange.min, Side());
    const Vector3 position =
        Lerp(one.DesiredPosition(angle, height), next.DesiredPosition(angle, height), blend);
    const Quaternion rotation =
        Lerp(one.DesiredRotation(angle, height), next.DesiredRotation(angle, height), blend);
    const float way = part >= 0 ? part : Clamp01(one.speed * GameClock::Current().RealDelta());
    Transform& stand = camera->GetTransform();
    stand.SetPose(Lerp(stand.Position(), position, way), Lerp(stand.Rotation(), rotation, way));
    // Narrow screens see as much of the cue's length as wide ones.
    const float narrow = std::max(1.0f, 16.0f / 9 / camera->Aspect()),
                half = Lerp(one.fov, next.fov, blend) / 2;
    const float fov = 2 * std::atan(std::tan(half * degreesToRadians) * narrow) * radiansToDegrees;
    camera->view.fieldOfView = Lerp(camera->view.fieldOfView, fov, way);
}
