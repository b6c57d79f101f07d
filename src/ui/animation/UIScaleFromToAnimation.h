#pragma once

#include "ui/animation/UIAnimationElement.h"

// Scales its target.
class UIScaleFromToAnimation : public UIFromToAnimation {
public:
    bool useCurrentValueForStart = false;
    Vector3 scaleFrom, scaleTo;
    bool useTransformFrom = false, useTransformTo = false; // the scales of these in place of the above
    Ref<SceneObject> TransformScaleFrom, TransformScaleTo;
    bool useLastFrame = false;  // stays as the last frame has left it
    bool useFirstFrame = false; // as useCurrentValueForStart, and a delay leaves the scale alone

    Vector3 startScale() const;
    Vector3 endScale() const;
    Vector3 MaxScale() const; // the largest on the way, on each axis

    void SetToEndState() override { Target().transform.SetLocalScale(endScale()); }
    void SetTransformToChange(SceneObject* target) override { transformToChange = target; }

    FIELDS(UIScaleFromToAnimation, UIFromToAnimation, useCurrentValueForStart, scaleFrom, scaleTo,
           useTransformFrom, useTransformTo, TransformScaleFrom, TransformScaleTo, useLastFrame,
           useFirstFrame)

private:
    void Begin() override;
    void ShowStart() override;
    void Show(float part) override;
    void ShowEnd() override;
    Vector3 start, end;
};
