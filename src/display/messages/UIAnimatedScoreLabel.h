#pragma once

#include "engine/animation/Sequence.h"
#include "engine/core/Completion.h"

class Label;

// Points that fly from where they were made to where they count.
class UIAnimatedScoreLabel : public Component {
public:
    Ref<Label> scoreLabel;
    Ref<Sequence> animation; // gets "StartPosition" and "EndPosition"
    FIELDS(UIAnimatedScoreLabel, Component, scoreLabel, animation)

    // Both points are the interface's. A flight that is interrupted does not call back.
    void ShowWorldPos(const std::string& text, Vector3 from, Vector3 to, Completion<> onComplete);
    void Stop();
    bool isInAnimation() const { return isFlying; }

private:
    void OnDisabled() override { isFlying = false; }
    Routine DoShow(Completion<> onComplete);
    bool isFlying = false;
};
