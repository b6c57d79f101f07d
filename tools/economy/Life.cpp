#include "economy/Life.h"

#include "base/Log.h"
#include "boxes/Loot.h"
#include "boxes/LootBoxesBackend.h"
#include "cues/CueAvailabilityManager.h"
#include "cues/CueHealthManager.h"
#include "cues/PoolCueConfig.h"
#include "economy/EnergyManager.h"
#include "engine/core/Application.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>

namespace {

constexpr double day = 86400, secondsAGame = 420;

class Calendar : public TimeSource {
public:
    double seconds = 0;
    double SteadySeconds() override { return seconds; }
    Ticks UtcNow() override { return 639'029'198'450'000'000 + static_cast<Ticks>(seconds * ticksPerSecond); }
    Ticks LocalNow() override { return UtcNow(); }
};

// The rooms: what a game costs, what the winner gets, and from which level and with cues of which season.
struct Room {
    int fee, prize, level, season;
};
constexpr Room rooms[] = {{50, 95, 0, 0},    {100, 190, 3, 0},    {250, 475, 6, 1},
                          {500, 950, 12, 1}, {1000, 1900, 18, 2}, {2500, 4750, 25, 3}};

// The career: eight stages a group, each with three goals.
constexpr int stages = 46, stagesAGroup = 8, energyOfStage = 10;
constexpr int coinsOfGoal[] = {20, 30, 40, 50, 60, 60};
constexpr int cashOfGoal = 2, cardsOfGoal = 5;

class Player {
public:
    Player(const Habits& habits, uint64_t seed) : habits(habits), chance(seed) {
        LockFacts::Provided().highestOpenStageGroup = [this] { return std::min(4, passed / stagesAGroup); };
        boxes.lootSpaces().front().PlaceBoxInSpace(LootBoxType::Box1, LootBoxSubtype::CantGetNewCue, 0, false,
                                                   false); // the end of the first lesson
    }
    ~Player() { LockFacts::Provided().highestOpenStageGroup = nullptr; }

    void Evening(Calendar& calendar, int today) {
        this->today = today;
        const double end = calendar.seconds + habits.secondsADay;
        while (calendar.seconds < end) {
            Collect();
            Spend();
            if (!PlayInRoom() && !PlayStage()) life.stuck++;
            life.games++;
            calendar.seconds += secondsAGame;
        }
        Collect();
        Spend();
        life.fewestCoins = today == 1 ? Coins() : std::min(life.fewestCoins, Coins());
    }

    Biography End() {
        for (const PoolCueDefinition* cue : catalogue.GetOwnedCues())
            life.levels += cue->currentLevel() + 1;
        life.cues = static_cast<int>(catalogue.GetOwnedCues().size());
        life.coins = Coins();
        life.cash = wallet.CurrencyCount(CurrencyType::korudollars);
        return life;
    }

private:
    bool Happens(float share) { return chance.Value() < share; }
    int64_t Coins() const { return wallet.CurrencyCount(CurrencyType::coins); }

    void Collect() {
        wallet.CollectFreeCoins();
        while (boxes.OpenFreeBox() || boxes.OpenProgressBox())
            life.boxes++;
        for (LootBoxSpace& space : boxes.lootSpaces())
            if (space.isOccupied() && (space.isReadyToOpen() || space.isFreeToOpen()) && space.Open())
                life.boxes++;
        for (LootBoxSpace& space : boxes.lootSpaces())
            if (space.isOccupied() && !space.isOpening() && space.CanStartOpening()) space.StartOpeningBox();
        const PoolCueConfig::Cues all = catalogue.collectableCuesNoHidden();
        if (!life.lastCueDay && std::ranges::all_of(all, &PoolCueDefinition::isOwned))
            life.lastCueDay = today;
    }

    void Spend() {
        for (const PoolCueDefinition* cue : catalogue.GetOwnedCues()) {
            const bool hasFew =
                Coins() < 2 * cue->currentUpgradeableParam().upgradePrice.cost && life.firstUpgradeDay;
            if (!hasFew && cue->PayUpgrade("economy") && !life.firstUpgradeDay) life.firstUpgradeDay = today;
            if (cue->canBeUsedMultiplayer() && Strength(*cue) > Strength(*catalogue.GetUsedCue())) cue->Use();
        }
        for (const TimeLimitedCue& place : CueAvailabilityManager::instance()->GetAvailableCuesStatus().cues)
            while (Coins() > 5 * place.price().cost && place.Buy())
                continue;
        while (wallet.CurrencyCount(CurrencyType::korudollars) > 50) { // whoever is rich does not wait
            LootBoxSpace* waiting = boxes.SpaceThatHasOpeningBox();
            if (!waiting || !waiting->Open()) break;
            life.boxes++;
        }
    }

    static float Strength(const PoolCueDefinition& cue) {
        return cue.currentUpgradeableParam().powerStats + cue.currentUpgradeableParam().spinStats;
    }

    bool PlayInRoom() {
        const Room* chosen = nullptr; // the dearest that leaves something for the next games
        for (const Room& room : rooms)
            if (Coins() >= room.fee * (room.fee == 50 ? 1 : 6) && settings.GetRankInt() >= room.level)
                chosen = &room;
        if (!chosen || Happens(0.3f)) return false;
        wallet.TakeCurrency(CurrencyType::coins, chosen->fee);
        const bool hasWon = Happens(habits.wins);
        if (hasWon) {
            wallet.AddCurrency(CurrencyType::coins, chosen->prize);
            if (LootBoxSpace* space = boxes.FirstFreeSpace()) {
                const BoxDropRates::Box next = boxes.NextBox();
                space->PlaceBoxInSpace(next.boxType, next.subtype, chosen->season, true, true);
            }
        }
        boxes.SetMultiplayerSeasonReached(chosen->season);
        boxes.SetProgressBoxProgress(
            std::min(boxes.progressBoxTotalMax(),
                     boxes.progressBoxProgress() + (hasWon ? 8 : 1 + chance.Range(0, 7))));
        settings.AddExperience(hasWon ? 30 : 10);
        catalogue.GetUsedCue()->OnMultiplayerGamePlayed();
        if (catalogue.GetUsedCue()->isBroken()) catalogue.GetDefaultCue()->Use();
        return true;
    }

    // A stage that is passed can be played again, for the joy of it.
    bool PlayStage() {
        EnergyManager& energy = *EnergyManager::instance();
        if (!energy.HasEnoughEnergy(energyOfStage)) return false;
        energy.SpendEnergy(energyOfStage);
        if (passed >= stages || !Happens(habits.wins)) return true;
        const int group = passed++ / stagesAGroup;
        wallet.AddCurrency(CurrencyType::coins, coinsOfGoal[group]);
        if (Happens(0.7f)) wallet.AddCurrency(CurrencyType::korudollars, cashOfGoal);
        if (Happens(habits.wins)) catalogue.GetUsedCue()->AddCardsToCollection(cardsOfGoal, false);
        if (LootBoxSpace* space = passed % 4 == 0 ? boxes.FirstFreeSpace() : nullptr)
            space->PlaceBoxInSpace(LootBoxType::Box2, LootBoxSubtype::Normal, group, false, false);
        return true;
    }

    const Habits habits;
    Random chance;
    int passed = 0, today = 1;
    Biography life;
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    WalletManager& wallet = *settings.walletManager;
    LootBoxesBackend& boxes = *LootBoxesBackend::instance();
    const PoolCueConfig& catalogue = *PoolCueConfig::instance();
};

} // namespace

Biography Live(const Habits& habits, int days, uint64_t seed, const std::filesystem::path& storage) {
    const Log::Capture quiet;
    std::filesystem::remove_all(storage);
    std::filesystem::create_directories(storage);
    Calendar calendar;
    const Application application({Application::ShippedAssets(), storage}, calendar);
    Chance::SeedAll(seed);
    Random evenings(seed);
    Player player(habits, seed);
    for (int today = 1; today <= days; today++) {
        calendar.seconds = today * day + evenings.Range(-2.0f, 2.0f) * 3600;
        for (const PoolCueDefinition* cue : PoolCueConfig::instance()->GetOwnedCues())
            if (cue->isBroken()) cue->Repair(); // over night
        player.Evening(calendar, today);
    }
    return player.End();
}

std::vector<std::string> MoneyFromNothing(const std::filesystem::path& storage) {
    const Log::Capture quiet;
    std::filesystem::create_directories(storage);
    Calendar calendar;
    const Application application({Application::ShippedAssets(), storage}, calendar);
    std::vector<std::string> ways;
    for (const BoxDescriptor& box : LootBoxesDB::instance()->boxes)
        for (const BoxDescriptor::Variation& variation : box.variations) {
            const int price = variation.overridePriceToFree
                                  ? 0
                                  : LootBoxesDB::instance()->PriceForTime(box.durationTillOpen()).cost;
            for (const LootDescription& loot : variation.seasonLoot)
                if (price > 0 && loot.cashRange.minMaxRange.max >= price)
                    ways.push_back(box.name + " gives back the cash that opens it");
        }
    return ways;
}
