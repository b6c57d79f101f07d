#pragma once

#include "ui/navigation/UILayer.h"

class Label;
class TextField;
class UISprite;

// The player's name, country and picture, the volumes, the hand that he plays with. All counts at once; there
// is nothing to confirm.
class SettingsPanel : public UILayer {
public:
    static void Open();

    Ref<TextField> nameField;
    Ref<UISprite> countryFlag;
    Ref<Label> countryName;
    Ref<SceneObject> reminders; // on devices that have them
    Ref<SceneObject> language;  // while translations are shown
    Ref<Label> languageName;
    std::vector<Ref<SceneObject>> forMeetingOthers; // not in a game for one
    FIELDS(SettingsPanel, UILayer, nameField, countryFlag, countryName, reminders, language, languageName,
           forMeetingOthers)

    void ListOperations(OperationList& list) override;
    void TakeName();
    void ChooseCountry();
    void ChooseLanguage();
    void Close();

private:
    void OnEnabled() override { ShowPlayer(); }
    void ShowPlayer();
};
