/*
 * Declares a screen of language buttons and the button itself, which knows its language but leaves
 * the change to the screen.
 */
#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>
#include <string>

class Label;

// Init must come before the first press, because onPressed calls the callback without looking
// whether there is one.
class LanguageSelectButton : public Component {
public:
    Ref<Label> languageLabel;
    Ref<SceneObject> activeBg;
    FIELDS(LanguageSelectButton, Component, languageLabel, activeBg)

    void Init(const std::string& language, std::function<void()> onChangeLanguage);
    void Mark(bool isSelected);
    const std::string& Language() const { return language; }

    void ListOperations(OperationList& list) override;
    void onPressed() { onChangeLanguage(); }

private:
    // Compared with the player's current language to place the mark, and also shown as the label's
    // text.
    std::string language;
    std::function<void()> onChangeLanguage;
};

// In which language the game speaks, while translations are shown. What is chosen counts at once.
class LanguageSelectScreen : public UILayer {
public:
    UIElementPool languageButtons;
    FIELDS(LanguageSelectScreen, UILayer, languageButtons)

private:
    void OnEnabled() override;
    void onLanguageChange(const std::string& language);
    void MarkCurrent();
};
