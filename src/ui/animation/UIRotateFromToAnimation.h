#pragma once

#include "ui/animation/UIAnimationElement.h"

// Turns its target, the short way round.
class UIRotateFromToAnimation : public UIFromToAnimation {
public:
    Vector3 rotateFrom, rotateTo;                              // degrees
    bool ifUseTransformFrom = false, ifUseTransformTo = false; // the rotations of these in place of the above
    Ref<SceneObject> rotateTransformForm, rotateTransformTo;
    bool useLastFrameFromCurve = false; // stays as the last frame has left it

    Quaternion rotateStart() const;
    Quaternion rotateEnd() const;

    void SetToEndState() override { Target().transform.SetLocalRotation(rotateEnd()); }
    void SetTransformToChange(SceneObject* target) override { transformToChange = target; }

    FIELDS(UIRotateFromToAnimation, UIFromToAnimation, rotateFrom, rotateTo, ifUseTransformFrom,
           ifUseTransformTo, rotateTransformForm, rotateTransformTo, useLastFrameFromCurve)

private:
    void Begin() override { start = rotateStart(), end = rotateEnd(); }
    void ShowStart() override { Target().transform.SetLocalRotation(rotateStart()); }
    void Show(float part) override;
    void ShowEnd() override;
    Quaternion start, end;
};
