// Balls and a cue among the widgets, as buttons and the rack of potted balls show them.

#include "engine/core/Scene.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Layers.h"
#include "engine/render/MeshRenderer.h"
#include "engine/widgets/InterfaceRoot.h"
#include "pictures/Pictures.h"

namespace {

MeshRenderer& Add(SceneObject& root, const char* scene, Vector3 at, Vector3 turn, float scale) {
    SceneObject& object = Copy(*SceneTemplates::Find(scene), &root);
    object.SetLayerOfTree(Layers::ui);
    object.transform.SetLocalPosition(at);
    object.transform.SetLocalRotation(Quaternion::Euler(turn));
    object.transform.SetLocalScale({scale, scale, scale});
    MeshRenderer& renderer = *object.Get<MeshRenderer>();
    for (int slot = 0; slot < renderer.MaterialCount(); slot++)
        renderer.GetMaterial(slot)->queue = 5000;
    return renderer;
}

const RegisteredPicture things("things", [](Scene& scene) {
    SceneObject& root = scene.Make("Interface");
    root.Add<InterfaceRoot>();
    for (int number = 1; number <= 15; number++) {
        const float x = static_cast<float>(number - 8) * 78;
        MeshRenderer& ball = Add(root, "table/Ball", {x, 120, 0}, {0, 70, 15}, 34);
        ball.SetMaterial(Material::Load("balls/" + std::to_string(number)));
        ball.GetMaterial()->queue = 5000;
        // A window over the middle half of the screen, soft at its ends.
        ball.GetMaterial()->Set("_PanelSizeFactor", Vector4{4, 2, 0, 0});
        ball.GetMaterial()->Set("_PanelOffsetAndSharpness", Vector4{0.25f, 0, 5, 1000});
    }
    Add(root, "table/Cue", {420, -60, 0}, {0, 90, 0}, 600);
});

} // namespace
