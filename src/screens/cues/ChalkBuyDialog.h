/*
 * Pairs a dialog layer with the containers for its offers. A container holds one priced offer and
 * a function, and a click hands that offer to the function; the dialog takes a chosen offer in
 * OnItemSelected and holds a function of its own for the end of the buying.
 */
#pragma once

#include "cues/ChalkDefinitionDB.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>

class Label;
class UISprite;
class UIStyledItem;

// A pack of chalk with its price.
class ChalkBuyDialogItemContainer : public Component {
public:
    Ref<Label> nameLabel, priceLabel, packLabel, effectLabel;
    Ref<UISprite> chalkSprite, priceIcon;
    Ref<UIStyledItem> glow;
    FIELDS(ChalkBuyDialogItemContainer, Component, nameLabel, priceLabel, packLabel, effectLabel, chalkSprite,
           priceIcon, glow)

    using OnOfferSelectedDelegate = std::function<void(const ChalkDefinitionDB::PricedOffer&)>;
    void Init(const ChalkDefinitionDB::PricedOffer& pricedOffer, OnOfferSelectedDelegate onOfferSelected);

    void ListOperations(OperationList& list) override;
    // Needs Init first, for both the offer and the function. The offer is held by pointer, so it
    // has to outlive the container.
    void OnClick() { onOfferSelected(*offer); }

private:
    const ChalkDefinitionDB::PricedOffer* offer = nullptr;
    OnOfferSelectedDelegate onOfferSelected;
};

// Sells chalk, a pack at a time.
class ChalkBuyDialog : public UILayer {
public:
    UIElementPool chalksPool;
    FIELDS(ChalkBuyDialog, UILayer, chalksPool)

    static void Open(std::function<void()> onBuyEnd);

    void ListOperations(OperationList& list) override;
    void OnClose();
    void OnItemSelected(const ChalkDefinitionDB::PricedOffer& offer);

private:
    std::function<void()> onBuyEnd;
};
