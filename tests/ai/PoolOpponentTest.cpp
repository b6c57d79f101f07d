/*
 * Plays the computer opponent on a real table without a window, frame by frame. PoolTable seeds
 * the chance, starts a match and offers the steps the tests share: lay a position, wait for the
 * strike, wait until the balls rest. The tests look at whole matches, breaks, timing, stopped
 * turns, called pockets, the placing of the cue ball and how the cue makes way for a person.
 * Throughout, a running turn is stopped before a test begins another.
 */
#include "ai/pool/PocketTargeting.h"
#include "ai/pool/PoolAIPlayer.h"
#include "base/Vector3Ex.h"
#include "engine/TestGame.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Camera.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "players/CueAnimator.h"
#include "players/CueBallPlacement.h"
#include "rules/eightball/EightBallGameType.h"
#include "rules/framework/MatchBalls.h"
#include "table/BallMarkersOptimal.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

using Rules = RulesName;

// Takes a seat as a person who never strikes: a turn only switches isPlaying.
class Person : public PoolPlayerBase {
public:
    FIELDS(Person, PoolPlayerBase)
    bool isHumanPlayer() const override { return true; }
    void StartTurn(PoolBall&, const StartTurnParams&) override { isPlaying = true; }
    void StopTurn() override { isPlaying = false; }
};

// Two computers at one table, without a window.
class PoolTable {
public:
    explicit PoolTable(const std::string& name, Rules rules = Rules::EightBallPoolRules, uint64_t seed = 1,
                       bool callsEveryPocket = false) {
        // Seeded before the match starts, so the same name, rules and seed lead to the same play.
        Chance::SeedAll(seed);
        starter.player = Copy(*SceneTemplates::Find("players/PoolOpponent")).Get<PoolPlayerBase>();
        auto params = std::make_shared<PoolGameParams>();
        params->matchRules = PoolGameParams::GameRules::EightBall;
        params->useActionEightBall = true;
        params->rulesName = rules;
        params->numBalls = rules == Rules::NineBallRules ? 9 : 15;
        params->numLines = 5;
        if (rules == Rules::NineBallRules)
            params->redsConfiguration = PoolGameParams::RedsConfiguration::Diamond;
        params->pocketNominationType = callsEveryPocket
                                           ? PoolGameParams::PocketNominationType::AllShotsExceptBreakShot
                                           : PoolGameParams::PocketNominationType::EightBall;
        params->careerPoolPlayerAINameId = name;
        starter.StartGame(params);
    }
    PoolMatch& Match() const { return *starter.match; }
    // Throws std::bad_cast if the active player is no computer, so it can't be used while a Person
    // has the turn.
    PoolAIPlayer& Player() const { return dynamic_cast<PoolAIPlayer&>(*Match().GetActivePlayer()); }
    const auto& Shots() const { return Match().gameType->gameScore.playerShots; }
    bool IsRolling() const { return Match().gameType->currentHit->isMoving; }

    // Seconds until the strike; the turn that has begun is over then.
    float WaitForStrike() {
        // It gives up after 60 seconds of game time. So large a value means that no strike came,
        // which callers find by comparing with a limit of their own.
        float seconds = 0;
        for (; !IsRolling() && seconds < 60; seconds += step)
            game.Frame(step);
        return seconds;
    }
    void WaitForRest() {
        // The end of the match stops the waiting too, even if balls still roll.
        while (IsRolling() && !Match().gameDone)
            game.Frame(step);
    }
    // Nothing but these lies on the table, and the player begins its turn anew.
    void Lay(const std::vector<std::pair<PoolBallType, Vector3>>& balls,
             std::optional<PositionBoundsType> inHand = {}) const {
        for (const Ref<PoolBall>& ball : Match().balls) {
            const auto laid =
                std::ranges::find(balls, ball->myType, &std::pair<PoolBallType, Vector3>::first);
            if (laid == balls.end())
                ball->MoveOutOfGame(Match(), false);
            else
                MatchBalls::PutInGame(Match(), *ball, laid->second);
        }
        // The running turn was begun for the old position, so it ends before a new one starts with
        // these lies.
        Match().StopTurn();
        StartTurnParams turn = StartTurnParams::StartTurn(&Player(), inHand.has_value(), false, {}, &Match());
        // Only with a ball in hand are there bounds to keep; otherwise the cue ball is played from
        // where it was laid.
        if (inHand) turn.bounds = CueBallRepositionBounds{.boundsType = *inHand};
        turn.isNominationOfPocketNeeded = true;
        Match().StartTurn(turn);
    }

    static constexpr float step = 1.0f / 30;
    // Declared before starter, so that the game is there when the match is copied.
    TestGame game;
    PoolStarter& starter = *Copy(*SceneTemplates::Find("match/Play")).Get<PoolStarter>();
};

TEST(PoolOpponent, PlaysWholeFrames) {
    for (const Rules rules : {Rules::EightBallPoolRules, Rules::NineBallRules})
        for (const char* name : {"Beginner", "Master"}) {
            PoolTable table(name, rules);
            float longest = 0, all = 0;
            int turns = 0;
            // The limit of 300 turns ends a match that gets nowhere; the check of gameDone below
            // then fails.
            while (!table.Match().gameDone && turns < 300) {
                const float seconds = table.WaitForStrike();
                longest = std::max(longest, seconds);
                all += seconds;
                turns++;
                table.WaitForRest();
            }
            EXPECT_TRUE(table.Match().gameDone) << name;
            EXPECT_LT(longest, 15) << name;
            EXPECT_GT(all / static_cast<float>(turns), 2) << name; // a person takes a moment
        }
}

// The cue ball counts like any other there: the frame goes on with the balls that are left.
TEST(PoolOpponent, PlaysFreePyramidOnWithoutTheCueBall) {
    PoolTable table("Master", Rules::FreePyramidRules);
    table.WaitForStrike();
    table.WaitForRest();
    table.Match().StopTurn();
    table.Match().cueBall->MoveOutOfGame(table.Match(), false);
    // The turn begins anew without the cue ball, so the player has to choose another ball to
    // strike.
    table.Match().StartTurn(StartTurnParams::StartTurn(&table.Player(), false, false, {}, &table.Match()));
    int turns = 0;
    for (; !table.Match().gameDone && turns < 300; turns++) {
        // Asked before each strike, as the ball chosen last may have been potted since.
        EXPECT_TRUE(table.Player().aimingBall()->inGame);
        ASSERT_LT(table.WaitForStrike(), 15);
        table.WaitForRest();
    }
    EXPECT_TRUE(table.Match().gameDone) << turns;
}

TEST(PoolOpponent, BreaksWithoutAThought) {
    PoolTable table("Master");
    PoolAIPlayer& player = table.Player();
    table.WaitForStrike();
    // The break is struck without trying out shots first, so no results are kept.
    EXPECT_TRUE(player.simResults.empty());
    const HitBallParams& hit = table.Match().lastHitBallParams;
    EXPECT_TRUE(hit.useIntegrateSym);
    EXPECT_EQ(hit.symDeltaTime, 0.5f);
    EXPECT_EQ(hit.integrateDeltaTime, 1 / 60.0f);
    EXPECT_EQ(hit.nominatedPocketIndex, 0);
    EXPECT_EQ(hit.cueBallPosition.y, 0);
    // normPower picks a speed from the cue's break range, and the strike has just that speed.
    const float full = player.myCue().breakSpeedRange().Lerp(hit.normPower);
    EXPECT_FLOAT_EQ(hit.newVelocity.Magnitude(), full);
    EXPECT_GT(hit.newVelocity.x, 0.9f * full); // to the rack

    // Its breaks are harder.
    EightBallGameType& plain = table.game.GetScene().Make("Rules").Add<EightBallGameType>();
    // The same power and angle are asked for again under another game type with the break switched
    // on. There the speed is 1.5 times the one just struck.
    plain.isBreakShot = true;
    table.Match().gameType = &plain;
    EXPECT_FLOAT_EQ(player.GetNewMotion(hit.normPower, hit.angle, {}).velocity.Magnitude(), 1.5f * full);
}

// Any ball may be hit first when eight-ball begins; at nine-ball only the one.
TEST(PoolOpponent, MarksNoBallsOnTheBreakAtEightBall) {
    for (const Rules rules : {Rules::EightBallPoolRules, Rules::NineBallRules}) {
        PoolTable table("Master", rules);
        PoolMatch& match = table.Match();
        auto& marks = match.GetScene().Make("Marks").Add<BallMarkersOptimal>();
        match.ui->ballMarkers = &marks;
        for (const bool isFirstBreak : {false, true}) {
            match.StopTurn();
            match.StartTurn(StartTurnParams::StartTurn(&table.Player(), true, isFirstBreak, {}, &match));
            // Outside the first break the marks are shown under both rules; on it only nine-ball
            // shows them.
            EXPECT_EQ(marks.isShown(), !isFirstBreak || rules == Rules::NineBallRules);
        }
    }
}

TEST(PoolOpponent, MovesAsFastAsItIsTold) {
    const auto secondsAt = [](float speed) {
        PoolTable table("Master");
        // Seeded again once the match has started, so that both runs think alike and differ in
        // speed alone.
        Chance::SeedAll(1);
        PoolAIPlayer& player = table.Player();
        // Set before Lay, which begins the turn that is timed.
        player.managerSpeed = speed;
        table.Lay({{PoolBallType::CueBall, {}}, {PoolBallType::PoolBall1, {0.6f, 0, 0.2f}}});
        float seconds = 0;
        for (; player.isPlaying; seconds += PoolTable::step)
            table.game.Frame(PoolTable::step);
        return seconds;
    };
    // Twice the speed takes half the time, give or take three frames of 1/30 second.
    EXPECT_NEAR(secondsAt(3), secondsAt(1.5f) / 2, 0.1f);
}

TEST(PoolOpponent, NeverStrikesInATurnThatWasStopped) {
    // The first value comes to no frame at all, as 0.02 * 30 = 0.6 is cut to 0; the others let the
    // turn get further before it is stopped.
    for (const float after : {0.02f, 0.2f, 1.0f, 2.5f}) {
        PoolTable table("Master");
        table.Lay({{PoolBallType::CueBall, {}}, {PoolBallType::PoolBall1, {0.6f, 0, 0.2f}}});
        table.game.Frames(static_cast<int>(after / PoolTable::step));
        table.Match().StopTurn();
        // 600 frames are 20 seconds, longer than the 15 a strike may take in whole matches, so one
        // that was still waiting would show.
        table.game.Frames(600, PoolTable::step);
        EXPECT_TRUE(table.Shots().empty());
        EXPECT_FALSE(table.IsRolling());
        // The stopped turn must not leave a called ball behind for the next hit.
        EXPECT_FALSE(table.Match().gameType->currentHit->isNominatedBallTypeDefined());
    }
}

TEST(PoolOpponent, PlaysIntoThePocketThatItCalls) {
    int pots = 0;
    for (const Vector3 place : {Vector3{1.1f, 0, 0.45f}, {1.1f, 0, -0.45f}, {0, 0, 0.5f}, {-0.9f, 0, 0.4f}}) {
        PoolTable table("Master");
        // The cue ball lies on the middle line at half the ball's x: for 1.1 at 0.55. For the ball
        // at x = 0 it lies at the centre.
        table.Lay({{PoolBallType::CueBall, {place.x / 2, 0, 0}}, {PoolBallType::PoolBall1, place}});
        PoolAIPlayer& player = table.Player();
        table.WaitForStrike();
        ASSERT_EQ(player.nominatedPockets.size(), 1);
        // Remembered before the balls rest, as a later turn may call another pocket.
        const TablePocket* called = player.nominatedPockets.front();
        table.WaitForRest();
        const BallTable& shown = *table.starter.selectedTableConfig->table;
        using Type = CollisionEvent::Type;
        for (const CollisionEvent* pot :
             table.Shots().back()->hitInfo->GetEventsOfType(Type::BallPotted, false)) {
            EXPECT_EQ(shown.GetPocketDefinition(pot->pot), called->definition);
            pots++;
        }
    }
    // One of the four shots may miss, but a ball that falls into another pocket than the called
    // one fails the test above.
    EXPECT_GE(pots, 3);
}

TEST(PoolOpponent, PutsTheCueBallWhereItMay) {
    using enum PositionBoundsType;
    for (const PositionBoundsType bounds : {FirstBreak, KeepInTable})
        for (const Vector3 place : {Vector3{1.1f, 0, 0.45f}, {-1.1f, 0, 0.5f}}) {
            PoolTable table("Pro");
            table.Lay({{PoolBallType::CueBall, {}}, {PoolBallType::PoolBall1, place}}, bounds);
            table.WaitForStrike();
            const PoolMatch& match = table.Match();
            // Taken from the strike, since the ball itself is already rolling.
            const Vector3 from = match.lastHitBallParams.cueBallPosition;
            // A place within the bounds is its own closest position, so the distance is 0 but for
            // rounding.
            const Vector3 allowed =
                GetClosestPosition({.boundsType = bounds}, from, *table.starter.selectedTableConfig->table,
                                   match.cueBall->radius());
            EXPECT_LT(Vector3Ex::HorizontalDistance(from, allowed), 1e-4f);
            // With centres closer than two radii the balls would overlap.
            EXPECT_GT(Vector3Ex::HorizontalDistance(from, place), 2 * match.cueBall->radius());
            // Lay put the cue ball at the origin, so the player must have moved it.
            EXPECT_GT(Vector3Ex::HorizontalDistance(from, {}), 0.01f);
        }
}

TEST(PoolOpponent, SeesHowNearThingsPass) {
    using PocketTargeting::FindTrajectoryProjection;
    // The way runs along x from 0 to 2. Its nearest point to (1, 0, 0.5) is (1, 0, 0), half a unit
    // off.
    const auto beside = FindTrajectoryProjection({0, 0, 0}, {2, 0, 0}, {1, 0, 0.5f});
    EXPECT_FLOAT_EQ(beside.distance, 0.5f);
    EXPECT_EQ(beside.projectionPoint, Vector3(1, 0, 0));
    // Start and end are the same, so the distance is measured from that point instead of dividing
    // by a length of 0.
    EXPECT_FLOAT_EQ(FindTrajectoryProjection({1, 0, 0}, {1, 0, 0}, {1, 0, 3}).distance, 3); // no way at all
}

// It steps back from the table, and out of the way of whoever walks to where it stands.
TEST(PoolOpponent, LeavesTheTableToThePerson) {
    PoolTable table("Beginner");
    PoolMatch& match = table.Match();
    Person& person = table.game.GetScene().Make("Person").Add<Person>();
    person.Init(match, 0);
    // The computer's turn ends while it still has its seat. Only then does the person take seat 0,
    // become the active player and get a turn.
    match.StopTurn();
    match.players[0] = &person;
    match.gameType->SetActivePlayerTag(0);
    match.StartTurn(StartTurnParams::StartTurn(&person, false, false, {}, &match));

    const CueAnimator& cue = *match.ui->cueAnimator1;
    const Vector3 ball = match.cueBall->GetTransform().Position();
    const auto wait = [&](int frames) {
        for (int i = 0; i < frames; i++)
            table.game.Frame(PoolTable::step);
    };
    // After 0.1 seconds the cue is still to be seen; 3 seconds later it is gone.
    wait(3);
    EXPECT_TRUE(cue.IsActive());
    wait(90);
    EXPECT_FALSE(cue.IsActive());

    const Vector3 before = Vector3Ex::OnGround(cue.GetTransform().Position() - ball).Normalized();
    Transform& eye = match.ui->perspectiveCamera->GetTransform();
    // The eye goes 20 degrees beside the line from the ball to the cue, two units from the ball
    // and looking at it. That is close enough to make the cue move.
    const Vector3 beside = Quaternion::Euler(0, 20, 0) * before;
    eye.SetPose(ball + beside * 2, Quaternion::LookRotation(beside * -1));
    wait(10);
    // The cue shows itself again while it goes out of the way, and hides once it has got there.
    EXPECT_TRUE(cue.IsActive());
    wait(200);
    EXPECT_FALSE(cue.IsActive());
    const Vector3 after = Vector3Ex::OnGround(cue.GetTransform().Position() - ball).Normalized();
    // Below -0.8 the angle is more than 143 degrees, so the cue now stands across the ball from
    // the eye.
    EXPECT_LT(Dot(after, beside), -0.8f);
}

} // namespace

DESCRIBED(Person)
