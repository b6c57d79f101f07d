#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/core/CurrencyType.h"

#include <vector>

class Widget;

// Shows the header that a screen wants, and knows where its counters are.
class HeaderTypeController : public Component {
public:
    enum class HeaderType {
        None,
        CoinsAndCash,
        Multiplayer,
        Economy,
        CoinsBasedMultiplayer,
        CardBasedSinglePlayer,
        CoinsCashNoEnergy
    };
    friend ENUM_NAMES(HeaderType, None, CoinsAndCash, Multiplayer, Economy, CoinsBasedMultiplayer,
                      CardBasedSinglePlayer, CoinsCashNoEnergy);

    struct HeaderConfig {
        HeaderType headerType = HeaderType::None;
        std::vector<HeaderType> additionalTypes;
        Ref<SceneObject> container;
        FIELDS(HeaderConfig, NoBase, headerType, additionalTypes, container)

        bool IsAccetpableForType(HeaderType type) const;
    };
    Ref<SceneObject> coinsAndCash, multiplayer, economy;
    std::vector<HeaderConfig> headers;

    virtual void ShowHeader(HeaderType type);
    static void Show(HeaderType type); // on the one there is, if any
    HeaderType GetActiveHeaderType() const;

    // Objects whose components belong to the rooms of the menus, the shop and the cues.
    Ref<SceneObject> coinsAndCashHeader, multiplayerHeader, coinsPanelLayer, multiplayerPanelLayer;
    Ref<SceneObject> collectableCard, chipControl, chipAnimationControl;
    Ref<Widget> cueStarsContainerWidget;
    SceneObject* GetActiveHeader() const;
    SceneObject* GetActiveHeaderPanel() const;

    // Each has a CurrencyCounter, which says what it counts.
    std::vector<Ref<SceneObject>> currencyControls;
    SceneObject* GetCoinControlForCurrency(CurrencyType type) const; // rather one that is shown

    FIELDS(HeaderTypeController, Component, coinsAndCash, multiplayer, economy, headers, coinsAndCashHeader,
           multiplayerHeader, coinsPanelLayer, multiplayerPanelLayer, collectableCard, chipControl,
           chipAnimationControl, cueStarsContainerWidget, currencyControls)
};

// Stands below a point that others choose.
class PlayButtonWidget : public Component {
public:
    float padding = 20;
    void SetBelowPoint(Vector3 localPosition);
    FIELDS(PlayButtonWidget, Component, padding)
};
