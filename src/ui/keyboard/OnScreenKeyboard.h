#pragma once

#include "engine/widgets/Pointer.h"
#include "ui/keyboard/KeyboardAssetDB.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>

class Label;
class OnScreenKeyboard;
class UISprite;
class Widget;

// A key of it.
class OnScreenKeyboardButton : public Component, public PointerListener {
public:
    Ref<Label> keyLabel;
    Ref<UISprite> icon;
    Ref<Widget> face;
    FIELDS(OnScreenKeyboardButton, Component, keyLabel, icon, face)

    void Init(const KeyboardAssetDB::KeyboardKey& key, OnScreenKeyboard& keyboard);
    void SetPos(Vector2 center, Vector2 size);
    void SetShift(bool isShiftOn);
    void ShowAbove(const OnScreenKeyboardButton& pressed); // larger, where no finger covers it
    void OnPress(bool pressed) override;
    void OnClick() override;

private:
    KeyboardAssetDB::KeyboardKey key;
    Ref<OnScreenKeyboard> keyboard;
};

// Types a text by fingers. There is no way out of it without a text: going back takes it as it is.
class OnScreenKeyboard : public UILayer {
public:
    struct Parameters {
        std::string startText;
        int maxCharacters = 20; // 0: without a limit
        bool isInitialShiftOn = false;
        std::function<void(const std::string&)> onComplete;
        std::string keyboard; // that it opens with; none: the first
        std::string title;    // what is typed; the keyboard hides who asked
    };
    Ref<Label> titleLabel, mainLabel, maxCharactersLabel;
    UIElementPool buttonPool;
    Ref<Widget> container;                      // which the keys fill
    Ref<OnScreenKeyboardButton> floatingButton; // the letter under the finger once more
    FIELDS(OnScreenKeyboard, UILayer, titleLabel, mainLabel, maxCharactersLabel, buttonPool, container,
           floatingButton)

    static void Open(Parameters parameters);
    void OnKeyClick(const KeyboardAssetDB::KeyboardKey& key);
    void OnDonePressed();
    void ListOperations(OperationList& list) override;
    void GoBack() override { OnDonePressed(); }

private:
    void OnEnabled() override;
    void OnFrame(float seconds) override;
    void ShowKeyboard(const KeyboardAssetDB::KeyboardSet* keyboard);
    void SetShift(bool isOn);
    void Type(const std::string& text);
    void TakeTyped(std::string_view typed);
    void RemoveLast();
    void UpdateLabel();

    Parameters p;
    std::string typedString;
    bool isShiftOn = false;
    float time = 0; // of the caret
};

// Beside a text field: whoever touches it has no keys, and gets some.
class KoruOSKInputLabel : public Component, public PointerListener {
public:
    std::string keyboard; // for what is typed there; none: letters
    std::string title;
    FIELDS(KoruOSKInputLabel, Component, keyboard, title)
    void OnClick() override;
};
