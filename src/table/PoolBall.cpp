/*
 * Keeps one ball's scene object, physics body, material and effects in step. Init comes first and
 * hands the ball to its effects; MoveInGame and MoveOutOfGame then set the inGame flag together
 * with the body's membership of the match's world. Changes of look all pass through SetMaterial,
 * which also updates the colour that other balls mirror. While myMaterials holds entries, OnFrame
 * keeps swapping them. The effect methods pass their values on and do nothing when the ball has no
 * effects.
 */
#include "table/PoolBall.h"

#include "base/Vector3Ex.h"
#include "engine/render/Camera.h"
#include "engine/render/Lamplight.h"
#include "engine/render/MeshRenderer.h"
#include "physics/PhysicsWorld.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "table/PlaceBallPosition.h"
#include "table/PoolBallEffects.h"
#include "table/PoolBallLooks.h"
#include "table/TableConfig.h"
#include "table/world/KoruPBody.h"

DESCRIBED(PoolBall)

KoruPhysics::PhysicsBody& PoolBall::body() const {
    // Looked up once and then kept. The way back from the body to the ball is also set here, so it
    // exists only after the first call. The cast is needed because this method is const while
    // userData is not.
    if (!cachedBody) {
        cachedBody = Get<KoruPBody>()->GetBodyWithShape();
        cachedBody->userData = const_cast<PoolBall*>(this);
    }
    return *cachedBody;
}

float PoolBall::radius() const { return body().shape->GetDistanceToSurface(); }

void PoolBall::Init(PoolBallType type, PoolMatch* match) {
    // The camera has to be stored before the effects are initialised, because they read it from
    // the ball. Without a match the ball keeps the camera it had.
    if (match) perspectiveCamera = match->ui->perspectiveCamera;
    myType = type;
    if (effects) effects->Init(*this);
}

// -- In play and out of it

void PoolBall::MoveInGame(PoolMatch& match, bool setPosition) {
    // How far it has turned in its pocket depends on the frames of this device.
    if (!inGame) body().currentTransform.rotation = {};
    inGame = true;
    Owner().SetActive(true);
    match.world->AddPhysicsBody(&body());
    body().isActive = true;
    GetTransform().SetPosition(
        Vector3Ex::OnGround(GetTransform().Position(), match.starter->selectedTableConfig->ballY()));
    if (!setPosition) return;
    // The cue ball gives the height here. The scene object and the body are both written, so that
    // they agree on the place that was found.
    const Vector3 place = Vector3Ex::OnGround(PlaceBallPosition({}, *this, *match.world, match.balls, 4),
                                              match.cueBall->GetTransform().Position().y);
    GetTransform().SetPosition(place);
    body().currentTransform.position = place;
}

void PoolBall::MoveOutOfGame(PoolMatch& match, bool isVisible) {
    inGame = false;
    Owner().SetActive(isVisible);
    // The body leaves the world whether or not the ball stays visible, so a visible ball can be
    // out of play.
    match.world->RemovePhysicsBody(&body());
}

// -- Its look

void PoolBall::SetBallLooks(PoolBallLooks* newLooks) { looks = newLooks; }

void PoolBall::ChangeType(PoolBallType newType, bool changeLook) {
    // The kind changes even when the look does not. If no look is wanted or found, the material
    // stays, and so does a running alternation.
    myType = newType;
    const MaterialForBallType* look = changeLook && looks ? looks->GetMaterialForBallType(newType) : nullptr;
    if (!look) return;
    myMaterials.clear();
    const MaterialForBallType* second =
        newType == PoolBallType::PickupBallActivated
            ? looks->GetMaterialForBallType(PoolBallType::PickupBallActivated1)
            : nullptr;
    if (second) return SetMaterials(look->material, second->material, true); // ready to be collected
    SetMaterial(look->material, true);
}

void PoolBall::SetMaterial(const std::shared_ptr<Material>& material, bool copy) {
    if (!ballRenderer || !material) return;
    if (copy) {
        // The shader is set on the copy, so the others who share the material keep theirs.
        auto own = std::make_shared<Material>(*material);
        if (!desatShader.empty()) own->SetShader(Shader::Find(desatShader));
        ballRenderer->SetMaterial(std::move(own));
    } else {
        ballRenderer->SetMaterial(material);
    }
    ShowInOtherBalls();
}

void PoolBall::SetMaterial(const std::shared_ptr<Material>& material, int renderQueue) {
    // The type of the second argument picks the overload: false means shared, while an int would
    // be taken as a queue and call this method again.
    SetMaterial(material, false);
    if (ballRenderer && material) ballRenderer->GetMaterial()->queue = renderQueue;
}

// Polished balls mirror each other.
void PoolBall::ShowInOtherBalls() {
    auto* seen = GetBelow<ShadowBall>();
    // Needs a ballRenderer; SetMaterial has checked it before calling.
    const Material* material = ballRenderer->GetMaterial();
    if (!seen || !material || !material->Has("_Mirrored")) return;
    const Color own = material->GetColor("_Color"), mean = material->GetColor("_Mirrored");
    // The two colours are multiplied by channel: 0.5 in one and 0.8 in the other give 0.4. Alpha
    // is fixed at 1.
    seen->color = {own.r * mean.r, own.g * mean.g, own.b * mean.b, 1};
}

void PoolBall::SetMaterials(std::shared_ptr<Material> first, std::shared_ptr<Material> second, bool copy) {
    // The first material must be shown before the pointers are moved into the list, since a moved
    // pointer is empty.
    SetMaterial(first, copy);
    myMaterials = {std::move(first), std::move(second)};
    currentMaterialIndex = 0;
    currentTime = 0;
}

void PoolBall::OnFrame(float seconds) {
    if (myMaterials.empty()) return;
    constexpr float durationForMaterialChange = 0.5f;
    currentTime += seconds;
    if (currentTime < durationForMaterialChange) return;
    // The rest is carried over, so the rhythm does not drift: 0.48 s and a frame of 0.05 s leave
    // 0.03 s. A very long frame still swaps just once.
    currentTime -= durationForMaterialChange;
    currentMaterialIndex = (currentMaterialIndex + 1) % myMaterials.size();
    SetMaterial(myMaterials[currentMaterialIndex], true);
}

void PoolBall::SetTexture(const std::string& name) {
    if (name.empty() || !ballRenderer) return;
    const std::string folder = useFresnelShaderFolder ? "PoolTextures/Balls/Fresnel/" : "PoolTextures/Balls/";
    if (auto texture = Texture::Load(folder + name + ".png"))
        ballRenderer->GetMaterial()->Set("_MainTex", std::move(texture));
}

void PoolBall::SetDesat(float value) {
    // Stored even without a renderer, since LerpDesat starts from it at its next call.
    desat = value;
    if (!ballRenderer) return;
    Material* material = ballRenderer->GetMaterial();
    if (material && material->Has("_Desat")) material->Set("_Desat", value);
}

// -- Its effects

void PoolBall::SetParticlesActive(bool active) {
    if (!effects) return;
    // The kind is set before the particles are shown, so that they start in its colour.
    if (active) effects->SetParticleType(myType);
    effects->SetParticleActive(active);
}

void PoolBall::SetTrailActive(bool active) {
    if (effects) effects->SetTrail(active);
}

void PoolBall::SetVelocityForEffects(float speed) {
    if (effects) effects->SetVelocity(speed);
}

void PoolBall::SetEffectsIntensity(float intensity, bool canHaveShake) {
    if (!effects) return;
    effects->SetIntensity(intensity, canHaveShake);
    // Without a renderer the material is null, and then no property is changed at all.
    effects->SetPropsForIntensity(ballRenderer ? ballRenderer->GetMaterial() : nullptr, intensity);
}

void PoolBall::HideSpin() {
    if (effects) effects->HideSpin();
}

void PoolBall::SetScaleOverride(float scale) {
    if (effects) effects->SetScaleOverride(scale);
}
