#pragma once

#include "economy/SingleCurrencyPrice.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "ui/navigation/CurrencyShop.h"

class Label;
class SpriteEmitter;
class TickProgressAnimation;
class UISprite;
class UIStack;
class Widget;

// Opens the shop for whoever can't pay. `onComplete` comes when it has closed; without a shop never. With one
// the shop closes after the first purchase.
void ShowShopFor(const SingleCurrencyPrice& price, std::function<void()> onComplete = {},
                 std::function<Subject()> purpose = {}, bool canShowBox = false);
// ... and buys what was wanted as soon as he comes back with enough. The shop tells him so.
void ShowShopToBuy(const SingleCurrencyPrice& price, std::function<void()> buy,
                   std::function<Subject()> purpose = {}, bool canShowBox = false);

// Lets money that came in fly to where it is counted, if it is.
void FlyToPurse(const Ref<SpriteEmitter>& money, CurrencyType currency);

// How much the player has of a currency, on a ui/Counter. It follows the wallet and counts up to what came
// in.
class BrisaCoinController : public Component, public CurrencyCounter {
public:
    Ref<Label> coins;
    Ref<SceneObject> plus; // leads to the shop
    CurrencyType currency = CurrencyType::coins;
    FIELDS(BrisaCoinController, Component, coins, plus, currency)

    CurrencyType currencyType() const override { return currency; }
    void ListOperations(OperationList& list) override;
    void OnClickToAddCoins();
    void SetCanAdd(bool canAdd) const;
    static std::string Text(int64_t amount); // "12,480", from a million on "2M"

    // Money that is the player's already, but is shown only when it has flown here.
    void Expect(int64_t amount);
    void Receive(int64_t amount) { expected -= amount; }

private:
    void OnEnabled() override;
    void OnFrame(float) override;
    int64_t Present() const;
    int64_t from = 0, to = 0, expected = 0;
    float counted = 1; // from 0 to 1
};

// Most players have no tokens, and no counter for them.
class TokensWhenOwned : public Component {
public:
    Ref<Widget> tokens;
    Ref<UIStack> purse;
    FIELDS(TokensWhenOwned, Component, tokens, purse)

private:
    void OnEnabled() override { OnFrame(0); }
    void OnFrame(float) override;
};

// A row of a header that ends where the player's money begins, however much he has.
class BesidePurse : public Component {
public:
    Ref<UIStack> row;
    FIELDS(BesidePurse, Component, row)

private:
    void OnFrame(float) override;
    Ref<SceneObject> purse; // where it ends, until another screen has one
};

// The energy that matches take, in points as their prices are. With none left: the time until the next.
class EnergyCounter : public Component {
public:
    Ref<Label> amountDisplayLabel;
    Ref<UISprite> coin;
    Ref<TickProgressAnimation> coinTick; // over it while the player waits for one
    FIELDS(EnergyCounter, Component, amountDisplayLabel, coin, coinTick)

    void Refresh();
    void ListOperations(OperationList& list) override;
    void OnClickAddEnergy();

private:
    void OnEnabled() override { Refresh(); }
    void OnFrame(float) override { Refresh(); }
};
