#include "boxes/LootBoxesBackend.h"

#include "boxes/Loot.h"
#include "profile/KoruPlayerSettings.h"
#include "records/FindOrMake.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr Ticks minute = 60 * ticksPerSecond, hour = 60 * minute, day = 24 * hour;

// Twice or four times as fast for who is given that.
Ticks Shortened(Ticks time) { return time >> static_cast<int>(LootBoxesBackend::instance()->speedType()); }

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

} // namespace

ProtoModels::LootCratesModel& LootBoxesBackend::Model() const {
    return KoruPlayerSettings::instance()->model.Complete(
        [](auto& player) -> auto& { return FindOrMake(player.lootCratesModel); });
}

void LootBoxesBackend::Save() const { KoruPlayerSettings::instance()->Save(); }

// -- Places

int LootBoxesBackend::totalNumberOfSpaces() const {
    return LootBoxesDB::instance()->numberOfSpaces + Model().additionalNumberOfSpaces;
}

std::vector<LootBoxSpace>& LootBoxesBackend::lootSpaces() {
    for (int i = static_cast<int>(spaces.size()); i < totalNumberOfSpaces(); i++)
        spaces.emplace_back(i);
    return spaces;
}

LootBoxSpace* LootBoxesBackend::FirstFreeSpace() {
    const auto found = std::ranges::find(lootSpaces(), false, &LootBoxSpace::isOccupied);
    return found == spaces.end() ? nullptr : &*found;
}

LootBoxSpace* LootBoxesBackend::SpaceThatHasOpeningBox() {
    const auto found = std::ranges::find_if(
        lootSpaces(), [](const LootBoxSpace& space) { return space.isOpening() && !space.isReadyToOpen(); });
    return found == spaces.end() ? nullptr : &*found;
}

int LootBoxesBackend::BoxesToOpen() {
    const auto ready = std::ranges::count_if(lootSpaces(), &LootBoxSpace::isReadyToOpen);
    return static_cast<int>(ready) + stackedFreeBoxes() +
           (isProgressBoxAvailable() ? stackedProgressBoxes() : 0);
}

BoxDropRates::Box LootBoxesBackend::NextBox() const {
    return LootBoxesDB::instance()->dropRates.front().GetBoxForIndex(Model().numberOFBoxesGiven);
}

ProtoModels::LootCratesModel::LootSpace& LootBoxSpace::Model() const {
    auto& records = LootBoxesBackend::instance()->Model().lootSpaces;
    while (records.size() <= static_cast<size_t>(index))
        records.AddNew();
    return *records[static_cast<size_t>(index)];
}

TimeProvider& LootBoxSpace::timeProvider() const {
    return Model().useServerTime ? TimeProvider::Server() : *LocalTime::instance();
}

void LootBoxSpace::PlaceBoxInSpace(LootBoxType type, LootBoxSubtype subtype, int season, bool isOnline,
                                   bool incrementGiven) {
    LootBoxesBackend& backend = *LootBoxesBackend::instance();
    auto& model = Model();
    model.isOpening = false;
    model.boxType = static_cast<int32_t>(type);
    model.subtype = static_cast<int32_t>(subtype);
    model.season = season;
    model.isOccupied = true;
    model.useServerTime = isOnline;
    if (incrementGiven) backend.IncrementNumberOfBoxesGiven();
    backend.Save();
    backend.justOccupiedSpaces.push_back(index);
    backend.onAddedToSpace();
}

bool LootBoxSpace::CanStartOpening() const { return !LootBoxesBackend::instance()->SpaceThatHasOpeningBox(); }

void LootBoxSpace::StartOpeningBox() {
    if (!isOccupied() || !timeProvider().IsTimeKnown()) return;
    Model().isOpening = true;
    Model().timeWhenStartedOpening = timeProvider().currentTime();
    LootBoxesBackend::instance()->Save();
}

TimeSpan LootBoxSpace::totalDurationToOpen() const {
    const BoxDescriptor* kind = box();
    if (!kind) return {100 * hour};
    const LootDescription& loot = kind->GetVariationOrDefault(subtype()).GetForSeason(season());
    return loot.overrideTime ? TimeSpan::FromSeconds(loot.durationTillOpen.TotalSeconds())
                             : kind->durationTillOpen();
}

TimeSpan LootBoxSpace::timeLeftTillOpen() const {
    const Ticks passed =
        timeProvider().Since(Model().timeWhenStartedOpening, [] { LootBoxesBackend::instance()->Save(); });
    return {totalDurationToOpen().ticks - passed};
}

bool LootBoxSpace::isReadyToOpen() const {
    if (isOpened()) return true;
    if (!isOpening() || !timeProvider().IsTimeKnown() || timeLeftTillOpen().ticks >= 0) return false;
    Model().isOpened = true;
    LootBoxesBackend::instance()->Save();
    return true;
}

void LootBoxSpace::HurryUpTime() {
    Model().timeWhenStartedOpening = 0;
    LootBoxesBackend::instance()->Save();
}

bool LootBoxSpace::isFreeToOpen() const {
    return box() && box()->GetVariationOrDefault(subtype()).overridePriceToFree;
}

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
    auto& model = Model();
    model.isOpening = model.isOccupied = model.isOpened = false;
    model.timeWhenStartedOpening = 0;
    LootBoxesBackend::instance()->Save();
}

// -- The free box

TimeSpan LootBoxesBackend::durationForFreeBox() const { return {Shortened(4 * hour)}; }

Ticks LootBoxesBackend::SinceFreeBox() const {
    return freeBoxTimeProvider().Since(Model().lastTimeWhenFreeBoxGiven, [this] { Save(); });
}

double LootBoxesBackend::FreeBoxIntervals() const {
    return static_cast<double>(SinceFreeBox()) / static_cast<double>(durationForFreeBox().ticks);
}

TimeSpan LootBoxesBackend::timeLeftTillFreeBox() const {
    return {durationForFreeBox().ticks - SinceFreeBox()};
}

int LootBoxesBackend::stackedFreeBoxes() const {
    return static_cast<int>(
        std::min<Ticks>(SinceFreeBox() / (4 * hour), LootBoxesDB::instance()->stackSizeForFreeBox));
}

void LootBoxesBackend::OnFreeBoxGiven() {
    const int left = std::max(0, stackedFreeBoxes() - 1);
    Model().lastTimeWhenFreeBoxGiven =
        freeBoxTimeProvider().currentTime() - durationForFreeBox().ticks * left;
    Save();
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
    Model().progressBoxProgress = progress;
    Save();
}

int LootBoxesBackend::progressBoxSingleBoxProgress() const {
    return std::min(progressBoxProgress(), progressBoxMaxProgress());
}

int LootBoxesBackend::stackedProgressBoxes() const {
    return progressBoxMaxProgress() > 0 ? progressBoxProgress() / progressBoxMaxProgress() : 0;
}

bool LootBoxesBackend::isProgressBoxAvailable() const {
    auto& model = Model();
    if (model.progressBoxesOpenedLast24Hours > 0) {
        const Ticks since =
            progressBoxTimeProvider().Since(model.lastTimeWhenProgressBoxBecameAvailable, [this] { Save(); });
        if (since < day) return false;
        model.progressBoxesOpenedLast24Hours = 0;
        Save();
    }
    return isProgressBoxProgressAchieved();
}

TimeSpan LootBoxesBackend::timeLeftTillProgressBoxAvailable() const {
    const Ticks wait = speedType() == SpeedType::def ? day - minute : Shortened(day);
    return {wait - progressBoxTimeProvider().Since(Model().lastTimeWhenProgressBoxBecameAvailable,
                                                   [this] { Save(); })};
}

void LootBoxesBackend::OnProgressBoxGiven() {
    if (!isProgressBoxProgressAchieved()) return;
    auto& model = Model();
    model.progressBoxProgress -= progressBoxMaxProgress();
    model.progressBoxesOpenedLast24Hours++;
    MarkWinChestAvailableTime();
    Save();
}

std::optional<Loot> LootBoxesBackend::OpenProgressBox() {
    if (!isProgressBoxAvailable()) return {};
    Loot loot = LootBoxesDB::instance()->CreateLootForProgressBox();
    loot.GiveLootToPlayer();
    OnProgressBoxGiven();
    return loot;
}

void LootBoxesBackend::ResetProgressBox() {
    auto& model = Model();
    model.progressBoxProgress = model.progressBoxesOpenedLast24Hours = 0;
    if (MarkWinChestAvailableTime()) model.lastTimeWhenProgressBoxBecameAvailable -= day;
    Save();
}

bool LootBoxesBackend::MarkWinChestAvailableTime() {
    if (!progressBoxTimeProvider().IsTimeKnown()) return false;
    Model().lastTimeWhenProgressBoxBecameAvailable = progressBoxTimeProvider().currentTime();
    Save();
    return true;
}

// -- Season and speed

void LootBoxesBackend::SetMultiplayerSeasonReached(int season) {
    if (season <= Model().maxMultiplayerSeasonReached) return;
    Model().maxMultiplayerSeasonReached = season;
    Save();
}

void LootBoxesBackend::SetSpeedType(SpeedType type) {
    Model().speedType = type;
    Save();
}

// -- What boxes owe

LootBoxesBackend::LootBoxProgress& LootBoxesBackend::GetLootBoxProgress(LootBoxType type,
                                                                        LootBoxSubtype subtype, int season) {
    return FindProgress(Model().progressList, type, subtype, season);
}

LootBoxesBackend::LootBoxProgress& LootBoxesBackend::GetLootBoxProgressPerType(LootBoxType type,
                                                                               LootBoxSubtype subtype) {
    return FindProgress(Model().boxTypeProgressList, type, subtype, 0);
}

void LootBoxesBackend::ResetLootBoxProgress() {
    Model().progressList = {};
    Model().boxTypeProgressList = {};
    Save();
}
