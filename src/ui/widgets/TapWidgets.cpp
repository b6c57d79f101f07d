/*
 * Passes clicks, presses and drags on to bound operations or to stored functions, and does nothing
 * where none is set.
 */
#include "ui/widgets/TapWidgets.h"

#include "engine/core/SceneObject.h"

DESCRIBED(KoruTapButton)
DESCRIBED(DelegateButton)
DESCRIBED(UIDragView)
DESCRIBED(OnPressState)

void KoruTapButton::OnClick() {
    // An operation may destroy this button, so the reference is asked before onClick is touched
    // again.
    const Ref<KoruTapButton> self = this;
    for (size_t i = 0; self && i < onClick.size(); i++)
        onClick[i].Run(*this);
}

void DelegateButton::OnClick() {
    if (const auto call = onClick) call(); // a copy: it may hide the button
}

void UIDragView::Init(std::function<void(bool)> press, std::function<void(Vector2)> drag) {
    onPress = std::move(press);
    onDrag = std::move(drag);
}

void UIDragView::OnPress(bool pressed) {
    if (pressed) Pointer::Current().click = Pointer::Touch::Click::BasedOnDelta;
    if (onPress) onPress(pressed);
}

void UIDragView::OnDrag(Vector2 delta) {
    if (onDrag) onDrag(delta);
}
