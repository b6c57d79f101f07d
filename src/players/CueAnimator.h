#pragma once

#include "base/Quaternion.h"
#include "cameras/aiming/CueAnimatorSettings.h"
#include "engine/core/Component.h"
#include "players/PlayerVisualState.h"
#include "table/BallTable.h"

class CueModelCustomization;
class PoolCueDefinition;
class PoolMatch;
class PoolPlayerBase;
class PoolStarter;
struct HitBallParams;

// The cue in a player's hands: behind the ball, upright beside the table, and on its way between the two. Its
// own object moves as the cue does; the model lies below it.
class CueAnimator : public Component {
public:
    using CueAnimatorSettings = ::CueAnimatorSettings;
    class ShotProgression; // a whole stroke: ShotProgression.h

    Ref<SceneObject> shadowProjector;
    Ref<SceneObject> cueTipTransform; // for whoever wants to follow it
    Ref<CueModelCustomization> modelCustomization;
    float roundedCornerRadiusFactor = 0; // of the way around the table
    float maxStandiuppinesToShowShadow = 0.2f;

    FIELDS(CueAnimator, Component, shadowProjector, cueTipTransform, modelCustomization,
           roundedCornerRadiusFactor, maxStandiuppinesToShowShadow)

    PlayerVisualState visualState; // drawn last, by a seat that is watched

    // Ready to strike.
    struct InnerTransform {
        Vector3 position;
        Quaternion rotation;
        const CueAnimatorSettings* settings = nullptr; // of the table's cameras, as below
    };
    // Upright.
    struct PositionParams {
        BallTable::CollisionPoint tableCollisionPoint; // where the player stands
        Vector3 position, lookAtPosition;
        const CueAnimatorSettings* settings = nullptr;
        Quaternion rotation() const { return Quaternion::LookRotation(lookAtPosition - position); }
    };

    void SetCue(const PoolCueDefinition& cue);

    // At the table that was chosen. The cue is drawn back by powerOffset metres, or by what the power shows.
    static InnerTransform GetNormalPosition(const PoolStarter& starter, float powerOffset,
                                            Vector3 cueBallPosition, float horizontalAngle,
                                            float verticalAngle, Vector3 spin);
    static InnerTransform GetNormalPosition(const PoolMatch& match, float powerOffset,
                                            Vector3 cueBallPosition, float horizontalAngle,
                                            float verticalAngle, Vector3 spin);
    static float DisplaceForPower(const PoolStarter& starter, float power);
    PositionParams GetCueUprightPosition(const PoolStarter& starter, float usedAngle, Vector3 myPosition,
                                         float moveAwayModifier = 0,
                                         const CueAnimatorSettings* settings = nullptr) const;

    void SetNormalTransform(const InnerTransform& pose);
    void SetTransforms(const InnerTransform& lying, const PositionParams& upright, float t); // 0 to 1
    void SetShadows(float standup, const CueAnimatorSettings* settings); // without settings it keeps its size

    // The first settings of the table's cameras.
    static const CueAnimatorSettings& Settings(const PoolStarter& starter);
};

// Poses the cue while a strike is shown: time runs from 0 to 1 while the player stands up.
void PoseCueDuringShot(CueAnimator& cue, const PoolPlayerBase& player, const HitBallParams& hitParams,
                       float time);
