#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class Widget;

// Glides towards a target again and again, and a pulse spreads where it arrives.
class PointTo : public Component {
public:
    Ref<Widget> pointer; // the pulse
    FIELDS(PointTo, Component, pointer)

    void StartPointing(SceneObject& target, Vector3 displacement); // in the world, where each glide starts
    void Hide();

private:
    void OnFrame(float seconds) override;
    void UpdatePoint();
    Routine ActivatePointer();

    Ref<SceneObject> pointToTransform;
    Vector3 displaceWorld;
    float time = 0; // 0: where the glide starts; 1: at the target
    int direction = 1;
};
