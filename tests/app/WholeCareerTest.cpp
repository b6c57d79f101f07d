#include "ai/pool/PoolAIPlayer.h"
#include "app/PlayedGame.h"
#include "base/Random.h"
#include "boxes/LootBoxesBackend.h"
#include "career/CityDefinition.h"
#include "career/PlayerCareerStages.h"
#include "economy/EnergyManager.h"
#include "modes/IntroGameType.h"
#include "play/ComputerSeat.h"
#include "play/PoolGameType.h"
#include "play/PoolStarter.h"
#include "players/OverPocketNominationManager.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/career/PoolPlayerCareerLayer.h"
#include "table/MenuSceneController.h"
#include "ui/guidance/HighlighterLayer.h"
#include "ui/guidance/Spotlight.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/widgets/UISprite.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace {

// One player's device, switched on for an evening. Fingers go through the screens; once a match has begun, a
// good computer holds the cue.
class CareerEvening : public PlayedGame {
public:
    explicit CareerEvening(const TestFolder& kept) : PlayedGame(&kept), device(kept) {
        Tap({173, 48}); // the career
        Frames(60);
    }
    ~CareerEvening() { CloseWindow(device.path); }

    static constexpr const char* map = "PlayerCareerLayerPoolFromMultiplayer";

    // By the result's button for it, else by the back key.
    void GoBackTo(const std::string& layer) {
        for (int steps = 0; NavigationManager::instance()->TopLayer()->name != layer; steps++) {
            ASSERT_LT(steps, 20) << "no way back from " << NavigationManager::instance()->TopLayer()->name;
            if (Match() && (TapButton("Home") || TapButton("Menu"))) continue;
            PressBack();
        }
    }

    // A light leads to a box that brings a new cue, and nothing else can be touched meanwhile.
    void FollowLight() {
        const HighlighterLayer* highlighter = HighlighterLayer::instance();
        for (int i = 0; i < 5 && highlighter && highlighter->IsActive(); i++) {
            const Vector3 lit = highlighter->light->hole->WorldCenter();
            Tap({lit.x + 640, lit.y + 360});
            Frames(60);
        }
        GoBackTo(map);
    }
    void PlayStage(const std::shared_ptr<StageDefinition>& stage) {
        Rest();
        GetScene().Find<PoolPlayerCareerLayer>()->OnStagePressed(stage);
        PlayMatch(stage->GetChallenge()->rulesName, [&] { Tap({1040, 205}); });
        GoBackTo(map);
    }
    void PlayBoss(const BossDefinition& boss) {
        Rest();
        PlayMatch(boss.rulesName, [&] {
            TapButton("Play");
            for (int i = 0; !Match() && i < 600; i++)
                Frame();
        });
        GoBackTo("BossScreen");
    }

private:
    // An hour away fills the energy.
    void Rest() {
        time.Advance(3600);
        Frame();
        EXPECT_EQ(EnergyManager::instance()->GetCurrentEnergyPercent(), 1);
    }
    template<class Begin> void PlayMatch(RulesName rules, Begin&& begin) {
        PoolStarter& starter = *MenuSceneController::instance()->starter;
        const Ref<PoolPlayerBase> person = starter.playerExtendedPos;
        starter.playerExtendedPos =
            rules == RulesName::SnookerRules ? starter.aiPlayer : starter.poolAIPlayer;
        begin();
        ASSERT_TRUE(Match()) << "no match has begun";
        // The trainer may show something before the match that counts, and waits until it is read.
        const Ref<PoolMatch>& match = starter.match;
        Ref<PoolMatch> seated;
        for (int i = 0; i < 20 * 60 * 60 && match && !match->gameDone; i++) {
            if (seated != match) SitDown(*(seated = match));
            if (i % 40 == 39 && dynamic_cast<IntroGameType*>(match->gameType.Get())) Tap({640, 360});
            Frame(1.0 / 20);
        }
        EXPECT_TRUE(!match || match->gameDone) << "a match without an end";
        Frames(60);
        starter.playerExtendedPos = person;
    }

    void SitDown(PoolMatch& match) {
        PoolPlayerBase* seat = match.GetPlayer(0);
        if (!seat) return;
        GetScene().Find<OverPocketNominationManager>()->Init(match); // as a person's seat does
        if (auto* computer = dynamic_cast<ComputerSeat*>(seat)) computer->SetPlayerDefinition("Master");
        if (auto* computer = dynamic_cast<PoolAIPlayer*>(seat)) computer->Become("Master");
    }

    const TestFolder& device;
};

struct Purse {
    int64_t coins, cash;
    static Purse Now() {
        const auto& wallet = *KoruPlayerSettings::instance()->walletManager;
        return {wallet.CurrencyCount(CurrencyType::coins), wallet.CurrencyCount(CurrencyType::korudollars)};
    }
    friend bool operator==(const Purse&, const Purse&) = default;
    friend std::ostream& operator<<(std::ostream& out, const Purse& p) {
        return out << p.coins << " coins, " << p.cash << " cash";
    }
};

// What all goals that are reached have paid.
Purse PaidByGoals() {
    Purse paid{0, 0};
    const PlayerCareerStages& road = *PlayerCareerStages::instance();
    for (const auto* list : {&road.stages, &road.optionalStages})
        for (const auto& stage : *list)
            for (const StageChallengeSetup& goal : stage->stageChallenges())
                if (goal.isCompleted()) paid.coins += goal.coinsWon, paid.cash += goal.cashWon;
    return paid;
}

// The next one, or any where stars are still to be had while the next group is closed.
std::shared_ptr<StageDefinition> StageToPlay() {
    std::vector<std::shared_ptr<StageDefinition>> unfinished;
    for (const auto& stage : PlayerCareerStages::instance()->stages) {
        if (!stage->isActive()) break;
        if (!stage->isPassed()) return stage;
        if (stage->stageScore().stars < 3) unfinished.push_back(stage);
    }
    return unfinished[static_cast<size_t>(Chance::Looks().Range(0, static_cast<int>(unfinished.size())))];
}

// Every third match the game is closed. All of it takes some minutes (the check whole_career).
TEST(WholeCareer, IsPlayedFromAnEmptyFolderToTheLastBoss) {
    const bool isWhole = std::getenv("WHOLE_CAREER");
    const size_t stagesToPass = isWhole ? 40 : 2;
    Chance::SeedAll(1);
    const TestFolder device;
    std::optional<Purse> purse;
    int matches = 0;
    for (size_t passed = 0; passed < stagesToPass;) {
        CareerEvening evening(device);
        if (!purse) purse = Purse::Now();
        ASSERT_EQ(Purse::Now(), *purse) << "after " << matches << " matches";
        for (int i = 0; i < 3 && passed < stagesToPass; i++, matches++) {
            ASSERT_LT(matches, 400) << "the road does not end";
            evening.FollowLight();
            const auto stage = StageToPlay();
            const Purse before = Purse::Now(), paid = PaidByGoals();
            evening.PlayStage(stage);
            if (testing::Test::HasFailure()) return;
            const Purse nowPaid = PaidByGoals();
            EXPECT_EQ(Purse::Now(), (Purse{before.coins + nowPaid.coins - paid.coins,
                                           before.cash + nowPaid.cash - paid.cash}))
                << stage->stageId;
            passed = static_cast<size_t>(PlayerCareerStages::instance()->totalStagesPassed());
            if (isWhole)
                std::printf("%3d %s: %d stars, %zu passed\n", matches, stage->stageId.c_str(),
                            stage->stageScore().stars, passed);
        }
        purse = Purse::Now();
    }

    const size_t bossesToBeat = isWhole ? 13 : 0;
    size_t beaten = 0;
    for (int frames = 0; beaten < bossesToBeat;) {
        CareerEvening evening(device);
        ASSERT_EQ(Purse::Now(), *purse);
        for (LootBoxSpace& space : LootBoxesBackend::instance()->lootSpaces())
            space.OpenBox(); // one without a place would be opened, and pay, at once
        EXPECT_TRUE(evening.TapButton("More") && evening.TapButton("Cities"));
        for (int i = 0; i < 3 && beaten < bossesToBeat; i++, frames++) {
            ASSERT_LT(frames, 600) << "somebody cannot be beaten";
            evening.GoBackTo("BossScreen"); // from what is told of a city
            BossDefinition& boss = *BossCities::instance()->currentCity()->selectedPlayer();
            const int64_t before = Purse::Now().coins;
            const bool wasBeaten = boss.model().timesWon > 0;
            evening.PlayBoss(boss);
            if (testing::Test::HasFailure()) return;
            if (boss.city->wonInARow() < boss.index_)
                boss.city->SetWonInARow(boss.index_); // as who pays to go on from here
            const bool isFirst = !wasBeaten && boss.model().timesWon > 0;
            beaten += isFirst;
            EXPECT_EQ(Purse::Now().coins, before + (isFirst ? boss.prize : 0)) << boss.id;
            if (isWhole)
                std::printf("%3d %s: %zu beaten, %d in a row\n", frames, boss.id.c_str(), beaten,
                            boss.city->wonInARow());
        }
        purse = Purse::Now();
    }
}

} // namespace
