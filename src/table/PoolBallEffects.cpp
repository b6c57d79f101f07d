/*
 * Turns a few numbers from the ball (aiming intensity, speed, kind, spin) into bounces, shakes,
 * material properties, particles and a trail. Init must run first, so that the shakes work on the
 * ball's own objects. During aiming, SetIntensity switches the whole object on or off and
 * SetPropsForIntensity then applies the listed properties. For a running ball, the particle
 * methods go through the same list of configurations, and SetTrail controls emission separately.
 */
#include "table/PoolBallEffects.h"

#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Trail.h"
#include "table/PoolBall.h"
#include "table/effects/BounceAnimTransform.h"
#include "table/effects/FaceCameraRotator.h"
#include "table/effects/ShakeTransform.h"

#include <algorithm>

DESCRIBED(PoolBallEffects)

void PoolBallEffects::Init(PoolBall& ball) {
    owner = &ball;
    // The camera is copied once, so the ball must already have it.
    if (auto* rotator = Get<FaceCameraRotator>()) rotator->cameraToLookAt = ball.perspectiveCamera;
    for (const Ref<ShakeTransform>& shake : shakes)
        for (const FollowTransform& mapping : transformMappings)
            shake->ReplaceTransforms(mapping.transformToFollow, mapping.myType == FollowTransform::Type::Ball
                                                                    ? ball.poolBallTransformEffects
                                                                    : ball.shadowTransformEffects);
}

// -- While the player aims

void PoolBallEffects::SetIntensity(float intensity, bool canHaveShake) {
    // The shakes act on objects of the ball, so they are set to zero as the effects go off.
    if (intensity <= 0) {
        Owner().SetActive(false);
        for (const Ref<ShakeTransform>& shake : shakes)
            shake->SetToZero();
        return;
    }
    // Must be read before the object is activated. Bounces restart only when the effects come on;
    // repeated calls during aiming just change their alpha and let them run on.
    const bool wasActive = Owner().IsActiveSelf();
    Owner().SetActive(true);
    for (const Ref<BounceAnimTransform>& bounce : bounceAnims) {
        bounce->alphaMultiply = intensity;
        if (!wasActive) bounce->SetToStart();
    }
    for (const Ref<ShakeTransform>& shake : shakes) {
        shake->shakeMult = canHaveShake ? intensity : 0;
        if (!canHaveShake) shake->SetToZero();
    }
}

void PoolBallEffects::SetPropsForIntensity(Material* material, float intensity) {
    if (!material) return;
    for (const PropToChangeWithIntensity& property : propsToChangeWithIntensity)
        property.Apply(*material, intensity);
}

void PoolBallEffects::PropToChangeWithIntensity::Apply(Material& material, float intensity) const {
    // The intensity, bent by the curve if there is one, picks a point in the range: 0.5 in a range
    // from 2 to 6 gives 4 without a curve.
    const float value = floatRange.Lerp(useAnimationCurve && !curve.IsEmpty() ? curve(intensity) : intensity);
    // Goes by the intensity and not by the value, and comes before the branches, so it holds for
    // every type of property.
    if (needsToShow && objectToShow) objectToShow->SetActive(intensity > 0);
    if (myType == PropertyType::Scale) {
        if (objectToShow) objectToShow->transform.SetLocalScale({value, value, value});
        return;
    }
    if (myType == PropertyType::StartColor) {
        // Only alpha is written here, while SetType below writes only red, green and blue. Both
        // can therefore work on the same particle system.
        if (particleSystem) particleSystem->startColor.a = value;
        return;
    }
    Material& changed = overrideMaterial ? *overrideMaterial : material;
    // A material without this property is left alone.
    if (!changed.Has(propName)) return;
    if (myType == PropertyType::FloatRange) return changed.Set(propName, value);
    Color color = changed.GetColor(propName);
    color.a = value;
    changed.Set(propName, color);
}

void PoolBallEffects::HideSpin() {
    if (spinRotatorTransform) spinRotatorTransform->SetActive(false);
}

void PoolBallEffects::SetSpin(float anglesToRotateBy, Vector3 spinDirection) {
    if (anglesToRotateBy <= 0) return HideSpin();
    if (!spinRotatorTransform) return;
    spinRotatorTransform->SetActive(true);
    spinRotatorTransform->transform.SetRotation(Quaternion::LookRotation(spinDirection));
    if (!innerSpinRotatorTransform) return;
    Transform& inner = innerSpinRotatorTransform->transform;
    // The turn is added to the rotation that is already there: 10 degrees a call make 90 after
    // nine calls. Normalising keeps rounding errors from building up over many calls.
    inner.SetLocalRotation(
        (Quaternion::AngleAxis(anglesToRotateBy, upSpin) * inner.LocalRotation()).Normalized());
}

void PoolBallEffects::SetScaleOverride(float scaleOverride) {
    // The factor is applied to the current scale, so calls add up: 1.5 twice gives 2.25.
    for (const Ref<SceneObject>& object : transformsToScale)
        if (object) object->transform.SetLocalScale(object->transform.LocalScale() * scaleOverride);
}

// -- While the ball runs

void PoolBallEffects::SetTrail(bool active) {
    if (trail) trail->isEmitting = active;
}

void PoolBallEffects::SetParticleType(PoolBallType type) {
    // This switches the trail's object by kind, while SetTrail switches its emission. A trail
    // needs both to be drawn anew.
    if (trail) trail->Owner().SetActive(type == PoolBallType::CueBall);
    for (const ParticleConfig& config : particles)
        config.SetType(type);
}

void PoolBallEffects::SetParticleActive(bool active) {
    for (const ParticleConfig& config : particles)
        config.SetActive(active);
}

void PoolBallEffects::SetVelocity(float speed) {
    for (const ParticleConfig& config : particles)
        config.SetVelocity(speed);
}

void PoolBallEffects::ParticleConfig::SetType(PoolBallType type) const {
    const auto found = std::ranges::find(colors, type, &ColorForType::ballType);
    // A kind without an entry keeps the colour that was there before.
    if (found == colors.end() || !particleSystem) return;
    Color& color = particleSystem->startColor;
    color = {found->color.r, found->color.g, found->color.b, color.a};
}

void PoolBallEffects::ParticleConfig::SetVelocity(float speed) const {
    const auto found = std::ranges::find_if(
        velocityList, [&](const VelocityDesc& desc) { return desc.velocityRange.isIncluding(speed); });
    if (found == velocityList.end() || !particleSystem) return;
    // The place of the speed in its range picks the same place in the lifetimes. With speeds 0 to
    // 4 and lifetimes 1 to 3, speed 1 gives 1.5. The first range that includes the speed wins, and
    // a speed outside them all keeps the last multiplier.
    particleSystem->lifetimeMultiplier = found->lifetimeRange.Lerp(found->velocityRange.InverseLerp(speed));
}

void PoolBallEffects::ParticleConfig::SetActive(bool active) const {
    if (particleSystemGO) particleSystemGO->SetActive(active);
}
