#pragma once

#include "cues/PoolCueDefinition.h"

// A cue may be put together from parts, each with cards and levels of its own. It is when the catalogue lists
// kinds of parts; the stats of those in use then add up, by the influence of their kind.
struct PartsConfig {
    struct Part {
        ItemType itemType = ItemType::Cue;
        int row = 0, column = 0; // on screens
        float influence = 0;
        std::string displayName, longDisplayName;
        FIELDS(Part, NoBase, itemType, row, column, influence, displayName, longDisplayName)
    };
    std::vector<Part> parts;
    FIELDS(PartsConfig, NoBase, parts)

    bool hasParts() const { return !parts.empty(); }
    const Part* GetPartInfluenceConfig(ItemType itemType) const; // none when there is none
};

// All parts of one kind.
struct PartsCollection {
    ItemType itemType = ItemType::Cue;
    std::vector<const PoolCueDefinition*> list;

    std::vector<const PoolCueDefinition*> shopList() const;
    void SelectPartIfNeeded() const; // puts the first owned one in use when none is
};

// The parts in use.
struct LevelPartsCollection {
    struct LevelPart {
        const PoolCueDefinition* part = nullptr;
        int level = 0;
        float influence = 0;
    };
    std::vector<LevelPart> list;

    const LevelPart* PartForItemType(ItemType itemType) const; // none when there is none
    DisplayPropertiesForParam GetDisplayProperties(CuProperty property) const;
};

// Parts that are connected and share something play better together.
struct SynergyConfig {
    struct Connection {
        ItemType item1 = ItemType::Cue, item2 = ItemType::Cue;
        float influence = 0.05f, visualInfluence = 1; // for each thing shared
        std::vector<CuProperty> affectedProperties;   // divide it
        FIELDS(Connection, NoBase, item1, item2, influence, visualInfluence, affectedProperties)

        bool IsPropertyAffected(CuProperty property) const;
        int TotalSynergy(const LevelPartsCollection& parts) const;
        DisplayPropertiesForParam GetDisplayProperties(const LevelPartsCollection& parts,
                                                       CuProperty property) const;
    };
    std::vector<Connection> connections;
    FIELDS(SynergyConfig, NoBase, connections)

    DisplayPropertiesForParam GetDisplayProperties(const LevelPartsCollection& parts,
                                                   CuProperty property) const;
};
