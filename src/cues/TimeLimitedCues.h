#pragma once

#include "cues/PoolCueDefinition.h"

#include <optional>

struct TimeLimitedCueDefinition {
    SingleCurrencyPrice startingPrice;
    CollectableCardType cardType = CollectableCardType::Normal;
    int numAvailable = 0;
    FIELDS(TimeLimitedCueDefinition, NoBase, startingPrice, cardType, numAvailable)
};

// One place. What lies there, and how often it was bought, is in the player's record.
struct TimeLimitedCue {
    using Filter = bool (*)(const PoolCueDefinition&); // what may lie there

    const TimeLimitedCueDefinition* timeLimitedDefinition;
    int index;

    const PoolCueDefinition* cue() const; // none in an empty place
    std::string cueName() const { return Model().cardName.value_or(""); }
    int numberAvailable() const { return Model().numberAvailable; }
    int numberPurchased() const { return Model().numberPurchased; }
    int numberLeft() const { return std::max(0, numberAvailable() - numberPurchased()); }
    bool isCardsLeft() const { return numberLeft() > 0; }
    bool isCardValid() const { return Model().cardPlaced; }
    bool hasBeenLookedAt() const { return Model().hasBeenLookedAt; }
    void SetLookedAt() const;

    SingleCurrencyPrice price() const; // rises with each card bought
    // Pays and gets one card. False, and nothing happens, without the money, for an empty place, and for a
    // cue that has no use for more cards.
    bool Buy() const;

    void CreateNewCard(Filter filter) const;

private:
    const ProtoModels::CollectableItemsModel::TimeLimitedCard& Model() const;
};

// The shop of the day: a few places, each with the card of one cue, drawn anew after midnight by
// CueAvailabilityManager. Reading the places fills those that were never drawn.
struct TimeLimitedCues {
    using TimeLimitedCueDefinition = ::TimeLimitedCueDefinition;
    std::vector<TimeLimitedCueDefinition> cueDefinitions; // by place
    FIELDS(TimeLimitedCues, NoBase, cueDefinitions)

    std::vector<TimeLimitedCue> availableCues() const { return Places(nullptr); }
    std::vector<TimeLimitedCue> availableCuesWithAvailablePremiumNoHidden() const; // as the shop draws them
    std::optional<TimeLimitedCue> AvailableCueForCue(const PoolCueDefinition& cue) const;
    void ResetAvailableCues() const;

private:
    std::vector<TimeLimitedCue> Places(TimeLimitedCue::Filter filter) const;
};
