#pragma once

#include "engine/core/Event.h"
#include "engine/data/Fields.h"
#include "engine/data/OperationCall.h"
#include "engine/widgets/Pointer.h"

#include <string>

class Label;
class Widget;

// Text typed on a keyboard, while the object is the selected one. Return and losing the selection submit it.
class TextField : public Component, public PointerListener {
public:
    const std::string& Value() const { return value; }
    void SetValue(std::string_view text); // tells of a change; cut to the limit
    int limit = 0;                        // in characters; 0 is none
    Ref<Label> label;                     // none: the label on the object
    Ref<Widget> caret;                    // blinks where the next letter goes
    std::string placeholder;              // shown while there is no text

    bool IsSelected() const { return isSelected; }
    size_t Caret() const { return place; } // in characters
    Event<> changed, submitted;
    std::vector<OperationCall> onChange, onSubmit; // bound by content

    void OnPress(bool pressed) override;
    void OnSelect(bool selected) override;

    FIELDS(TextField, Component, value, limit, label, caret, placeholder, onChange, onSubmit)

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    void Type(std::string_view typed);
    void Change(std::u32string text, size_t newPlace);
    void Submit();
    void Show();
    void ShowWhetherTyped();
    void KeepCaretInSight();
    void ShowCaret();

    std::string value;
    size_t place = 0;
    size_t hidden = 0; // characters that a long text leaves out at its beginning while somebody types
    float blink = 0;
    bool isSelected = false;
};
