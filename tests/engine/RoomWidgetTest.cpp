#include "engine/TestInterface.h"
#include "engine/platform/Window.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Renderer.h"
#include "engine/render/Shapes.h"

#include <gtest/gtest.h>

namespace {

constexpr float tableHeight = 0.8f, ballRadius = 0.0286f;
constexpr Color32 white{255, 255, 255, 255}, bright{255, 0, 0, 255};

// Widgets that lie on the table, seen by the camera of the match.
TEST(RoomWidgetTest, LinesLieOnTheTableAndMarksShowThroughBalls) {
    const auto window = Window::Open(Window::Kind::Offscreen, "test", 640, 360);
    if (!window) GTEST_SKIP() << "no OpenGL here";
    TestInterface game(640, 360);
    Renderer renderer(game.app);
    Scene& scene = game.GetScene();
    Camera& camera = scene.Make("Camera").Add<Camera>();
    camera.GetTransform().SetPosition({0.25f, tableHeight + 0.5f, -0.6f});
    camera.GetTransform().LookAt({0.25f, tableHeight, 0.25f});
    camera.view.layers = ~Layers::Only(Layers::ui);

    const auto addPanel = [&](bool isCovered) -> SceneObject& {
        SceneObject& object = scene.Make("Panel");
        object.transform.SetLocalPosition({0, tableHeight, 0});
        object.transform.SetLocalRotation(Quaternion::Euler(90, 0, 0)); // face up, its up is +z
        object.transform.SetLocalScale({0.001f, 0.001f, 0.001f});       // a unit is a millimetre
        object.Add<Panel>([&](Panel& panel) { panel.isCoveredByObjects = isCovered; });
        return object;
    };
    SceneObject& lines = addPanel(true);
    Plain& line = TestInterface::Make(lines, 6, 707);
    line.SetPivot(Widget::Pivot::Bottom);
    line.GetTransform().SetPosition({0, tableHeight, 0});
    line.GetTransform().SetLocalRotation(Quaternion::AngleAxis(-45, Axis::forward));
    const Vector3 ball{0.25f, tableHeight + ballRadius, 0.25f};
    Plain& mark = TestInterface::Make(addPanel(false), 20, 20);
    mark.GetTransform().SetPosition(ball);
    mark.SetColor({1, 0, 0, 1});

    MeshRenderer& body = scene.Make("Ball").Add<MeshRenderer>();
    body.GetTransform().SetPosition(ball);
    body.mesh = std::make_shared<Mesh>();
    Shapes::AddSphere(*body.mesh, ballRadius, 16, 24);
    body.materials = {std::make_shared<Material>("Lit/Ball")};
    game.Frame();

    const Transform& place = line.GetTransform();
    EXPECT_LT(Distance(place.PointToWorld({0, 0, 0}), {0, tableHeight, 0}), 0.001f);
    EXPECT_LT(Distance(place.PointToWorld({0, 707, 0}), {0.5f, tableHeight, 0.5f}), 0.001f);

    const Image picture = renderer.Picture().Read();
    const auto at = [&](Vector3 point) {
        const Vector3 pixel = camera.WorldToScreen(point);
        return picture.At(static_cast<int>(pixel.x), static_cast<int>(pixel.y));
    };
    EXPECT_EQ(at({0.01f, tableHeight, 0.01f}), white);
    EXPECT_EQ(at({0.49f, tableHeight, 0.49f}), white);
    EXPECT_FALSE(at({-0.01f, tableHeight, -0.01f}) == white);
    EXPECT_FALSE(at({0.27f, tableHeight, 0.27f}) == white); // behind the ball
    EXPECT_EQ(at(ball), bright);                            // though it lies inside

    camera.Owner().SetActive(false); // now only the interface's camera draws
    game.Frame();
    EXPECT_EQ(Renderer::LastFrame().drawCalls, 0);
}

} // namespace
