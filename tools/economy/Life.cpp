#include "economy/Life.h"

#include "Switches.h"
#include "base/Log.h"
#include "boxes/Loot.h"
#include "boxes/LootBoxesBackend.h"
#include "career/PlayerCareerStages.h"
#include "cues/ChalkDefinitionDB.h"
#include "cues/CueAvailabilityManager.h"
#include "cues/PoolCueConfig.h"
#include "economy/EnergyControlConfig.h"
#include "economy/EnergyManager.h"
#include "economy/ToldMatch.h"
#include "engine/core/Application.h"
#include "engine/data/SceneTemplate.h"
#include "multiplayer/MultiplayerRooms.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/boxes/LootBoxList.h"

#include <algorithm>

namespace {

constexpr double day = 86400, secondsAGame = 420;
constexpr int gamesSavedFor = 4; // in the dearest room that is open

class Calendar : public TimeSource {
public:
    double seconds = 0;
    double SteadySeconds() override { return seconds; }
    Ticks UtcNow() override { return 639'029'198'450'000'000 + static_cast<Ticks>(seconds * ticksPerSecond); }
    Ticks LocalNow() override { return UtcNow(); }
};

const std::vector<PurchasableChest::Offer>& BoxesForSale() {
    return SceneTemplates::Find("screens/Boxes")->GetBelow<PurchasableChestContainer>()->GetChests();
}

class Player {
public:
    Player(const Habits& habits, uint64_t seed) : habits(habits), chance(seed) {
        boxes.lootSpaces().front().PlaceBoxInSpace(LootBoxType::Box1, LootBoxSubtype::CantGetNewCue, 0, false,
                                                   false); // the end of the first lesson
    }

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
        life.stages = PlayerCareerStages::instance()->totalStagesPassed();
        life.owedBoxes = static_cast<int>(std::ranges::count_if(
            PlayerCareerStages::instance()->stages, [](const auto& stage) { return stage->OwesBox(); }));
        life.coins = Coins();
        life.cash = Cash();
        life.rank = settings.GetRankInt() + 1;
        return life;
    }

private:
    bool Happens(float share) { return chance.Value() < share; }
    int64_t Coins() const { return wallet.CurrencyCount(CurrencyType::coins); }
    int64_t Cash() const { return wallet.CurrencyCount(CurrencyType::korudollars); }

    // What is in a box, if it could be opened.
    bool Count(const std::optional<Loot>& box) {
        if (!box) return false;
        life.boxes++;
        for (const auto& element : box->lootList) {
            if (!element->cue) continue;
            life.cards += element->quantity;
            if (element->wasCueOwned && element->cue->isMaxCollectableLevelReached())
                life.lostCards += element->quantity;
        }
        return true;
    }

    void Collect() {
        wallet.CollectFreeCoins();
        while (Count(boxes.OpenFreeBox()) || Count(boxes.OpenProgressBox()))
            continue;
        for (LootBoxSpace& space : boxes.lootSpaces())
            if (space.isOccupied() && (space.isReadyToOpen() || space.isFreeToOpen())) Count(space.Open());
        PlayerCareerStages::instance()->GiveOwedBoxes(); // he comes past the map
        for (LootBoxSpace& space : boxes.lootSpaces())
            if (space.isOccupied() && !space.isOpening() && space.CanStartOpening()) space.StartOpeningBox();
        const PoolCueConfig::Cues all = catalogue.collectableCuesNoHidden();
        if (!life.lastCueDay && std::ranges::all_of(all, &PoolCueDefinition::isOwned))
            life.lastCueDay = today;
    }

    // What he keeps back to play for.
    int64_t Savings() const {
        int dearest = 0;
        for (const RoomInfo& room : MultiplayerRooms::Active().rooms)
            if (!room.isLocked()) dearest = std::max(dearest, room.fee);
        return gamesSavedFor * dearest;
    }

    void Spend() {
        const int64_t savings = Savings();
        for (const PoolCueDefinition* cue : catalogue.GetOwnedCues()) {
            const int price = cue->currentUpgradeableParam().upgradePrice.cost;
            constexpr int trifle = 300;
            const bool hasFew = life.firstUpgradeDay &&
                                Coins() < std::max<int64_t>(2 * price, price > trifle ? savings + price : 0);
            if (!hasFew && cue->PayUpgrade("economy") && !life.firstUpgradeDay) life.firstUpgradeDay = today;
            if (cue->canBeUsedMultiplayer() && Strength(*cue) > Strength(*catalogue.GetUsedCue())) cue->Use();
        }
        for (const TimeLimitedCue& place : CueAvailabilityManager::instance()->GetAvailableCuesStatus().cues)
            while (Coins() > savings + 5 * place.price().cost && place.Buy())
                continue;
        while (Cash() > 50) { // whoever is rich does not wait
            LootBoxSpace* waiting = boxes.SpaceThatHasOpeningBox();
            if (!waiting || !Count(waiting->Open())) break;
        }
        for (const PurchasableChest::Offer& offer : BoxesForSale())
            if (Cash() > 2 * offer.price.cost) Count(PurchasableChest(offer).Open());
        for (const ChalkDefinitionDB::PricedOffer& pack : ChalkDefinitionDB::instance()->offers) {
            const ChalkDefinition* chalk = ChalkDefinitionDB::instance()->GetChalk(pack.offer.chalkName);
            if (pack.price.currency == CurrencyType::coins && chalk->numOwned() == 0 &&
                Coins() > 10 * pack.price.cost && pack.price.Pay())
                chalk->SetNumOwned(pack.offer.count);
        }
    }

    static float Strength(const PoolCueDefinition& cue) {
        return cue.currentUpgradeableParam().powerStats + cue.currentUpgradeableParam().spinStats;
    }

    // The dearest that leaves something for the next games.
    RoomInfo* Room() const {
        RoomInfo* chosen = nullptr;
        const std::vector<RoomInfo>& rooms = MultiplayerRooms::Active().rooms;
        const int cheapest = std::ranges::min(rooms, {}, [](const RoomInfo& room) {
                                 return room.fee > 0 ? room.fee : 1'000'000;
                             }).fee;
        for (RoomInfo& room : MultiplayerRooms::Active().rooms)
            if (room.fee > 0 && !room.isLocked() &&
                Coins() >= room.fee * (room.fee == cheapest ? 1 : gamesSavedFor) &&
                (!chosen || room.fee > chosen->fee))
                chosen = &room;
        return chosen;
    }

    bool PlayInRoom() {
        RoomInfo* room = Room();
        if (!room || Happens(0.3f)) return false;
        auto params = std::make_shared<PoolGameParams>();
        room->FillGameParams(*params);
        params->multiplayerParams.roomInfo = room->Shared();
        params->multiplayerParams.player2Pid = "somebody else";
        life.dearestFee = std::max(life.dearestFee, room->fee);
        const bool hasWon = Happens(habits.wins);
        match.Tell(params, hasWon, {});
        boxes.SetProgressBoxProgress(
            std::min(boxes.progressBoxTotalMax(),
                     boxes.progressBoxProgress() + (hasWon ? 8 : 1 + chance.Range(0, 7))));
        if (catalogue.GetUsedCue()->isBroken()) catalogue.GetDefaultCue()->Use();
        return true;
    }

    // A stage that is passed can be played again, for the joy of it. Whoever has cash buys energy when it is
    // gone.
    bool PlayStage() {
        StageDefinition* stage = PlayerCareerStages::instance()->ActiveStage();
        EnergyManager& energy = *EnergyManager::instance();
        const auto cost = static_cast<float>(stage->GetEnergyCost());
        if (!energy.HasEnoughEnergy(cost) && Cash() > 4 * EnergyControlConfig::instance()->price.cost &&
            EnergyControlConfig::instance()->price.Pay())
            energy.FillEnergy();
        if (!energy.HasEnoughEnergy(cost)) return false;
        energy.SpendEnergy(cost);
        auto params = stage->GetPoolGameParams();
        std::vector<std::shared_ptr<StageChallenge>> reached;
        for (const auto& goal : params->stageChallenges)
            if (!goal->setup.isCompleted() && Happens(habits.wins))
                reached.push_back(ReachedGoal(goal->setup));
        params->stageChallenges = std::move(reached);
        match.Tell(params, Happens(habits.wins), {1'000'000, 60});
        return true;
    }

    const Habits habits;
    Random chance;
    int today = 1;
    Biography life;
    ToldMatch match;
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
    Application application({Application::ShippedAssets(), storage}, calendar);
    TurnSwitches(habits.switches);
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
    const auto mostCash = [](const BoxDescriptor::Variation& variation) {
        int most = 0;
        for (const LootDescription& loot : variation.seasonLoot)
            most = std::max(most, static_cast<int>(loot.cashRange.minMaxRange.max));
        return most;
    };
    for (const BoxDescriptor& box : LootBoxesDB::instance()->boxes)
        for (const BoxDescriptor::Variation& variation : box.variations) {
            const int price = variation.overridePriceToFree
                                  ? 0
                                  : LootBoxesDB::instance()->PriceForTime(box.durationTillOpen()).cost;
            if (price > 0 && mostCash(variation) >= price)
                ways.push_back(box.name + " gives back the cash that opens it");
        }
    for (const PurchasableChest::Offer& offer : BoxesForSale()) {
        const BoxDescriptor* box = LootBoxesDB::instance()->GetBox(offer.boxType);
        if (box && offer.price.currency == CurrencyType::korudollars &&
            mostCash(box->GetVariationOrDefault(LootBoxSubtype::Normal)) >= offer.price.cost)
            ways.push_back(box->name + " gives back the cash that buys it");
    }
    // Two friends who let each other win by turns.
    for (const RoomInfo& room : MultiplayerRooms::Active().rooms)
        if (room.prize > 2 * room.fee) ways.push_back(room.roomName + " pays more than both bring");
    return ways;
}
