#include "boxes/LootBoxesDB.h"

#include "boxes/LootBoxesBackend.h"
#include "foundation/core/LoadedAsset.h"
#include "foundation/switches/KoruTest.h"

#include <algorithm>
#include <cmath>

DESCRIBED(LootBoxesDB)

namespace {

PerGame<LoadedAsset<LootBoxesDB>> loaded;

template<class List, class Key, class Value> auto Find(const List& list, Key key, const Value& value) {
    const auto found = std::ranges::find(list, value, key);
    return found == list.end() ? nullptr : &*found;
}

} // namespace

LootBoxesDB* LootBoxesDB::instance() { return loaded->Get({KoruTest::lootBoxesDBPath(), "LootBoxesDB"}); }

const BoxDescriptor* LootBoxesDB::GetBox(LootBoxType type) const {
    return Find(boxes, &BoxDescriptor::type, type);
}

const LootBoxesDB::RoomOverrideLoot* LootBoxesDB::GetRoomOverrideLoot(MultiplayerRoomType room) const {
    return Find(roomLootOverrides, &RoomOverrideLoot::roomType, room);
}

const FlipCardLoot* LootBoxesDB::GetFlipCardLoot(const std::string& name) const {
    return Find(cardDescriptors, &FlipCardLoot::name, name);
}

SingleCurrencyPrice LootBoxesDB::PriceForTime(TimeSpan left) const {
    const double minutes = left.TotalSeconds() / 60;
    double price = minutes <= 5    ? 1
                   : minutes <= 30 ? 3
                   : minutes <= 90 ? 7
                                   : 7 + std::ceil((minutes - 90) / speedupTimeDivision);
    if (usePriceScaler) price = std::ceil(timePriceScaler * price);
    price = std::clamp<double>(price, minPriceForSpeedup, maxPriceForSpeedup);
    if (minutes < minMinutesForPricing) price = 0;
    return {static_cast<int>(price), CurrencyType::korudollars};
}

// -- Boxes

TimeSpan BoxDescriptor::durationTillOpen() const {
    const auto speed = static_cast<int>(LootBoxesBackend::instance()->speedType()); // twice for each step
    return TimeSpan::FromSeconds(static_cast<double>(minutesTillOpen * 60 + secondsTillOpen) / (1 << speed));
}

const BoxDescriptor::Variation& BoxDescriptor::GetVariationOrDefault(LootBoxSubtype subtype) const {
    const Variation* found = Find(variations, &Variation::subtype, subtype);
    return found ? *found : variations.front();
}

const LootDescription& BoxDescriptor::Variation::GetForSeason(int season) const {
    return seasonLoot[std::min(static_cast<size_t>(season), seasonLoot.size() - 1)];
}

BoxDropRates::Box BoxDropRates::GetBoxForIndex(int index) const {
    const auto i = static_cast<size_t>(index), start = predefinedStartBoxes.size();
    return i < start ? predefinedStartBoxes[i] : boxes[(i - start) % boxes.size()];
}
