#pragma once

#include "economy/EnergyControlConfig.h"
#include "engine/core/Event.h"
#include "foundation/analytics/Subject.h"
#include "play/display/EnergyControl.h"
#include "screens/energy/EnergyDialog.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <optional>

class Label;
class MultiplePackEnergyDialog;
class UISprite;

// How full the player's energy is.
class EnergyControl : public Component, public MatchDisplay::EnergyControl {
public:
    Ref<UISprite> energyBar;
    Ref<Label> energyValues;
    bool inPoints = false; // as the purse counts, else in parts of a full bar
    FIELDS(EnergyControl, Component, energyBar, energyValues, inPoints)

    void SetActive(bool active) override { Owner().SetActive(active); }
    void ShowSpent(float before, float after, bool stays) override;

private:
    void OnEnabled() override;
    void OnDisabled() override { isCounting = false; }
    void OnFrame(float) override;
    void ShowNumber(float energy);
    Routine DoShowSpent(float before, float after, bool stays);

    static constexpr int noNumber = -1; // while energy costs nothing
    std::optional<int> shownNumber;
    bool isCounting = false;
};

// A pack of drinks that is sold.
class MultiplePackEnergyDialogButton : public Component {
public:
    Ref<Label> buyLabel, buyCountLabel, timeLeftLabel, dealStickerLabel, centerLabel;
    Ref<SceneObject> dealSticker, cuePack;
    Ref<UISprite> cueSprite;
    FIELDS(MultiplePackEnergyDialogButton, Component, buyLabel, buyCountLabel, timeLeftLabel,
           dealStickerLabel, centerLabel, dealSticker, cuePack, cueSprite)

    void Init(MultiplePackEnergyDialog& dialog, const EnergyPackConfig& pack);
    void ListOperations(OperationList& list) override;
    void OnClick();
    // Not what was bought once and for all, nor what is over, nor what only a store sells that is not there.
    static bool IsSold(const EnergyPackConfig& pack);

private:
    void OnFrame(float) override;
    void ShowPrice();
    Ref<MultiplePackEnergyDialog> dialog;
    const EnergyPackConfig* pack = nullptr;
};

// Drinks that fill the player's energy: those he has, those he can buy, and a day in which nothing costs any.
class MultiplePackEnergyDialog : public UILayer {
public:
    using Settings = EnergyDialog::EnergyDialogSettings;
    Ref<Label> titleLabel, numberOfDrinksLabel, waitLabel, freePlayLabel;
    Ref<SceneObject> useButton, packs, freePlayButton;
    UIElementPool buyButtons;
    FIELDS(MultiplePackEnergyDialog, UILayer, titleLabel, numberOfDrinksLabel, waitLabel, freePlayLabel,
           useButton, packs, freePlayButton, buyButtons)

    void Show(const Settings& settings);
    void ListOperations(OperationList& list) override;
    void GoBack() override { OnCancel(); }
    void OnUse();
    void OnBuy(const EnergyPackConfig& pack);
    void BuyFreePlay();
    void OnCancel();

private:
    void Init();
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    void Drink(); // one of those he has
    Routine DoClose();
    Routine DoShowBought();

    std::function<Subject()> Purpose(); // of money that is bought from here, for the statistics
    Settings settings;
    bool isClosing = false; // or showing what was bought: then nothing else is
    Subscription purchases;
};
