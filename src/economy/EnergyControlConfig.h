#pragma once

#include "economy/SingleCurrencyPrice.h"
#include "engine/text/Dates.h"
#include "foundation/core/AssetSingleton.h"
#include "foundation/localisation/L10NString.h"

#include <algorithm>

// An offer of energy drinks, each of which fills the bar; a cue may come with them.
struct EnergyPackConfig {
    enum class TimeLimitation { NotLimited, InstallTime, ExactTime };
    friend ENUM_NAMES(TimeLimitation, NotLimited, InstallTime, ExactTime);
    enum class CardPrefabType { EnergyDrinkPrefab, OfferPrefab, InAppPurchasePrefab };
    friend ENUM_NAMES(CardPrefabType, EnergyDrinkPrefab, OfferPrefab, InAppPurchasePrefab);

    std::string packID;
    SingleCurrencyPrice price;
    int drinkCount = 0;
    std::string nameSuffix = "Drink";
    std::string packStyle, packBckStyle, labelStyle;
    int packWidth = 0;
    CardPrefabType cardPrefabType = CardPrefabType::EnergyDrinkPrefab;
    std::string cueName, cueStyle;
    TimeLimitation timeLimitation = TimeLimitation::NotLimited;
    float durationInDays = 0;
    std::string datetimeWhenFirstAvailable; // "12/24/2026 18:00:00", UTC
    bool canBuyOneTime = false;
    bool showDealSticker = false;
    std::string dealStickerText;
    std::string inAppName; // of the product, for a pack that costs money
    std::string centerText;
    FIELDS(EnergyPackConfig, NoBase, packID, price, drinkCount, nameSuffix, packStyle, packBckStyle,
           labelStyle, packWidth, cardPrefabType, cueName, cueStyle, timeLimitation, durationInDays,
           datetimeWhenFirstAvailable, canBuyOneTime, showDealSticker, dealStickerText, inAppName, centerText)

    bool isActive() const; // its time has come; it never goes
    TimeSpan timeLeftToBeActive() const;
    std::string name() const; // for statistics: "3D_40Drink"
    L10NString L10NCueName() const { return L10N(cueName); }

private:
    std::optional<Ticks> Start() const;
};

struct EnergyPackBundle {
    std::string packName;
    std::vector<EnergyPackConfig> packs;
    FIELDS(EnergyPackBundle, NoBase, packName, packs)

    std::vector<const EnergyPackConfig*> activePacks() const;
};

// How much energy a player holds, how fast it comes back, and what more of it costs.
class EnergyControlConfig : public AssetSingleton<EnergyControlConfig> {
public:
    float maxEnergy = 50;
    int secondsToRefreshPoint = 30;
    int totalCoin = 5;                    // play chips in a full bar
    SingleCurrencyPrice price;            // of a full bar
    SingleCurrencyPrice freePlay24hPrice; // of a day in which nothing costs energy
    std::vector<EnergyPackBundle> energyPackBundles;
    FIELDS(EnergyControlConfig, DataAsset, maxEnergy, secondsToRefreshPoint, totalCoin, price,
           freePlay24hPrice, energyPackBundles)

    void UpdateData() override;
    int energyPointPerCoin() const {
        return std::max(1, static_cast<int>(maxEnergy / static_cast<float>(totalCoin)));
    }
    float CoinsToEnergy(int coins) const { return static_cast<float>(coins * energyPointPerCoin()); }
    float GetEnergyForTimespan(TimeSpan span) const;
    const EnergyPackBundle* GetActiveEnergyPackBunlde() const; // none when there are none
};
