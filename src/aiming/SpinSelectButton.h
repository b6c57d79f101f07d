#pragma once

#include "base/Vector.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class SpinControl;
class UISprite;
class Widget;

// The small cue ball of the match screen: shows the chosen spin, keeps it for the player, and opens the large
// one.
class SpinSelectButton : public Component {
public:
    Ref<SpinControl> cueHitControl;
    Ref<SceneObject> cueHitLayer;
    Ref<UISprite> spinTarget;
    FIELDS(SpinSelectButton, Component, cueHitControl, cueHitLayer, spinTarget)

    Vector3 relativeRadiusVector; // x right, y up; 1 at the rim

    void OnClick();
    void Close(); // the large ball, if it is open
    Vector3 GetSpin() const { return relativeRadiusVector; }
    void SetSpin(Vector3 spin);
    void ResetSpin(); // of both
    // Where the tip meets the ball, from its centre; baseRadius leads to where a centred hit would.
    Vector3 GetHitRadius(Vector3 baseRadius) const;

    void ListOperations(OperationList& list) override;
};

// Moves the mark of a spin on the picture of a ball: at 1 their edges meet.
void PlaceSpinMark(UISprite& mark, const Widget& ball, Vector3 spin);
