#pragma once

#include "engine/core/Routine.h"
#include "engine/render/MeshRenderer.h"

class Widget;

// A play chip that leaves the row where chips are counted and flies through the picture, in front of all that
// is there.
class ChipAnimation : public Component {
public:
    Ref<MeshRenderer> coin;
    float spawnDuration = 0.22f, moveDuration = 0.83f;
    FIELDS(ChipAnimation, Component, coin, spawnDuration, moveDuration)

    // Where it is in the interface.
    struct Pose {
        Vector3 position;
        Quaternion rotation;
        float scale = 1;
    };
    Pose Over(const Widget& widget) const; // as large as it, its face to the player
    static Pose Of(const Transform& thing);
    static Pose SeenBy(const Transform& eye, float fieldOfView, const Transform& thing);

    Routine DoFly(Pose from, Pose to);
    void Hide() { coin->Owner().SetActive(false); }

private:
    void Show(const Pose& pose);
};
