#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <vector>

class Label;
class UISprite;
class Widget;
struct StageGroupDefinition;

// A piece of the way between two stages: bright once it has been walked, dotted before.
class CareerLine : public Component {
public:
    Ref<UISprite> mainLine;
    Ref<SceneObject> spriteActive, spriteNotActive; // shown for the one and the other
    FIELDS(CareerLine, Component, mainLine, spriteActive, spriteNotActive)

    void Init(bool isActive);
};

// The gate before the stages of a group: its name, what was collected there, and what is still missing.
class StageGroupLine : public Component {
public:
    Ref<Label> label, starsLabel, neededStarsLabel, lockedCondition;
    Ref<SceneObject> lockedParts, openParts;
    std::vector<Ref<Widget>> coloredWidgets; // take the group's colour
    FIELDS(StageGroupLine, Component, label, starsLabel, neededStarsLabel, lockedCondition, lockedParts,
           openParts, coloredWidgets)

    void Init(const StageGroupDefinition& group);
};
