#include "engine/widgets/TextField.h"

#include "engine/core/GameClock.h"
#include "engine/core/SceneObject.h"
#include "engine/input/Input.h"
#include "engine/text/Utf8.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"

#include <algorithm>
#include <cmath>

DESCRIBED(TextField)

namespace {

constexpr float blinkSeconds = 1;
constexpr float dimmed = 0.5f; // the placeholder's alpha

std::u32string ToCharacters(std::string_view text) {
    std::u32string characters;
    for (size_t i = 0; i < text.size();)
        characters.push_back(Text::Next(text, i));
    return characters;
}

std::string ToText(std::u32string_view characters) {
    std::string text;
    for (const char32_t c : characters)
        Text::Append(text, c);
    return text;
}

} // namespace

void TextField::SetValue(std::string_view text) {
    const std::u32string characters = ToCharacters(text);
    Change(characters, characters.size());
}

void TextField::Change(std::u32string text, size_t newPlace) {
    if (limit > 0 && text.size() > static_cast<size_t>(limit)) text.resize(static_cast<size_t>(limit));
    place = std::min(newPlace, text.size());
    blink = 0;
    std::string next = ToText(text);
    const bool isSame = next == value;
    value = std::move(next);
    Show();
    if (isSame) return;
    changed();
    for (const OperationCall& call : std::vector(onChange))
        call.Run(*this);
}

void TextField::Submit() {
    submitted();
    for (const OperationCall& call : std::vector(onSubmit))
        call.Run(*this);
}

void TextField::OnEnabled() {
    if (!label) label = Get<Label>();
    Show();
}

void TextField::OnDisabled() { isSelected = false; }

void TextField::OnSelect(bool selected) {
    if (isSelected == selected) return;
    isSelected = selected;
    blink = 0;
    Show();
    if (!selected) Submit();
}

// The caret goes between the letters that are nearest to the finger.
void TextField::OnPress(bool pressed) {
    const InterfaceRoot* root = InterfaceRoot::Current();
    if (!pressed || !label || !root) return;
    const float x = label->GetTransform().PointToLocal(root->ScreenToWorld(Pointer::Current().position)).x;
    const size_t length = Text::Length(value);
    float nearest = INFINITY;
    for (size_t i = hidden; i <= length; i++) {
        const float distance = std::fabs(label->CaretAt(i - hidden).x - x);
        if (distance >= nearest) continue;
        nearest = distance;
        place = i;
    }
    blink = 0;
    Show();
}

void TextField::OnFrame(float) {
    ShowWhetherTyped(); // the label may have been given a colour since
    if (!isSelected) return;
    const Input& input = Input::Current();
    if (!input.Typed().empty()) Type(input.Typed());
    if (!isSelected) return;
    const size_t length = Text::Length(value);
    const auto go = [&](int key, size_t to) {
        if (!input.WasKeyPressed(key)) return;
        place = std::min(to, length);
        blink = 0;
        Show();
    };
    go(Key::Left, place > 0 ? place - 1 : 0);
    go(Key::Right, place + 1);
    go(Key::Home, 0);
    go(Key::End, length);
    if (input.WasKeyPressed(Key::Delete) && place < length)
        Change(ToCharacters(value).erase(place, 1), place);
    blink += GameClock::Current().RealDelta();
    ShowCaret();
}

void TextField::Type(std::string_view typed) {
    std::u32string text = ToCharacters(value);
    size_t at = place;
    for (const char32_t c : ToCharacters(typed)) {
        if (c == '\n') {
            Change(std::move(text), at);
            Pointer::Select(nullptr); // which submits
            return;
        }
        if (c == '\b') {
            if (at > 0) text.erase(--at, 1);
        } else if (c >= ' ' && (limit <= 0 || text.size() < static_cast<size_t>(limit))) {
            text.insert(at++, 1, c);
        }
    }
    Change(std::move(text), at);
}

void TextField::Show() {
    if (!label) return;
    const bool isEmpty = value.empty() && !isSelected;
    label->isLiteral = true;
    label->SetText(isEmpty ? placeholder : value);
    ShowWhetherTyped();
    KeepCaretInSight();
    ShowCaret();
}

void TextField::ShowWhetherTyped() {
    if (label) label->SetAlpha(value.empty() && !isSelected ? dimmed : 1);
}

void TextField::KeepCaretInSight() {
    hidden = 0;
    const auto room = static_cast<float>(label->Width());
    if (!isSelected || label->NaturalWidth() <= room) return;
    const std::u32string text = ToCharacters(value);
    do
        label->SetText(ToText(text.substr(hidden, place - hidden)));
    while (label->NaturalWidth() > room && ++hidden < place);
    label->SetText(ToText(text.substr(hidden)));
}

void TextField::ShowCaret() {
    if (!label || !caret) return;
    const bool isShown = isSelected && std::fmod(blink, blinkSeconds) < blinkSeconds / 2;
    caret->SetOn(isShown);
    if (!isShown) return;
    const Rect rect = label->CaretAt(place - hidden);
    const Vector3 world = label->GetTransform().PointToWorld({rect.x, rect.Center().y, 0});
    caret->GetTransform().SetPosition(world);
}
