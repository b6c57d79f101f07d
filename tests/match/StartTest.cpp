#include "match/TestFrame.h"
#include "play/MatchRecorder.h"
#include "play/stages/IStage.h"
#include "play/stages/StageEnergy.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using Rules = PoolGameParams::GameRules;

class StoryRecorder : public MatchRecorder {
public:
    void OnMatchStart(PoolMatch& match) override {
        dynamic_cast<TestGameType&>(*match.gameType).story.push_back("recorder");
    }
    void OnFramePassed(PoolMatch&) override { frames++; }
    int frames = 0;
};

TEST(StartGame, MakesAMatchInPlaceOfTheOneBefore) {
    TestFrame frame;
    TestGameType::rack = {{PoolBallType::CueBall, {}}, {PoolBallType::PoolBall1, {0.5f, 0, 0}}};
    auto params = std::make_shared<PoolGameParams>();
    auto recorder = std::make_shared<StoryRecorder>();
    params->matchRules = Rules::Sandbox;
    params->matchRecorder = recorder;
    params->tableConfigIndex = 99;
    frame.starter.StartGame(params);
    EXPECT_THAT(frame.Game<SandboxGameType>().story,
                ElementsAre("Init", "SetUpGame", "recorder", "StartGame"));
    EXPECT_EQ(frame.starter.selectedTableConfig->name, "Snooker"); // the last there is
    EXPECT_EQ(frame.Match().players.size(), 2u);
    EXPECT_TRUE(frame.Active().isPlaying);
    frame.Frames(3);
    EXPECT_EQ(recorder->frames, 3);
    frame.Match().dontUpdateBodies = true;
    frame.Frames(3);
    EXPECT_EQ(recorder->frames, 3);

    const Ref<PoolMatch> first = &frame.Match();
    const Ref<PoolBall> ball = frame.Match().balls[1];
    const Ref<PoolPlayerBase> seat = &frame.Active();
    frame.starter.RestartGame();
    EXPECT_FALSE(first || ball || seat);
    EXPECT_EQ(frame.starter.gameParams->retryCount, 1);
    frame.Frames(3);
    EXPECT_EQ(frame.GetScene().FindAll<PoolMatch>().size(), 1u);
}

TEST(StartGame, WithoutTheRightRoomsChangesNothing) {
    TestFrame frame;
    frame.Start(Rules::Sandbox, {{PoolBallType::CueBall, {}}});
    const PoolMatch* running = &frame.Match();
    Log::Capture log;
    frame.Start(Rules::NineBall, {});
    EXPECT_TRUE(log.Contains("A match needs PoolHitGameType"));
    EXPECT_EQ(&frame.Match(), running);
}

TEST(StartTurn, AsksForAPocketOnceOnlyTheEightIsLeft) {
    TestFrame frame;
    frame.Start(Rules::Sandbox, {{PoolBallType::CueBall, {}},
                                 {PoolBallType::PoolBall1, {0.5f, 0, 0}},
                                 {PoolBallType::PoolBall8, {0.7f, 0, 0}}});
    frame.starter.gameParams->rulesName = RulesName::EightBallPoolRules;
    frame.starter.gameParams->pocketNominationType = PoolGameParams::PocketNominationType::EightBall;
    const auto isAsked = [&](const char* gone) {
        for (const Ref<PoolBall>& ball : frame.Match().balls)
            if (EnumText(ball->myType) == gone) ball->MoveOutOfGame(frame.Match(), false);
        frame.Game().currentHit->stateAtStart.RecordStatesFromMatch(frame.Match());
        return StartTurnParams::StartTurn(&frame.Active(), false, false, {}, &frame.Match())
            .isNominationOfPocketNeeded;
    };
    EXPECT_FALSE(isAsked("none"));
    EXPECT_TRUE(isAsked("PoolBall1"));
    EXPECT_FALSE(isAsked("PoolBall8"));
}

class Purse : public StageEnergy {
public:
    int energy = 1, dialogs = 0;
    Purse() { *keeper = this; }
    int CostOf(const IStage&) const override { return 1; }
    bool HasEnoughFor(IStage&) override { return energy > 0; }
    void SpendFor(IStage&, const PoolGameParams&) override { energy--; }
    void ShowDialog(IStage&) override { dialogs++; }
};

TEST(StartGame, OfAStageCostsEnergy) {
    TestFrame frame;
    Purse purse;
    auto params = std::make_shared<PoolGameParams>();
    params->matchRules = Rules::Sandbox;
    params->stageInterface = std::make_shared<IStage>();
    frame.starter.StartGame(params);
    ASSERT_TRUE(frame.starter.match);
    const PoolMatch* first = &frame.Match();
    frame.starter.RestartGame();
    EXPECT_EQ(&frame.Match(), first); // no match, and nothing spent
    EXPECT_EQ(purse.energy, 0);
    EXPECT_EQ(purse.dialogs, 1);
    params->ignoreEnergy = true;
    frame.starter.RestartGame();
    EXPECT_NE(&frame.Match(), first);
}

} // namespace
