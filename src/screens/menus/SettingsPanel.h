#pragma once

#include "ui/navigation/UILayer.h"

class Label;
class TextField;
class UISprite;
class UITabButton;
class UITabController;

// The player's name, country and picture, the volumes, the hand that he plays with. All counts at once; there
// is nothing to confirm.
class SettingsPanel : public UILayer {
public:
    static void Open();
    static void OpenGamePage(); // what matters during a match

    Ref<TextField> nameField;
    Ref<UISprite> countryFlag;
    Ref<Label> countryName;
    Ref<SceneObject> reminders; // on devices that have them
    Ref<SceneObject> language;  // while translations are shown
    Ref<Label> languageName;
    std::vector<Ref<SceneObject>> forMeetingOthers; // not in a game for one
    Ref<UITabController> pages;
    Ref<UITabButton> gamePage;
    FIELDS(SettingsPanel, UILayer, nameField, countryFlag, countryName, reminders, language, languageName,
           forMeetingOthers, pages, gamePage)

    void ListOperations(OperationList& list) override;
    void TakeName();
    void ChooseCountry();
    void ChooseLanguage();
    void Close();

private:
    void OnEnabled() override { ShowPlayer(); }
    void ShowPlayer();
};
