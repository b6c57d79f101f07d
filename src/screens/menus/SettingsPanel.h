#pragma once

#include "ui/navigation/UILayer.h"

class TextField;

// The player's name and the volumes. All counts at once; there is nothing to confirm.
class SettingsPanel : public UILayer {
public:
    static void Open();

    Ref<TextField> nameField;
    FIELDS(SettingsPanel, UILayer, nameField)

    void ListOperations(OperationList& list) override;
    void TakeName();
    void Close();

private:
    void OnEnabled() override;
};
