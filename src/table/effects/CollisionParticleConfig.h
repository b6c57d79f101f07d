/*
 * Declares an effect whose lists say which events it answers, where it then stands and how it is
 * dressed. Init comes first, as it finds the particle system and animator and keeps the callback
 * for the end. A manager can ask IsType or IsFirstContact before it passes an event on. After that
 * the effect runs by itself, frame by frame, until it reports its end or is stopped.
 */
#pragma once

#include "base/Color.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/PoolBallType.h"
#include "table/PoolBallUI.h"

#include <functional>
#include <optional>

class Animator;
class ParticleSystem;
struct CollisionEvent;
struct HitInfo;

namespace KoruPhysics {
struct Collision;
}

// A small show where something happened on the table: particles, an animation, the ball that took part. A
// CollisionParticleManager plays it; it ends by itself.
class CollisionParticleConfig : public Component {
public:
    // Ball, Pocket, Cushion and Lip are read from a collision's tags; the other two stand for
    // moments that have their own methods.
    enum class CollisionType { Ball, Pocket, Cushion, FirstContact, Lip, PickupBall };
    friend ENUM_NAMES(CollisionType, Ball, Pocket, Cushion, FirstContact, Lip, PickupBall);
    // Used for collisions only: a first contact stands where the cue ball was struck, a pickup
    // where the ball is.
    enum class FXPosition { Ball, Collision, OtherBody, ClosestPocket };
    friend ENUM_NAMES(FXPosition, Ball, Collision, OtherBody, ClosestPocket);

    struct CollisionConfig { // what it answers, and where it then stands
        CollisionType collisionType = CollisionType::Ball;
        FXPosition fxPosition = FXPosition::Ball;
        FIELDS(CollisionConfig, NoBase, collisionType, fxPosition)
    };
    struct BallLookConfig { // a likeness of the ball inside the effect
        Ref<SceneObject> parent;
        // The rotation is in Euler angles. The x of the scale also serves as the ball's radius, so
        // the scale is meant to be even.
        Vector3 localPosition, localRotation, localScale{1, 1, 1};
        FIELDS(BallLookConfig, NoBase, parent, localPosition, localRotation, localScale)

        std::unique_ptr<PoolBallUI> poolBallUI;
    };
    struct LookAtDirectionConfig {
        enum class Type { PerspectiveCamera };
        friend ENUM_NAMES(Type, PerspectiveCamera);
        Ref<SceneObject> transform;
        Type type = Type::PerspectiveCamera;
        FIELDS(LookAtDirectionConfig, NoBase, transform, type)
    };
    struct PropertyMappingConfig { // particles as coloured as the player's chalk is rare
        enum class PropertyType { EmmisionColor };
        friend ENUM_NAMES(PropertyType, EmmisionColor);
        enum class SourceType { ChalkType };
        friend ENUM_NAMES(SourceType, ChalkType);
        PropertyType propertyType = PropertyType::EmmisionColor;
        SourceType sourceType = SourceType::ChalkType;
        FIELDS(PropertyMappingConfig, NoBase, propertyType, sourceType)
    };

    bool isPickupType = false;
    std::vector<CollisionConfig> collisionTypes;
    std::vector<BallLookConfig> ballConfigs;
    std::vector<LookAtDirectionConfig> lookAtDirectionConfig;
    // One entry of whatever kind is enough to turn the chalk's colour on.
    std::vector<PropertyMappingConfig> propertyMappingConfig;
    bool showOnReplay = true;
    FIELDS(CollisionParticleConfig, Component, isPickupType, collisionTypes, ballConfigs,
           lookAtDirectionConfig, propertyMappingConfig, showOnReplay)

    using Done = std::function<void(CollisionParticleConfig&)>;
    // Without it there is nothing to play and nobody to tell. The callback may be empty.
    void Init(Done onEndOfEmmision);

    void OnCollision(const CollisionEvent& event, PoolStarter& starter);
    void OnCueFirstContact(const HitInfo& currentHit, PoolStarter& starter);
    void OnPickup(PoolBall& ball, PoolStarter& starter);
    void Play(Vector3 position); // from the beginning
    void Stop();                 // at once, and without telling

    // True when the list has an entry for the type, as a found entry is a pointer that is not
    // null.
    bool IsType(const CollisionEvent& event) const { return ConfigForType(TypeOf(event)); }
    bool IsFirstContact() const { return ConfigForType(CollisionType::FirstContact); }
    const CollisionConfig* ConfigForType(CollisionType type) const; // none when it does not answer that
    static CollisionType TypeOf(const CollisionEvent& event);

protected:
    void OnFrame(float seconds) override;

private:
    void Show(PoolBall* ball, PoolStarter& starter, Vector3 position);
    void TakeChalkColor(PoolStarter& starter);
    void UpdateVisualEnd();
    bool IsPlaying() const;

    // True from Play until the end or Stop; while false, OnFrame does nothing.
    bool isRunning = false;
    Ref<ParticleSystem> system;
    Ref<Animator> animator;
    // The system's own start colour, held only while the chalk's colour stands in for it. Empty
    // means there is nothing to give back.
    std::optional<Color> colorBefore;
    Done onEndOfEmmision;
};
