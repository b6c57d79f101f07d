#pragma once

#include "boxes/Loot.h"
#include "cues/PoolCueDefinition.h"

#include <span>

// Cues to draw from, in an order of its own.
class CueList {
public:
    using Cue = PoolCueDefinition;
    CueList() = default;
    explicit CueList(std::vector<const Cue*> cues) : cues(std::move(cues)) {}

    void Shuffle();
    CueList FilterSeasons(int min, int max) const; // both included
    CueList FilterByOwned(bool isOwned) const;
    CueList FilterByCardType(CollectableCardType rarity) const;
    CueList FilterByMinSeasons(int count) const; // of the lowest seasons that are there

    // Without those at their last level, whose cards are lost; all when there is no other.
    CueList Useful() const;

    const Cue& RandomCue() const; // the list must not be empty
    const Cue* FirstCue() const { return cues.empty() ? nullptr : cues.front(); }
    void Remove(const Cue& cue) { std::erase(cues, &cue); }
    void AddIfNotExist(const Cue& cue);
    bool empty() const { return cues.empty(); }

private:
    template<class Filter> CueList Where(Filter filter) const;
    std::vector<const Cue*> cues;
};

// Fills one box with cards of cues.
class LootMaker {
public:
    LootMaker(const LootDescription& description, int season);

    void Standard();
    void Precise(LootBoxType type, LootBoxSubtype subtype); // keeps books of what chance has denied

    struct Cards {
        const PoolCueDefinition* cue = nullptr;
        int count = 0;
    };
    std::span<const Cards> Result() const { return drawn; }

private:
    using Rarity = CollectableCardType;
    CueList Candidates(Rarity rarity) const;
    bool PickNewCue();
    bool PickOwnedCue();
    void FillLootWithCards(int wanted, Rarity rarity);
    void FillLootWithCardsPrecise(int wanted, Rarity rarity, bool isNewWanted);
    void RemoveExcessNewCards(Rarity rarity);
    Rarity RarityOfNewCue() const;

    int Quantity(const PoolCueDefinition& cue, int room) const;
    void Add(const PoolCueDefinition& cue, int count);
    int CueCardCount() const;
    int NewCuesCount() const;
    bool IsFull(int wanted, int countBefore) const { return CueCardCount() - countBefore >= wanted; }

    const LootDescription& description;
    const int season;
    CueList all, useful;             // of all seasons
    CueList available, owned, fresh; // useful ones up to this season; fresh: not owned, and not drawn yet
    std::vector<Cards> drawn;
};
