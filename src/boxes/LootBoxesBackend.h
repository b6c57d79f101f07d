#pragma once

#include "boxes/LootBoxesDB.h"
#include "economy/LockCondition.h"
#include "economy/TimeProvider.h"
#include "foundation/core/Singleton.h"
#include "records/models/goods/LootCratesModel.h"

#include <optional>

class LootBoxesBackend;

// A place for one box. Its timer runs on the server's clock when the box was won against others.
class LootBoxSpace {
public:
    explicit LootBoxSpace(int index) : index(index) {}
    const int index;

    bool isOccupied() const { return Model().isOccupied; }
    bool isOpening() const { return isOccupied() && Model().isOpening; }
    bool isOpened() const { return isOccupied() && Model().isOpened; }
    LootBoxType boxType() const { return static_cast<LootBoxType>(Model().boxType); }
    LootBoxSubtype subtype() const { return static_cast<LootBoxSubtype>(Model().subtype); }
    int season() const { return Model().season; }
    const BoxDescriptor* box() const { return LootBoxesDB::instance()->GetBox(boxType()); }

    // Only into a place that is free: LootBoxesBackend::FirstFreeSpace. `incrementGiven` for boxes of the
    // sequence that matches give.
    void PlaceBoxInSpace(LootBoxType type, LootBoxSubtype subtype, int season, bool isOnline,
                         bool incrementGiven);

    TimeProvider& timeProvider() const; // the server's, or that of the device
    bool CanStartOpening() const;       // one box opens at a time
    void StartOpeningBox();
    bool isReadyToOpen() const;
    void HurryUpTime();
    TimeSpan totalDurationToOpen() const;
    TimeSpan timeLeftTillOpen() const;

    bool isFreeToOpen() const;
    SingleCurrencyPrice currentPriceToOpen() const;
    SingleCurrencyPrice priceForSpeedUpTime() const;

    // Takes what it costs to open the box now, gives all that is in it and empties the place, in one frame:
    // the screen then shows what is the player's already. None without the money or a box.
    std::optional<Loot> Open();
    Loot CreateLoot() const; // empty for a kind that no longer exists
    void OpenBox();          // only empties the place

private:
    using Record = ProtoModels::LootCratesModel::LootSpace;
    const Record& Model() const;
    void Change(const std::function<void(Record&)>& edit) const; // and saves
    void CountInUtc() const;
};

// The player's boxes: the places with their timers, the free box at the door, the one that wins fill.
class LootBoxesBackend : public Singleton<LootBoxesBackend> {
public:
    using SpeedType = ProtoModels::LootCratesModel::LootboxSpeedType;
    using LootBoxProgress = ProtoModels::LootCratesModel::LootBoxProgress;

    // ---- Places ----
    int totalNumberOfSpaces() const;
    std::vector<LootBoxSpace>& lootSpaces();
    LootBoxSpace* FirstFreeSpace(); // none when all are taken
    LootBoxSpace* SpaceThatHasOpeningBox();

    std::vector<int>
        justOccupiedSpaces; // indices, for the screen that shows them arrive and then clears them
    Event<> onAddedToSpace;

    int BoxesToOpen(); // all that wait for nothing but a touch

    // The next box of the sequence that matches give.
    BoxDropRates::Box NextBox() const;
    void IncrementNumberOfBoxesGiven();

    // ---- The free box, one every few hours ----
    TimeSpan durationForFreeBox() const;
    bool isTimedFreeBoxAvailable() const { return FreeBoxIntervals() >= 1; }
    TimeSpan timeLeftTillFreeBox() const;
    int stackedFreeBoxes() const;
    void OnFreeBoxGiven();
    std::optional<Loot> OpenFreeBox(); // as LootBoxSpace::Open; none before its time

    // ---- The progress box ----
    int progressBoxProgress() const { return Model().progressBoxProgress; }
    void SetProgressBoxProgress(int progress);
    int progressBoxMaxProgress() const { return LootBoxesDB::instance()->toCollectForProgressBox; }
    int progressBoxMaxStack() const { return LootBoxesDB::instance()->stackSizeForProgressBox; }
    int progressBoxTotalMax() const { return progressBoxMaxStack() * progressBoxMaxProgress(); }
    int progressBoxSingleBoxProgress() const;
    int stackedProgressBoxes() const;
    bool isProgressBoxProgressAchieved() const { return progressBoxProgress() >= progressBoxMaxProgress(); }
    bool isProgressBoxAvailable() const;
    bool isProgressBoxBlockedByTime() const {
        return isProgressBoxProgressAchieved() && !isProgressBoxAvailable();
    }
    TimeSpan timeLeftTillProgressBoxAvailable() const;
    void OnProgressBoxGiven();
    std::optional<Loot> OpenProgressBox(); // likewise
    void ResetProgressBox();
    bool MarkWinChestAvailableTime();
    TimeProvider& freeBoxTimeProvider() const { return TimeProvider::Server(); }
    TimeProvider& progressBoxTimeProvider() const { return TimeProvider::Server(); }

    // ---- Season and speed ----
    int highestSeasonReached() const { return LockFacts::HighestSeasonReached(); }
    void SetMultiplayerSeasonReached(int season); // keeps the highest
    SpeedType speedType() const { return Model().speedType; }
    void SetSpeedType(SpeedType type);

    // What boxes of a kind still owe; for the season, or for all of them.
    const LootBoxProgress& GetLootBoxProgress(LootBoxType type, LootBoxSubtype subtype, int season);
    const LootBoxProgress& GetLootBoxProgressPerType(LootBoxType type, LootBoxSubtype subtype);
    void ResetLootBoxProgress();

private:
    friend class LootBoxSpace;
    using Record = ProtoModels::LootCratesModel;
    const Record& Model() const;
    void Change(const std::function<void(Record&)>& edit) const; // and saves
    Ticks SinceFreeBox() const;
    Ticks SinceProgressBox() const;
    double FreeBoxIntervals() const;

    std::vector<LootBoxSpace> spaces;
};
