/*
 * Lays out keys from a layout, collects what they type and hands the text to a callback when done.
 * Open stores the parameters and pushes the layer, OnEnabled sets it up from them, and each click
 * on a key comes back through OnKeyClick. Letters from a real keyboard join the same text in
 * OnFrame. Limits and deletions count characters, not bytes.
 */
#include "ui/keyboard/OnScreenKeyboard.h"

#include "engine/core/Operations.h"
#include "engine/input/Input.h"
#include "engine/text/Format.h"
#include "engine/text/Utf8.h"
#include "engine/widgets/TextField.h"
#include "foundation/core/RealTime.h"
#include "foundation/localisation/L10NString.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBED(OnScreenKeyboardButton)
DESCRIBED(OnScreenKeyboard)
DESCRIBED(KoruOSKInputLabel)

using KeyInfo = KeyboardAssetDB::KeyboardKey;

namespace {

// Steps over whole UTF-8 characters, so the cut never falls inside one. A text shorter than count
// comes back whole.
std::string FirstLetters(const std::string& text, size_t count) {
    size_t place = 0;
    for (; count > 0 && place < text.size(); count--)
        Text::Next(text, place);
    return text.substr(0, place);
}

} // namespace

// -- A key

void OnScreenKeyboardButton::Init(const KeyInfo& newKey, OnScreenKeyboard& owner) {
    key = newKey;
    keyboard = &owner;
    // Buttons are used again for other keys, so the icon is switched both ways.
    UITools::SetActive(icon, !key.icon.empty());
    if (!key.icon.empty()) UITools::ChangeSprite(icon, key.icon);
    SetShift(false);
}

void OnScreenKeyboardButton::SetPos(Vector2 center, Vector2 size) {
    GetTransform().SetLocalPosition({center.x, center.y, 0});
    for (Widget* widget : {Get<Widget>(), face.Get()})
        if (widget)
            widget->SetSize(static_cast<int>(std::round(size.x)), static_cast<int>(std::round(size.y)));
}

void OnScreenKeyboardButton::SetShift(bool isShiftOn) {
    // An icon leaves the label empty, and a display name goes before the text; so shift changes
    // only keys that show their own text.
    UITools::ChangeText(keyLabel, !key.icon.empty()         ? std::string()
                                  : key.displayName.empty() ? key.GetKeyString(isShiftOn)
                                                            : key.displayName);
}

void OnScreenKeyboardButton::ShowAbove(const OnScreenKeyboardButton& pressed) {
    constexpr float gap = 10;
    const Widget& key = *pressed.Get<Widget>();
    const Vector3 place = pressed.GetTransform().LocalPosition();
    const Vector2 size{static_cast<float>(key.Width()), static_cast<float>(key.Height())};
    UITools::ChangeText(keyLabel, pressed.keyLabel->Text());
    // This button is scaled about its centre, so half of each height and the gap lie between the
    // centres: for a key 80 high and a scale of 1.5 that is 40 + 60 + 10 = 110.
    SetPos({place.x, place.y + size.y * (1 + GetTransform().LocalScale().y) / 2 + gap}, size);
}

// Only letters are hard to tell under a finger.
void OnScreenKeyboardButton::OnPress(bool pressed) {
    const Ref<OnScreenKeyboardButton> above = keyboard ? keyboard->floatingButton : nullptr;
    const bool isLetter = key.code == KeyInfo::Code::Text && key.displayName.empty() && key.text != " ";
    if (above && pressed && isLetter) above->ShowAbove(*this);
    // Letting go hides it, and so does pressing a key that is no letter.
    UITools::SetActive(above, pressed && isLetter);
}

void OnScreenKeyboardButton::OnClick() {
    const KeyInfo clicked = key; // the click may give this button another one
    if (keyboard) keyboard->OnKeyClick(clicked);
}

// -- The keyboard

void OnScreenKeyboard::ListOperations(OperationList& list) {
    list.Add("OnDonePressed", &OnScreenKeyboard::OnDonePressed);
}

void OnScreenKeyboard::Open(Parameters parameters) {
    auto* keyboard = NavigationManager::instance()->GetObject<OnScreenKeyboard>();
    if (!keyboard) return;
    // Both are filled before the layer is pushed, as OnEnabled reads them. The start text is
    // copied before the parameters are moved away.
    keyboard->typedString = parameters.startText;
    keyboard->p = std::move(parameters);
    NavigationManager::instance()->PushModal(&keyboard->Owner());
}

void OnScreenKeyboard::OnEnabled() {
    Loc::ChangeText(titleLabel, L10N(p.title).ToSentence());
    isShiftOn = p.isInitialShiftOn;
    UITools::SetActive(floatingButton, false);
    UITools::SetActive(maxCharactersLabel, p.maxCharacters > 0);
    const KeyboardAssetDB& all = *KeyboardAssetDB::instance();
    const auto* wanted = all.GetKeyboard(p.keyboard);
    // An unknown or empty name falls back to the first layout; with no layouts at all this passes
    // null, and ShowKeyboard does nothing.
    ShowKeyboard(wanted || all.keyboards.empty() ? wanted : &all.keyboards.front());
    UpdateLabel();
}

// All rows have keys of one size, the widest one fills the place.
void OnScreenKeyboard::ShowKeyboard(const KeyboardAssetDB::KeyboardSet* keyboard) {
    if (!keyboard || !container || keyboard->rows.empty()) return;
    const Vector2 room{static_cast<float>(container->Width()), static_cast<float>(container->Height())};
    const float gap = keyboard->paddingBetweenKeys;
    const auto rows = static_cast<float>(keyboard->rows.size());
    // Four rows in a height of 400 with gaps of 8 are (400 - 24) / 4 = 94 high each.
    const float height = (room.y - keyboard->paddingBetweenRows * (rows - 1)) / rows;
    const auto factors = [](const std::vector<KeyInfo>& keys) {
        float sum = 0;
        for (const KeyInfo& key : keys)
            sum += key.factor;
        return sum;
    };
    float unit = room.x;
    for (const auto& row : keyboard->rows) {
        const auto keys = row.AllKeys();
        // The smallest unit of all rows wins, so that none is too wide. Ten keys of factor 1 in a
        // width of 1000 with gaps of 8 give (1000 - 72) / 10 = 92.8.
        if (!keys.empty())
            unit = std::min(unit, (room.x - gap * static_cast<float>(keys.size() - 1)) / factors(keys));
    }
    buttonPool.ClearPool(false);
    // Positions are centres measured from the middle of the container, and y goes down row by row:
    // 153, 51, -51 and -153 for the four rows above.
    float y = (room.y - height) / 2;
    for (const auto& row : keyboard->rows) {
        const auto keys = row.AllKeys();
        // Each row is centred by itself: nine keys of 92.8 are 899.2 wide with their gaps and
        // start at -449.6.
        float x = -(unit * factors(keys) + gap * static_cast<float>(keys.size() - 1)) / 2;
        for (const KeyInfo& key : keys) {
            const float width = unit * key.factor;
            // A gap gets no button but still moves x on by its width.
            auto* button = key.keyType == KeyInfo::KeyType::Space
                               ? nullptr
                               : buttonPool.NextElement<OnScreenKeyboardButton>();
            if (button) {
                button->Init(key, *this);
                button->SetPos({x + width / 2, y}, {width, height});
            }
            x += width + gap;
        }
        y -= height + keyboard->paddingBetweenRows;
    }
    buttonPool.HideUnused();
    // Init has set each button to lower case, so the current shift is put back on them.
    SetShift(isShiftOn);
}

void OnScreenKeyboard::SetShift(bool isOn) {
    isShiftOn = isOn;
    for (const auto& button : buttonPool.UsedObjects())
        button->Get<OnScreenKeyboardButton>()->SetShift(isOn);
}

// Shift holds for one letter.
void OnScreenKeyboard::OnKeyClick(const KeyInfo& key) {
    // Kept because SetShift changes it before the letter is typed. A second press of shift turns
    // it off again.
    const bool wasShiftOn = isShiftOn;
    SetShift(key.code == KeyInfo::Code::Shift && !wasShiftOn);
    // Such a key types nothing, whatever its text. If its layout is not found, the present one
    // stays.
    if (key.keyType == KeyInfo::KeyType::ConnectToOtherKeyboard)
        return ShowKeyboard(KeyboardAssetDB::instance()->GetKeyboard(key.openKeyboard));
    if (key.code == KeyInfo::Code::Backspace) {
        RemoveLast();
    } else if (key.code == KeyInfo::Code::Text) {
        Type(key.GetKeyString(wasShiftOn));
    }
    UpdateLabel();
}

// At the limit the new letter takes the place of the last one.
void OnScreenKeyboard::Type(const std::string& text) {
    const auto most = static_cast<size_t>(p.maxCharacters);
    // With a limit of 20 and 20 letters typed, one more keeps the first 19 and is added after
    // them; a shorter text is kept whole while there is room. The min keeps the unsigned
    // subtraction from wrapping around.
    if (most > 0) typedString = FirstLetters(typedString, most - std::min(most, Text::Length(text)));
    typedString += text;
}

void OnScreenKeyboard::UpdateLabel() {
    const auto length = static_cast<int>(Text::Length(typedString));
    const bool isFull = p.maxCharacters > 0 && length >= p.maxCharacters;
    // The caret is hidden for the first half of each second and shown for the second half.
    const bool isCaretShown = std::fmod(time, 1.0f) > 0.5f;
    UITools::ChangeText(mainLabel, typedString + (isFull ? "<-(max)" : isCaretShown ? "_" : ""));
    UITools::ChangeText(maxCharactersLabel, Text::Format("{0}/{1}", length, p.maxCharacters));
}

// On a keyboard that can be touched, too.
void OnScreenKeyboard::TakeTyped(std::string_view typed) {
    for (size_t place = 0; place < typed.size();) {
        const size_t start = place;
        const char32_t letter = Text::Next(typed, place);
        // Other control characters are dropped, the line break among them; OnFrame looks for that
        // itself.
        if (letter == '\b')
            RemoveLast();
        else if (letter >= ' ')
            Type(std::string(typed.substr(start, place - start)));
    }
}

void OnScreenKeyboard::RemoveLast() {
    if (!typedString.empty()) typedString = FirstLetters(typedString, Text::Length(typedString) - 1);
}

void OnScreenKeyboard::OnFrame(float seconds) {
    time += RealTime::deltaTime();
    const std::string& typed = Input::Current().Typed();
    // All that was typed in this frame is taken before a line break closes the keyboard, so quick
    // letters just before it are not lost.
    TakeTyped(typed);
    if (typed.find('\n') != std::string::npos) return OnDonePressed();
    UpdateLabel();
    UILayer::OnFrame(seconds);
}

void OnScreenKeyboard::OnDonePressed() {
    NavigationManager::instance()->Pop();
    // The exchange empties onComplete before the call, so one opening reports its text at most
    // once.
    if (const auto tell = std::exchange(p.onComplete, nullptr)) tell(typedString);
}

// -- The field

void KoruOSKInputLabel::OnClick() {
    auto* field = Get<TextField>();
    // With any other scheme than touch, the click is left to the field itself.
    if (!field || Pointer::GetScheme() != Pointer::Scheme::Touch) return;
    // Shift starts on only for an empty field, so that a new text begins with a capital.
    OnScreenKeyboard::Open({field->Value(), field->limit, field->Value().empty(),
                            [field = Ref(field)](const std::string& text) {
                                // The field may be gone by the time the text is done. Otherwise it
                                // gets its value before submitted is called, so that listeners
                                // find the new text in it.
                                if (!field) return;
                                field->SetValue(text);
                                field->submitted();
                            },
                            keyboard, title});
}
