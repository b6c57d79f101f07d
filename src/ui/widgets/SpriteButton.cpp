/*
 * Dresses a button for its state and runs a sliding switch. Show turns a state into a sprite, dims
 * or restores the content's styles and lets the content sink or rise. It relies on home, noted
 * when the button is first enabled with content, and on dimmed, which holds the styles to give
 * back.
 */
#include "ui/widgets/SpriteButton.h"

#include "engine/core/SceneObject.h"
#include "engine/widgets/Tween.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <array>

DESCRIBED(SpriteButton)
DESCRIBED(UIToggle)

namespace {

constexpr std::array heights{104, 80, 68}; // that buttons are drawn in
constexpr float downTime = 0.06f, upTime = 0.12f;

} // namespace

std::string SpriteButton::SpriteFor(State state) const {
    const Atlas* atlas = face->GetAtlas();
    const Widget* all = Get<Widget>(); // a new button's face has not found its size yet
    const float room = all ? std::min(all->Height(), face->Height()) : face->Height();
    const auto drawn = [&](const std::string& name) -> std::string {
        if (!atlas || atlas->Find(name)) return name;
        // Tries the tallest first: room 90 skips 104 and takes 80 if the atlas has it. The
        // smallest is accepted even where it is too high.
        for (const int height : heights)
            if (const std::string sized = name + "-" + std::to_string(height);
                atlas->Find(sized) && (height <= room || height == heights.back()))
                return sized;
        return {};
    };
    if (state == State::Pressed) return drawn(look + "-pressed");
    if (state != State::Disabled) return drawn(look);
    const std::string own = drawn(look + "-off");
    return own.empty() ? drawn("button-off") : own;
}

void SpriteButton::OnEnabled() {
    // Noted once only, since at a later enabling the content may still be sunk.
    if (content && !std::exchange(knowsHome, true)) home = content->transform.LocalPosition();
    SetState(IsEnabled() ? State::Normal : State::Disabled, true);
}

void SpriteButton::Wear(const std::string& newLook, std::initializer_list<Ref<Widget>> captions) {
    look = newLook;
    // Gives the old styles back before the captions get new ones; afterwards it would overwrite
    // them.
    Dim(false);
    for (const Ref<Widget>& caption : captions)
        UITools::ChangeStyle(caption, look == "button-main"    ? "Text.OnMain"
                                      : look == "button-leave" ? "Text.Warning"
                                                               : "Text");
    if (IsActive()) SetState(IsEnabled() ? State::Normal : State::Disabled, true);
}

void SpriteButton::Show(State state, bool immediately) {
    if (face && !look.empty()) UITools::ChangeSprite(face, SpriteFor(state));
    Dim(state == State::Disabled);
    if (!content) return;
    const bool isDown = state == State::Pressed;
    BeginTween<PositionTween>(*content,
                              immediately ? 0
                              : isDown    ? downTime
                                          : upTime,
                              home - Vector3{0, isDown ? sinking : 0, 0});
}

void SpriteButton::Dim(bool isDisabled) {
    if (!isDisabled) {
        for (const auto& [item, style] : std::exchange(dimmed, {}))
            UITools::ChangeStyle(item, style);
    } else if (content && dimmed.empty()) {
        // Runs only while nothing is remembered, or a second disabling would store the disabled
        // style as the item's own.
        for (UIStyledItem* item : content->GetAllBelow<UIStyledItem>()) {
            dimmed.emplace_back(item, item->styleId.styleName);
            item->SetStyle(disabledStyle);
        }
    }
}

void SpriteButton::OnClick() {
    UISounds::Play(sound);
    Button::OnClick();
}

void UIToggle::Set(bool value, bool immediately) {
    isSet = value;
    UITools::ChangeSprite(track, isSet ? onSprite : offSprite);
    if (!knob) return;
    UITools::SetColor(knob, isSet ? Color{} : offColor);
    // The knob moves around its parent's origin: a travel of 40 puts it at 20 or -20. Set tells no
    // listener; OnClick does.
    BeginTween<PositionTween>(knob->Owner(), immediately ? 0 : upTime,
                              Vector3{isSet ? travel / 2 : -travel / 2, 0, 0});
}

void UIToggle::OnClick() {
    UISounds::Play("tick");
    Set(!isSet);
    const Ref<UIToggle> self = this;
    changed(isSet);
    // A handler may delete the toggle, so self is asked before each look at onChange.
    for (size_t i = 0; self && i < onChange.size(); i++)
        onChange[i].Run(*this);
}
