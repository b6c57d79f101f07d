/*
 * Works out what the cards in the player's deck add to the cue's properties, and holds the rules
 * for levelling cards and fitting them into the deck. The definitions carry the stats of each
 * level, while owned count, level and deck membership live in CollectableItemsManager under the
 * card's name. A boost is the sum over the deck of each card's value at its level, scaled during a
 * match by its activation events.
 */
#include "boxes/DeckCardsDB.h"

#include "economy/CollectableItemsManager.h"
#include "economy/LockCondition.h"
#include "engine/core/PerGame.h"
#include "foundation/core/ConfigBase.h"

#include <algorithm>

DESCRIBED(DeckCardsDB)

namespace {

// The comma expression stores the function and yields true, so initialising this constant
// registers the deck's boost. The databases are asked only when the function runs.
[[maybe_unused]] const bool boostsCues = (
    CueBoosts::Provided().deck =
        [](CuProperty property) {
            return ConfigBase::instance()->useDeck
                       ? DeckCardsDB::instance()->GetValueAmountForProperty(property, true)
                       : 0;
        },
    true);

} // namespace

// Handed out by reference so that callers can install the function. While it is empty,
// DeckCardsDB::GetValueAmountForProperty reckons without a match.
std::function<std::optional<DeckMatch>()>& DeckMatch::Current() {
    static PerGame<std::function<std::optional<DeckMatch>()>> match;
    return *match;
}

// -- When a card works

std::string DeckCardStats::Stat::ToString() const {
    return Text::Format("{0}: {2}{1}", PoolCueDefinition::GetPropertyName(type).ToString(), value,
                        value > 0 ? "+" : "");
}

float DeckCardStats::ActivationEvent::GetMultiplier(const DeckMatch& match) const {
    // This comes before the kind of event is looked at, so even Always gives 0 outside the
    // player's turn. A match without a room passes the room test.
    if (!match.isPlayersTurn || (useRoomType && match.room && *match.room != roomType)) return 0;
    const bool isInARow = eventType == EventType::NumOfBallsPottedInARow ||
                          eventType == EventType::NumOfBallsPottedInARowGradual;
    const auto of = [&](const DeckMatch::Balls& balls) {
        return isInARow ? balls.pottedInARow : balls.potted;
    };
    const int balls = actorType == ActorType::Player     ? of(match.player)
                      : actorType == ActorType::Opponent ? of(match.opponent)
                                                         : std::max(of(match.player), of(match.opponent));
    // With 3 balls of 4 the share is 0.75: the gradual events return that, the plain ones 0 until
    // it reaches 1. A count of 0 or less is met from the start.
    const float share = count > 0 ? std::min(1.0f, static_cast<float>(balls) / count) : 1;
    switch (eventType) {
    case EventType::Always:
        return 1;
    case EventType::NumOfBallsPotted:
    case EventType::NumOfBallsPottedInARow:
        return share < 1 ? 0 : 1;
    default:
        return share;
    }
}

std::string DeckCardStats::ActivationEvent::description() const {
    // By the kind of event, and by whose balls count.
    constexpr const char* texts[][3] = {
        {"", "", ""},
        {"Once you have potted {0} balls", "Once your opponent has potted {0} balls",
         "Once either of you has potted {0} balls"},
        {"Once you have potted {0} balls in a row", "Once your opponent has potted {0} balls in a row",
         "Once either of you has potted {0} balls in a row"},
        {"More with each ball you pot, in full at {0}",
         "More with each ball your opponent pots, in full at {0}",
         "More with each ball either of you pots, in full at {0}"},
        {"More with each ball you pot in a row, in full at {0}",
         "More with each ball your opponent pots in a row, in full at {0}",
         "More with each ball either of you pots in a row, in full at {0}"},
    };
    // The enum values serve as indices, so rows must keep the order of EventType and columns that
    // of ActorType.
    const char* text = texts[static_cast<size_t>(eventType)][static_cast<size_t>(actorType)];
    const std::string when = *text ? Loc::Format(L10N(text), count).ToString() : "";
    const auto& nameOf = LockFacts::Provided().roomName;
    const L10NString room = useRoomType && nameOf ? nameOf(roomType) : Loc::Empty();
    if (Loc::IsNullOrEmpty(room)) return when;
    const std::string where = Loc::Format(L10N("Only in {0}"), room).ToString();
    return when.empty() ? where : when + ". " + where;
}

// Events do not add up, the strongest one counts. With no events the result is 0.
float DeckCardStats::GetMultiplier(const DeckMatch& match) const {
    float best = 0;
    for (const ActivationEvent& event : activationEvents)
        best = std::max(best, event.GetMultiplier(match));
    return best;
}

// -- The player's card

int DeckCardDefinition::numOwned() const {
    return CollectableItemsManager::instance()->GetItem(name).totalCollectedCount;
}

void DeckCardDefinition::SetNumOwned(int count) const {
    CollectableItemsManager& items = *CollectableItemsManager::instance();
    items.Change(items.GetItem(name), [&](auto& card) { card.totalCollectedCount = count; });
}

int DeckCardDefinition::level() const {
    return MathEx::FloorToInt(CollectableItemsManager::instance()->GetItem(name).level);
}

// The owned count is a running total from which upgrades take nothing, so the cost of the levels
// already passed is subtracted here. With costs 1, 4, 10 and so on, 7 cards at level 1 leave 6
// towards the 4 needed; after the upgrade 2 remain towards the 10.
int DeckCardDefinition::cardsCollectedForCurrentLevel() const {
    int held = numOwned();
    for (int below = 0; below < level(); below++)
        held -= deckCardStats.upgradeableStats[static_cast<size_t>(below)].numToCollect;
    return held;
}

int DeckCardDefinition::cardsTotalNeededForCurrentLevel() const {
    return deckCardStats.upgradeableStats[static_cast<size_t>(level())].numToCollect;
}

bool DeckCardDefinition::isMaxLeveLReached() const {
    // The size is made signed first, so an empty list gives -1 and counts as fully levelled.
    return level() >= static_cast<int>(deckCardStats.upgradeableStats.size()) - 1;
}

bool DeckCardDefinition::canBeUpgraded() const {
    // The order matters: the top level is ruled out before the costs are read, which also keeps a
    // card with no stats from indexing an empty list.
    return !isMaxLeveLReached() && cardsCollectedForCurrentLevel() >= cardsTotalNeededForCurrentLevel();
}

// Tests only for the top level; whether enough cards are held is for canBeUpgraded to answer
// beforehand.
void DeckCardDefinition::Upgrade() const {
    if (isMaxLeveLReached()) return;
    CollectableItemsManager& items = *CollectableItemsManager::instance();
    items.Change(items.GetItem(name), [this](auto& card) { card.level = static_cast<float>(level() + 1); });
}

bool DeckCardDefinition::isDeck() const { return CollectableItemsManager::instance()->IsCardInDeck(name); }

void DeckCardDefinition::SetInDeck(bool isIn) const {
    if (!isIn) return CollectableItemsManager::instance()->RemoveCardFromDeck(name);
    // Must come before room is made, or a card already in the deck would count among its own
    // rivals and might throw itself or another out.
    if (isDeck()) return;
    SetDeckToFitCard();
    CollectableItemsManager::instance()->AddCardToDeck(name);
}

// Makes room by removing random cards of the same type until one compatible slot is free: with 2
// slots and 2 rivals, one leaves. If no slot takes the type, nothing is removed. The choice draws
// from the play stream and so shifts its later numbers.
void DeckCardDefinition::SetDeckToFitCard() const {
    const DeckCardsDB& all = *DeckCardsDB::instance();
    DeckCardsDB::Cards rivals =
        all.GetCards([&](const DeckCardDefinition& card) { return card.type == type && card.isDeck(); });
    const auto slots = static_cast<size_t>(std::ranges::count_if(
        all.slots, [&](const DeckCardsDB::DeckSlotDescription& slot) { return slot.IsCompatible(*this); }));
    while (slots > 0 && rivals.size() >= slots) {
        const auto leaving = rivals.begin() + Chance::Play().Range(0, static_cast<int>(rivals.size()));
        (*leaving)->SetInDeck(false);
        rivals.erase(leaving);
    }
}

// -- What it is worth

namespace {

// A level beyond the list uses the last entry, and several stats of the same property add up.
float SumOfLevel(const DeckCardStats& stats, int level, CuProperty property) {
    const int last = static_cast<int>(stats.upgradeableStats.size()) - 1;
    if (last < 0) return 0;
    float sum = 0;
    for (const auto& stat : stats.upgradeableStats[static_cast<size_t>(std::min(level, last))].stats)
        if (stat.type == property) sum += stat.value;
    return sum;
}

} // namespace

// Without a match the activation events are ignored and the full value counts.
float DeckCardDefinition::GetValueAmountForProperty(CuProperty property, const DeckMatch* match) const {
    return SumOfLevel(deckCardStats, level(), property) * (match ? deckCardStats.GetMultiplier(*match) : 1);
}

DisplayPropertiesForParam DeckCardDefinition::GetDisplayProperties(CuProperty property) const {
    const float value = GetValueAmountForProperty(property);
    return {property, value / 100, static_cast<float>(MathEx::RoundToInt(value))};
}

std::string DeckCardDefinition::description() const {
    return description_.empty() ? shortDescription() : description_ + "\n" + shortDescription();
}

std::string DeckCardDefinition::shortDescription() const {
    if (deckCardStats.upgradeableStats.empty()) return {};
    std::string text;
    for (const auto& stat : deckCardStats.upgradeableStats[static_cast<size_t>(level())].stats)
        text += (text.empty() ? "" : ", ") + stat.ToString();
    // An Always event not tied to a room has an empty text and adds no line.
    for (const auto& event : deckCardStats.activationEvents)
        if (const std::string when = event.description(); !when.empty()) text += "\n" + when;
    return text;
}

// -- The deck

bool DeckCardsDB::DeckSlotDescription::IsCompatible(const DeckCardDefinition& card) const {
    return std::ranges::find(compatibleTypes, card.type) != compatibleTypes.end();
}

// The pointers lead into cardDefinitions and hold only as long as that list is left unchanged.
DeckCardsDB::Cards DeckCardsDB::GetCards(const Filter& filter) const {
    Cards cards;
    for (const DeckCardDefinition& card : cardDefinitions)
        if (filter(card)) cards.push_back(&card);
    return cards;
}

float DeckCardsDB::GetValueAmountForProperty(CuProperty property, bool isGameplay) const {
    // Asked once, so that every card is judged by the same state of the match. It stays empty
    // outside gameplay or when no function is installed, and the cards then count in full.
    const std::optional<DeckMatch> match =
        isGameplay && DeckMatch::Current() ? DeckMatch::Current()() : std::nullopt;
    float sum = 0;
    for (const DeckCardDefinition& card : cardDefinitions)
        if (card.isDeck()) sum += card.GetValueAmountForProperty(property, match ? &*match : nullptr);
    return sum;
}

DisplayPropertiesForParam DeckCardsDB::GetDisplayProperties(CuProperty property) const {
    // Passing false leaves the match out, so this shows the deck's full worth. Unlike a card's own
    // figure, the sum is not rounded.
    const float value = GetValueAmountForProperty(property, false);
    return {property, value / 100, value};
}
