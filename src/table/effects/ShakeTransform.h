#pragma once

#include "engine/core/Component.h"
#include "engine/core/Curve.h"
#include "engine/data/Fields.h"

// Lets objects tremble about their place, all in the same way, in game time.
class ShakeTransform : public Component {
public:
    Ref<SceneObject> transformToShake;
    std::vector<Ref<SceneObject>> otherTransformsToShake;
    float shakeMult = 0;                 // the strength of all
    Vector3 shakeComponents, shakeSpeed; // by axis
    Vector3 perlinStart;                 // so that axes and copies differ
    bool useCurve = false;
    Curve curve; // over the strength
    FIELDS(ShakeTransform, Component, transformToShake, otherTransformsToShake, shakeMult, shakeComponents,
           shakeSpeed, perlinStart, useCurve, curve)

    void SetToZero();
    void ReplaceTransforms(const Ref<SceneObject>& orig, const Ref<SceneObject>& replacement);

protected:
    void OnFrame(float seconds) override;

private:
    void Place(Vector3 offset);

    Vector3 time;
};
