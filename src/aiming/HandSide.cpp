/*
 * Mirrors a widget or a plain object from left to right whenever the handedness setting and the
 * side it stands on disagree, checked on enabling and again each frame.
 */
#include "aiming/HandSide.h"

#include "engine/widgets/Widget.h"
#include "profile/KoruPlayerSettings.h"

DESCRIBED(HandSide)

// The setting may change while a match is paused.
void HandSide::OnFrame(float) { TakeSide(); }

void HandSide::TakeSide() {
    const bool isLeft = isNeeded && KoruPlayerSettings::instance()->Model().handedness ==
                                        ProtoModels::HandednessSettings::LeftHand;
    if (isLeft == isMirrored) return;
    isMirrored = isLeft;
    Widget* widget = Get<Widget>();
    if (!widget || (!widget->leftAnchor.target && !widget->rightAnchor.target)) {
        const Vector3 place = GetTransform().LocalPosition();
        return GetTransform().SetLocalPosition({-place.x, place.y, place.z});
    }
    const auto mirrored = [](const Box::Anchor& edge) {
        return Box::Anchor{edge.target, 1 - edge.relative, -edge.absolute};
    };
    const Box::Anchor left = widget->leftAnchor;
    // The edges swap roles as well as values, so the left one stays left: relative 0.9 with
    // absolute -20 on the right becomes 0.1 and 20.
    widget->leftAnchor = mirrored(widget->rightAnchor);
    widget->rightAnchor = mirrored(left);
    widget->UpdateAnchors();
}
