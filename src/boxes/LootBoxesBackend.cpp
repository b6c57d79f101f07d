/*
 * Keeps the player's boxes in the saved record and decides when each may be opened. State is read
 * through Model(), which makes absent records on the way, and written through Change or Note; the
 * LootBoxSpace objects hold only an index into that record. Timers are stored as start times and
 * compared with a clock on request, so nothing ticks here. The three ways to open follow one
 * order: check, create the loot, give it, then empty the place or move the timer on.
 */
#include "boxes/LootBoxesBackend.h"

#include "boxes/Loot.h"
#include "engine/core/GameClock.h"
#include "profile/KoruPlayerSettings.h"
#include "records/FindOrMake.h"
#include "social/Notifications.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr Ticks minute = 60 * ticksPerSecond, hour = 60 * minute, day = 24 * hour;

// Twice or four times as fast for who is given that.
Ticks Shortened(Ticks time) { return time >> static_cast<int>(LootBoxesBackend::instance()->speedType()); }

// A missing entry is added with its three keys set, so this needs an editable list and a lookup
// can make the record grow.
LootBoxesBackend::LootBoxProgress& FindProgress(RecordList<LootBoxesBackend::LootBoxProgress>& list,
                                                LootBoxType type, LootBoxSubtype subtype, int season) {
    for (const auto& each : list)
        if (each->boxType == static_cast<int>(type) && each->subtype == static_cast<int>(subtype) &&
            each->season == season)
            return *each;
    auto& made = list.AddNew();
    made.boxType = static_cast<int>(type);
    made.subtype = static_cast<int>(subtype);
    made.season = season;
    return made;
}

auto& PlayersRecord() { return KoruPlayerSettings::instance()->model; }

// The box that is being opened, else the free one.
std::vector<Reminders::Reminder> BoxReminders() {
    if (LootBoxesDB::instance()->disable) return {};
    constexpr const char* claim = "Tap to claim your reward!";
    LootBoxesBackend& boxes = *LootBoxesBackend::instance();
    if (const LootBoxSpace* space = boxes.SpaceThatHasOpeningBox())
        return {{"Your Loot Box is ready to open!", claim, space->timeLeftTillOpen()}};
    const TimeSpan left = boxes.timeLeftTillFreeBox();
    // When a free box is waiting already, the time left is zero or less; the reminder then comes
    // one full interval from now instead of at once.
    return {{"Your Freebox is ready to open!", claim, left.ticks > 0 ? left : boxes.durationForFreeBox()}};
}
// The initializer of this constant registers the provider at program start; its value is of no
// interest.
[[maybe_unused]] const bool remindsOfBoxes = (Reminders::Provided().boxes = BoxReminders, true);

} // namespace

const ProtoModels::LootCratesModel& LootBoxesBackend::Model() const {
    return PlayersRecord().Complete([](auto& player) -> auto& { return FindOrMake(player.lootCratesModel); });
}

void LootBoxesBackend::Change(const std::function<void(Record&)>& edit) const {
    PlayersRecord().Change(Model(), edit);
}

// -- Places

int LootBoxesBackend::totalNumberOfSpaces() const {
    return LootBoxesDB::instance()->numberOfSpaces + Model().additionalNumberOfSpaces;
}

std::vector<LootBoxSpace>& LootBoxesBackend::lootSpaces() {
    // Starts at the present size, so that position and index stay equal. The list grows and never
    // shrinks; growth may move the elements, so a LootBoxSpace pointer should not be kept after
    // the number of spaces rises.
    for (int i = static_cast<int>(spaces.size()); i < totalNumberOfSpaces(); i++)
        spaces.emplace_back(i);
    return spaces;
}

LootBoxSpace* LootBoxesBackend::FirstFreeSpace() {
    const auto found = std::ranges::find(lootSpaces(), false, &LootBoxSpace::isOccupied);
    return found == spaces.end() ? nullptr : &*found;
}

LootBoxSpace* LootBoxesBackend::SpaceThatHasOpeningBox() {
    // A box whose time is up no longer counts as opening, so the next one can be started while it
    // still waits to be collected.
    const auto found = std::ranges::find_if(
        lootSpaces(), [](const LootBoxSpace& space) { return space.isOpening() && !space.isReadyToOpen(); });
    return found == spaces.end() ? nullptr : &*found;
}

int LootBoxesBackend::BoxesToOpen() {
    const auto ready = std::ranges::count_if(lootSpaces(), [](const LootBoxSpace& space) {
        return space.isReadyToOpen() || space.isFreeToOpen();
    });
    // The stack is asked first: with a maximum of 0 it is 0, while the progress would count as
    // achieved. However many are stacked, this adds at most 1.
    const bool hasProgressBox = stackedProgressBoxes() > 0 && isProgressBoxAvailable(); // one a day
    return static_cast<int>(ready) + stackedFreeBoxes() + hasProgressBox;
}

BoxDropRates::Box LootBoxesBackend::NextBox() const {
    // The number of boxes given is the position in the sequence, so the answer stays the same
    // until IncrementNumberOfBoxesGiven is called. Needs at least one entry in dropRates.
    return LootBoxesDB::instance()->dropRates.front().GetBoxForIndex(Model().numberOFBoxesGiven);
}

void LootBoxesBackend::IncrementNumberOfBoxesGiven() {
    Change([](Record& model) { model.numberOFBoxesGiven++; });
}

const ProtoModels::LootCratesModel::LootSpace& LootBoxSpace::Model() const {
    return PlayersRecord().Complete(LootBoxesBackend::instance()->Model(), [this](auto& all) -> Record& {
        // Fills the list up to this index: for index 2 and an empty list, three records are added.
        while (all.lootSpaces.size() <= static_cast<size_t>(index))
            all.lootSpaces.AddNew();
        return *all.lootSpaces[static_cast<size_t>(index)];
    });
}

void LootBoxSpace::Change(const std::function<void(Record&)>& edit) const {
    PlayersRecord().Change(Model(), edit);
}

TimeProvider& LootBoxSpace::timeProvider() const {
    // The choice is saved with the box, so start and present time are taken from the same clock.
    return Model().useServerTime ? TimeProvider::Server() : TimeProvider::Utc();
}

void LootBoxSpace::PlaceBoxInSpace(LootBoxType type, LootBoxSubtype subtype, int season, bool isOnline,
                                   bool incrementGiven) {
    LootBoxesBackend& backend = *LootBoxesBackend::instance();
    // The start time and isOpened are not touched here; they are clear because OpenBox reset them
    // when the place was emptied.
    Change([&](Record& space) {
        space.isOpening = false;
        space.boxType = static_cast<int32_t>(type);
        space.subtype = static_cast<int32_t>(subtype);
        space.season = season;
        space.isOccupied = true;
        space.useServerTime = isOnline;
    });
    if (incrementGiven) backend.IncrementNumberOfBoxesGiven();
    // The index is listed before the event fires, so listeners already find the new box there.
    backend.justOccupiedSpaces.push_back(index);
    backend.onAddedToSpace();
}

// StartOpeningBox does not ask this itself; the caller has to.
bool LootBoxSpace::CanStartOpening() const { return !LootBoxesBackend::instance()->SpaceThatHasOpeningBox(); }

void LootBoxSpace::StartOpeningBox() {
    // Without a known time there is no start to note, and the box stays as it was. A call for a
    // box that is already opening starts its time over.
    if (!isOccupied() || !timeProvider().IsTimeKnown()) return;
    Change([now = timeProvider().currentTime()](Record& space) {
        space.isOpening = space.isInUtc = true;
        space.timeWhenStartedOpening = now;
    });
}

TimeSpan LootBoxSpace::totalDurationToOpen() const {
    const BoxDescriptor* kind = box();
    // A kind that is no longer in the database still gets a duration, so the timer works without a
    // descriptor.
    if (!kind) return {100 * hour};
    const LootDescription& loot = kind->GetVariationOrDefault(subtype()).GetForSeason(season());
    return loot.overrideTime ? TimeSpan::FromSeconds(loot.durationTillOpen.TotalSeconds())
                             : kind->durationTillOpen();
}

// Else a box of an earlier version waits anew, or not at all.
void LootBoxSpace::CountInUtc() const {
    if (Model().isInUtc) return;
    // Moves a local start time to UTC by taking off the offset: at two hours ahead, 14:00 becomes
    // 12:00. Boxes on the server's clock are only marked. The mark keeps the offset from being
    // taken off twice.
    PlayersRecord().Note(Model(), [](Record& space) {
        space.isInUtc = true;
        if (!space.useServerTime)
            space.timeWhenStartedOpening -= GameClock::Current().LocalNow() - GameClock::Current().UtcNow();
    });
}

TimeSpan LootBoxSpace::timeLeftTillOpen() const {
    // Has to come first, as it may change the start time read next. The result goes below zero
    // once the time is over, and means something only for a box that is opening.
    CountInUtc();
    const Ticks passed = timeProvider().Since(Model().timeWhenStartedOpening, PlayersRecord());
    return {totalDurationToOpen().ticks - passed};
}

bool LootBoxSpace::isReadyToOpen() const {
    if (isOpened()) return true;
    // At exactly zero the box is not ready yet. Once readiness is noted below, it holds even if
    // the clock becomes unknown later.
    if (!isOpening() || !timeProvider().IsTimeKnown() || timeLeftTillOpen().ticks >= 0) return false;
    PlayersRecord().Note(Model(), [](Record& space) { space.isOpened = true; }); // time alone is no progress
    return true;
}

void LootBoxSpace::HurryUpTime() {
    // Only moves the start; isReadyToOpen still has to find the box opening and the time known.
    Change([](Record& space) { space.timeWhenStartedOpening = 0; });
}

bool LootBoxSpace::isFreeToOpen() const {
    return isOccupied() && box() && box()->GetVariationOrDefault(subtype()).overridePriceToFree;
}

// The cases go from special to general. An opening box costs what its remaining time costs; one
// that has not started, or whose clock is unknown, costs the full duration times the multiplier:
// 20 at 1.5 gives 30.
SingleCurrencyPrice LootBoxSpace::currentPriceToOpen() const {
    const BoxDescriptor* kind = box();
    if (!kind) return {1000, CurrencyType::korudollars};
    if (isFreeToOpen()) return {0, CurrencyType::korudollars};
    if (isOpening() && timeProvider().IsTimeKnown()) return priceForSpeedUpTime();
    SingleCurrencyPrice price = LootBoxesDB::instance()->PriceForTime(kind->durationTillOpen());
    price.cost = MathEx::RoundToInt(kind->costMultiplierForOpenEarly * static_cast<float>(price.cost));
    return price;
}

SingleCurrencyPrice LootBoxSpace::priceForSpeedUpTime() const {
    return LootBoxesDB::instance()->PriceForTime(timeLeftTillOpen());
}

std::optional<Loot> LootBoxSpace::Open() {
    // Payment is tried only when the box is not ready, so waiting costs nothing. If it fails, the
    // place is left untouched. A kind that is gone gives an empty Loot, and the place is emptied
    // all the same.
    if (!isOccupied() || (!isReadyToOpen() && !currentPriceToOpen().Pay())) return {};
    Loot loot = CreateLoot();
    loot.GiveLootToPlayer();
    OpenBox();
    return loot;
}

Loot LootBoxSpace::CreateLoot() const {
    const BoxDescriptor* kind = box();
    return kind ? kind->CreateLoot(kind->GetVariationOrDefault(subtype()), season()) : Loot{};
}

void LootBoxSpace::OpenBox() {
    Change([](Record& space) {
        // Type, subtype and season stay in the record until the next box overwrites them, so they
        // say nothing about a place that is not occupied.
        space.isOpening = space.isOccupied = space.isOpened = false;
        space.timeWhenStartedOpening = 0;
    });
}

// -- The free box

TimeSpan LootBoxesBackend::durationForFreeBox() const { return {Shortened(4 * hour)}; }

Ticks LootBoxesBackend::SinceFreeBox() const {
    return freeBoxTimeProvider().Since(Model().lastTimeWhenFreeBoxGiven, PlayersRecord());
}

double LootBoxesBackend::FreeBoxIntervals() const {
    return static_cast<double>(SinceFreeBox()) / static_cast<double>(durationForFreeBox().ticks);
}

TimeSpan LootBoxesBackend::timeLeftTillFreeBox() const {
    return {durationForFreeBox().ticks - SinceFreeBox()};
}

int LootBoxesBackend::stackedFreeBoxes() const {
    // The cap is applied before the cast, so even a very long absence fits an int.
    return static_cast<int>(
        std::min<Ticks>(SinceFreeBox() / (4 * hour), LootBoxesDB::instance()->stackSizeForFreeBox));
}

void LootBoxesBackend::OnFreeBoxGiven() {
    // Moves the time back by one interval for each box still stacked. At an interval of 4 hours,
    // with 9 hours passed and room for 2, one is left: the time becomes 4 hours ago, and the next
    // box is ready at once. The odd hour is dropped. The max keeps the time out of the future when
    // nothing is stacked.
    const int left = std::max(0, stackedFreeBoxes() - 1);
    const Ticks given = freeBoxTimeProvider().currentTime() - durationForFreeBox().ticks * left;
    Change([=](Record& model) { model.lastTimeWhenFreeBoxGiven = given; });
}

std::optional<Loot> LootBoxesBackend::OpenFreeBox() {
    if (!freeBoxTimeProvider().IsTimeKnown() || !isTimedFreeBoxAvailable()) return {};
    Loot loot = LootBoxesDB::instance()->CreateLootForFreeBox();
    loot.GiveLootToPlayer();
    OnFreeBoxGiven();
    return loot;
}

// -- The progress box

void LootBoxesBackend::SetProgressBoxProgress(int progress) {
    Change([=](Record& model) { model.progressBoxProgress = progress; });
}

int LootBoxesBackend::progressBoxSingleBoxProgress() const {
    // The progress may exceed one box; a bar for a single box stops at full, so 12 of 5 shows 5.
    return std::min(progressBoxProgress(), progressBoxMaxProgress());
}

int LootBoxesBackend::stackedProgressBoxes() const {
    // Whole boxes only: 12 collected at 5 a box makes 2. The test avoids a division by zero.
    return progressBoxMaxProgress() > 0 ? progressBoxProgress() / progressBoxMaxProgress() : 0;
}

Ticks LootBoxesBackend::SinceProgressBox() const {
    return progressBoxTimeProvider().Since(Model().lastTimeWhenProgressBoxBecameAvailable, PlayersRecord());
}

bool LootBoxesBackend::isProgressBoxAvailable() const {
    if (!progressBoxTimeProvider().IsTimeKnown()) return false; // or its day would not be noted
    // A box opened earlier blocks the next for a day. When the day is over, the query itself
    // clears the counter, so asking can change the record although the method is const.
    if (Model().progressBoxesOpenedLast24Hours > 0) {
        if (SinceProgressBox() < day) return false;
        PlayersRecord().Note(Model(), [](Record& model) { model.progressBoxesOpenedLast24Hours = 0; });
    }
    return isProgressBoxProgressAchieved();
}

TimeSpan LootBoxesBackend::timeLeftTillProgressBoxAvailable() const {
    const Ticks wait = speedType() == SpeedType::def ? day - minute : Shortened(day);
    return {wait - SinceProgressBox()};
}

void LootBoxesBackend::OnProgressBoxGiven() {
    if (!isProgressBoxProgressAchieved()) return;
    Change([this](Record& model) {
        // Subtracts one box instead of clearing, so the surplus counts for the next: 12 at 5 a box
        // leaves 7.
        model.progressBoxProgress -= progressBoxMaxProgress();
        model.progressBoxesOpenedLast24Hours++;
    });
    // The counter says that a box was opened and this time says when; isProgressBoxAvailable needs
    // both for the wait.
    MarkWinChestAvailableTime();
}

std::optional<Loot> LootBoxesBackend::OpenProgressBox() {
    if (!isProgressBoxAvailable()) return {};
    Loot loot = LootBoxesDB::instance()->CreateLootForProgressBox();
    loot.GiveLootToPlayer();
    OnProgressBoxGiven();
    return loot;
}

void LootBoxesBackend::ResetProgressBox() {
    // Marks the present first, so that taking off a day below puts the time exactly one day back
    // and the wait is over. With the time unknown, clearing the counter alone lifts the block.
    const bool isTimeKnown = MarkWinChestAvailableTime();
    Change([=](Record& model) {
        model.progressBoxProgress = model.progressBoxesOpenedLast24Hours = 0;
        if (isTimeKnown) model.lastTimeWhenProgressBoxBecameAvailable -= day;
    });
}

bool LootBoxesBackend::MarkWinChestAvailableTime() {
    if (!progressBoxTimeProvider().IsTimeKnown()) return false;
    Change([now = progressBoxTimeProvider().currentTime()](Record& model) {
        model.lastTimeWhenProgressBoxBecameAvailable = now;
    });
    return true;
}

// -- Season and speed

void LootBoxesBackend::SetMultiplayerSeasonReached(int season) {
    if (season <= Model().maxMultiplayerSeasonReached) return;
    Change([=](Record& model) { model.maxMultiplayerSeasonReached = season; });
}

void LootBoxesBackend::SetSpeedType(SpeedType type) {
    // The speed is read whenever a duration is asked for, so a free box timer that is already
    // running is affected at once. Boxes in places keep their duration.
    Change([=](Record& model) { model.speedType = type; });
}

// -- What boxes owe

const LootBoxesBackend::LootBoxProgress&
LootBoxesBackend::GetLootBoxProgress(LootBoxType type, LootBoxSubtype subtype, int season) {
    return PlayersRecord().Complete(Model(), [&](Record& model) -> LootBoxProgress& {
        return FindProgress(model.progressList, type, subtype, season);
    });
}

const LootBoxesBackend::LootBoxProgress& LootBoxesBackend::GetLootBoxProgressPerType(LootBoxType type,
                                                                                     LootBoxSubtype subtype) {
    return PlayersRecord().Complete(Model(), [&](Record& model) -> LootBoxProgress& {
        // Season 0 is just a fixed key here: this list is separate from the one by season, so the
        // two never mix.
        return FindProgress(model.boxTypeProgressList, type, subtype, 0);
    });
}

void LootBoxesBackend::ResetLootBoxProgress() {
    // Entries are made anew on the next request; references handed out before should not be used
    // any more.
    Change([](Record& model) { model.progressList = model.boxTypeProgressList = {}; });
}
