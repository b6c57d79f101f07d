#include "ai/SearchTable.h"
#include "engine/core/GameClock.h"
#include "engine/text/Format.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

using Rules = RulesName;
using enum ContinueFromPointOption;

std::string Text(const SimResult& result) {
    std::string text =
        Text::Format("{0} {1} {2} {3} {4} {5} {6} {7}", result.angle, result.normalizedPower, result.isFoul,
                     result.isBallInHand, static_cast<int>(result.continueOption), result.availableBalls,
                     result.pottableBalls, result.chanceToMiss);
    for (const BallState& state : result.hitInfo->stateAtStart.state)
        text += Text::Format(" {0}:{1},{2}", state.isInGame, state.transform.position.x,
                             state.transform.position.z);
    return text + "\n";
}

std::string Text(const std::vector<SimResult>& results) {
    std::string text;
    for (const SimResult& result : results)
        text += Text(result);
    return text;
}

// What an opponent tries in a turn: its easiest pots, and whatever it can reach.
SimRequest WholeTurn(PoolAIPlayer& player, Vector3 cuePlace) {
    SimRequest request;
    const std::vector<BestPoolBallResult> pots = SearchDefinition::ExploreTable(player, cuePlace);
    if (!pots.empty()) SearchUtilities::CreateRequestsBelievableAngle(request, pots.front(), player);
    SearchUtilities::CreateRequestsNoOptions(request, 36);
    return request;
}

TEST(ShotSearch, ForeseesWhatTheStrikeDoes) {
    SearchTable table;
    int pots = 0;
    for (uint64_t seed = 1; seed <= 12; seed++) {
        table.Scatter(Rules::EightBallPoolRules, seed);
        table.Search(WholeTurn(table.Player(), table.CuePlace()));
        const std::vector<SimResult>& results = table.Player().simResults;
        const auto potting = std::ranges::find_if(results, &SimResult::isAnyBallPotted);
        const SimResult foreseen = potting == results.end() ? results.back() : *potting;

        const GameScore::PlayerShot& shot = table.Play(foreseen);
        const auto& potted = foreseen.hitInfo->GetEventsOfType(CollisionEvent::Type::BallPotted, true);
        ASSERT_EQ(shot.potted.size(), potted.size());
        for (size_t i = 0; i < potted.size(); i++) {
            EXPECT_EQ(shot.potted[i].pottedType, potted[i]->ball1->myType);
            EXPECT_EQ(shot.potted[i].pottedPosition, potted[i]->pot->currentTransform.position);
        }
        pots += static_cast<int>(potted.size());
        for (const BallState& rest : foreseen.hitInfo->stateAtStart.state) {
            if (!rest.isInGame) continue;
            EXPECT_TRUE(Vector3Ex::IsZero(
                Vector3Ex::OnGround(rest.ball->body().currentTransform.position - rest.transform.position)));
        }
    }
    EXPECT_GE(pots, 8);
}

TEST(ShotSearch, LeavesTheMatchAlone) {
    SearchTable table;
    table.Scatter(Rules::EightBallPoolRules, 3);
    PoolMatch& match = table.Match();
    const HitInfo& hit = *match.gameType->currentHit;
    BoardState before;
    before.RecordStatesFromMatch(match);
    table.Search(WholeTurn(table.Player(), table.CuePlace()));

    BoardState after;
    after.RecordStatesFromMatch(match);
    EXPECT_EQ(before, after);
    EXPECT_EQ(before.state, hit.stateAtStart.state);
    EXPECT_TRUE(hit.events.empty());
    EXPECT_FALSE(hit.isNominatedBallTypeDefined());
    EXPECT_TRUE(std::ranges::any_of(table.Player().simResults, &SimResult::isNominated));
}

// Each strike is judged on the table as it is, whatever was tried before, and however often the search had to
// wait for the next frame.
TEST(ShotSearch, JudgesEachStrikeByItself) {
    class RacingTime : public TestTime {
        double SteadySeconds() override { return seconds += 1; }
    };
    SearchTable table;
    for (const Rules rules : {Rules::EightBallPoolRules, Rules::NineBallRules}) {
        table.Scatter(rules, 5);
        const SimRequest request = WholeTurn(table.Player(), table.CuePlace());
        EXPECT_EQ(table.Search(request), 0); // time stands still: one frame is enough
        const std::string together = Text(table.Player().simResults);

        std::string alone;
        for (const SimRequest::SymParams& strike : request.symParams) {
            table.Search({{strike}});
            alone += Text(table.Player().simResults);
        }
        EXPECT_EQ(together, alone);

        RacingTime time;
        GameClock clock(time);
        EXPECT_GT(table.Search(request), 3 * request.symParams.size());
        EXPECT_EQ(together, Text(table.Player().simResults));
    }
}

// With ball in hand it thinks while the ball is still being carried.
TEST(ShotSearch, SeesTheCueBallWhereItWillBe) {
    SearchTable table;
    table.Scatter(Rules::EightBallPoolRules, 4);
    const Vector3 place = table.CuePlace();
    const auto think = [&] {
        Chance::SeedAll(1);
        table.Search(WholeTurn(table.Player(), place), place);
        return Text(table.Player().simResults);
    };
    const std::string there = think();
    const BallPocketState pot = SearchDefinition::ExploreTable(table.Player(), place).front().pottableState;
    table.Ball(0).body().currentTransform.position = Lerp(pot.ballPos, pot.pocketPos, 0.5f);
    EXPECT_EQ(think(), there);
}

TEST(ShotSearch, KnowsWhoPlaysNextAndWhat) {
    // The one lies before a corner pocket, the two in the open.
    SearchTable table;
    table.Lay(Rules::NineBallRules, {{0, {0.6f, 0, 0}}, {1, {1.1f, 0, 0.45f}}, {2, {0, 0, 0.2f}}});
    SearchingSeat& player = table.Player();
    const auto pots = SearchDefinition::ExploreTable(player, table.CuePlace());
    ASSERT_FALSE(pots.empty());
    EXPECT_EQ(player.availableBalls, PoolBalls{&table.Ball(1)});

    SimRequest request;
    request.Add(pots.front().pottableState.cueToBallAimDirection, 0.2f, {}, pots.front());
    request.Add({-1, 0, 0}, 0, {}, {});
    table.Search(request);
    const SimResult &pot = player.simResults[0], &nothing = player.simResults[1];
    EXPECT_TRUE(pot.hitNominatedPocket && pot.isAnyBallPotted && !pot.isFoul && !pot.isLuck);
    EXPECT_EQ(pot.continueOption, ContinueTurn);
    EXPECT_EQ(pot.nextBallPocketState.pottableBall, &table.Ball(2));
    EXPECT_LT(pot.chanceToMiss, 1);
    EXPECT_TRUE(nothing.isFoul && nothing.isBallInHand && !nothing.isAnyBallPotted);
    EXPECT_EQ(nothing.continueOption, StartTurn);
    EXPECT_EQ(nothing.nextBallPocketState.pottableBall, &table.Ball(1));
}

TEST(ShotSearch, TriesAsManyStrikesAsItShould) {
    SearchTable table;
    table.Scatter(Rules::EightBallPoolRules, 7);
    SearchingSeat& player = table.Player();
    const BestPoolBallResult pot = SearchDefinition::ExploreTable(player, table.CuePlace()).front();
    const auto sizeOf = [](auto&& create) {
        SimRequest request;
        create(request);
        return request.symParams.size();
    };
    SearchPlayerParameters traits{
        .angleMissRange = {0.3f, 1.2f}, .powerRange = {0.2f, 0.8f}, .eightBallMissRange = {0.4f, 1.5f}};
    const auto createPot = [&](SimRequest& request) {
        SearchUtilities::CreateRequestsPot(request, pot, player, traits);
    };
    const auto createMiss = [&](SimRequest& request) {
        SearchUtilities::CreateRequestFail(request, pot, player, traits, false);
    };
    EXPECT_EQ(sizeOf(createPot), 36);
    EXPECT_EQ(sizeOf(createMiss), 15);
    traits.powerNum = 5;
    EXPECT_EQ(sizeOf(createPot), 60);
    traits.powerNum = 3;
    traits.spins = {{}, {0, 1, 0}};
    EXPECT_EQ(sizeOf(createMiss), 30);
    EXPECT_EQ(sizeOf([&](SimRequest& request) {
                  SearchUtilities::CreateRequestsBelievableAngle(request, pot, player);
              }),
              44);
    EXPECT_EQ(sizeOf([&](SimRequest& request) {
                  SearchUtilities::CreateRequestsHittableBalls(request, player.hittableBalls);
              }),
              3 * player.hittableBalls.size());

    SimRequest allAround;
    SearchUtilities::CreateRequestsNoOptions(allAround, 36);
    EXPECT_EQ(allAround.symParams.size(), 30);
    EXPECT_EQ(allAround.symParams.back().angle, 324);
    EXPECT_EQ(allAround.symParams.back().power, 1);
}

TEST(ShotSearch, MissesWhenItWantsTo) {
    const SearchPlayerParameters traits{.angleMissRange = {0.3f, 1.2f}, .powerRange = {0.2f, 0.7f}};
    SearchTable table;
    int pots = 0, misses = 0, strikes = 0;
    for (uint64_t seed = 20; seed < 30; seed++) {
        table.Scatter(Rules::EightBallPoolRules, seed);
        SearchingSeat& player = table.Player();
        const auto seen = SearchDefinition::ExploreTable(player, table.CuePlace());
        if (seen.empty()) continue;
        SimRequest request;
        SearchUtilities::CreateRequestFail(request, seen.front(), player, traits, false);
        strikes += static_cast<int>(request.symParams.size());
        table.Search(request);
        misses +=
            static_cast<int>(std::ranges::count(player.simResults, false, &SimResult::hitNominatedPocket));
        request.Clear();
        request.AddPowerRange(seen.front().pottableState.cueToBallAimDirection, 3, {}, seen.front());
        table.Search(request);
        pots += std::ranges::any_of(player.simResults, &SimResult::hitNominatedPocket);
    }
    EXPECT_GE(pots, 8);
    EXPECT_GE(misses, strikes * 9 / 10);
}

TEST(ShotSearch, FindsCannons) {
    // From the two over the one into a corner: all in one line.
    SearchTable table;
    table.Lay(Rules::EightBallPoolRules, {{0, {-0.3f, 0, 0}}, {1, {0.9f, 0, 0.3f}}, {2, {0.3f, 0, 0}}});
    SearchingSeat& player = table.Player();
    SearchDefinition::ExploreTable(player, table.CuePlace());
    SimRequest request;
    SearchUtilities::CreateRequestsCannonShot(request, player, table.CuePlace());
    EXPECT_FALSE(request.symParams.empty());
    table.Search(request);
    EXPECT_TRUE(std::ranges::any_of(player.simResults, &SimResult::isAnyBallPotted));
}

TEST(ShotSearch, KnowsTheWinningShot) {
    const Vector3 somewhere{0.3f, 0, 0.1f};
    SearchTable table;
    table.Lay(Rules::NineBallRules, {{0, {}}, {8, {0.5f, 0, 0}}, {9, somewhere}});
    EXPECT_FALSE(SearchUtilities::IsWinningShot(table.Player()));
    table.Ball(8).MoveOutOfGame(table.Match(), false);
    EXPECT_TRUE(SearchUtilities::IsWinningShot(table.Player()));

    table.Lay(Rules::EightBallPoolRules, {{0, {}}, {8, somewhere}, {12, {0.5f, 0, 0}}});
    const SearchingSeat& player = table.Player();
    HitInfo& hit = *table.Match().gameType->currentHit;
    hit.SetPlayerForBallType(PoolBallType::Solids, player.playerTag);
    EXPECT_TRUE(SearchUtilities::IsWinningShot(player));
    hit.SetPlayerForBallType(PoolBallType::Stripes, player.playerTag);
    EXPECT_FALSE(SearchUtilities::IsWinningShot(player));
    EXPECT_EQ(SearchUtilities::GetNumOfPlayerBalls(player), 6);
    EXPECT_EQ(SearchUtilities::GetNumOfOtherPlayerBalls(player), 7);
}

} // namespace
