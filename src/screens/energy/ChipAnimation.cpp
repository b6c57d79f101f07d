#include "screens/energy/ChipAnimation.h"

#include "engine/core/Easing.h"
#include "engine/core/GameClock.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Widget.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UILayer.h"

#include <cmath>
#include <numbers>

DESCRIBED(ChipAnimation)

ChipAnimation::Pose ChipAnimation::Over(const Widget& widget) const {
    const Transform& place = widget.GetTransform();
    const float radius = static_cast<float>(widget.Width()) / 2 * place.WorldScale().x;
    return {widget.WorldCenter(), Quaternion::Euler(-90, 0, 0),
            radius / (coin->mesh->GetBounds().Size().x / 2)};
}

ChipAnimation::Pose ChipAnimation::Of(const Transform& thing) {
    return {thing.Position(), thing.Rotation(), thing.WorldScale().x};
}

ChipAnimation::Pose ChipAnimation::SeenBy(const Transform& eye, float fieldOfView, const Transform& thing) {
    const Vector3 place = eye.PointToLocal(thing.Position());
    const float scale =
        InterfaceRoot::Current()->Height() / 2 / (place.z * std::tan(fieldOfView / 2 * degreesToRadians));
    return {{place.x * scale, place.y * scale, 0},
            eye.Rotation().Inverse() * thing.Rotation(),
            scale * thing.WorldScale().x};
}

void ChipAnimation::Show(const Pose& pose) {
    // Not before dialogs over its screen.
    coin->Owner().SetActive(NavigationManager::instance()->TopLayer() == &GetAbove<UILayer>()->Owner());
    Transform& place = coin->GetTransform();
    place.SetPose(pose.position, pose.rotation);
    const float scale = pose.scale / place.WorldScale().x * place.LocalScale().x;
    place.SetLocalScale({scale, scale, scale});
}

// It comes off its place, then turns over on its way past the player.
Routine ChipAnimation::DoFly(Pose from, Pose to) {
    Pose now = from;
    for (float time = 0; time < spawnDuration; co_await NextFrame{}) {
        now.scale = from.scale * Ease(Easing::BackOut, 1, 1.5f, Clamp01(time / spawnDuration));
        Show(now);
        time += GameClock::Current().RealDelta();
    }
    const Pose start = now;
    for (float time = 0; time < moveDuration; co_await NextFrame{}) {
        time += GameClock::Current().RealDelta();
        const float way = Ease(Easing::CubicInOut, 0, 1, Clamp01(time / moveDuration));
        now.position = Lerp(start.position, to.position, way);
        now.rotation =
            Quaternion::AngleAxis(-360 * way, Axis::right) * Lerp(start.rotation, to.rotation, way);
        const float nearness = 1 + 0.9f * std::sin(way * std::numbers::pi_v<float>);
        now.scale = std::lerp(start.scale, to.scale, way) * nearness;
        Show(now);
    }
}
