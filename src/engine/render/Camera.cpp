#include "engine/render/Camera.h"

#include "engine/core/SceneObject.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Screen.h"

#include <algorithm>
#include <cmath>

DESCRIBED(Camera)

namespace {
std::vector<Camera*> cameras;
}

Camera::Camera() { cameras.push_back(this); }
Camera::~Camera() { std::erase(cameras, this); }
const std::vector<Camera*>& Camera::All() { return cameras; }

Camera* Camera::Main() {
    Camera* main = nullptr;
    for (Camera* camera : cameras) {
        if (!camera->IsActive() || camera->view.isOrthographic || camera->target) continue;
        if (!main || camera->view.order < main->view.order) main = camera;
    }
    return main;
}

Rect Camera::PixelRect() const {
    const auto width = static_cast<float>(target ? target->Width() : Screen::Current().Width());
    const auto height = static_cast<float>(target ? target->Height() : Screen::Current().Height());
    const Rect& part = view.viewport;
    return {part.x * width, part.y * height, part.width * width, part.height * height};
}

float Camera::Aspect() const {
    if (view.aspect > 0) return view.aspect;
    const Rect pixels = PixelRect();
    return pixels.height > 0 ? pixels.width / pixels.height : 1;
}

namespace {

// Half the height seen at a depth of 1; with an orthographic view at any depth.
float HalfHeight(const Camera::View& view) {
    return view.isOrthographic ? view.orthographicSize : std::tan(view.fieldOfView * 0.5f * degreesToRadians);
}

} // namespace

Vector3 Camera::WorldToViewport(Vector3 point) const {
    const Transform& eye = GetTransform();
    const Vector3 seen = eye.DirectionToLocal(point - eye.Position());
    const float half = HalfHeight(view) * (view.isOrthographic ? 1 : seen.z);
    return {0.5f + seen.x / (2 * half * Aspect()), 0.5f + seen.y / (2 * half), seen.z};
}

Vector3 Camera::ViewportToWorld(Vector3 point) const {
    const Transform& eye = GetTransform();
    const float half = HalfHeight(view) * (view.isOrthographic ? 1 : point.z);
    const Vector3 seen{(point.x - 0.5f) * 2 * half * Aspect(), (point.y - 0.5f) * 2 * half, point.z};
    return eye.Position() + eye.DirectionToWorld(seen);
}

Vector3 Camera::ScreenToViewport(Vector3 point) const {
    const Rect pixels = PixelRect();
    return {(point.x - pixels.x) / pixels.width, (point.y - pixels.y) / pixels.height, point.z};
}

Vector3 Camera::ViewportToScreen(Vector3 point) const {
    const Rect pixels = PixelRect();
    return {pixels.x + point.x * pixels.width, pixels.y + point.y * pixels.height, point.z};
}

Vector3 Camera::WorldToScreen(Vector3 point) const { return ViewportToScreen(WorldToViewport(point)); }
Vector3 Camera::ScreenToWorld(Vector3 point) const { return ViewportToWorld(ScreenToViewport(point)); }

Ray Camera::ScreenToRay(Vector2 point) const {
    const Vector3 from = ScreenToWorld({point.x, point.y, view.nearPlane});
    const Vector3 on = ScreenToWorld({point.x, point.y, view.nearPlane + 1});
    return {from, (on - from).Normalized()};
}

// The world is left-handed and OpenGL's clip space is, too: x right, y up, z away from the eye.
Matrix Camera::ViewProjection() const {
    const Transform& eye = GetTransform();
    const Vector3 x = eye.Right(), y = eye.Up(), z = eye.Forward(), at = eye.Position();
    const float half = HalfHeight(view), sx = 1 / (half * Aspect()), sy = 1 / half;
    const float depth = view.farPlane - view.nearPlane, sum = view.farPlane + view.nearPlane;
    // Rows of the projected view: what each clip coordinate takes of a world point.
    struct Row {
        Vector3 axis;
        float shift;
    };
    const Row across{x * sx, -Dot(x, at) * sx}, up{y * sy, -Dot(y, at) * sy}, away{z, -Dot(z, at)};
    Row deep, w;
    if (view.isOrthographic) {
        deep = {away.axis * (2 / depth), away.shift * (2 / depth) - sum / depth};
        w = {{}, 1};
    } else {
        deep = {away.axis * (sum / depth),
                away.shift * (sum / depth) - 2 * view.farPlane * view.nearPlane / depth};
        w = away;
    }
    return {across.axis.x, up.axis.x, deep.axis.x, w.axis.x, across.axis.y, up.axis.y, deep.axis.y, w.axis.y,
            across.axis.z, up.axis.z, deep.axis.z, w.axis.z, across.shift,  up.shift,  deep.shift,  w.shift};
}
