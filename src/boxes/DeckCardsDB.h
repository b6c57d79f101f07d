#pragma once

#include "cues/PoolCueDefinition.h"
#include "foundation/core/AssetSingleton.h"

#include <functional>
#include <optional>

// What a card asks of the match under way, which answers it while it lasts.
struct DeckMatch {
    struct Balls {
        int potted = 0, pottedInARow = 0;
    };
    bool isPlayersTurn = false;
    std::optional<MultiplayerRoomType> room; // none outside the rooms
    Balls player, opponent;

    static std::function<std::optional<DeckMatch>()>& Current(); // none while nobody plays
};

struct DeckCardStats {
    struct Stat {
        CuProperty type = CuProperty::Spin;
        float value = 0; // percent points
        FIELDS(Stat, NoBase, type, value)
        float fill() const { return value / 100; }
        std::string ToString() const; // "Spin: +5"
    };
    struct UpgradeableStat {
        std::vector<Stat> stats;
        int numToCollect = 0; // cards, before the next level
        FIELDS(UpgradeableStat, NoBase, stats, numToCollect)
    };
    // When the card works.
    struct ActivationEvent {
        enum class ActorType { Player, Opponent, Any };
        friend ENUM_NAMES(ActorType, Player, Opponent, Any);
        enum class EventType {
            Always,
            NumOfBallsPotted,
            NumOfBallsPottedInARow,
            NumOfBallsPottedGradual,
            NumOfBallsPottedInARowGradual,
        };
        friend ENUM_NAMES(EventType, Always, NumOfBallsPotted, NumOfBallsPottedInARow,
                          NumOfBallsPottedGradual, NumOfBallsPottedInARowGradual);

        ActorType actorType = ActorType::Player;
        bool useRoomType = false;
        MultiplayerRoomType roomType = MultiplayerRoomType::PeeWee;
        EventType eventType = EventType::Always;
        float count = 0;
        FIELDS(ActivationEvent, NoBase, actorType, useRoomType, roomType, eventType, count)

        float GetMultiplier(const DeckMatch& match) const; // from 0 to 1
        std::string description() const;                   // empty when it always works
    };

    std::vector<UpgradeableStat> upgradeableStats; // by level
    std::vector<ActivationEvent> activationEvents; // the best one counts; without any the card does nothing
    FIELDS(DeckCardStats, NoBase, upgradeableStats, activationEvents)

    float GetMultiplier(const DeckMatch& match) const;
};

// A card that makes the cue better while it lies in the player's deck.
struct DeckCardDefinition {
    enum class Type {
        Tip,
        Feral,
        Butt,
        Shaft,
        Extension,
        Sponsorship,
        Personality,
        Message,
        Taunts,
        Challenge,
        Chalk,
    };
    friend ENUM_NAMES(Type, Tip, Feral, Butt, Shaft, Extension, Sponsorship, Personality, Message, Taunts,
                      Challenge, Chalk);

    std::string name; // the player reads it, too
    std::string description_;
    bool isDefault = false; // owned without cards
    Type type = Type::Tip;
    DeckCardStats deckCardStats;
    CollectableCardType rarityType = CollectableCardType::Normal;
    float chance = 0.5f; // among the cards of its rarity, in boxes
    FIELDS(DeckCardDefinition, NoBase, name, description_, isDefault, type, deckCardStats, rarityType, chance)

    int numOwned() const;
    void SetNumOwned(int count) const;
    bool isOwned() const { return isDefault || numOwned() > 0; }
    int level() const;
    int cardsCollectedForCurrentLevel() const;
    int cardsTotalNeededForCurrentLevel() const;
    bool isMaxLeveLReached() const;
    bool canBeUpgraded() const;
    void Upgrade() const; // the caller asks whether it can

    bool isDeck() const;
    void SetInDeck(bool isIn) const; // takes out another one when no slot is left

    // Outside the match the card counts in full.
    float GetValueAmountForProperty(CuProperty property, const DeckMatch* match = nullptr) const;
    float GetFillAmountForProperty(CuProperty property, const DeckMatch* match = nullptr) const {
        return GetValueAmountForProperty(property, match) / 100;
    }
    DisplayPropertiesForParam GetDisplayProperties(CuProperty property) const;
    std::string description() const;
    std::string shortDescription() const;

private:
    void SetDeckToFitCard() const;
};

// All deck cards, and the slots of the deck. They count in play with the switch `useDeck` of Config.
class DeckCardsDB : public AssetSingleton<DeckCardsDB> {
public:
    struct DeckSlotDescription {
        std::vector<DeckCardDefinition::Type> compatibleTypes;
        FIELDS(DeckSlotDescription, NoBase, compatibleTypes)

        bool IsCompatible(const DeckCardDefinition& card) const;
    };
    using Cards = std::vector<const DeckCardDefinition*>;
    using Filter = std::function<bool(const DeckCardDefinition&)>;

    std::vector<DeckSlotDescription> slots;
    std::vector<DeckCardDefinition> cardDefinitions;
    FIELDS(DeckCardsDB, DataAsset, slots, cardDefinitions)

    Cards GetCards(const Filter& filter) const;
    float GetValueAmountForProperty(CuProperty property, bool isGameplay) const;
    DisplayPropertiesForParam GetDisplayProperties(CuProperty property) const;
};
