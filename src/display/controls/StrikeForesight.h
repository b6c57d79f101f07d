#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class PoolStarter;
class UIAimLineWithPowerSimulator;

// While developers look into strikes, the cloth shows where the one would lead for which the cue is drawn back.
class StrikeForesight : public Component {
public:
    Ref<SceneObject> lines; // a template with a UIAimLineWithPowerSimulator
    FIELDS(StrikeForesight, Component, lines)

private:
    void OnFrame(float seconds) override;
    static bool IsWanted(const PoolStarter& hall);
    Ref<UIAimLineWithPowerSimulator> onCloth;
};
