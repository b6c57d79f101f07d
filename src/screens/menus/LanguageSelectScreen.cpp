/*
 * Lists the available languages as buttons and switches the game to the one pressed. The screen
 * fills its pool on each showing and gives each button a callback; a press goes through that
 * callback to onLanguageChange, which stores the choice, refreshes the texts and moves the mark.
 */
#include "screens/menus/LanguageSelectScreen.h"

#include "engine/core/Operations.h"
#include "foundation/localisation/KoruLocalisationDB.h"
#include "profile/KoruPlayerSettings.h"
#include "ui/tools/UITools.h"

DESCRIBED(LanguageSelectButton)
DESCRIBED(LanguageSelectScreen)

void LanguageSelectButton::ListOperations(OperationList& list) {
    list.Add("onPressed", &LanguageSelectButton::onPressed);
}

void LanguageSelectButton::Init(const std::string& newLanguage, std::function<void()> onChange) {
    language = newLanguage;
    onChangeLanguage = std::move(onChange);
    UITools::ChangeText(languageLabel, language);
}

void LanguageSelectButton::Mark(bool isSelected) { UITools::SetActive(activeBg, isSelected); }

void LanguageSelectScreen::OnEnabled() {
    languageButtons.ClearPool(true);
    // The language is copied into the callback, since the loop's reference does not outlive this
    // method.
    for (const std::string& language : KoruLocalisationDB::instance()->GetLanguageList())
        if (auto* button = languageButtons.NextElement<LanguageSelectButton>())
            button->Init(language, [this, language] { onLanguageChange(language); });
    MarkCurrent();
}

void LanguageSelectScreen::onLanguageChange(const std::string& language) {
    KoruPlayerSettings::instance()->SetCurrentLanguage(language);
    KoruLocalise::ShowTranslations(true);
    // The buttons stay as they are and just the mark moves, so the button whose callback is
    // running is not rebuilt under it.
    MarkCurrent();
}

void LanguageSelectScreen::MarkCurrent() {
    const std::string current = KoruPlayerSettings::instance()->CurrentLanguage();
    for (const auto& button : languageButtons.UsedObjects())
        if (auto* one = button->Get<LanguageSelectButton>()) one->Mark(one->Language() == current);
}
