#include "boxes/LootDescription.h"

#include <algorithm>

namespace {

FloatRange For(CollectableCardType rarity, FloatRange normal, FloatRange rare, FloatRange epic) {
    return rarity == CollectableCardType::Epic ? epic : rarity == CollectableCardType::Rare ? rare : normal;
}

} // namespace

int Chances::GetRandomInt() const {
    float sum = 0;
    for (const ChanceDesc& entry : entries)
        sum += std::max(0.0f, entry.chance);
    float drawn = Chance::Play().Range(0.0f, sum);
    for (const ChanceDesc& entry : entries) {
        if (entry.chance <= 0) continue;
        drawn -= entry.chance;
        if (drawn <= 0) return entry.outcome;
    }
    return entries.back().outcome;
}

int IntRandom::NextRandom() const {
    if (myType == Type::MinMax || probabilities.empty()) return minMaxRange.Random();
    Chances chances;
    for (const Probability& each : probabilities)
        chances.Chance(each.probability, each.value);
    return chances.GetRandomInt();
}

FloatRange LootDescription::MinMaxQuantityForType(CollectableCardType rarity) const {
    return For(rarity, normalMinMaxQuantity, rareMinMaxQuantity, epicMinMaxQuantity);
}

FloatRange LootDescription::NewMinMaxQuantityForType(CollectableCardType rarity) const {
    if (!useSeparateMinMaxForNew) return MinMaxQuantityForType(rarity);
    return For(rarity, newNormalMinMaxQuantity, newRareMinMaxQuantity, newEpicMinMaxQuantity);
}

FloatRange LootDescription::ChalkMinMaxQuantityForType(CollectableCardType rarity) const {
    return For(rarity, normalChalkMinMaxQuantity, rareChalkMinMaxQuantity, epicChalkMinMaxQuanity);
}

FloatRange LootDescription::DeckCardMinMaxQuantityForType(CollectableCardType rarity) const {
    return For(rarity, normalDeckCardMinMaxQuantity, rareDeckCardMinMaxQuantity, epicDeckCardMinMaxQuantity);
}
