#pragma once

#include "engine/core/Routine.h"
#include "ui/widgets/UIElementPool.h"

class UIAnimationElement;
class UISprite;
class Widget;

// Where one coin of a pile lies, and how it looks.
struct ChipDef {
    int type = 0;
    Vector2 position;
    int depth = 0;
    FIELDS(ChipDef, NoBase, type, position, depth)
};

class ChipInStack : public Component {
public:
    std::vector<std::string> spriteNames; // by type
    Ref<UISprite> sprite;
    Ref<UIAnimationElement> inAnimation, outAnimation;
    FIELDS(ChipInStack, Component, spriteNames, sprite, inAnimation, outAnimation)

    void Init(int type, int depth);
    Routine DoInAnimation(float delay);
    Routine DoOutAnimation(float delay);

private:
    void Rest();
};

// A pile that shows as many of its coins as a pack is worth, the lowest ones first.
class ChipStackController : public Component {
public:
    std::vector<ChipDef> chipDefs; // from the lowest to the highest
    UIElementPool chipPool;
    float delayBetweenChipAnimsIn = 0.1f, delayBetweenChipAnimsOut = 0.025f; // seconds
    FIELDS(ChipStackController, Component, chipDefs, chipPool, delayBetweenChipAnimsIn,
           delayBetweenChipAnimsOut)

    void Init();
    void SetChipsActive(int numberOfChips);
    void ShowChipsAnimated(int fromChips, int toChips); // one after another they come, or go

private:
    std::vector<Ref<ChipInStack>> chips;
};
