/*
 * Builds a pool table with its room, sixteen balls and a cue in code, and shows it from four
 * points of view. One picture is registered for each entry of views as the program starts. When it
 * is drawn, Build makes the table first, since the balls and the cue become its children, and the
 * camera last. Heights of those children count from the cloth, because the table object stands at
 * bedHeight; the camera is no child, so bedHeight is added to its positions.
 */
#include "base/Random.h"
#include "engine/core/Scene.h"
#include "engine/render/Camera.h"
#include "engine/render/Lamplight.h"
#include "engine/render/MeshRenderer.h"
#include "pictures/RegisteredPicture.h"
#include "table/model/TableMesh.h"

namespace {

constexpr float bedHeight = 7.87f; // as in matches, whose balls lie at 7.9
// Half of a pool ball's 57.15 mm, in metres. On the bed it puts the centre at 7.87 + 0.0286, close
// to the 7.9 of matches.
constexpr float ballRadius = 0.028575f;

// An empty texture name or a default colour leaves that property as the shader has it, while
// gloss, blur and metal are written each time.
std::shared_ptr<Material> Make(const std::string& shader, const std::string& texture, Color color = {},
                               float gloss = 1, float blur = 0.02f, float metal = 0) {
    auto material = std::make_shared<Material>(shader);
    if (!texture.empty())
        material->Set("_MainTex",
                      Texture::Load("textures/" + texture + ".png", {.repeat = true, .mipmaps = true}));
    if (!(color == Color{})) material->Set("_Color", color);
    material->Set("_Gloss", gloss);
    material->Set("_Blur", blur);
    material->Set("_Metal", metal);
    return material;
}

SceneObject& AddTable(Scene& scene, const TableShape& shape) {
    SceneObject& table = scene.Make("Table");
    table.transform.SetPosition({0, bedHeight, 0});
    auto& model = table.Add<MeshRenderer>();
    model.mesh = TableMesh::Table(shape);
    auto wood = Make("Lit/Surface", "wood");
    wood->SetTextureScale("_MainTex", {0.9f, 3.2f});
    model.sharedMaterials = {Make("Lit/Cloth", "cloth"), wood,
                             Make("Lit/Surface", "", {0.12f, 0.11f, 0.105f, 1}, 1, 0.16f),
                             Make("Lit/Surface", "", {0.9f, 0.87f, 0.81f, 1}), Make("Lit/Mark", "")};
    auto& light = table.Add<Lamplight>();
    light.playSize = shape.half;
    // Five centimetres more than the playing area on each side. The shade below is made for this
    // same size, so the two must change together or the shade no longer fits the bed.
    light.bedSize = shape.half + Vector2{0.05f, 0.05f};
    light.lampSpacing = shape.half.x * 0.646f;
    light.bedShade = std::make_shared<Texture>(TableMesh::BedShade(shape, light.bedSize));
    SceneObject& room = table.AddChild("Room");
    auto& walls = room.Add<MeshRenderer>();
    walls.mesh = TableMesh::Room();
    walls.sharedMaterials = {Make("Lit/Floor", "wood"), Make("Lit/Room", "room")};
    return table;
}

void AddBall(SceneObject& table, const std::shared_ptr<Mesh>& mesh, int number, Vector2 at) {
    SceneObject& ball = table.AddChild("Ball " + std::to_string(number));
    // The second coordinate of a place on the cloth is z in space. A height of one radius lets the
    // ball rest on the bed.
    ball.transform.SetLocalPosition({at.x, ballRadius, at.y});
    // The mesh is shared and taken to have a radius of one, so the scale is the radius itself.
    ball.transform.SetLocalScale({ballRadius, ballRadius, ballRadius});
    // Each angle has its own generator with a fixed seed, so a ball lies the same way in each
    // drawing. As k runs from 1 to 3, below the factor 7, no two balls share a seed: ball 0 uses 1
    // to 3, ball 1 uses 8 to 10.
    const auto turn = [&](uint64_t k) {
        return Random(static_cast<uint64_t>(number) * 7 + k).Range(-45.0f, 45.0f);
    };
    ball.transform.SetLocalRotation(Quaternion::Euler(turn(1), 180 + turn(2) * 0.7f, 30 + turn(3) * 0.5f));
    auto& look = ball.Add<MeshRenderer>();
    look.mesh = mesh;
    look.sharedMaterials = {number == 0 ? Make("Lit/Ball", "", {0.927f, 0.906f, 0.849f, 1})
                                        : Make("Lit/Ball", "ball-" + std::to_string(number))};
    const Color mirrored[] = {
        {0.86f, 0.82f, 0.72f, 1},  {0.93f, 0.52f, 0.02f, 1},  {0.015f, 0.06f, 0.42f, 1},
        {0.70f, 0.02f, 0.015f, 1}, {0.14f, 0.03f, 0.28f, 1},  {0.93f, 0.20f, 0.015f, 1},
        {0.01f, 0.22f, 0.08f, 1},  {0.28f, 0.018f, 0.02f, 1}, {0.012f, 0.012f, 0.014f, 1}};
    auto& shadow = ball.Add<ShadowBall>();
    shadow.radius = ballRadius;
    // Nine colours serve sixteen balls, since a striped ball shares the colour of the solid one
    // eight below it: 9 takes entry 1 and 15 takes entry 7, while 8 keeps its own. A number above
    // 16 would run past the array.
    shadow.color = mirrored[number > 8 ? number - 8 : number];
}

void AddCue(SceneObject& table, Vector2 ball, Vector2 target) {
    SceneObject& cue = table.AddChild("Cue");
    // The two points must differ, or there is no direction to aim in.
    const Vector2 aim = (target - ball).Normalized();
    // The cue's origin lies 30 mm behind the surface of the ball, against the aim, and 4 mm above
    // its centre.
    cue.transform.SetLocalPosition(Vector3{ball.x, ballRadius + 0.004f, ball.y} -
                                   Vector3{aim.x, 0, aim.y} * (ballRadius + 0.030f));
    // The small negative y tilts the cue down towards the ball by about 4.3 degrees.
    cue.transform.SetLocalRotation(Quaternion::LookRotation({aim.x, -0.075f, aim.y}));
    auto& look = cue.Add<MeshRenderer>();
    look.mesh = TableMesh::Cue();
    look.sharedMaterials = {
        Make("Lit/Surface", "", {0.17f, 0.35f, 0.59f, 1}, 0),
        Make("Lit/Surface", "", {0.9f, 0.87f, 0.81f, 1}), Make("Lit/Surface", "", {0.79f, 0.65f, 0.47f, 1}),
        Make("Lit/Surface", "", {0.9f, 0.87f, 0.81f, 1}), Make("Lit/Surface", "", {0.14f, 0.11f, 0.10f, 1})};
    cue.Add<ShadowProjector>();
}

// Both points are measured from the middle of the bed; Build lifts them by bedHeight.
struct View {
    const char* name;
    Vector3 eye, at;
    float fieldOfView = 42;
};

void Build(Scene& scene, const View& view) {
    SceneObject& table = AddTable(scene, TableShape::Pool());
    // The place in this array is the number of the ball: entry 0 is the cue ball, and the cue is
    // aimed from it at entry 9.
    const Vector2 balls[] = {{-0.78f, 0.10f},  {0.62f, 0.02f},   {-0.28f, 0.33f},  {0.20f, -0.22f},
                             {0.95f, 0.36f},   {0.48f, 0.28f},   {-0.10f, -0.43f}, {1.10f, -0.30f},
                             {0.30f, 0.08f},   {-0.36f, 0.02f},  {0.70f, -0.36f},  {0.05f, 0.17f},
                             {0.367f, 0.055f}, {-0.62f, -0.34f}, {0.86f, -0.06f},  {0.53f, -0.17f}};
    const auto mesh = TableMesh::Ball();
    int number = 0;
    for (const Vector2 at : balls)
        AddBall(table, mesh, number++, at);
    AddCue(table, balls[0], balls[9]);
    Camera& camera = scene.Make("Camera").Add<Camera>();
    camera.view.fieldOfView = view.fieldOfView;
    camera.view.farPlane = 30;
    camera.GetTransform().SetPosition(view.eye + Vector3{0, bedHeight, 0});
    camera.GetTransform().LookAt(view.at + Vector3{0, bedHeight, 0});
}

// The view from above stands 0.001 off the vertical, since looking straight down would leave the
// camera's turn about its own axis undefined.
const View views[] = {{"table", {-1.62f, 0.66f, 0.52f}, {0.06f, -0.13f, -0.03f}},
                      {"table-close", {-1.25f, 0.30f, 0.25f}, {0.3f, -0.05f, -0.03f}},
                      {"table-pocket", {0.75f, 0.35f, 0.12f}, {1.3f, 0.0f, 0.66f}},
                      {"table-above", {0, 3.6f, -0.001f}, {0, 0, 0}}};
// Each builder keeps a reference to its entry of views and runs long after this loop. That holds
// because views is a static array, declared above and so initialized first.
const auto registered = [] {
    std::vector<RegisteredPicture> pictures;
    for (const View& view : views)
        pictures.emplace_back(view.name, [&view](Scene& scene) { Build(scene, view); });
    return pictures;
}();

} // namespace
