/*
 * Answers questions about the chalks in the config and keeps the one chosen for the next match.
 * The config holds what a chalk is, the player's collection holds how many are owned, and the
 * selection is a bare pointer held per game. SetNumOwned links the last two by dropping the
 * selection when none is left.
 */
#include "cues/ChalkDefinitionDB.h"

#include "economy/CollectableItemsManager.h"
#include "foundation/core/LoadedAsset.h"
#include "foundation/switches/KoruTest.h"

#include <algorithm>

DESCRIBED(ChalkDefinitionDB)

namespace {

PerGame<LoadedAsset<ChalkDefinitionDB>> loadedChalk;
PerGame<const ChalkDefinition*> selected;

} // namespace

// Several stats may name the same property and add up: two of 5 and 10 give 15.
float ChalkDefinition::GetValueAmountForProperty(CuProperty property) const {
    float sum = 0;
    for (const Stat& stat : stats)
        if (stat.property == property) sum += stat.value;
    return sum;
}

int ChalkDefinition::numOwned() const { return CollectableItemsManager::instance()->GetChalk(name).numOwned; }

void ChalkDefinition::SetNumOwned(int count) const {
    CollectableItemsManager& items = *CollectableItemsManager::instance();
    items.Change(items.GetChalk(name), [&](auto& chalk) { chalk.numOwned = std::max(0, count); });
    // Compared by address, so this works for the element in the config's list, as GetChalk returns
    // it, and not for a copy.
    if (count <= 0 && ChalkDefinitionDB::selectedChalk() == this)
        ChalkDefinitionDB::SetSelectedChalk(nullptr);
}

ChalkDefinitionDB* ChalkDefinitionDB::instance() {
    return loadedChalk->Get({KoruTest::chalkConfigPath(), "ChalkDefinitionDB"});
}

// The pointer leads into the vector and holds as long as that is neither changed nor reloaded.
const ChalkDefinition* ChalkDefinitionDB::GetChalk(const std::string& name) const {
    const auto found = std::ranges::find(chalkDefinitions, name, &ChalkDefinition::name);
    return found == chalkDefinitions.end() ? nullptr : &*found;
}

std::vector<const ChalkDefinition*> ChalkDefinitionDB::GetChalksForRarity(CollectableCardType rarity) const {
    std::vector<const ChalkDefinition*> chalks;
    for (const ChalkDefinition& chalk : chalkDefinitions)
        if (chalk.rarity == rarity) chalks.push_back(&chalk);
    return chalks;
}

Color ChalkDefinitionDB::ColorForRarity(CollectableCardType rarity) const {
    const auto found = std::ranges::find(rarityColours, rarity, &ColorForRarityConfig::rarity);
    return found == rarityColours.end() ? Color{1, 1, 1, 1} : found->color;
}

const ChalkDefinition* ChalkDefinitionDB::selectedChalk() { return *selected; }
void ChalkDefinitionDB::SetSelectedChalk(const ChalkDefinition* chalk) { *selected = chalk; }
