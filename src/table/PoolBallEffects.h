#pragma once

#include "base/Color.h"
#include "base/Range.h"
#include "engine/core/Component.h"
#include "engine/core/Curve.h"
#include "engine/data/Fields.h"
#include "engine/render/Material.h"
#include "play/PoolBallType.h"

class BounceAnimTransform;
class ParticleSystem;
class ShakeTransform;
class Trail;

// What shines, trembles and flies around a ball: more of it the harder the player is about to strike or the
// faster the ball runs. Its object is active while the intensity is above 0.
class PoolBallEffects : public Component {
public:
    // In the rig's template, something of its own stands for the ball that it will be put on.
    struct FollowTransform {
        enum class Type { Shadow, Ball };
        friend ENUM_NAMES(Type, Shadow, Ball);

        Type myType = Type::Shadow;
        Ref<SceneObject> transformToFollow;
        FIELDS(FollowTransform, NoBase, myType, transformToFollow)
    };

    struct PropToChangeWithIntensity {
        enum class PropertyType { FloatRange, AlphaRange, StartColor, Scale };
        friend ENUM_NAMES(PropertyType, FloatRange, AlphaRange, StartColor, Scale);

        PropertyType myType = PropertyType::FloatRange;
        std::shared_ptr<Material> overrideMaterial; // instead of the ball's
        Ref<ParticleSystem> particleSystem;         // for StartColor: its alpha
        bool needsToShow = false;                   // hides the object at 0
        Ref<SceneObject> objectToShow;
        std::string propName; // of the material
        ::FloatRange floatRange;
        bool useAnimationCurve = false;
        Curve curve; // over the intensity
        FIELDS(PropToChangeWithIntensity, NoBase, myType, overrideMaterial, particleSystem, needsToShow,
               objectToShow, propName, floatRange, useAnimationCurve, curve)

        void Apply(Material& material, float intensity) const;
    };

    struct ParticleConfig {
        struct ColorForType {
            PoolBallType ballType = PoolBallType::Stripes;
            Color color;
            FIELDS(ColorForType, NoBase, ballType, color)
        };
        struct VelocityDesc {
            FloatRange velocityRange, lifetimeRange;
            FIELDS(VelocityDesc, NoBase, velocityRange, lifetimeRange)
        };

        Ref<SceneObject> particleSystemGO;
        Ref<ParticleSystem> particleSystem;
        std::vector<ColorForType> colors;
        std::vector<VelocityDesc> velocityList; // faster balls leave longer traces
        FIELDS(ParticleConfig, NoBase, particleSystemGO, particleSystem, colors, velocityList)

        void SetType(PoolBallType type) const;
        void SetVelocity(float speed) const;
        void SetActive(bool active) const;
    };

    std::vector<Ref<BounceAnimTransform>> bounceAnims;
    std::vector<Ref<ShakeTransform>> shakes;
    Ref<Trail> trail;                           // the cue ball's alone
    Vector3 upSpin{0, 1, 0};                    // the axis of the inner part
    Ref<SceneObject> spinRotatorTransform;      // shows the spin that a strike will give
    Ref<SceneObject> innerSpinRotatorTransform; // turns inside it
    std::vector<FollowTransform> transformMappings;
    std::vector<Ref<SceneObject>> transformsToScale;
    std::vector<PropToChangeWithIntensity> propsToChangeWithIntensity;
    std::vector<ParticleConfig> particles;
    FIELDS(PoolBallEffects, Component, bounceAnims, shakes, trail, upSpin, spinRotatorTransform,
           innerSpinRotatorTransform, transformMappings, transformsToScale, propsToChangeWithIntensity,
           particles)

    Ref<PoolBall> owner;

    void Init(PoolBall& ball);
    void SetParticleType(PoolBallType type);
    void SetParticleActive(bool active);
    void SetTrail(bool active);
    void SetVelocity(float speed);
    void SetIntensity(float intensity, bool canHaveShake); // 0 to 1
    void SetPropsForIntensity(Material* material, float intensity);
    void HideSpin();
    // Turns on from call to call.
    void SetSpin(float anglesToRotateBy, Vector3 spinDirection);
    void SetScaleOverride(float scaleOverride); // times what it was
};
