#pragma once

#include "boxes/LootBoxesDB.h"

#include <memory>
#include <optional>

class LootBoxSpace;
class TimeProvider;

// The road and a save can be ahead of the last season that has cues: then a box holds those of that one.
L10NString SeasonOfBox(int season);

// A box that the player has, waits for or can buy, as its button and its dialog show it.
class ChestDescriptionBase {
public:
    enum class State {
        Empty,   // a free place
        Ready,   // opens at a touch
        Closed,  // its time can begin to run
        Opening, // its time runs
        Waiting, // until another box is open, or until the player has done something
        ForSale,
    };

    virtual ~ChestDescriptionBase() = default;
    virtual State state() const = 0;
    virtual const BoxDescriptor* box() const = 0; // none for an empty place
    virtual LootBoxSubtype subtype() const { return LootBoxSubtype::Normal; }
    virtual int season() const;

    // What its button says in two lines, and how far it has come.
    virtual L10NString headline() const = 0;
    virtual L10NString line() const = 0;
    virtual float progress() const { return 0; }
    virtual L10NString explanation() const { return L10N(""); } // why it does not open yet

    virtual std::optional<SingleCurrencyPrice> priceNow() const {
        return {};
    } // none: money opens it no sooner
    virtual void StartOpening() {}
    // Takes the price and gives all that is in it. None without the money, or before its time.
    virtual std::optional<Loot> Open() = 0;

    static std::string TimeText(TimeSpan left);              // "1h, 24m"
    static L10NString Connection(const TimeProvider& clock); // why nobody knows the time
};

// A place for the boxes that matches give.
class SlotDescription : public ChestDescriptionBase {
public:
    explicit SlotDescription(int index) : index(index) {}
    State state() const override;
    const BoxDescriptor* box() const override;
    LootBoxSubtype subtype() const override;
    int season() const override;
    L10NString headline() const override;
    L10NString line() const override;
    float progress() const override;
    L10NString explanation() const override;
    std::optional<SingleCurrencyPrice> priceNow() const override;
    void StartOpening() override;
    std::optional<Loot> Open() override;

private:
    LootBoxSpace& space() const;
    bool isTimeKnown() const;
    int index;
};

// The box that comes every few hours.
class FreeChestDescription : public ChestDescriptionBase {
public:
    State state() const override;
    const BoxDescriptor* box() const override;
    LootBoxSubtype subtype() const override { return LootBoxSubtype::FreeBox; }
    L10NString headline() const override;
    L10NString line() const override;
    float progress() const override;
    std::optional<Loot> Open() override;
};

// The box for potted balls.
class WinsChestDescription : public ChestDescriptionBase {
public:
    State state() const override;
    const BoxDescriptor* box() const override;
    L10NString headline() const override;
    L10NString line() const override;
    float progress() const override;
    L10NString explanation() const override;
    std::optional<Loot> Open() override;
};

// A box that is sold.
class PurchasableChest : public ChestDescriptionBase {
public:
    struct Offer {
        LootBoxType boxType = LootBoxType::Box2;
        SingleCurrencyPrice price;
        LootBoxSubtype subtype = LootBoxSubtype::Normal;
        bool isOverrideSeasonSet = false; // else the player's own
        int seasonOverride = 0;
        FIELDS(Offer, NoBase, boxType, price, subtype, isOverrideSeasonSet, seasonOverride)
    };
    explicit PurchasableChest(const Offer& offer) : offer(offer) {}
    State state() const override { return State::ForSale; }
    const BoxDescriptor* box() const override;
    LootBoxSubtype subtype() const override { return offer.subtype; }
    int season() const override;
    L10NString headline() const override;
    L10NString line() const override;
    std::optional<SingleCurrencyPrice> priceNow() const override { return offer.price; }
    std::optional<Loot> Open() override;

private:
    Offer offer;
};
