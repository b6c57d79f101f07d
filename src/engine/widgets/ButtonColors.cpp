/*
 * Tints a button's widget by state: pointer events pick the state, SetState drops repeats, and
 * Show fades the target to the colour from ColorOf. Button adds the click, running its code
 * listeners before the calls bound by content.
 */
#include "engine/widgets/ButtonColors.h"

#include "engine/core/SceneObject.h"
#include "engine/widgets/Tween.h"
#include "engine/widgets/Widget.h"
#include "engine/widgets/WidgetCollider.h"

DESCRIBED(ButtonColors)
DESCRIBED(Button)

Widget* ButtonColors::Target() const { return tweenTarget ? tweenTarget.Get() : Get<Widget>(); }

Color ButtonColors::ColorOf(State wanted) {
    // Taken once, before the first fade starts; read later, it could pick up a tint as the normal
    // colour. The other colours multiply it: a channel of 0.5 at the pressed 0.72 shows as 0.36.
    if (!normalColor) {
        const Widget* target = Target();
        normalColor = target ? target->GetColor() : Color{};
    }
    switch (wanted) {
    case State::Hover:
        return *normalColor * hoverColor;
    case State::Pressed:
        return *normalColor * pressedColor;
    case State::Disabled:
        return *normalColor * disabledColor;
    case State::Normal:
        break;
    }
    return *normalColor;
}

void ButtonColors::SetState(State value, bool immediately) {
    // An immediate call goes through even for the same state, because OnDisabled uses it to finish
    // a fade that is still running.
    if (state == value && !immediately) return;
    state = value;
    Show(state, immediately);
}

void ButtonColors::Show(State shown, bool immediately) {
    const Color color = ColorOf(shown);
    if (Widget* target = Target()) BeginTween<ColorTween>(target->Owner(), immediately ? 0 : duration, color);
}

bool ButtonColors::IsEnabled() const {
    const WidgetCollider* collider = Get<WidgetCollider>();
    return IsOn() && (!collider || collider->IsOn());
}

void ButtonColors::SetEnabled(bool enabled) {
    // Where there is a collider only that is switched, so the component itself stays on.
    if (WidgetCollider* collider = Get<WidgetCollider>())
        collider->SetOn(enabled);
    else
        SetOn(enabled);
    // One object may carry several: one for the look, one for what it does.
    for (const auto& component : Owner().Components())
        if (auto* button = dynamic_cast<ButtonColors*>(component.get()))
            button->SetState(enabled ? State::Normal : State::Disabled);
}

ButtonColors::State ButtonColors::AtRest() const {
    // Under the touch scheme nothing counts as hovered, so a released button returns to Normal.
    const bool isHovered = Pointer::GetScheme() != Pointer::Scheme::Touch && Pointer::Hovered() == &Owner();
    return isHovered ? State::Hover : State::Normal;
}

void ButtonColors::OnEnabled() {
    if (!IsEnabled()) SetState(State::Disabled, true);
}

// Hidden while pressed it hears no release; hidden by its own click it must not glow when it is shown again.
void ButtonColors::OnDisabled() {
    const Widget* target = Target();
    const ColorTween* fade = target ? target->Get<ColorTween>() : nullptr;
    // Disabled outlasts being hidden; Hover and Pressed fall back to Normal.
    const State rest = state == State::Disabled ? state : State::Normal;
    // The state can be right already while the colour is still on its way, so a running fade is
    // also a reason to set it at once.
    if (state != rest || (fade && fade->IsOn())) SetState(rest, true);
}

void ButtonColors::OnPress(bool pressed) { SetState(pressed ? State::Pressed : AtRest()); }
void ButtonColors::OnHover(bool over) { SetState(over ? State::Hover : State::Normal); }
void ButtonColors::OnDragOver() {
    // Only the object on which the press began reacts, so dragging a press across other buttons
    // leaves them alone.
    if (Pointer::Current().pressed == &Owner()) SetState(State::Pressed);
}
void ButtonColors::OnDragOut() {
    if (Pointer::Current().pressed == &Owner()) SetState(State::Normal);
}

void Button::OnClick() {
    // A handler may destroy this button, so the reference is tested before each further access to
    // its members. The size is read anew each round, since a handler may also change the list.
    const Ref<Button> self = this;
    clicked();
    for (size_t i = 0; self && i < onClick.size(); i++)
        onClick[i].Run(*this);
}
