/*
 * Turns the target between two rotations that Begin takes once. A reference object that turns
 * later does not bend the way, but SetToEndState reads it afresh for the end.
 */
#include "ui/animation/UIRotateFromToAnimation.h"

DESCRIBED(UIRotateFromToAnimation)

Quaternion UIRotateFromToAnimation::rotateStart() const {
    return ifUseTransformFrom && rotateTransformForm ? rotateTransformForm->transform.LocalRotation()
                                                     : Quaternion::Euler(rotateFrom);
}

Quaternion UIRotateFromToAnimation::rotateEnd() const {
    return ifUseTransformTo && rotateTransformTo ? rotateTransformTo->transform.LocalRotation()
                                                 : Quaternion::Euler(rotateTo);
}

void UIRotateFromToAnimation::Show(float t) {
    // Unclamped, so a curve above 1 turns past the end.
    Target().transform.SetLocalRotation(LerpUnclamped(start, end, OnCurve(t)));
}

void UIRotateFromToAnimation::ShowEnd() {
    if (!useLastFrameFromCurve) SetToEndState();
}
