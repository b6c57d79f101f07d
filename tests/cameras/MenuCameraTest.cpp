/*
 * Leads a circling menu camera through idle turning, a drag, a release and being switched off,
 * where each step goes on from the angle the last one left.
 */
#include "cameras/CameraBehavioursDB.h"
#include "cameras/menus/MenuCameraController.h"
#include "players/PersonAtTable.h"

namespace {

TEST(MenuCameraController, TurnsAndRisesWithAFinger) {
    PersonAtTable game;
    Camera& camera = *game.controls.perspectiveCamera;
    MenuCameraController& controller = game.GetScene().Make("Menu camera").Add<MenuCameraController>();
    controller.controlledCamera = &camera;
    RotatingMenuCamera place;
    place.centre = {0, 8, 0};
    place.distanceFromCentre = 2;
    place.height = 1;
    place.autoMoveSpeed = 60;
    controller.SetBehaviour(&place, true);
    // Height 8 + 1 = 9, and at angle 0 the distance of 2 lies along +z.
    EXPECT_EQ(camera.GetTransform().Position(), (Vector3{0, 9, 2}));

    game.Frames(60);
    EXPECT_NEAR(controller.horizontalAngle, 60, 0.1f) << "by itself";
    controller.horizontalAngle = 0;
    game.Press({900, 100});
    game.Move({260, 101});
    // 900 - 260 = 640 of 1280 pixels.
    EXPECT_NEAR(controller.horizontalAngle, -180, 0.1f) << "half the screen is half a turn";
    game.Move({260, 461});
    // 461 - 101 = 360 of 720 pixels.
    EXPECT_NEAR(controller.yOffset, 0.5f, 0.01f);
    game.Move({250, 471});
    EXPECT_NEAR(controller.horizontalAngle, -180, 0.1f) << "an even diagonal only rises";
    game.Release();
    game.Frames(30);
    // It turned upwards by itself at first; after the leftward drag the same speed counts down
    // from -180.
    EXPECT_LT(controller.horizontalAngle, -190) << "on in the last direction";

    controller.isActive = false;
    const Vector3 rest = camera.GetTransform().Position();
    game.Frames(5);
    EXPECT_EQ(camera.GetTransform().Position(), rest);
}

} // namespace
