#include "screens/energy/OneDrinkDialog.h"

#include "economy/EnergyControlConfig.h"
#include "economy/EnergyManager.h"
#include "engine/core/Operations.h"
#include "foundation/analytics/Analytics.h"
#include "screens/goods/Purse.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

DESCRIBED(OneDrinkDialog)

using DrinkEvent = Analytics::EnergyDialogEvent;

void OneDrinkDialog::ListOperations(OperationList& list) {
    list.Add("OnOk", &OneDrinkDialog::OnOk);
    list.Add("OnCancel", &OneDrinkDialog::OnCancel);
}

void OneDrinkDialog::Show(const Settings& request) {
    settings = request;
    Loc::ChangeText(titleLabel,
                    settings.title.empty() ? L10N("top up energy?").ToTitle() : L10N(settings.title));
    Init();
    if (!NavigationManager::instance()->ContainsLayer(&Owner()))
        NavigationManager::instance()->PushModal(&Owner());
    DrinkEvent(DrinkEvent::EventType::Open, &settings).Send();
}

void OneDrinkDialog::Init() {
    const int drinks = EnergyManager::instance()->Drinks();
    const bool isFree = EnergyDialog::IsDrinkFree(), isSold = !isFree && drinks < 1;
    UITools::ChangeText(numberOfDrinksLabel, drinks > 0 ? std::to_string(drinks) + "x" : "");
    Loc::ChangeText(okLabel, isFree ? L10N("free!").ToTitle() : isSold ? L10N("buy") : L10N("use"));
    UITools::SetActive(Ref<Component>(buyLabel.Get()), isSold);
    UITools::ChangeText(buyLabel, EnergyControlConfig::instance()->price.ToPriceString());
}

void OneDrinkDialog::OnOk() {
    const SingleCurrencyPrice& price = EnergyControlConfig::instance()->price;
    if (EnergyDialog::TakeFreeDrink())
        Buy({0, price.currency});
    else if (EnergyManager::instance()->Drinks() > 0)
        Use();
    else
        Buy(price);
}

void OneDrinkDialog::Use() {
    EnergyManager& energy = *EnergyManager::instance();
    const float percent = energy.GetCurrentEnergyPercent();
    NavigationManager::instance()->Pop();
    if (percent >= 0.9f) // the drink stays
        return BrisaDialog::instance()->Tell(
            L10N("energy full").ToTitle(), percent >= 1 ? L10N("Energy full!") : L10N("Energy almost full!"));
    energy.Drink();
    UISounds::Play("good");
}

void OneDrinkDialog::Buy(const SingleCurrencyPrice& price) {
    if (!price.Pay()) return ShowNotEnough(price);
    EnergyManager& energy = *EnergyManager::instance();
    DrinkEvent(DrinkEvent::EventType::Buy, &settings, price.cost, nullptr).Send();
    UISounds::Play("good");
    if (energy.GetCurrentEnergyPercent() >= 0.9f) {
        energy.AddDrinks(1); // for later
        return Init();
    }
    energy.FillEnergy();
    NavigationManager::instance()->Pop();
}

// Who comes back with the money is asked again.
void OneDrinkDialog::ShowNotEnough(const SingleCurrencyPrice& price) {
    NavigationManager::instance()->Pop();
    ShowShopFor(
        price,
        [self = Ref(this), price] {
            if (!self || !price.isPlayerAbleToBuy()) return;
            self->settings.inAppBuy = true;
            EnergyDialog::Show(self->settings);
        },
        [self = Ref(this)] { return self ? Subject(&self->settings) : Subject(); });
}

void OneDrinkDialog::OnCancel() {
    DrinkEvent(DrinkEvent::EventType::Close, &settings).Send();
    NavigationManager::instance()->Pop();
}
