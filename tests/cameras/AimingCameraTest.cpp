/*
 * Checks the cameras a player aims with by starting each one on the table's perspective camera and
 * asking where it stands and which points it sees. One fixture fixes the white ball and the aim,
 * so the expected places can be worked out by hand. The last test turns to a second camera, with
 * the render texture and widgets that show its picture, and follows them from the first Show until
 * the texture is destroyed.
 */
#include "aiming/PoolPlayerControllerSwipeOnTablePosition.h"
#include "cameras/CameraBehavioursDB.h"
#include "cameras/TopViewCameraRender.h"
#include "engine/render/RenderTexture.h"
#include "players/PersonAtTable.h"
#include "ui/widgets/UITexture.h"

namespace {

class AimingCameras : public testing::Test {
protected:
    AimingCameras() {
        // The ball lies off both axes, so a camera that ignores its place or mixes up x and z
        // misses the expected numbers.
        table.Put(table.white(), {-0.5f, 0, 0.2f});
        table.StartTurn(0);
        person.aimAngle = -90; // along +x
        // Person and controller hold an angle each. Both must point along +x, so that "behind the
        // ball" means towards -x in the tests.
        controller.SetCameraAimAngle(-90);
    }
    void ExpectNear(Vector3 place, Vector3 expected) {
        EXPECT_LT(Distance(place, expected), 1e-3f) << place.x << ", " << place.y << ", " << place.z;
    }
    // Viewport x and y run from 0 to 1 across the picture. The depth must be positive too, as a
    // point behind the camera can project into the same range. The margin of 0.01 lets a point on
    // the very edge count.
    bool Sees(Vector3 point) {
        const Vector3 seen = camera.WorldToViewport(point);
        return seen.z > 0 && -0.01f < seen.x && seen.x < 1.01f && -0.01f < seen.y && seen.y < 1.01f;
    }

    PersonAtTable table;
    // The references below are taken out of table, which must stay declared before them because
    // members are initialised in that order.
    PoolPlayerExtendedPos& person = table.Seat(0);
    PoolPlayerController& controller = *person.swipeControlOnTablePosition;
    Camera& camera = *table.controls.perspectiveCamera;
    const float ballY = table.config().ballY();
};

TEST_F(AimingCameras, TheFreeOneStandsBehindTheBall) {
    FreeViewSnookerCamera view;
    view.cameraDisplace = {0, 0.5f, 1};
    view.viewDisplace = {0, 0, 0.6f};
    view.ballInfluence = view.aimInfluence = 1;
    view.Start(camera, &controller, true);
    // One behind the ball along the aim, -0.5 - 1 = -1.5, with the ball's own z of 0.2.
    ExpectNear(camera.GetTransform().Position(), {-1.5f, ballY + 0.5f, 0.2f});
    EXPECT_GT(camera.GetTransform().Forward().x, 0.9f);

    // Without the ball's influence the displacement counts from the middle of the table: 0 - 1 =
    // -1 in x, and z returns to 0.
    view.ballInfluence = 0;
    ExpectNear(view.GetDesiredPosition(), {-1, ballY + 0.5f, 0});
    view.yOffset = 0.5f;
    // Half of the largest delta is added to the height: 0.5 + 0.5 * 1 = 1.
    view.cameraDisplaceDelta.max = {0, 1, 0};
    ExpectNear(view.GetDesiredPosition(), {-1, ballY + 1, 0});

    // Lowered it moves towards what will be hit.
    view.ballInfluence = 1;
    view.yOffset = -1;
    view.maxMagnitude = 1;
    view.cameraDistanceRange.max = 0.3f;
    // The whole distance range is used up when fully lowered: -1.5 + 0.3 = -1.2.
    EXPECT_NEAR(view.GetDesiredPosition().x, -1.2f, 0.01f);
}

TEST_F(AimingCameras, TheStrategicOneRisesUntilItSeesThePocketsAhead) {
    StrategicSnookerCamera view;
    view.offset = {0, 0.5f, 1};
    view.angle = 60;
    // The dot product of two unit vectors is at least -1, so this limit leaves out no pocket.
    view.minDot = -1.1f; // all count
    view.Start(camera, &controller, true);
    ExpectNear(camera.GetTransform().Position(), {-1.5f, ballY + 0.5f, 0.2f});

    view.yOffset = 1;
    camera.GetTransform().SetPose(view.GetDesiredPosition(), view.GetDesiredRotation());
    for (const TablePocket& pocket : table.table().pockets)
        EXPECT_TRUE(Sees(pocket.definition->GetTransform().Position()));
}

TEST_F(AimingCameras, TheOneAboveSeesTheWholeTable) {
    const Vector3 size = table.table().tableSize();
    using enum TableFraming::ProjectionType;
    for (const auto projection : {Perspective, OrthoNew, OrthoOld}) {
        TopViewSnookerCamera view;
        view.projectionType = projection;
        view.fov = 30;
        view.Start(camera, &controller, true);
        EXPECT_EQ(camera.view.isOrthographic, projection != Perspective);
        // The table is centred on the origin and size holds half extents, so these are its four
        // corners.
        for (const float x : {-size.x, size.x})
            for (const float z : {-size.z, size.z})
                EXPECT_TRUE(Sees({x, ballY, z})) << static_cast<int>(projection);
    }
}

TEST_F(AimingCameras, TheSmallPictureFitsTheScreen) {
    Camera& top = table.GetScene().Make("Top").Add<Camera>();
    table.controls.topCamera = &top;
    auto& small = table.GetScene().Make("Small").Add<TopViewCameraRender>();
    small.uiTexture = &table.root.AddChild("Picture").Add<UITexture>();
    small.container = small.uiTexture.Get();
    small.covered = &table.root.AddChild("Covered").Add<Widget>();
    small.Show(person);
    EXPECT_EQ(small.activeRenderTexture->Width(), 1280);
    // Held weakly, so the test itself doesn't keep the first texture alive.
    const std::weak_ptr<RenderTexture> first = small.activeRenderTexture;

    // A quarter of the width and half of the height: 1280 / 4 = 320 and 720 / 2 = 360.
    table.controls.activeCameraRect = {0, 0, 0.25f, 0.5f};
    small.Show(person);
    EXPECT_TRUE(first.expired()) << "the replaced picture is kept";
    EXPECT_EQ(top.target->Width(), 320);
    EXPECT_EQ(top.target->Height(), 360);
    // The container keeps the picture's proportions: 100 * 320 / 360 = 88.9, rounded to 89.
    EXPECT_EQ(small.container->Width(), 89) << "of a height of 100";
    const Vector3 seen = top.WorldToViewport(table.white().body().currentTransform.position);
    EXPECT_TRUE(0 < seen.x && seen.x < 1 && 0 < seen.y && seen.y < 1);

    small.SetAlphaScale(0.25f, {1, 1, 1});
    EXPECT_EQ(small.covered->Alpha(), 0.75f) << "what it covers goes as it comes";
    small.Hide();
    EXPECT_EQ(small.covered->Alpha(), 1);
    EXPECT_FALSE(top.IsActive());
    small.DestroyActiveRenderTexture();
    EXPECT_FALSE(top.target);
}

} // namespace
