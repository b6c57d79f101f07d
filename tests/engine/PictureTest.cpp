#include "engine/TestGame.h"
#include "engine/platform/Window.h"
#include "engine/render/Camera.h"
#include "engine/render/Lamplight.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Renderer.h"
#include "engine/render/Shapes.h"

#include <gtest/gtest.h>
#include <thread>

namespace {

bool IsNear(Color32 a, Color32 b) {
    return std::abs(a.r - b.r) < 4 && std::abs(a.g - b.g) < 4 && std::abs(a.b - b.b) < 4;
}

TEST(MaterialTest, DressingACopyLeavesTheOthersAlone) {
    TestGame game;
    const auto ball = std::make_shared<Material>("Lit/Ball");
    const auto renderer = [&]() -> MeshRenderer& {
        MeshRenderer& made = game.GetScene().Make("Ball").Add<MeshRenderer>();
        made.materials = {ball};
        return made;
    };
    MeshRenderer &first = renderer(), &second = renderer();
    first.GetMaterial()->Set("_Desat", 1);
    EXPECT_EQ(first.GetMaterial()->Number("_Desat"), 1);
    EXPECT_EQ(second.GetMaterial()->Number("_Desat"), 0);
    EXPECT_EQ(ball->Number("_Desat"), 0);

    Material sprite("Unlit/Transparent Colored");
    sprite.Set("_Desat", 1);
    EXPECT_FALSE(sprite.Has("_Desat"));
    EXPECT_EQ(sprite.Number("_Desat"), 0);

    first.GetMaterial()->Set("_Color", Color{0.5f, 0.25f, 1, 1});
    first.GetMaterial()->SetShader(Shader::Find("Lit/Surface"));
    EXPECT_EQ(first.GetMaterial()->GetColor("_Color"), (Color{0.5f, 0.25f, 1, 1}));
    EXPECT_EQ(first.GetMaterial()->Number("_Gloss"), 1); // the new shader's own start value
}

TEST(ImageTest, ReadsWhatItWroteAndNothingBroken) {
    Image image(3, 2);
    for (int i = 0; i < 6; i++)
        image.pixels[static_cast<size_t>(i)] = {static_cast<uint8_t>(40 * i), 200, static_cast<uint8_t>(i),
                                                255};
    const Bytes png = image.EncodePng();
    const auto read = Image::Decode(png);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->width, 3);
    EXPECT_EQ(read->pixels, image.pixels);
    EXPECT_FALSE(Image::Decode(std::span(png).first(png.size() / 2)));
    EXPECT_FALSE(Image::Decode(png, 2)); // larger than allowed
    EXPECT_FALSE(Image::Decode({}));

    const auto jpeg = Image::Decode(Image(16, 8, {200, 100, 50, 255}).EncodeJpeg());
    ASSERT_TRUE(jpeg);
    EXPECT_TRUE(IsNear(jpeg->At(7, 3), {200, 100, 50, 255}));
}

TEST(ShaderTest, EveryShaderCompilesOnDesktopsAndPhones) {
    TestGame game;
    const Files::Path folder = Application::AssetPath("shaders");
    for (const Window::Kind kind : {Window::Kind::Offscreen, Window::Kind::OffscreenEs}) {
        const auto window = Window::Open(kind, "test", 16, 16);
        if (!window) GTEST_SKIP() << "no OpenGL here";
        EXPECT_EQ(Graphics::IsEs(), kind == Window::Kind::OffscreenEs);
        int count = 0;
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            if (!file.is_regular_file() || file.path().parent_path() == folder)
                continue; // those are included
            const auto shader =
                Shader::Find(file.path().lexically_relative(folder).replace_extension().string());
            ASSERT_TRUE(shader);
            EXPECT_TRUE(shader->Use()) << shader->name;
            count++;
        }
        EXPECT_GT(count, 10);
    }
}

// Draws with whatever OpenGL there is, without a display.
struct PictureTest : testing::Test {
    std::unique_ptr<Window> window = Window::Open(Window::Kind::Offscreen, "test", 64, 36);
    TestGame game;
    Renderer renderer{game.app};
    Camera& camera = game.GetScene().Make("Camera").Add<Camera>();

    void SetUp() override {
        if (!window) GTEST_SKIP() << "no OpenGL here";
        camera.view.background = {0, 0, 0, 1};
    }
    MeshRenderer& AddSquare(Vector3 at, float half, Color32 color) {
        MeshRenderer& square = game.GetScene().Make("Square").Add<MeshRenderer>();
        square.GetTransform().SetPosition(at);
        square.mesh = std::make_shared<Mesh>();
        square.mesh->vertices = {{-half, -half, 0}, {-half, half, 0}, {half, half, 0}, {half, -half, 0}};
        square.mesh->uv.resize(4);
        square.mesh->colors.assign(4, color);
        square.mesh->MakeQuads();
        square.materials = {std::make_shared<Material>("Unlit/Transparent Colored")};
        return square;
    }
    // Where the camera sees a point.
    Color32 At(Vector3 point) {
        const Vector3 pixel = camera.WorldToScreen(point);
        return renderer.Picture().Read().At(static_cast<int>(pixel.x), static_cast<int>(pixel.y));
    }
};

constexpr Color32 red{255, 0, 0, 255}, green{0, 255, 0, 255}, black{0, 0, 0, 255};

TEST_F(PictureTest, AnIdleCameraDrawsOnceOnDemand) {
    AddSquare({-0.5f, 0.2f, 2}, 0.2f, red);
    camera.Owner().SetActive(false);
    camera.target = std::make_shared<RenderTexture>(64, 32, 4);
    Renderer::DrawOnce(camera);
    const Image drawn = camera.target->Read();
    const Vector3 pixel = camera.WorldToScreen({-0.5f, 0.2f, 2});
    EXPECT_EQ(drawn.At(static_cast<int>(pixel.x), static_cast<int>(pixel.y)), red);
    EXPECT_EQ(drawn.At(0, 0), black);
    EXPECT_FALSE(camera.IsActive());
    const auto read = Image::Decode(drawn.EncodePng());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->pixels, drawn.pixels);
}

TEST_F(PictureTest, ASmallScreenHasHalfOfAPictureUntilItGrows) {
    const TestFolder folder;
    Files::WriteAtomically(folder.path / "card.png", Image(4, 4, red).EncodePng());
    Files::WriteAtomically(folder.path / "card-half.png", Image(2, 2, green).EncodePng());
    const auto card = Texture::Load(folder.path / "card.png", {.halfUpTo = 36});
    ASSERT_TRUE(card);
    EXPECT_EQ(card->Width(), 4);
    AddSquare({0, 0, 2}, 0.4f, {255, 255, 255, 255}).materials.front()->Set("_MainTex", card);
    game.Frame();
    EXPECT_EQ(At({0, 0, 2}), green);

    window->screen.Resize(128, 72);
    for (int i = 0; i < 2000 && At({0, 0, 2}) != red; i++) { // decoded beside the game
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        game.Frame();
    }
    EXPECT_EQ(At({0, 0, 2}), red);
}

TEST_F(PictureTest, CamerasDrawTheirLayersInOrder) {
    AddSquare({0, 0, 2}, 0.4f, red);
    AddSquare({0, 0, 3}, 0.2f, green).Owner().layer = Layers::ui;
    camera.view.layers = ~Layers::Only(Layers::ui);
    game.Frame();
    EXPECT_EQ(At({0, 0, 2}), red); // the other one is of another layer
    Camera& over = game.GetScene().Make("Over").Add<Camera>();
    over.view = {.layers = Layers::Only(Layers::ui), .order = 1, .clear = Camera::View::Clear::Depth};
    game.Frame();
    EXPECT_EQ(At({0, 0, 2}), green); // on top, though it stands behind
    over.view.viewport = {0.5f, 0, 0.5f, 1};
    over.view.clear = Camera::View::Clear::Color;
    over.view.background = {0, 0, 1, 1};
    game.Frame();
    EXPECT_EQ(At({1.8f, 0.8f, 2}), (Color32{0, 0, 255, 255}));
    EXPECT_EQ(At({-0.3f, 0, 2}), red);
}

// Aim lines lie on the table and are covered by balls; the spin mark lies inside its ball and shows.
TEST_F(PictureTest, ThingsCoverOneAnotherUnlessToldNotTo) {
    camera.GetTransform().SetPose({0.25f, 9.5f, 0.25f}, Quaternion::Euler(90, 0, 0));
    MeshRenderer& ball = game.GetScene().Make("Ball").Add<MeshRenderer>();
    ball.GetTransform().SetPosition({0.25f, 7.9f, 0.25f});
    ball.mesh = std::make_shared<Mesh>();
    Shapes::AddSphere(*ball.mesh, 0.1f, 12, 24);
    ball.materials = {std::make_shared<Material>("Lit/Ball")};

    class Line : public Drawable {
    public:
        Mesh mesh;
        Material material{"Unlit/Transparent Colored"};
        std::optional<Shader::Depth> depth;
        void Collect(const Camera&, std::vector<DrawCall>& calls) override {
            calls.push_back({.mesh = &mesh, .material = &material, .queue = 3000, .depth = depth});
        }
    };
    Line& line = game.GetScene().Make("Line").Add<Line>();
    constexpr float y = 7.87f, wide = 0.04f;
    line.mesh.vertices = {
        {wide, y, -wide}, {-wide, y, wide}, {0.5f - wide, y, 0.5f + wide}, {0.5f + wide, y, 0.5f - wide}};
    line.mesh.uv.resize(4);
    line.mesh.colors.assign(4, red);
    line.mesh.MakeQuads();
    game.Frame();
    EXPECT_EQ(At({0.05f, y, 0.05f}), red);
    EXPECT_EQ(At({0.45f, y, 0.45f}), red);
    EXPECT_EQ(At({0.05f, y, 0.45f}), black);
    EXPECT_NE(At({0.25f, y, 0.25f}), red); // below the ball
    line.depth = Shader::Depth::Off;
    game.Frame();
    EXPECT_EQ(At({0.25f, y, 0.25f}), red);
}

TEST_F(PictureTest, BallsThrowSoftShadowsOntoTheBed) {
    window->screen.Resize(160, 90);
    camera.GetTransform().SetPose({0, 8.9f, 0}, Quaternion::Euler(90, 0, 0));
    SceneObject& table = game.GetScene().Make("Table");
    table.transform.SetPosition({0, 7.87f, 0});
    table.Add<Lamplight>().bedShade = Texture::White();
    MeshRenderer& bed = table.Add<MeshRenderer>();
    bed.mesh = std::make_shared<Mesh>();
    const Vector2 outline[] = {{-1.2f, -0.6f}, {1.2f, -0.6f}, {1.2f, 0.6f}, {-1.2f, 0.6f}};
    Shapes::AddPlate(*bed.mesh, outline, 0);
    bed.materials = {std::make_shared<Material>("Lit/Cloth")};
    game.Frame();
    const Vector3 below{0.2f, 7.87f, 0.1f}, beside{0.24f, 7.87f, 0.1f}, far{0.5f, 7.87f, 0.1f};
    const int open = At(below).g, distant = At(far).g;
    EXPECT_GT(open, 100);

    SceneObject& ball = table.AddChild("Ball");
    ball.transform.SetPosition(below + Vector3{0, 0.0286f, 0});
    ball.Add<ShadowBall>();
    game.Frame();
    EXPECT_LT(At(below).g, open / 4);
    EXPECT_LT(At(beside).g, open * 9 / 10);
    EXPECT_GT(At(beside).g, open / 4);
    EXPECT_EQ(At(far).g, distant);
    ball.transform.SetPosition(far);
    game.Frame();
    EXPECT_EQ(At(below).g, open);
}

} // namespace
