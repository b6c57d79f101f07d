#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"
#include "engine/render/Material.h"
#include "physics/PhysicsBody.h"
#include "play/PoolBallType.h"

#include <string>

class Camera;
class MeshRenderer;
class PoolBallEffects;
class PoolBallLooks;
class PoolMatch;
struct BallSetting;

// One ball on a table: its kind, its body in the physics, its look, and whether it is in play. Every body of
// a ball leads back here: body.GetUserData<PoolBall>().
class PoolBall : public Component, public KoruPhysics::PhysicsUserData {
public:
    PoolBallType myType = PoolBallType::UnknownType;
    bool inGame = false; // its body is in the match's world

    // Set by the ball's template.
    Ref<MeshRenderer> ballRenderer;
    Ref<SceneObject> ballRendererParent; // turned to roll the ball in the interface, when there is one
    Ref<MeshRenderer> shadowRenderer;    // a blob under a ball in the interface; lamps throw the others
    Ref<SceneObject> shadowTransform;
    Ref<PoolBallEffects> effects;
    Ref<SceneObject> poolBallTransformEffects, shadowTransformEffects; // what effects shake
    std::string desatShader;                                           // used for every copied material
    bool useFresnelShaderFolder = false;                               // for textures

    Ref<Camera> perspectiveCamera;            // the match's
    Ref<PoolBallLooks> looks;                 // for changes of kind in play
    std::shared_ptr<BallSetting> ballSetting; // of the challenge that it was created from
    bool returnToBallSettingPos = false;

    FIELDS(PoolBall, Component, myType, ballRenderer, ballRendererParent, shadowRenderer, shadowTransform,
           effects, poolBallTransformEffects, shadowTransformEffects, desatShader, useFresnelShaderFolder)

    KoruPhysics::PhysicsBody& body() const; // of the KoruPBody beside it
    float radius() const;

    PoolBallType BallType() const { return myType; }
    void Init(PoolBallType type, PoolMatch* match);

    // Comes to the height of the cloth and keeps its place, unless it is to look for a free one around the
    // middle of the table.
    void MoveInGame(PoolMatch& match, bool setPosition = false);
    // A potted ball stays visible while it falls.
    void MoveOutOfGame(PoolMatch& match, bool isVisible);

    void SetBallLooks(PoolBallLooks* newLooks);
    void ChangeType(PoolBallType newType, bool changeLook);
    // Shared with all who wear it, or copied, so that this ball can change by itself.
    void SetMaterial(const std::shared_ptr<Material>& material, bool copy);
    void SetMaterial(const std::shared_ptr<Material>& material, int renderQueue);
    // Turns between the two every half second.
    void SetMaterials(std::shared_ptr<Material> first, std::shared_ptr<Material> second, bool copy);
    void SetTexture(const std::string& name);

    // 0 in full colour, 1 grey: balls that may not be hit.
    void SetDesat(float value);
    void LerpDesat(float target, float t) { SetDesat(Lerp(desat, target, t)); }
    float desat = 0;

    // What shines and flies around it; nothing for a ball without effects.
    void SetParticlesActive(bool active);
    void SetTrailActive(bool active);
    void SetVelocityForEffects(float speed);
    void SetEffectsIntensity(float intensity, bool canHaveShake);
    void HideSpin();
    void SetScaleOverride(float scale);

protected:
    void OnFrame(float seconds) override;

private:
    void ShowInOtherBalls();

    mutable KoruPhysics::PhysicsBody* cachedBody = nullptr;
    std::vector<std::shared_ptr<Material>> myMaterials; // to alternate between
    size_t currentMaterialIndex = 0;
    float currentTime = 0;
};
