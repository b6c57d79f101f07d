/*
 * Checks that a path sets a camera to its points at their times, moves it between them, and leaves
 * it at the last one afterwards.
 */
#include "cameras/menus/PromoPath.h"

#include "engine/TestGame.h"
#include "engine/render/Camera.h"

#include <gtest/gtest.h>

namespace {

TEST(PromoPath, LeadsThroughItsPointsInTheirTime) {
    TestGame game;
    Camera& camera = game.GetScene().Make("Camera").Add<Camera>();
    PromoPath& path = game.GetScene().Make("Path").Add<PromoPath>();
    path.SetTransformToTime(camera, 1);
    EXPECT_EQ(camera.GetTransform().Position(), Vector3{}) << "without points nothing moves";
    // The flag decides how the second vector is read: as an offset from the point itself, or as a
    // place. From {2, 1, 4}, the place {0, 1, 4} lies towards -x.
    path.points = {
        {{0, 1, 0}, {0, 0, 5}, true, 0}, {{2, 1, 0}, {0, 0, 5}, true, 1}, {{2, 1, 4}, {0, 1, 4}, false, 3}};
    const auto at = [&](float time) {
        path.SetTransformToTime(camera, time);
        return camera.GetTransform().Position();
    };
    EXPECT_EQ(at(0), (Vector3{0, 1, 0}));
    EXPECT_NEAR(camera.GetTransform().Forward().z, 1, 1e-5f) << "beside itself";
    EXPECT_EQ(at(1), (Vector3{2, 1, 0}));
    EXPECT_GT(at(0.5f).x, 0.9f);
    EXPECT_EQ(at(3), (Vector3{2, 1, 4}));
    EXPECT_NEAR(camera.GetTransform().Forward().x, -1, 1e-5f) << "at a place in the room";
    EXPECT_EQ(at(9), (Vector3{2, 1, 4}));
    EXPECT_EQ(camera.view.fieldOfView, 46);
}

} // namespace
