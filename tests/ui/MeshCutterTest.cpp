/*
 * Checks the cutting of meshes, the clipping of a model to a panel and the widget effects that run
 * without being driven. The cutter is tried twice: as a plain function on a mesh, and as a
 * component that builds its piece from another object during a frame. The clipping test reads the
 * numbers handed to the material, and the effects are watched over six seconds of small frames.
 */
#include "ui/widgets/MeshCutter.h"
#include "engine/TestInterface.h"
#include "engine/render/MeshRenderer.h"
#include "ui/animation/WidgetEffects.h"
#include "ui/widgets/ClippedModel.h"

#include <gtest/gtest.h>

namespace {

// One triangle, and two points that give the mesh its length: from 0 to 10 along z.
Mesh& Fill(Mesh& mesh, float a, float b, float c) {
    // The last two points belong to no triangle, so they set the length but must not turn up in a
    // piece. The second picture coordinate is a tenth of z, which lets a test tell whether new
    // points on a cut edge got matching coordinates.
    mesh.vertices = {{0, 0, a}, {1, 0, b}, {0, 1, c}, {0, 0, 0}, {0, 0, 10}};
    mesh.uv = {{0, a / 10}, {0, b / 10}, {0, c / 10}, {}, {}};
    mesh.triangles = {0, 1, 2};
    return mesh;
}

TEST(MeshCutter, KeepsWhatLiesBetweenTwoPartsOfTheLength) {
    // A corner outside is replaced by the points where its edges cross the limit. With 5, 5, 8 two
    // corners stay and the third gives two points at 6, so four points and two triangles. With 5,
    // 8, 9 one corner stays and two points are added, which is one triangle. With 1, 9, 2 no
    // corner stays, but two edges cross both limits and give four points.
    const struct {
        float a, b, c; // where the corners lie; from 4 to 6 is kept
        size_t triangles, points;
    } cases[] = {{4, 5, 6, 1, 3}, {5, 5, 8, 2, 4}, {3, 5, 5, 2, 4}, {5, 8, 9, 1, 3}, {5, 1, 9, 1, 3},
                 {1, 2, 3, 0, 0}, {7, 8, 9, 0, 0}, {1, 9, 2, 2, 4}, {9, 1, 8, 2, 4}};
    for (const auto& [a, b, c, triangles, points] : cases) {
        SCOPED_TRACE(testing::Message() << a << " " << b << " " << c);
        Mesh source;
        const auto piece = MeshCutter::Cut(Fill(source, a, b, c), 0.4f, 0.6f, Axis::forward);
        EXPECT_EQ(piece->triangles.size(), 3 * triangles);
        EXPECT_EQ(piece->vertices.size(), points);
        for (size_t i = 0; i < piece->vertices.size(); i++) {
            EXPECT_GE(piece->vertices[i].z, 4 - 1e-4f);
            EXPECT_LE(piece->vertices[i].z, 6 + 1e-4f);
            EXPECT_NEAR(piece->uv[i].y, piece->vertices[i].z / 10, 1e-5f) << "the picture stays on it";
        }
    }
}

TEST(MeshCutter, TheOriginalStaysAndThePieceLiesWhereItShall) {
    TestInterface game;
    auto& whole = game.GetScene().Make("Whole").Add<MeshRenderer>();
    whole.mesh = std::make_shared<Mesh>();
    Fill(*whole.mesh, 0, 10, 10);
    auto& cutter = game.GetScene().Make("Piece").Add<MeshCutter>([&](MeshCutter& made) {
        // The upper half, from 5 to 10, is kept. A pivot of 1 puts its far end at zero, so it lies
        // from -5 to 0.
        made.originalObject = &whole.Owner();
        made.start = 0.5f;
        made.pivot = 1;
    });
    game.Frame();
    ASSERT_TRUE(cutter.GetMesh());
    EXPECT_EQ(whole.mesh->vertices.size(), 5u);
    float low = 0, high = -10;
    for (const Vector3 point : cutter.GetMesh()->vertices)
        low = std::min(low, point.z), high = std::max(high, point.z);
    EXPECT_NEAR(low, -5, 1e-4f);
    EXPECT_NEAR(high, 0, 1e-4f);
}

TEST(ClippedModel, IsTakenIntoTheWindowOfItsPanel) {
    TestInterface game;
    auto& panel = game.root.AddChild("Panel").Add<Panel>();
    panel.SetWindow({320, 0}, {400, 360});
    panel.softness = {20, 0};
    Material material("Lit/Surface");
    ClippedModelParamsSetter::UpdateMaterial(material, panel);
    EXPECT_EQ(material.GetColor("_PanelSizeFactor").r, 0) << "it does not clip";
    panel.clipping = Panel::Clipping::SoftClip;
    ClippedModelParamsSetter::UpdateMaterial(material, panel);
    const Color size = material.GetColor("_PanelSizeFactor"),
                edge = material.GetColor("_PanelOffsetAndSharpness");
    // The root is 1280 x 720 with its middle at zero. The size factor is twice the screen by the
    // window: 2 * 1280 / 400 = 6.4 and 2 * 720 / 360 = 4. The window begins at 320 - 200 = 120,
    // which is (120 + 640) / 1280 = 0.59375 of the way across, and at -180, a quarter of the way
    // up. A softness of zero still gives a finite sharpness.
    EXPECT_NEAR(size.r, 6.4f, 1e-4f);
    EXPECT_NEAR(size.g, 4, 1e-4f);
    EXPECT_NEAR(edge.r, 0.59375f, 1e-4f);
    EXPECT_NEAR(edge.g, 0.25f, 1e-4f);
    EXPECT_NEAR(edge.b, 20, 1e-4f);
    EXPECT_NEAR(edge.a, 1000, 1e-4f);
}

TEST(WidgetEffects, GoOnByThemselves) {
    TestInterface game;
    Plain &first = game.Make(10, 10), &second = game.Make(10, 10);
    auto& fade =
        game.root.Add<CrossFade>([&](CrossFade& made) { made.fadeIn = &first, made.fadeOut = &second; });
    Plain& lamp = game.Make(10, 10);
    lamp.Owner().Add<BlinkWidget>();
    SceneObject& present = game.root.AddChild("Present");
    present.Add<PresentTween>();
    auto& panel = game.root.AddChild("Panel").Add<Panel>();
    panel.Owner().Add<MoveShine>([&](MoveShine& made) {
        made.panel = &panel;
        made.mode = MoveShine::Mode::PingPong;
    });
    // Each starts beyond the range expected of it, so that the first frame replaces it.
    float dimmest = 1, brightest = 0, largest = 0, smallest = 9;
    int shinesBack = 0;
    for (int frame = 0; frame < 300; frame++) {
        // Taken before the frame, to count the frames in which the shine moves backwards. A shine
        // that merely started over would do so once a round, far from the 50 asked for below.
        const float shine = panel.shinyOffset1;
        game.Frame(0.02);
        EXPECT_NEAR(first.Alpha() + second.Alpha(), 1, 1e-5f);
        dimmest = std::min(dimmest, lamp.Alpha()), brightest = std::max(brightest, lamp.Alpha());
        const float size = present.transform.LocalScale().x;
        largest = std::max(largest, size), smallest = std::min(smallest, size);
        shinesBack += panel.shinyOffset1 < shine;
        // Frame 45 ends at 0.92 seconds and frame 48 at 0.98, one on either side of the change.
        if (frame == 45 || frame == 48) { // after 0.94 seconds they change roles
            EXPECT_EQ(fade.fadeIn.Get(), frame == 45 ? &first : &second);
        }
    }
    EXPECT_NEAR(dimmest, 0.5f, 0.03f);
    EXPECT_NEAR(brightest, 1, 0.03f);
    EXPECT_NEAR(largest, 1.25f, 0.03f);
    EXPECT_GE(smallest, 1 - 1e-5f);
    EXPECT_GT(shinesBack, 50);
}

} // namespace
