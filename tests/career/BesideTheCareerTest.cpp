#include "boxes/LootBoxesBackend.h"
#include "career/CityDefinition.h"
#include "career/Evening.h"
#include "career/PlayerCareer.h"
#include "career/SideQuestDB.h"
#include "career/SinglePlayerStagesDefinition.h"
#include "career/TrainingChallenges.h"
#include "career/TrainingTasksManager.h"
#include "career/VariableCareerConfig.h"
#include "career/VariantChoice.h"
#include "economy/EnergyManager.h"
#include "modes/ChallengeGameType.h"
#include "profile/KoruPlayerSettings.h"

#include <gmock/gmock.h>

namespace {

int64_t Coins() { return KoruPlayerSettings::instance()->walletManager->CurrencyCount(CurrencyType::coins); }

TEST(Cities, BeginTheRowAnewAfterALoss) {
    const TestFolder device;
    {
        Evening evening(device);
        CityDefinition& city = *BossCities::instance()->currentCity();
        const int64_t before = Coins();
        const auto play = [&](bool isWon) { evening.Tell(city.currentPlayerPoolGameParams(), isWon); };
        play(true);
        play(true);
        EXPECT_EQ(Coins(), before + 100 + 200);
        EXPECT_EQ(city.selectedPlayer()->id, "vera"); // who wants two frames
        play(true);
        play(false);
        EXPECT_EQ(Coins(), before + 100 + 200);
    }
    Evening later(device);
    CityDefinition& city = *BossCities::instance()->currentCity();
    const int64_t before = Coins();
    const auto play = [&](bool isWon) { later.Tell(city.currentPlayerPoolGameParams(), isWon); };
    EXPECT_EQ(city.selectedPlayer()->id, "vera");
    EXPECT_EQ(city.selectedPlayer()->series().framesWon, 1);
    play(false); // the third frame
    EXPECT_EQ(city.selectedPlayer()->id, "bruno");
    EXPECT_EQ(city.maxWonInARow(), 2);
    play(true); // pays no second time
    EXPECT_EQ(Coins(), before);
    EXPECT_EQ(city.players[0].model().timesWon, 2);
    while (!city.isPassed())
        play(true);
    EXPECT_EQ(BossCities::instance()->currentCity()->name, "bells");
}

TEST(Cities, TellOfTheLastOneOnceHisCrewIsBeaten) {
    const TestFolder device;
    Evening evening(device);
    CityDefinition& city = *BossCities::instance()->currentCity();
    while (city.selectedPlayer()->id != "odile") {
        EXPECT_FALSE(city.TakeStoryOfNext()) << city.selectedPlayer()->id;
        evening.Tell(city.currentPlayerPoolGameParams(), true);
    }
    EXPECT_TRUE(city.TakeStoryOfNext());
    EXPECT_FALSE(city.TakeStoryOfNext());
}

TEST(Cities, OweABoxUntilThereIsAPlace) {
    const TestFolder device;
    Evening evening(device);
    CityDefinition& city = *BossCities::instance()->currentCity();
    LootBoxesBackend& boxes = *LootBoxesBackend::instance();
    const auto boxesHeld = [&] {
        return std::ranges::count_if(boxes.lootSpaces(),
                                     [](const auto& space) { return space.isOccupied(); });
    };
    const auto before = boxesHeld();
    evening.Tell(city.currentPlayerPoolGameParams(), true);
    EXPECT_EQ(boxesHeld(), before + 1);
    EXPECT_FALSE(city.OpenOwedBox());
    while (LootBoxSpace* space = boxes.FirstFreeSpace())
        space->PlaceBoxInSpace(LootBoxType::Box2, LootBoxSubtype::Normal, 0, false, false);
    evening.Tell(city.currentPlayerPoolGameParams(), true);
    EXPECT_TRUE(city.OpenOwedBox());
    EXPECT_FALSE(city.OpenOwedBox());
}

// In the order of their ranks, each line once a frame, and only on shots of who they are about.
TEST(Cities, HaveBossesWhoCommentOnShots) {
    const TestFolder device;
    Evening evening(device);
    CityDefinition& city = *BossCities::instance()->currentCity();
    city.currentPlayerPoolGameParams();
    using Commentator = BossDefinition::ShotCommentator;
    const auto saying = [](int rank, ClassifierType kind, std::vector<Commentator::Message> messages) {
        Commentator made;
        made.rank = rank;
        made.timingType = Commentator::TimingType::EndOfShot;
        made.classifierType = kind;
        made.messages = std::move(messages);
        return made;
    };
    city.selectedPlayer()->shotCommentators = {
        saying(2, ClassifierType::LongShot, {{"far"}}),
        saying(1, ClassifierType::LongShot, {{"first"}, {"second", Commentator::DisplayType::ModalScreen}}),
        saying(0, ClassifierType::BankShot, {{"not this"}})};

    class Long : public ShotClassifier {
        ShotClassifierResult IsClassified(const ShotClassifierParameters&) override { return {true}; }
    };
    const auto create = std::exchange(ShotClassifierFactory::Create, [](ClassifierType kind) {
        return kind == ClassifierType::LongShot ? std::make_unique<Long>()
                                                : std::unique_ptr<ShotClassifier>();
    });
    const auto uses = std::exchange(UsesPlayerCommentators, [] { return true; });
    const auto say = [&](bool isPersons) {
        const auto comment = city.CommentOnShot({}, isPersons, nullptr);
        return comment ? comment->text + (comment->isModal ? "!" : "") : "";
    };
    EXPECT_EQ(say(false), "");
    for (const char* expected : {"first", "second!", "far", ""})
        EXPECT_EQ(say(true), expected);
    UsesPlayerCommentators = [] { return false; };
    EXPECT_FALSE(city.CommentsOnShots());
    ShotClassifierFactory::Create = create;
    UsesPlayerCommentators = uses;
}

TEST(SideQuests, ArePlayedPageByPageAndTheirBoxesOpenOnce) {
    const TestFolder device;
    Evening evening(device);
    SideQuest& quest = *SideQuestDB::instance()->sideQuestsList.front();
    const auto page = [&](size_t index) -> SideQuestStage& { return *quest.stagesList[index]; };
    EXPECT_TRUE(quest.isLocked());
    PlayerCareer& career = *PlayerCareer::instance();
    career.scoreDAO.Change(career.GetStageScore("s01"), [](auto& score) { score.stars = 10; });
    EXPECT_FALSE(quest.isLocked());
    EXPECT_TRUE(page(1).isLocked());
    EXPECT_FALSE(page(2).OpenLootBox());
    for (size_t i = 0; i < 2; i++)
        evening.Tell(page(i).GetPoolGameParams(), true,
                     page(i).GetChallenge()->leadOpponents[0].challengeScore);
    EXPECT_EQ(page(1).stars(), 1);
    EXPECT_TRUE(page(3).isLocked());
    EXPECT_TRUE(page(2).OpenLootBox());
    EXPECT_FALSE(page(2).OpenLootBox());
    EXPECT_TRUE(page(3).isActiveStage());
    EXPECT_FLOAT_EQ(quest.completedProgress(), 2.0f / 3);
}

TEST(SideQuests, KeepALitStarWhenTheSystemEndsTheGame) {
    const TestFolder device, killed;
    const auto page = []() -> SideQuestStage& {
        return *SideQuestDB::instance()->sideQuestsList.front()->stagesList.front();
    };
    {
        Evening evening(device);
        evening.starter.player = SceneTemplates::Find("players/PoolOpponent")->Get<PoolPlayerBase>();
        evening.starter.StartGame(page().GetPoolGameParams());
        dynamic_cast<ChallengeGameType&>(*evening.starter.match->gameType).state.score =
            page().GetChallenge()->leadOpponents[0].challengeScore.points;
        evening.app.SetPaused(true);
        evening.KeepFiles(killed.path);
    }
    const Evening next(killed);
    EXPECT_EQ(page().stars(), 1);
}

TEST(BackRooms, TakeTheFeeAndPayThePrize) {
    const TestFolder device;
    Evening evening(device);
    const auto* room = SinglePlayerStagesDefinition::instance()->GetRoom("Back Room");
    ASSERT_TRUE(room);
    KoruPlayerSettings::instance()->walletManager->SetCurrency(CurrencyType::coins, 100);
    CityOpponent& first = *room->GetActiveOpponent();
    evening.Tell(first.GetPoolGameParams(), false);
    EXPECT_EQ(Coins(), 80);
    evening.Tell(first.GetPoolGameParams(), true);
    EXPECT_EQ(Coins(), 100);
    EXPECT_NE(room->GetActiveOpponent(), &first);
}

TEST(Trainings, LendASkillThatFades) {
    const TestFolder device;
    Evening evening(device);
    TrainingChallenges& offers = *TrainingChallenges::instance();
    TrainingTasksManager& manager = *TrainingTasksManager::instance();
    const auto training = offers.CurrentTrainingChallenge();
    const auto skill = [&] { return manager.GetStatsBonusValueForProperty(CuProperty::A_i_m); };
    evening.Tell(training->GetPoolGameParams(), true);
    EXPECT_EQ(skill(), 5);
    evening.Tell(training->GetPoolGameParams(), true); // its goal is reached already
    EXPECT_EQ(skill(), 5);
    evening.Tell(BossCities::instance()->currentCity()->currentPlayerPoolGameParams(),
                 false); // wears nothing off
    evening.Tell(SinglePlayerStagesDefinition::instance()->rooms[0].opponents[0]->GetPoolGameParams(), false);
    manager.UpdateBonuses(9); // ten games, half way between five and fifteen
    EXPECT_FLOAT_EQ(skill(), 2.5f);
    manager.UpdateBonuses(6);
    EXPECT_EQ(skill(), 0);

    EXPECT_EQ(offers.CurrentTrainingChallenge(), training);
    for (int i = 0; i < offers.numberOfGamesBeforeGiveTraining; i++)
        offers.OnMultiplayerGameStart();
    EXPECT_NE(offers.CurrentTrainingChallenge(), training);
}

TEST(Levels, AreDrawnByTheNewestWeights) {
    const TestFolder device;
    const auto draws = [](int wanted) {
        for (int i = 0; i < 30; i++)
            if (VariantChoice::instance()->DrawVariant(0, 3) != wanted) return false;
        return true;
    };
    {
        Evening evening(device);
        EXPECT_FALSE(draws(1));
        VariantChoice& choice = *VariantChoice::instance();
        choice.Take(R"({ "version": 2, "levels": [{ "variants": [0, 1, 0] }] })");
        EXPECT_TRUE(draws(1));
        for (const char* other :
             {R"({ "version": 1, "levels": [{ "variants": [1, 0, 0] }] })", "{ broken", ""})
            choice.Take(other);
        EXPECT_TRUE(draws(1));
        evening.Frame();
    }
    Evening next(device);
    EXPECT_TRUE(draws(1));
}

TEST(Levels, GiveTheMovesOfTheChosenOption) {
    const TestFolder device;
    Evening evening(device);
    const auto& levels = VariableCareerConfig::instance()->stages;
    const auto found = std::ranges::find_if(
        levels, [](const auto& level) { return !level->variants[0].optionSets.empty(); });
    ASSERT_NE(found, levels.end());
    VariableStage& level = **found;
    for (const int option : {1, 0}) {
        level.SelectOption(0, option);
        EXPECT_EQ(level.GetPoolGameParams()->internalChallenge->numMoves, level.variants[0].moves + option);
    }
}

TEST(Levels, CostAChipWhenLostAndOpenOneByOne) {
    const TestFolder device;
    Evening evening(device);
    EnergyManager::instance()->SetOwnedPlayCoins(2);
    int questions = 0;
    VariableCareerConfig::screens->askForLife = [&](auto) { questions++; };
    VariableCareerConfig& levels = *VariableCareerConfig::instance();
    VariableStage& first = *levels.CurrentStage();
    const auto play = [&](bool isWon) { return evening.Tell(first.GetPoolGameParams(), isWon); };
    EXPECT_EQ(play(false), Evening::Option::Continue);
    EXPECT_EQ(EnergyManager::instance()->ownedPlayCoins(), 1);
    EXPECT_EQ(play(false), Evening::Option::StopExecution);
    EXPECT_EQ(questions, 1);
    play(true);
    play(true);
    EXPECT_EQ(levels.CurrentStage()->index, 1);
    EXPECT_EQ(first.GetPoolGameParams()->numberOfMoves, first.SelectedVariant().moves);
}

} // namespace
