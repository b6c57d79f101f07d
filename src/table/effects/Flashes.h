#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// Lets a set of objects flash up for a moment now and then, as photographers do.
class Flashes : public Component {
public:
    std::vector<Ref<SceneObject>> transparentObjects; // get the material value _Alpha
    std::vector<Ref<SceneObject>> cutoutObjects;      // get a grey as colour
    float timeTillFlash = 1, randomTimeTillFlash = 2; // seconds, and up to so many more
    float flashDuration = 0.2f;                       // in real time
    float minAlpha = 0, maxAlpha = 1;
    FIELDS(Flashes, Component, transparentObjects, cutoutObjects, timeTillFlash, randomTimeTillFlash,
           flashDuration, minAlpha, maxAlpha)

    void StartFlashing();
    void SetIntensity(float intensity);

protected:
    void OnEnabled() override { StartFlashing(); }

private:
    Routine Flash();

    RoutineHandle flashing;
};
