/*
 * Checks that the camera's ways between world, viewport and screen agree with each other and with
 * the matrix used for drawing. Each case gives a point as the camera sees it and the pixel it
 * belongs to; the test carries the point into the world and back through each conversion.
 */
#include "engine/render/Camera.h"
#include "engine/TestGame.h"
#include "engine/render/Screen.h"

#include <gtest/gtest.h>

namespace {

struct CameraTest : testing::Test {
    Screen screen{1280, 720};
    TestGame game;
    Camera& camera = game.GetScene().Make("Camera").Add<Camera>();

    // Where OpenGL will put a point, in fractions of the viewport.
    Vector2 Drawn(Vector3 p) {
        // Each row of the matrix is gathered at steps of four. Dividing by the fourth row gives -1
        // to 1, which is then brought to 0 to 1.
        const Matrix m = camera.ViewProjection();
        const auto row = [&](size_t r) { return m[r] * p.x + m[4 + r] * p.y + m[8 + r] * p.z + m[12 + r]; };
        return {0.5f + 0.5f * row(0) / row(3), 0.5f + 0.5f * row(1) / row(3)};
    }
};

TEST_F(CameraTest, PointsGoToTheScreenAndBack) {
    Camera::View perspective, orthographic, corner;
    perspective.fieldOfView = 90;
    orthographic.isOrthographic = true;
    orthographic.orthographicSize = 2;
    corner.fieldOfView = 90;
    corner.viewport = {0.5f, 0.5f, 0.5f, 0.5f};
    struct Case {
        Camera::View view;
        Vector3 point, screen; // the point as seen from the camera
    };
    // At 90 degrees half the height, 360 pixels, spans as much as the depth: (1, 1, 2) lies 180
    // pixels from the middle (640, 360). Orthographic size 2 gives 360 / 2 = 180 pixels per unit.
    // The corner view has its middle at (960, 540) and a half height of 180.
    const Case cases[] = {{perspective, {1, 1, 2}, {820, 540, 2}},
                          {perspective, {1, 1, -2}, {460, 180, -2}}, // behind: raw, with negative depth
                          {orthographic, {1, -1, 3}, {820, 180, 3}},
                          {corner, {0, 1, 1}, {960, 720, 1}}};
    camera.GetTransform().SetPose({0.3f, 7.9f, -2}, Quaternion::Euler(20, -65, 0));
    for (const Case& c : cases) {
        camera.view = c.view;
        const Vector3 world = camera.GetTransform().PointToWorld(c.point);
        const Vector3 screen = camera.WorldToScreen(world);
        EXPECT_LT(Distance(screen, c.screen), 0.01f) << screen.x << " " << screen.y << " " << screen.z;
        EXPECT_LT(Distance(camera.ScreenToWorld(c.screen), world), 1e-4f);
        const Vector3 viewport = camera.WorldToViewport(world);
        EXPECT_LT(Distance(Drawn(world), {viewport.x, viewport.y}), 1e-4f);
        const Ray ray = camera.ScreenToRay({c.screen.x, c.screen.y});
        const Vector3 way = world - ray.origin;
        // What remains of the way without its part along the ray is the point's distance from the
        // ray's line. This also holds for the point behind the camera.
        EXPECT_LT((way - ray.direction * Dot(way, ray.direction)).Magnitude(), 1e-4f);
    }
}

} // namespace
