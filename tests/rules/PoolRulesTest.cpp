#include "rules/HandedShots.h"
#include "rules/framework/Judge.h"
#include "rules/framework/RulesConfig.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum FoulRuleType;
using WinState = GameWinRule::WinState;

// Two people, fifteen balls in a line, and a book to write shots into.
class PoolRules : public testing::Test {
protected:
    void SetUp() override {
        SeatTwoAtFifteenBalls(match, game, table);
        hit().Init(game);
    }

    struct Case {
        std::string shot;
        bool isFirstBreak = false;
        int stripes = -1;    // the seat that has them
        std::string cleared; // balls that were down before
        std::string pocket;  // the pocket that was called
    };
    // Seat 0 strikes.
    void Play(const Case& c) {
        for (const Ref<PoolBall>& ball : match.balls)
            ball->MoveInGame(match);
        hit().Clear();
        HandedShots shots(match);
        shots.Write(hit(), c.cleared);
        hit().Clear();
        hit().stateAtStart.RecordStatesFromMatch(match);
        hit().startTurnParams.isFirstBreak = c.isFirstBreak;
        hit().playerIndexThatHasStripes = c.stripes;
        hit().playerThatHit = match.GetPlayer(0);
        hit().startTurnParams.isNominationOfPocketNeeded = !c.pocket.empty();
        match.GetPlayer(0)->nominatedPockets.clear();
        if (!c.pocket.empty())
            match.GetPlayer(0)->nominatedPockets = {
                &shots.PocketOf(static_cast<size_t>(std::stoi(c.pocket)))};
        shots.Write(hit(), c.shot);
    }
    bool IsFoul(FoulRuleType type, const Case& c) {
        Play(c);
        return FoulRules::CreateRule(type)->IsFoul(hit());
    }
    HitInfo& hit() { return *game.currentHit; }

    TestTable table;
    TestMatch& match = table.GetScene().Make("Match").Add<TestMatch>();
    PoolGameType& game = table.GetScene().Make("Game").Add<PoolGameType>();
};

TEST_F(PoolRules, TellWhatIsAFoul) {
    const std::string solids = "1v 2v 3v 4v 5v 6v 7v";
    struct Question {
        FoulRuleType rule;
        Case shot;
        bool isFoul;
    };
    const Question questions[] = {
        {ScratchFoul, {"c9 cv"}, true},
        {ScratchFoul, {"c9 9v"}, false},
        {CueBallHitNothingFoul, {"c|"}, true},
        {CueBallHitNothingFoul, {"c| c9"}, false},
        {NoRailAfterContactRule, {"c| c9"}, true}, // before it does not count
        {NoRailAfterContactRule, {"c9 c|"}, false},
        {NoRailAfterContactRule, {"c9 9v"}, false},
        {NoRailAfterContactRule, {""}, false}, // another rule's

        {CueFirstHitsNominatedPoolBallType, {"c9 9v"}, false}, // an open table
        {CueFirstHitsNominatedPoolBallType, {.shot = "c9 9v", .stripes = 0}, false},
        {CueFirstHitsNominatedPoolBallType, {.shot = "c9 9v", .stripes = 1}, true},
        {CueFirstHitsNominatedPoolBallType, {.shot = "c8 8v", .stripes = 1}, true},
        {CueFirstHitsNominatedPoolBallType, {.shot = "c8 8v", .stripes = 1, .cleared = solids}, false},
        {MustPotBallFromHisGroup, {.shot = "c9 9v"}, false},
        {MustPotBallFromHisGroup, {.shot = "c9 5v", .stripes = 0}, true},
        {MustPotBallFromHisGroup, {.shot = "c9 5v 9v", .stripes = 0}, false},
        {MustPotBallFromHisGroup, {.shot = "c9 9|", .stripes = 0}, true},
        {PotEightBallRules, {.shot = "c1 8v", .isFirstBreak = true}, false},
        {PotEightBallRules, {.shot = "c1 8v cv", .isFirstBreak = true}, true},
        {PotEightBallRules, {.shot = "c1 1v cv"}, false},
        {PotEightBallRules, {.shot = "c1 8v", .stripes = 1}, true},
        {PotEightBallRules, {.shot = "c8 8v"}, true},
        {PotEightBallRules, {.shot = "c8 8v", .stripes = 1, .cleared = solids}, false},
        {PotEightBallRules, {.shot = "c7 7v 8v", .stripes = 1, .cleared = "1v 2v 3v 4v 5v 6v"}, true},

        {IllegalBreakType, {.shot = "c1 1| 2| 3| 3|", .isFirstBreak = true}, true},
        {IllegalBreakType, {.shot = "c1 1| 2| 3| 4|", .isFirstBreak = true}, false},
        {IllegalBreakType, {.shot = "c1 c| 9v", .isFirstBreak = true}, false},
        {IllegalBreakType, {.shot = "c1 1|"}, false},
        {IllegalBreakForFreePyramidFoul, {.shot = "c1 1| 2|", .isFirstBreak = true}, true},
        {IllegalBreakForFreePyramidFoul, {.shot = "c1 1| 2| 3|", .isFirstBreak = true}, false},
        {IllegalBreakForFreePyramidFoul, {.shot = "c1 1|", .isFirstBreak = true}, true},
        {IllegalBreakForFreePyramidFoul, {.shot = "c1 1| cv", .isFirstBreak = true}, false},

        {CueFirstHitsLowestPoolBallType, {.shot = "c3 9v", .cleared = "1v 2v"}, false},
        {CueFirstHitsLowestPoolBallType, {.shot = "c3 9v", .cleared = "1v"}, true},
        {PottedNothingFoul, {"c1 cv"}, true},
        {PottedNothingFoulCheckEvents, {"c1 cv"}, false},
        {PottedNothingExceptBreakFoul, {.shot = "c1", .isFirstBreak = true}, false},

        // All go into the first pocket.
        {MustPotBallFromHisGroupOnNominatedPocket, {.shot = "c9 9v", .pocket = "0"}, false},
        {MustPotBallFromHisGroupOnNominatedPocket, {.shot = "c9 9v", .pocket = "3"}, true},
        {MustPotBallFromHisGroupOnNominatedPocket, {.shot = "c9 5v", .stripes = 0, .pocket = "3"}, false},
        {MustPotBallFromHisGroupOnNominatedPocket, {.shot = "c9 9v"}, false},
        {PotAnyBallOnNominatedPocket, {.shot = "c9 5v", .pocket = "3"}, true},
        {PotAnyBallOnNominatedPocket, {.shot = "c9 cv", .pocket = "3"}, false},
        {NineBallNominatedPocket, {.shot = "c9 5v", .pocket = "0"}, false},
    };
    for (const Question& question : questions)
        EXPECT_EQ(IsFoul(question.rule, question.shot), question.isFoul)
            << EnumText(question.rule) << ": " << question.shot.shot;
}

TEST_F(PoolRules, KnowTheBallsThatMayBeHit) {
    const auto balls = [&](RulesName rules, const Case& c, bool next = false) {
        Play(c);
        game.foulRules = RulesConfig::GetRuleSetForName(rules)->CreateFoulRules();
        PoolBalls found;
        if (next)
            game.FillNextAvailableBalls(found, hit(), match.GetPlayer(0));
        else
            game.FillAvailableBalls(found);
        std::vector<int> numbers;
        for (const Ref<PoolBall>& ball : found)
            numbers.push_back(GetBallNumber(ball->myType));
        return numbers;
    };
    using enum RulesName;
    const std::string solids = "1v 2v 3v 4v 5v 6v 7v", most = solids + " 9v 10v 11v 12v 13v";
    EXPECT_EQ(balls(EightBallPoolRules, {}).size(), 14u); // all but the eight
    EXPECT_THAT(balls(EightBallPoolRules, {.stripes = 0, .cleared = most}), ElementsAre(14, 15));
    EXPECT_THAT(balls(EightBallPoolRules, {.stripes = 1, .cleared = most}), ElementsAre(8));
    EXPECT_THAT(balls(NineBallRules, {.cleared = "1v 2v 4v"}), ElementsAre(3));
    EXPECT_THAT(balls(NineBallRules, {.cleared = "1v 2v 4v"}, true), ElementsAre(5));
    EXPECT_EQ(balls(FreePyramidRules, {}).size(), 16u); // the cue ball too
}

TEST_F(PoolRules, WantTheCalledPocketInEveryGame) {
    using enum RulesName;
    for (const RulesName rules :
         {EightBallPoolRules, NineBallRules, StraightPoolRules, SevenBallRules, FreePyramidRules})
        for (const char* called : {"0", "3", ""}) { // the ball goes into the first
            Play({.shot = "c1 1v", .pocket = called});
            game.foulRules = RulesConfig::GetRuleSetForName(rules)->CreateFoulRules();
            EXPECT_EQ(Judge::AskFoulRules(hit()).isFoul, called == std::string("3")) << EnumText(rules);
        }
}

TEST_F(PoolRules, TellWhoHasWon) {
    struct Question {
        GameWinRuleType rule;
        Case shot;
        bool isFoul;
        WinState state;
    };
    using enum GameWinRuleType;
    const std::string all = "1v 2v 3v 4v 5v 6v 7v 8v 9v 10v 11v 12v 13v 14v 15v";
    for (const Question& question : {
             Question{WinWhenEightBallIsPotted, {"c8 8v"}, false, WinState::Won},
             {WinWhenEightBallIsPotted, {"c8 8v cv"}, true, WinState::Lost},
             {WinWhenEightBallIsPotted, {"c9 9v"}, false, WinState::NotKnown},
             {WinWhenNineBallIsPotted, {"c1 9v"}, false, WinState::Won},
             {WinWhenNineBallIsPotted, {"c1 8v"}, false, WinState::NotKnown},
             {LoseWhenNoBallPottedOrFoul, {.shot = "c1", .isFirstBreak = true}, false, WinState::NotKnown},
             {LoseWhenNoBallPottedOrFoul, {"c1 cv"}, false, WinState::Lost},
             {WinWhenNoEightBallsAndAllNominatedArePotted,
              {.shot = "", .cleared = all},
              false,
              WinState::NotKnown}, // there is an eight, though it is down
         }) {
        Play(question.shot);
        table.starter.gameParams->rulesName = RulesName::NineBallRules;
        EXPECT_EQ(FoulRules::CreateRule(question.rule)
                      ->GetPlayerWinState(*match.GetPlayer(0), hit(), question.isFoul),
                  question.state)
            << EnumText(question.rule) << ": " << question.shot.shot;
    }

    const auto pyramid = FoulRules::CreateRule(WinWhenEightPointsPrior);
    for (const auto& [mine, theirs, state] :
         {std::tuple{8, 9, WinState::Won}, {7, 8, WinState::Lost}, {7, 7, WinState::NotKnown}}) {
        match.GetPlayer(0)->freePyramidPoints = mine;
        match.GetPlayer(1)->freePyramidPoints = theirs;
        EXPECT_EQ(pyramid->GetPlayerWinState(*match.GetPlayer(0), hit(), false), state);
    }
}

// In snooker the points decide.
TEST_F(PoolRules, CompareScoresOverTheLastBalls) {
    const auto over = FoulRules::CreateRule(GameWinRuleType::WinWhenNoBallsAndPlayerHasHigherScore);
    const auto foulOnBlack = FoulRules::CreateRule(GameWinRuleType::WinWhenFoulOnBlackPlayerHasHigherScore);
    const auto ask = [&](GameWinRule& rule, int balls, int mine, int theirs, bool isFoul) {
        for (size_t i = 1; i < match.balls.size(); i++) {
            match.balls[i]->myType = PoolBallType::BlackBall;
            match.balls[i]->inGame = static_cast<int>(i) <= balls;
        }
        hit().SetPlayerScores(mine, theirs);
        return rule.GetPlayerWinState(*match.GetPlayer(0), hit(), isFoul);
    };
    EXPECT_EQ(ask(*over, 0, 60, 50, false), WinState::Won);
    EXPECT_EQ(ask(*over, 0, 50, 60, false), WinState::Lost);
    EXPECT_EQ(ask(*over, 0, 50, 50, false), WinState::NotKnown); // the black comes back
    EXPECT_EQ(ask(*over, 1, 60, 50, false), WinState::NotKnown);
    EXPECT_EQ(ask(*foulOnBlack, 1, 58, 50, true), WinState::Won);
    EXPECT_EQ(ask(*foulOnBlack, 1, 50, 58, true), WinState::Lost);
    EXPECT_EQ(ask(*foulOnBlack, 1, 57, 50, true), WinState::NotKnown);
    EXPECT_EQ(ask(*foulOnBlack, 1, 58, 50, false), WinState::NotKnown);
}

TEST_F(PoolRules, GiveTheGroupsToWhoPotsFirst) {
    const auto groupOfSeat0 = [&](const Case& c, bool isFoul = false) {
        Play(c);
        FoulRules::CreateNomination(NominationRuleType::NominateFirstPottedSolidOrStripe)
            ->TryToNominateInCurrentHit(*match.GetPlayer(0), hit(), isFoul);
        return hit().PoolBallGroupForPlayer(0);
    };
    EXPECT_EQ(groupOfSeat0({"c3 3v 8v"}), PoolBallType::Solids);
    EXPECT_EQ(groupOfSeat0({"c3 11v 9v cv"}), PoolBallType::Stripes);
    EXPECT_EQ(groupOfSeat0({"c3 3v 11v"}), PoolBallType::UnknownType);
    EXPECT_EQ(groupOfSeat0({"c3 3v"}, true), PoolBallType::UnknownType);
    EXPECT_EQ(groupOfSeat0({.shot = "c3 3v", .isFirstBreak = true}), PoolBallType::UnknownType);
    EXPECT_EQ(groupOfSeat0({.shot = "c3 3v", .stripes = 0}), PoolBallType::Stripes);
}

TEST_F(PoolRules, ComeInTheirOwnOrderFromAModesList) {
    auto& rules = table.GetScene().Make("Rules").Add<FoulRules>();
    EXPECT_THAT(rules.GetActiveFoulRules(), IsEmpty());
    rules.rulesToUse = {IllegalBreakType, ScratchFoul, ScratchFoul, PotEightBallRules};
    rules.resolutionRulesToUse = {ResolutionRuleType::RepositionCueBall,
                                  ResolutionRuleType::RepositionCueBall};
    rules.foulResolutionTemplate = {.shotsAfterFoul = 2};
    const auto active = rules.GetActiveFoulRules();
    ASSERT_EQ(active.size(), 2u);
    EXPECT_EQ(active[0]->GetDescription(), "Potted Cue Ball!");
    EXPECT_EQ(active[1]->GetDescription(), "Illegal Break!");
    EXPECT_EQ(active[1]->ruleConfig, nullptr);
    EXPECT_EQ(rules.GetResolutionRules().size(), 2u);
    const FoulResolutionInfo afterBreak = active[1]->GetFoulResolutionInfo(hit());
    EXPECT_EQ(afterBreak.shotsAfterFoul, 2);
    EXPECT_EQ(afterBreak.cueBallBounds->boundsType, PositionBoundsType::FirstBreak);
}

TEST_F(PoolRules, LeaveOutKindsThatThereAreNot) {
    RuleSetConfig set;
    set.rules = {{}, {.ruleType = ScratchFoul, .isBallInHand = true}, {.ruleType = FoulRuleType(99)}};
    set.winRules = {{}};
    Log::Capture log;
    const auto rules = set.CreateFoulRules();
    ASSERT_EQ(rules.size(), 1u);
    EXPECT_TRUE(rules[0]->ruleConfig->isBallInHand);
    EXPECT_THAT(set.CreateWinRules(), IsEmpty());
    EXPECT_TRUE(log.Contains("warning: There is no FoulRuleType 99"));
}

} // namespace
