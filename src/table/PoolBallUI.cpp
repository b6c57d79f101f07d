/*
 * Turns a table ball into a picture for the interface. One Init makes the ball and passes it to
 * the other, which replaces the ball shown before, takes it off physics, fits it to the place and
 * gives it a material. Both of its renderers are left switched off. The sphere's radius is
 * measured from the mesh at the end and is what worldRadius returns.
 */
#include "table/PoolBallUI.h"

#include "base/Log.h"
#include "engine/render/Lamplight.h"
#include "engine/render/Layers.h"
#include "engine/render/MeshRenderer.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"
#include "table/PoolBallLooks.h"
#include "table/world/KoruPBody.h"
#include "table/world/KoruPShape.h"

void PoolBallUI::Init(PoolBallType type, PoolStarter& starter, const Place& place,
                      const PoolBallLooks* looks) {
    const TableConfig& config =
        starter.selectedTableConfig ? *starter.selectedTableConfig : starter.GetTableConfig(0);
    // With no table chosen, the first configuration supplies both the ball and its looks.
    Init(type, starter.CreateBall(config, false), place, looks ? *looks : starter.BallLooksOn(config));
}

void PoolBallUI::Init(PoolBallType type, PoolBall& ball, const Place& place, const PoolBallLooks& looks) {
    // The ball before is destroyed, unless the same one is passed in again.
    if (shown && shown != &ball) shown->Owner().Destroy();
    shown = &ball;
    localScale = place.radius;
    Transform& transform = ball.GetTransform();
    const float scale = transform.LocalScale().x;
    if (place.parent) ball.Owner().SetParent(place.parent, SceneObject::Keep::Local);
    if (place.changeLayer) ball.Owner().SetLayerOfTree(Layers::ui);
    if (auto* body = ball.Get<KoruPBody>()) { // no physics moves it
        body->updateTransform = false;
        body->SetOn(false);
    }
    if (auto* collider = ball.Get<KoruPSphereCollider>()) {
        // Scales the ball so that its sphere gets the radius of the place: scale 1, sphere 0.5 and
        // place 20 give 40.
        const float size = scale * place.radius / collider->sphere->radius;
        transform.SetLocalScale({size, size, size});
        collider->sphere->isTrigger = true;
    }
    transform.SetLocalPosition({});
    ball.ballRenderer->GetTransform().SetLocalRotation({});
    ball.myType = type;
    // Without a look the ball keeps the material it came with.
    if (const MaterialForBallType* look = looks.GetMaterialForBallType(type))
        ball.SetMaterial(look->material, place.renderQueue);
    else
        Log::Error("A ball in the interface has no look: " + EnumText(type));
    // Has to follow the new parent and scale, because it measures in world scale.
    UpdateRadius();

    ball.ballRenderer->SetOn(false);
    if (ball.shadowRenderer) {
        ball.shadowRenderer->GetMaterial()->queue = place.renderQueue;
        ball.shadowRenderer->SetOn(false);
    }
    if (auto* shadow = ball.GetBelow<ShadowBall>()) shadow->SetOn(false); // that is for tables
}

// Needs a shown ball with a sphere collider, so Init must have run.
float PoolBallUI::worldRadius() const { return shown->Get<KoruPSphereCollider>()->sphere->radius; }

void PoolBallUI::UpdateRadius() {
    auto* collider = shown ? shown->Get<KoruPSphereCollider>() : nullptr;
    const MeshRenderer* renderer = shown ? shown->ballRenderer.Get() : nullptr;
    if (!collider || !renderer || !renderer->mesh) return;
    // Half the bounds is the radius. The largest side counts, and the x scale stands for all three
    // axes, as Init scales evenly.
    const Vector3 size = renderer->mesh->GetBounds().Size() * 0.5f;
    collider->sphere->radius = MathEx::Max(size.x, size.y, size.z) * renderer->GetTransform().WorldScale().x;
}
