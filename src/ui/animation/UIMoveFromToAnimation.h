#pragma once

#include "base/Range.h"
#include "engine/core/Easing.h"
#include "ui/animation/UIAnimationElement.h"

class Widget;

// Moves its target between two places of its parent's space.
class UIMoveFromToAnimation : public UIFromToAnimation {
public:
    enum class MoveType { MoveBothXY, MoveX, MoveY, MoveAll }; // with MoveX others may change y meanwhile
    friend ENUM_NAMES(MoveType, MoveBothXY, MoveX, MoveY, MoveAll);
    MoveType moveType = MoveType::MoveBothXY;
    bool useCurrentValueForStart = false;
    Vector3 moveFrom, moveTo;
    // Follow another object, wherever it moves; they are written into moveFrom and moveTo.
    Ref<SceneObject> transformToUseForFrom, transformToUseForTo;
    bool useEasingFunction = false;
    Easing easingFunctionEnum = Easing::QuadIn;
    bool useLastFrame = false; // stays where the last frame has put it
    bool useRandomPos = false; // trembles
    Vector3Range randomPosRange;
    bool useClampLerping = false; // never beyond the end

    void PlayBetween(Widget& from, Widget& to); // from where one stands to where the other does
    void PlayTo(Widget& place);                 // from where the target is
    void StandAt(const Widget& place);
    void SetToInitState() override;

    FIELDS(UIMoveFromToAnimation, UIFromToAnimation, moveType, useCurrentValueForStart, moveFrom, moveTo,
           transformToUseForFrom, transformToUseForTo, useEasingFunction, easingFunctionEnum, useLastFrame,
           useRandomPos, randomPosRange, useClampLerping)

private:
    void Begin() override;
    void ShowStart() override;
    void Show(float part) override;
    void ShowEnd() override;
    void Follow(const Ref<SceneObject>& other, Vector3& point) const;
    void Place(Vector3 position) const;
};
