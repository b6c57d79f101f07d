#include "cues/CueParts.h"

#include <algorithm>

const PartsConfig::Part* PartsConfig::GetPartInfluenceConfig(ItemType itemType) const {
    const auto found = std::ranges::find(parts, itemType, &Part::itemType);
    return found == parts.end() ? nullptr : &*found;
}

std::vector<const PoolCueDefinition*> PartsCollection::shopList() const {
    std::vector<const PoolCueDefinition*> shown;
    std::ranges::copy_if(list, std::back_inserter(shown),
                         [](const PoolCueDefinition* part) { return part->isOwned() || !part->isHiddenCue; });
    return shown;
}

void PartsCollection::SelectPartIfNeeded() const {
    const PoolCueDefinition* firstOwned = nullptr;
    for (const PoolCueDefinition* part : list) {
        if (!part->isOwned()) continue;
        if (part->isUsed()) return;
        if (!firstOwned) firstOwned = part;
    }
    if (firstOwned) firstOwned->Use();
}

const LevelPartsCollection::LevelPart* LevelPartsCollection::PartForItemType(ItemType itemType) const {
    const auto found =
        std::ranges::find_if(list, [&](const LevelPart& each) { return each.part->itemType == itemType; });
    return found == list.end() ? nullptr : &*found;
}

DisplayPropertiesForParam LevelPartsCollection::GetDisplayProperties(CuProperty property) const {
    DisplayPropertiesForParam sum{property};
    for (const auto& [part, level, influence] : list)
        if (part->isCollectable())
            sum = sum + part->GetDisplayProperties(part->GetUpgradeableParam(level), property) * influence;
    return sum;
}

bool SynergyConfig::Connection::IsPropertyAffected(CuProperty property) const {
    return std::ranges::find(affectedProperties, property) != affectedProperties.end();
}

int SynergyConfig::Connection::TotalSynergy(const LevelPartsCollection& parts) const {
    const auto *first = parts.PartForItemType(item1), *second = parts.PartForItemType(item2);
    return first && second ? first->part->TotalSynergy(*second->part) : 0;
}

DisplayPropertiesForParam SynergyConfig::Connection::GetDisplayProperties(const LevelPartsCollection& parts,
                                                                          CuProperty property) const {
    if (!IsPropertyAffected(property)) return {property};
    const float share =
        static_cast<float>(TotalSynergy(parts)) / static_cast<float>(affectedProperties.size());
    return {property, influence * share, visualInfluence * share};
}

DisplayPropertiesForParam SynergyConfig::GetDisplayProperties(const LevelPartsCollection& parts,
                                                              CuProperty property) const {
    DisplayPropertiesForParam sum{property};
    for (const Connection& connection : connections)
        sum = sum + connection.GetDisplayProperties(parts, property);
    return sum;
}
