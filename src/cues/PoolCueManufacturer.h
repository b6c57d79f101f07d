#pragma once

#include "cues/PoolCueDefinition.h"

// A maker of cues as the shop shows him: his cues in sections, each with its own lock.
struct PoolCueManufacturer {
    struct PoolCueManufacturerCue {
        std::string cueName;
        ShopGroup cueGroup = ShopGroup::Standard;
        bool overrideArena = false;
        int arenaIndex = 0;
        FIELDS(PoolCueManufacturerCue, NoBase, cueName, cueGroup, overrideArena, arenaIndex)

        L10NString L10NCueName() const { return L10N(cueName); }
        const PoolCueDefinition* cueDefinition() const; // none when the catalogue has no such cue
    };
    struct CollectionPrize {
        std::string prizeName;
        FIELDS(CollectionPrize, NoBase, prizeName)
    };
    struct PoolCueManufacturerSection {
        std::string sectionName, sectionStyle;
        LockCondition lockCondition;
        std::string lockConditionDescription;
        int arenaIndex = 0;
        std::vector<PoolCueManufacturerCue> cues;
        std::vector<CollectionPrize> prizes;
        FIELDS(PoolCueManufacturerSection, NoBase, sectionName, sectionStyle, lockCondition,
               lockConditionDescription, arenaIndex, cues, prizes)

        int ownedCues() const;
    };

    std::string manufacturerName;
    std::vector<PoolCueManufacturerSection> sections;
    std::vector<PoolCueDefinition::CuePartDescription>
        cuePartDescriptions; // of cues that say nothing themselves
    std::string styleNameButton, styleNameName, styleNameBck;
    FIELDS(PoolCueManufacturer, NoBase, manufacturerName, sections, cuePartDescriptions, styleNameButton,
           styleNameName, styleNameBck)
};
