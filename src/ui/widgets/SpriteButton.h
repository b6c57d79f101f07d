#pragma once

#include "engine/widgets/ButtonColors.h"
#include "ui/style/UIStyledItem.h"

#include <string>
#include <utility>
#include <vector>

// A button in the game's look: it wears other sprites while it is pressed and while it is disabled, what
// stands on it sinks along, and it can be heard.
class SpriteButton : public Button {
public:
    Ref<UISprite> face;
    // "button-main" stands for "button-main-80", "button-main-pressed-80" and "button-off-80", in the height
    // that fits the face.
    std::string look;
    Ref<SceneObject> content; // captions and icons
    float sinking = 3;
    std::string disabledStyle = "Text.Disabled"; // of the styled items in the content
    std::string sound = "tick";

    void OnClick() override;
    // Puts on another look at once, and gives what is written on it the colour for that.
    void Wear(const std::string& newLook, std::initializer_list<Ref<Widget>> captions);

    FIELDS(SpriteButton, Button, face, look, content, sinking, disabledStyle, sound)

protected:
    void Show(State state, bool immediately) override;
    void OnEnabled() override;

private:
    std::string SpriteFor(State state) const;
    void Dim(bool isDisabled);

    std::vector<std::pair<Ref<UIStyledItem>, std::string>> dimmed; // with the style that it had
    Vector3 home;                                                  // of the content
    bool knowsHome = false;
};

// A switch. Its knob slides to the side that is on.
class UIToggle : public Component, public PointerListener {
public:
    bool isSet = false;
    Ref<UISprite> track, knob;
    std::string onSprite = "switch-on", offSprite = "switch-off";
    Color offColor{0.66f, 0.60f, 0.54f, 1}; // of the knob
    float travel = 40;
    Event<bool> changed;
    std::vector<OperationCall> onChange; // bound by content

    void Set(bool value, bool immediately = false); // tells nobody
    void OnClick() override;

    FIELDS(UIToggle, Component, isSet, track, knob, onSprite, offSprite, offColor, travel, onChange)

private:
    void OnEnabled() override { Set(isSet, true); }
};
