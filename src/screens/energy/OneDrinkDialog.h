#pragma once

#include "economy/SingleCurrencyPrice.h"
#include "screens/energy/EnergyDialog.h"
#include "ui/navigation/UILayer.h"

class Label;

// One drink, from the stock or for its price. A switch puts it in the place of the dialog with packs.
class OneDrinkDialog : public UILayer {
public:
    using Settings = EnergyDialog::EnergyDialogSettings;
    Ref<Label> titleLabel, numberOfDrinksLabel, okLabel, buyLabel;
    FIELDS(OneDrinkDialog, UILayer, titleLabel, numberOfDrinksLabel, okLabel, buyLabel)

    void Show(const Settings& settings);
    void ListOperations(OperationList& list) override;
    void GoBack() override { OnCancel(); }
    void OnOk();
    void OnCancel();

private:
    void Init();
    void Use();
    void Buy(const SingleCurrencyPrice& price);
    void ShowNotEnough(const SingleCurrencyPrice& price);

    Settings settings;
};
