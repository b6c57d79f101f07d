#pragma once

#include "base/Vector.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/data/Fields.h"

// Eases its object to a local position, on real time, and switches itself off there.
class SpringMover : public Component {
public:
    Vector3 target;
    float strength = 8; // in thousandths of the way that is left, every millisecond
    Event<> onFinished;

    // On the object's own mover, which is made when there is none.
    static SpringMover& Begin(SceneObject& object, Vector3 target, float strength = 8);

    FIELDS(SpringMover, Component, target, strength)

private:
    void OnFrame(float seconds) override;
};
