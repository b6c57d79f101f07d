#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <vector>

class AvatarDisplay;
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
    void Init(Vector3 from, Vector3 to, bool isActive);
};

// The gate before the stages of a group: its name, what was collected there and who leads, or what is still
// missing.
class StageGroupLine : public Component {
public:
    Ref<Label> label, starsLabel, neededStarsLabel, lockedCondition;
    Ref<SceneObject> words; // all below the name
    Ref<SceneObject> lockedParts, openParts;
    Ref<AvatarDisplay> championPicture;
    Ref<Label> championLabel;
    Ref<AvatarDisplay> otherPicture; // the player, or when he leads whoever follows
    Ref<Label> otherLabel;
    std::vector<Ref<SceneObject>> champions; // all about them, where the group ranks its players
    std::vector<Ref<Widget>> coloredWidgets; // take the group's colour
    FIELDS(StageGroupLine, Component, label, starsLabel, neededStarsLabel, lockedCondition, words,
           lockedParts, openParts, championPicture, championLabel, otherPicture, otherLabel, champions,
           coloredWidgets)

    void Init(const StageGroupDefinition& group);

private:
    void ShowChampion(const StageGroupDefinition& group);
};
