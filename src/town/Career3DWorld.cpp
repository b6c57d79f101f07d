/*
 * Places a camera along a path of authored points and translates between progress on that path,
 * spots on the land and pixels on the screen. SetProgress is where the camera gets its pose;
 * MoveAlongPath and FitToPicture both end there. Before Init there are no points, and progress is
 * merely remembered. FitToPicture works out scale, which widens the view and shifts the camera
 * aside, so it has to run again when the shape of the picture changes.
 */
#include "town/Career3DWorld.h"

#include "base/MathEx.h"
#include "base/Vector3Ex.h"
#include "engine/render/Camera.h"
#include "town/Career3DWorldPropsRenderer.h"
#include "town/TownGround.h"

#include <algorithm>
#include <cmath>
#include <optional>

DESCRIBED(Career3DWorld)

void Career3DWorld::Init(PlayerCareerStages& shown) {
    // Set first, because FitToPicture returns at once without it. Only the address is kept, so the
    // stages must outlive their use here.
    stages = &shown;
    ground->Init(shown);
    propsRenderer->Init(shown.stageProps.stageProps);
    FitToPicture();
}

void Career3DWorld::FitToPicture() {
    if (!stages) return;
    constexpr float wide = 16.0f / 9;
    scale = std::min(1.0f, mainCamera->Aspect() / wide);
    // Dividing the tangent, not the angle, keeps the visible width the same. At 4:3 scale is 0.75,
    // and a field of view of 60 degrees becomes about 75.
    const float half = std::tan(stages->cameraPath.cameraFieldOfView / 2 * degreesToRadians) / scale;
    mainCamera->view.fieldOfView = 2 * std::atan(half) / degreesToRadians;
    // The sideways shift depends on scale, so the camera is placed anew at the same progress.
    SetProgress(pathProgress);
}

// Switches the whole object this component sits on, not the camera alone.
void Career3DWorld::SetWorldCameraActive(bool active) { Owner().SetActive(active); }

// ---- The path ----

const Career3DWorld::PathPoints& Career3DWorld::Points() const {
    // An empty list stands in while there are no stages, so callers check for emptiness and not
    // for null.
    static const PathPoints none;
    return stages ? stages->cameraPath.pathPoints : none;
}

Career3DWorld::CameraTransform Career3DWorld::CameraTransformOnPath(float progress) const {
    const PathPoints& points = Points();
    const int last = static_cast<int>(points.size()) - 1;
    if (last < 0) return {};
    // With four points, progress 3.5 is held to the last stretch, from 2 to 3, and part becomes
    // 1.5. A single point gives from and to both 0.
    const int from = Clamp(MathEx::FloorToInt(progress), 0, std::max(last - 1, 0)),
              to = std::min(from + 1, last);
    const auto& a = points[static_cast<size_t>(from)];
    const auto& b = points[static_cast<size_t>(to)];
    const float part = progress - static_cast<float>(from);
    // The position uses part as it is and so runs on beyond the ends, while the rotation stops at
    // that of the end point.
    return {a.position + (b.position - a.position) * part, Lerp(a.rotation, b.rotation, Clamp01(part))};
}

Career3DWorld::CameraTransform Career3DWorld::CameraTransformOnPathSpline(float progress) const {
    CameraTransform pose = CameraTransformOnPath(progress);
    if (progress < 0 || progress >= LastProgress()) return pose;
    const int from = MathEx::FloorToInt(progress), last = static_cast<int>(Points().size()) - 1;
    // The curve needs a neighbour on either side. At the ends the end point itself serves:
    // progress 0.5 uses points 0, 0, 1 and 2.
    const auto at = [&](int i) { return Points()[static_cast<size_t>(Clamp(i, 0, last))].position; };
    pose.localPosition = Vector3Ex::CatmullRomLerp(at(from - 1), at(from), at(from + 1), at(from + 2),
                                                   progress - static_cast<float>(from));
    return pose;
}

void Career3DWorld::SetProgress(float progress) {
    pathProgress = progress;
    if (Points().empty()) return;
    const CameraTransform pose =
        useSpline ? CameraTransformOnPathSpline(progress) : CameraTransformOnPath(progress);
    constexpr float aside = 3.2f; // metres for all of the width
    // At 4:3, where scale is 0.75, this is 0.8; from 16:9 upwards it is nothing.
    const Vector3 toTheRight{aside * (1 - scale), 0, 0};
    mainCamera->GetTransform().SetLocalPosition(pose.localPosition + toTheRight);
    mainCamera->GetTransform().SetLocalRotation(pose.localRotation);
}

float Career3DWorld::ProgressDeltaForWorldDelta(Vector3 worldDelta) const {
    const int last = static_cast<int>(Points().size()) - 1;
    if (last < 1) return 0;
    int from = Clamp(MathEx::FloorToInt(pathProgress), 0, last);
    if (from >= last) from = std::max(0, from - 2);
    const auto at = static_cast<size_t>(from);
    const Vector3 way = Points()[at + 1].position - Points()[at].position;
    // Projects the movement onto the stretch and counts it in stretches: 5 along one of length 10
    // gives 50 / 100, so half a point at moveSpeed 1.
    return moveSpeed * Dot(GetTransform().DirectionToLocal(worldDelta), way) / way.SqrMagnitude();
}

float Career3DWorld::PathPointClosestToWorldPosition(Vector3 worldPosition) const {
    // Only the object's position is taken off, matching PositionInWorldSpace, which only adds it.
    const Vector3 wanted = worldPosition - GetTransform().Position();
    const auto missedBy = [&](const CameraTransform& pose) -> std::optional<float> {
        const Ray look{pose.localPosition, pose.localRotation * Axis::forward};
        const auto distance = look.HitPlane(wanted, Axis::up);
        // A view that does not meet the plane at the wanted height is no candidate. If none meets
        // it, both searches keep their first value and the answer is 0.
        if (!distance) return {};
        const Vector3 miss = look.At(*distance) - wanted;
        return std::hypot(miss.x, miss.z);
    };
    // The nearest of some places; of equal ones the last.
    const auto search = [&](float first, float last, int steps) {
        float best = first, least = INFINITY;
        for (int i = 0; i <= steps; i++) {
            // The lower bound of 1 avoids 0 / 0 when the path has a single point and steps is 0.
            const float progress =
                Lerp(first, last, static_cast<float>(i) / static_cast<float>(std::max(steps, 1)));
            const auto miss = missedBy(CameraTransformOnPath(progress));
            if (miss && *miss <= least) best = progress, least = *miss;
        }
        return best;
    };
    // First one try at each path point, then a finer search one point to either side: around 2, a
    // hundred subdivisions try 1 to 3 in steps of 0.02.
    const float point = search(0, LastProgress(), static_cast<int>(LastProgress()));
    return search(std::max(point - 1, 0.0f), std::min(point + 1, LastProgress()),
                  searchSubdivisionsForOptimalWorldPosition);
}

// ---- The land ----

Vector3 Career3DWorld::PositionInWorldSpace(Vector3 localPosition) const {
    return GetTransform().Position() + localPosition;
}

Vector3 Career3DWorld::OnGround(const Ray& ray) const {
    const auto distance = ray.HitPlane(ground->GetTransform().Position(), ground->GetTransform().Up());
    return distance ? ray.At(*distance) : Vector3();
}

Vector3 Career3DWorld::WorldPositionOnGroundFromScreenPosition(Vector2 pixel) const {
    return OnGround(mainCamera->ScreenToRay(pixel));
}

AABBBounds Career3DWorld::WorldCameraBoundsOnGround() const {
    const Rect screen = mainCamera->PixelRect();
    // Starts inside out, so that the first corner sets both min and max. All four corners are
    // needed because a tilted view covers no upright rectangle on the ground.
    AABBBounds seen{{INFINITY, 0, INFINITY}, {-INFINITY, 0, -INFINITY}};
    for (const Vector2 corner : {Vector2{screen.x, screen.y}, Vector2{screen.xMax(), screen.yMax()},
                                 Vector2{screen.xMax(), screen.y}, Vector2{screen.x, screen.yMax()}}) {
        const Vector3 hit = WorldPositionOnGroundFromScreenPosition(corner);
        seen.min = {std::min(seen.min.x, hit.x), 0, std::min(seen.min.z, hit.z)};
        seen.max = {std::max(seen.max.x, hit.x), 0, std::max(seen.max.z, hit.z)};
    }
    return seen;
}
