/*
 * Draws one triangle with a red, a green and a blue corner from a mesh filled by hand, lying at z
 * = 0 with the camera three units away.
 */
#include "engine/core/Scene.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "pictures/RegisteredPicture.h"

namespace {

const RegisteredPicture triangle("triangle", [](Scene& scene) {
    Camera& camera = scene.Make("Camera").Add<Camera>();
    camera.GetTransform().SetPosition({0, 0, -3});
    camera.view.background = {0.1f, 0.1f, 0.15f, 1};
    MeshRenderer& shape = scene.Make("Triangle").Add<MeshRenderer>();
    shape.mesh = std::make_shared<Mesh>();
    shape.mesh->vertices = {{-1, -1, 0}, {0, 1, 0}, {1, -1, 0}};
    // No texture is set, so the coordinates keep their defaults, but there is still one for each
    // vertex.
    shape.mesh->uv.resize(3);
    shape.mesh->colors = {{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}};
    shape.mesh->triangles = {0, 1, 2};
    shape.sharedMaterials = {std::make_shared<Material>("Unlit/Transparent Colored")};
});

} // namespace
