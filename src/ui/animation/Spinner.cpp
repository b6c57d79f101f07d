/*
 * Turns by speed times the frame's seconds, so the pace ignores frame rate.
 */
#include "ui/animation/Spinner.h"

DESCRIBED(Spinner)

void Spinner::OnFrame(float seconds) {
    GetTransform().SetLocalRotation(GetTransform().LocalRotation() *
                                    Quaternion::AngleAxis(speed * seconds, Axis::forward));
}
