// The catalogue seen by the player's side: what is owned, sold, found, and what it saves him.
#include "cues/PoolCueConfig.h"
#include "economy/EnergyManager.h"
#include "foundation/core/KoruFormat.h"

#include <algorithm>
#include <cmath>

using Cue = PoolCueDefinition;

namespace {

// What a lock that counts cues asks for.
LockFacts::Count OwnedCuesOfSection(const std::string& manufacturerName, const std::string& sectionName) {
    // Gives the owned cues and the size of the first section with this name. The size counts
    // entries, even those whose cue cannot be found.
    const PoolCueManufacturer* manufacturer = PoolCueConfig::instance()->GetManufacturer(manufacturerName);
    if (manufacturer)
        for (const auto& section : manufacturer->sections)
            if (section.sectionName == sectionName)
                return {section.ownedCues(), static_cast<int>(section.cues.size())};
    // An unknown name counts as none owned of one, since 0 of 0 could pass for a complete section.
    return {0, 1};
}

// The variable exists for its initialiser, which hands the function to LockFacts during static
// initialisation; the comma then yields true.
[[maybe_unused]] const bool answersLocks = (LockFacts::Provided().ownedCues = OwnedCuesOfSection, true);

} // namespace

PoolCueConfig::Cues PoolCueConfig::GetCues(const CueFilterDelegate& filter) const {
    Cues cues;
    // The pointers lead into cueDefinitions itself and hold only while its elements stay where
    // they are. Hidden cues reach the filter too, so a caller who does not want them must say so.
    for (const Cue& cue : cueDefinitions)
        if (filter(cue)) cues.push_back(&cue);
    return cues;
}

const Cue* PoolCueConfig::GetFirstCue(const CueFilterDelegate& filter) const {
    // Unlike GetCues, this leaves hidden cues out before the filter is asked.
    const auto found =
        std::ranges::find_if(cueDefinitions, [&](const Cue& cue) { return !cue.isHidden() && filter(cue); });
    return found == cueDefinitions.end() ? nullptr : &*found;
}

PoolCueConfig::Cues PoolCueConfig::allCuesNotHidden() const {
    return GetCues([](const Cue& cue) { return !cue.isHidden(); });
}

PoolCueConfig::Cues PoolCueConfig::collectableCuesNoHidden() const {
    return GetCues([](const Cue& cue) { return cue.isCollectable() && !cue.isHidden(); });
}

PoolCueConfig::Cues PoolCueConfig::collectableCuesWithCollectablePremiumNoHidden() const {
    // Starts from allParts, so the entries of cueParts count here as well, which they do not in
    // collectableCuesNoHidden.
    Cues cues = allParts();
    std::erase_if(cues, [](const Cue* cue) {
        // A premium cue has to be collectable as premium or found in premium boxes; plain
        // isCollectable does not count for it.
        const bool isGiven = cue->isPremium() ? cue->isCollectablePremium() || cue->isFoundInLootBoxPremium()
                                              : cue->isCollectable();
        return cue->isHidden() || cue->isNotAllowedInLootBoxes() || !isGiven;
    });
    return cues;
}

PoolCueConfig::Cues PoolCueConfig::upgradeableAndNewCues() const {
    return GetCues([](const Cue& cue) {
        // Which flag tells that a cue has levels depends on whether it is premium. Being new is
        // not enough without them.
        const bool hasLevels = cue.isPremium() ? cue.isCollectablePremium() : cue.isCollectable();
        return hasLevels && cue.isOwned() && !cue.isHidden() && (cue.canBeUpgraded() || cue.isNew());
    });
}

PoolCueConfig::Cues PoolCueConfig::GetOwnedCues() const {
    return GetCues([](const Cue& cue) { return !cue.isHidden() && cue.isOwned(); });
}

PoolCueConfig::Cues PoolCueConfig::GetSinglePlayerCues() const {
    return GetCues([](const Cue& cue) { return !cue.isHidden() && cue.canBeUsedSinglePlayer(); });
}

PoolCueConfig::Cues PoolCueConfig::GetBuyableCues() const {
    return GetCues([](const Cue& cue) {
        return !cue.isHidden() && !cue.isOwned() && cue.isPremium() && !cue.isPremiumLocked();
    });
}

PoolCueConfig::Cues PoolCueConfig::GetPartialyCollectedCues() const {
    return GetCues([](const Cue& cue) {
        // A cue without a single card is left out, and so is one already owned.
        return cue.isMinCardsNeedToBeCollected() && cue.totalCollectedCount() != 0 && !cue.isOwned();
    });
}

PoolCueConfig::Cues PoolCueConfig::GetAllCuesForGroup(ShopGroup group, bool includeOwned,
                                                      bool forOriginalShop) const {
    return GetCues([&](const Cue& cue) {
        // Each flag switches one condition: includeOwned lifts the ban on owned cues, and
        // forOriginalShop adds the demand to be displayed there.
        return cue.cueGroup == group && !cue.isHidden() && (includeOwned || !cue.isOwned()) &&
               (!forOriginalShop || cue.displayedInOriginalShop);
    });
}

const Cue* PoolCueConfig::GetCue(ShopGroup group, const std::string& cueName) const {
    const Cues cues = GetAllCuesForGroup(group, true, false);
    // Searched from the back, so of two cues in the group with the same name the later one wins.
    // Hidden cues are not in the list, and asking for one gives null.
    const auto found = std::ranges::find(cues.rbegin(), cues.rend(), cueName, &Cue::cueName);
    return found == cues.rend() ? nullptr : *found;
}

int PoolCueConfig::maxCollectableCueSeason() const {
    // Stays 0 when there is no collectable cue.
    int season = 0;
    for (const Cue* cue : collectableCuesNoHidden())
        season = std::max(season, cue->season());
    return season;
}

// -- Manufacturers

const Cue* PoolCueManufacturer::PoolCueManufacturerCue::cueDefinition() const {
    // Looked up by group and name on every call. It is null for an unknown or hidden cue, so
    // callers have to test it.
    return PoolCueConfig::instance()->GetCue(cueGroup, cueName);
}

int PoolCueManufacturer::PoolCueManufacturerSection::ownedCues() const {
    // Counts entries, as the size of the section does, so a cue listed twice counts twice.
    return static_cast<int>(std::ranges::count_if(cues, [](const PoolCueManufacturerCue& entry) {
        const Cue* cue = entry.cueDefinition();
        return cue && cue->isOwned();
    }));
}

const PoolCueManufacturer* PoolCueConfig::GetManufacturer(const std::string& manufacturerName) const {
    const auto found =
        std::ranges::find(cueManufacturers, manufacturerName, &PoolCueManufacturer::manufacturerName);
    return found == cueManufacturers.end() ? nullptr : &*found;
}

std::vector<PoolCueManufacturer> PoolCueConfig::GettNewUnlockedCues() const {
    const auto isNew = [](const PoolCueManufacturer::PoolCueManufacturerSection& section) {
        // In a section that has just opened, any cue that is not locked makes it new. In another
        // section one of the cues must itself be newly unlocked.
        const bool isSectionNew = section.lockCondition.isNewUnlocked();
        return std::ranges::any_of(section.cues, [&](const auto& entry) {
            const Cue* cue = entry.cueDefinition();
            return cue &&
                   (isSectionNew ? !cue->lockCondition.isLocked() : cue->lockCondition.isNewUnlocked());
        });
    };
    std::vector<PoolCueManufacturer> manufacturers;
    // Taken by value on purpose: sections are erased from the copy, and cueManufacturers stays
    // whole.
    for (PoolCueManufacturer manufacturer : cueManufacturers) {
        // A section that stays keeps all its cues, not just the new ones.
        std::erase_if(manufacturer.sections, [&](const auto& section) { return !isNew(section); });
        if (!manufacturer.sections.empty()) manufacturers.push_back(std::move(manufacturer));
    }
    return manufacturers;
}

void PoolCueConfig::SaveLockedState() const {
    for (const PoolCueManufacturer& manufacturer : cueManufacturers)
        for (const auto& section : manufacturer.sections) {
            section.lockCondition.saveLockedState();
            // Cues are reached through the sections, so one that no section lists is not saved
            // here.
            for (const auto& entry : section.cues)
                if (const Cue* cue = entry.cueDefinition()) cue->lockCondition.saveLockedState();
        }
}

// -- Parts

PoolCueConfig::Cues PoolCueConfig::allParts() const {
    Cues parts;
    // Cues come first and the other parts after them, each in the order of its own list.
    for (const auto* list : {&cueDefinitions, &cueParts})
        for (const Cue& part : *list)
            parts.push_back(&part);
    return parts;
}

PartsCollection PoolCueConfig::GetPartsCollection(ItemType itemType) const {
    PartsCollection parts{itemType, allParts()};
    std::erase_if(parts.list, [&](const Cue* part) { return part->itemType != itemType; });
    return parts;
}

const Cue* PoolCueConfig::GetUsedPart(ItemType itemType) const {
    // The cue in use has its own lookup; the other kinds are searched for the first part marked as
    // used, with null if there is none.
    if (itemType == ItemType::Cue) return GetUsedCue();
    const std::vector<const Cue*> parts = GetPartsCollection(itemType).list;
    const auto part = std::ranges::find_if(parts, &Cue::isUsed);
    return part == parts.end() ? nullptr : *part;
}

LevelPartsCollection PoolCueConfig::GetUsedLevelPartsCollection() const {
    LevelPartsCollection used;
    // A kind with no part in use is skipped, so the result can be shorter than partsConfig.parts.
    for (const PartsConfig::Part& kind : partsConfig.parts)
        if (const Cue* part = GetUsedPart(kind.itemType))
            used.list.push_back({part, part->currentLevel(), kind.influence});
    return used;
}

// -- What the career costs

float PoolCueConfig::currentEnergyMult() const {
    // Starting from 1 means that no cue can raise the cost. The best owned cue counts alone and
    // savings do not add up: 0.9 and 0.8 give 0.8, not 0.72.
    float smallest = 1;
    for (const Cue& cue : cueDefinitions)
        if (cue.energyMult < smallest && cue.isOwned()) smallest = cue.energyMult;
    return smallest;
}

PoolCueConfig::EnergyReduction PoolCueConfig::GetEnergyRequired(int energy) const {
    const bool isFree = isFreeEnergyActive();
    const float mult = isFree ? 0 : currentEnergyMult();
    // Rounded down in the player's favour: 7 energy at 0.8 is 5.6, so 5 is asked. The full price
    // and the saved share, here 0.2, go along.
    EnergyReduction reduction{MathEx::FloorToInt(mult * static_cast<float>(energy)), energy, 1 - mult};
    // Tested before the multiplier, which is 0 in this case too; the other way round the remaining
    // time would not be shown.
    if (isFree)
        reduction.text = Loc::Format(L10N("{0} free"), KoruFormat::FormatTimeSpan(FreeEnergyTimeRemain()));
    else if (mult == 0)
        reduction.text = L10N("free").ToTitle();
    else if (mult < 1)
        reduction.text =
            Loc::Format(L10N("{0}-[ffff00]{1}%[-]"), energy, KoruFormat::FormatPercent(1 - mult));
    else
        reduction.text = Loc::Empty();
    return reduction;
}

bool PoolCueConfig::isFreeEnergyActive() const { return EnergyManager::instance()->isFreeEnergy(); }

TimeSpan PoolCueConfig::FreeEnergyTimeRemain() const {
    // Held at zero, so that a limit already past does not give a negative time.
    return {std::max<Ticks>(0, EnergyManager::instance()->limitedEnergyTimespanLeft().ticks)};
}

// -- What it costs not to wait

SingleCurrencyPrice PoolCueConfig::PriceForArrivalTime(TimeSpan left) const {
    // The currency is fixed here, while the lowest and highest price come from the config.
    return TimeRelatedPriceDescriptor{20, CurrencyType::korudollars, minArrivalTimePrice, maxArrivalTimePrice}
        .PriceForDuration(left);
}
