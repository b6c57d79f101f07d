#pragma once

#include "base/Vector.h"
#include "engine/core/Completion.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <vector>

class Label;
class UISprite;
class Widget;

// A cue ball that can be spent, in its place.
class UICuesContainerBall : public Component {
public:
    Ref<UISprite> ball, bck;
    FIELDS(UICuesContainerBall, Component, ball, bck)

    void SetActive(bool active);
    void AnimateSpend(Completion<> onComplete);

private:
    Routine DoSpend(Completion<> onComplete);
};

// The cue balls that a player has left, in a row that ends at the right edge.
class UICuesContainer : public Component {
public:
    Ref<UICuesContainerBall> ballTemplate;
    Ref<Widget> container;
    Ref<Label> label;
    FIELDS(UICuesContainer, Component, ballTemplate, container, label)

    void Init(int numBalls);
    void SetNumActiveBalls(int numActiveBalls);
    void SpendActiveBall(int numActiveBalls, Completion<> onComplete); // the one after so many

private:
    std::vector<Ref<UICuesContainerBall>> balls;
};
