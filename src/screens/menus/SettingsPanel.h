#pragma once

#include "ui/navigation/UILayer.h"

class Label;
class TextField;
class UISprite;

// The player's name and country, and the volumes. All counts at once; there is nothing to confirm.
class SettingsPanel : public UILayer {
public:
    static void Open();

    Ref<TextField> nameField;
    Ref<UISprite> countryFlag;
    Ref<Label> countryName;
    FIELDS(SettingsPanel, UILayer, nameField, countryFlag, countryName)

    void ListOperations(OperationList& list) override;
    void TakeName();
    void ChooseCountry();
    void Close();

private:
    void OnEnabled() override { ShowPlayer(); }
    void ShowPlayer();
};
