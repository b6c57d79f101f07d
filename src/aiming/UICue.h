#pragma once

#include "base/Color.h"
#include "base/Quaternion.h"
#include "base/Range.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/DisplayPart.h"
#include "play/display/UIPowerSlider.h"

#include <memory>

class Material;
class PoolCueDefinition;
class UICueStrength;
class UISprite;
class Widget;

// The aim as it lies on the table: the cue, the aim line with the ghost ball at its end, the lines of both
// balls after the hit, and the mark of the spin. Its sprites lie flat in a panel over the cloth: their up is
// the world's +z, their pivots are at the bottom.
class UICue : public Component {
public:
    struct ColorForSpeed {
        float maxSpeed = 0; // metres a second
        Color color;
        FIELDS(ColorForSpeed, NoBase, maxSpeed, color)
    };
    enum class DisplayCueType { Opague, Transparent, None };

    FloatRange cueRadius{0.01f, 0.03f}; // at the tip, and a cue's length behind it
    float cueLength = 1;
    float circleRadius = 0.02f; // how far from the ball's middle the tip can strike
    std::vector<ColorForSpeed> colorsForSpeed;
    FloatRange cueDisplaceWithPower; // how far the cue is drawn back
    bool showPowerInUI = false, showPowerMainUI = false;
    bool ignoreColorChangesToLines = false, ignoreShear = false;
    Color legalColor{0, 1, 0}, illegalColor{1, 0, 0}; // of what the aim is on
    bool showsCueBallPath = false; // also in schemes that tell only where the hit ball goes

    Ref<SceneObject> directionContainer; // of the three aim lines
    Ref<UISprite> directionSprite, directionSpritePower, directionSprite2;
    Ref<UISprite> ballAtTheEndOfDirection;
    Ref<SceneObject> illegalCross; // in it
    Ref<UISprite> reboundCue, reboundObject;
    Ref<UISprite> arrowSprite, impactSprite;
    Ref<UISprite> powerSprite;
    Ref<SceneObject> cue;      // its up points along the shot
    Ref<SceneObject> innerCue; // moves back with the power
    Ref<SceneObject> cueModel, cueModelTransparent;
    std::shared_ptr<Material> cueGrainMaterial, cueHandleMaterial;
    Ref<SceneObject> spinHolderTransform, spinTargetInGame;
    Ref<UISprite> spin, spinCenter, spinRing;

    FIELDS(UICue, Component, cueRadius, cueLength, circleRadius, colorsForSpeed, cueDisplaceWithPower,
           showPowerInUI, showPowerMainUI, ignoreColorChangesToLines, ignoreShear, legalColor, illegalColor,
           showsCueBallPath, directionContainer, directionSprite, directionSpritePower, directionSprite2,
           ballAtTheEndOfDirection, illegalCross, reboundCue, reboundObject, arrowSprite, impactSprite,
           powerSprite, cue, innerCue, cueModel, cueModelTransparent, cueGrainMaterial, cueHandleMaterial,
           spinHolderTransform, spinTargetInGame, spin, spinCenter, spinRing)

    DisplayPart<MatchDisplay::UIPowerSlider> powerSlider;

    // What was drawn last, for recordings.
    Vector3 startPoint, endPoint, displayedSpin, worldBallPosition;
    float displayedPower = 0, aimAngle = 0, angleDeg = 0;

    struct Aim {
        Vector3 worldStart, worldEnd;
        float power = 0, aimAngle = 0;
        Vector3 spin;
        float powerFactor = 1; // what the spin leaves of the speed
        float speed = 0;
        float ballRadius = 0;
    };
    void PointTo(const Aim& aim);                     // and shows it
    void PointToDontChangeVisibility(const Aim& aim); // only moves things
    void SetAngle(float elevation);                   // after PointTo
    void SetCuePower(float normalizedPower, float powerFactor, float speed);
    void SetCueDisplace(float displace);

    // Lines from start to end; the shear spreads their far end.
    void PointCueRebound(Vector3 worldStart, Vector3 worldEnd, float shear);
    void PointObjectRebound(Vector3 worldStart, Vector3 worldEnd, float shear);
    void PointObjectArrow(Vector3 worldStart, Vector3 worldEnd, float shear);
    void SetTopBottomAlpha(float top, float bottom);
    void SetDirectionColor(Color color);
    void SetObjectColor(Color color);
    void SetIllegal(bool isIllegal); // the aim is on a ball that must not be hit first
    void SetIsPlayerAimingSpin(bool aiming);

    void HideLines();
    void HideReboundLines();
    void HidePower();
    void SetCue(const PoolCueDefinition* newCue, UICueStrength* strength);
    void SetDisplayCueType(DisplayCueType type);
    const ColorForSpeed& FindColorForSpeed(float speed) const; // the last one for all that is faster

    static void Line(SceneObject& container, UISprite& line, Vector3 worldStart, Vector3 worldEnd);
    static void Line(UISprite& line, Vector3 worldStart, Vector3 worldEnd);
    // At the far end of the table a line must be seen as well as nearby.
    static void BroadenFarAway(UISprite& line, Vector3 place);
    // Degrees between +z and a direction, as an aim angle.
    static float AngleForDirection(Vector3 direction);
    static Quaternion RotationForDirection(Vector3 direction);
    static void SetScaleToFitRadius(Widget& widget, float radius);

private:
    void PointSheared(const Ref<UISprite>& sprite, Vector3 worldStart, Vector3 worldEnd, float shear);
    void PlaceGhostBall(const Aim& aim);
    void PlaceCue(const Aim& aim);
    static void FaceCamera(UISprite& sprite, Vector3 position);
    void SetShear(UISprite& sprite, Vector2 shear) const;
};
