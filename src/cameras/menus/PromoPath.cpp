/*
 * Moves a camera along a Catmull-Rom curve through the points, while the spot it looks at follows
 * a second curve of the same kind. SetTransformToTime gives the pose for one moment, and
 * DoPlayPath calls it frame by frame. The points must be sorted by time, because the search is
 * binary.
 */
#include "cameras/menus/PromoPath.h"

#include "base/Vector3Ex.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"

#include <algorithm>

DESCRIBED(PromoPath)

void PromoPath::SetTransformToTime(Camera& camera, float time) const {
    if (points.empty()) return;
    const auto next = std::ranges::upper_bound(points, time, {}, &SinglePoint::time);
    const auto last = static_cast<std::ptrdiff_t>(points.size()) - 1;
    // The point before the first later one begins the segment: with times 0, 2 and 5, a time of 3
    // gives from = 1 and part = 1/3.
    const std::ptrdiff_t from =
        std::clamp<std::ptrdiff_t>(next - points.begin() - 1, 0, std::max<std::ptrdiff_t>(0, last - 1));
    // Indices beyond either end repeat the end point, as the curve needs a neighbour on both sides
    // of a segment.
    const auto at = [&](std::ptrdiff_t i) -> const SinglePoint& {
        return points[static_cast<size_t>(std::clamp<std::ptrdiff_t>(i, 0, last))];
    };
    const float part = InverseLerp(at(from).time, at(from + 1).time, time);
    const auto between = [&](auto value) {
        return Vector3Ex::CatmullRomLerp(value(at(from - 1)), value(at(from)), value(at(from + 1)),
                                         value(at(from + 2)), part);
    };
    Transform& transform = camera.GetTransform();
    // Set before LookAt, which turns the camera from where it stands.
    transform.SetPosition(between([](const SinglePoint& point) { return point.position; }));
    transform.LookAt(between([](const SinglePoint& point) { return point.LookAtPoint(); }));
    camera.view.fieldOfView = cameraFov;
}

Routine PromoPath::DoPlayPath(Ref<Camera> camera) {
    if (points.empty()) co_return;
    // The camera is tested again after each wait, as it may be gone by then.
    for (float time = points.front().time; camera && time < points.back().time;
         time += GameClock::Current().Delta()) {
        SetTransformToTime(*camera, time);
        co_await NextFrame{};
    }
    // The loop stops short of the last time, so the final pose is set here exactly.
    if (camera) SetTransformToTime(*camera, points.back().time);
}
