#pragma once

#include "base/Color.h"
#include "engine/core/Event.h"
#include "engine/data/Fields.h"
#include "engine/data/OperationCall.h"
#include "engine/widgets/Pointer.h"

#include <optional>

class Widget;

// Tints a widget as the pointer comes, presses and goes. Buttons that show it otherwise override Show, those
// that hold events back override the events.
class ButtonColors : public Component, public PointerListener {
public:
    Ref<Widget> tweenTarget;          // none: the widget on the object
    std::optional<Color> normalColor; // none: the colour that the target has at first
    Color hoverColor, pressedColor{0.72f, 0.72f, 0.72f, 1},
        disabledColor{0.5f, 0.5f, 0.5f, 1}; // times normal
    float duration = 0.1f;

    enum class State { Normal, Hover, Pressed, Disabled };
    friend ENUM_NAMES(State, Normal, Hover, Pressed, Disabled);
    State GetState() const { return state; }
    void SetState(State value, bool immediately = false);

    // Through the object's collider, or the component itself where there is none.
    virtual bool IsEnabled() const;
    virtual void SetEnabled(bool enabled);

    void OnPress(bool pressed) override;
    void OnHover(bool over) override;
    void OnDragOver() override;
    void OnDragOut() override;

    FIELDS(ButtonColors, Component, tweenTarget, normalColor, hoverColor, pressedColor, disabledColor,
           duration)

protected:
    virtual void Show(State state, bool immediately);
    Widget* Target() const;
    Color ColorOf(State state);
    void OnEnabled() override;
    void OnDisabled() override;

private:
    State AtRest() const; // hovered or not
    State state = State::Normal;
};

// A button that does something.
class Button : public ButtonColors {
public:
    std::vector<OperationCall> onClick; // bound by content
    Event<> clicked;                    // for code; first

    void OnClick() override;

    FIELDS(Button, ButtonColors, onClick)
};
