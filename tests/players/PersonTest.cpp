/*
 * Follows one person's stroke from the pull on the power to the ball's motion, with whatever can
 * disturb it on the way. Most tests lay balls, start a turn, set aim and spin by hand and let go
 * of the power, then look at the recorded strike. Aim and spin are set after the turn has started,
 * because a new turn chooses its own aim and clears the spin. Strikes are separated by
 * StopAllBalls where several follow each other, since a strike may only come while the balls are
 * at rest.
 */
#include "aiming/SpinControl.h"
#include "aiming/SpinSelectButton.h"
#include "aiming/StrikeMotion.h"
#include "cues/PoolCueConfig.h"
#include "players/PersonAtTable.h"
#include "table/PoolBallEffects.h"

class PersonTest : public testing::Test {
protected:
    PersonAtTable table;
    WatchedMatch& match = table.match;
    PoolPlayerExtendedPos& first = table.Seat(0);
    PoolPlayerExtendedPos& second = table.Seat(1);
};

TEST_F(PersonTest, StrikesWhenThePowerIsLetGo) {
    table.AddBall(PoolBallType::PoolBall1, {0.4f, 0, 0.2f});
    table.StartTurn(0);
    // At 90 degrees the aim is along negative x, which is why the velocity below must be under -1
    // in x and nearly 0 in z.
    first.aimAngle = 90;
    table.PullAndRelease(0);
    EXPECT_TRUE(match.hits.empty()) << "no pull, no strike";
    EXPECT_TRUE(first.isPlaying);

    table.PullAndRelease(0.5f);
    ASSERT_EQ(match.hits.size(), 1u);
    const HitBallParams& hit = match.hits[0];
    EXPECT_TRUE(hit.useIntegrateSym);
    EXPECT_EQ(hit.symDeltaTime, 0.5f);
    EXPECT_EQ(hit.integrateDeltaTime, 1.0f / 60);
    EXPECT_LT(hit.newVelocity.x, -1);
    EXPECT_EQ(hit.newVelocity.y, 0);
    EXPECT_NEAR(hit.newVelocity.z, 0, 1e-5f);
    EXPECT_EQ(hit.angle, 90);
    EXPECT_EQ(hit.nominatedPocketIndex, 0);
    EXPECT_EQ(hit.aimingBall, 0);
    EXPECT_EQ(match.strikers[0], &first);
}

// The energy of the strike: what turns the ball does not move it.
TEST_F(PersonTest, SpinTakesItsShareOfTheStrike) {
    PoolCueDefinition cue;
    // One level of upgrades is needed, because the properties below refer to level 0.
    cue.upgradeableParams.emplace_back().spin = 0.5f;
    PoolCueProperties half(&cue, 0, false);
    table.starter.gameParams->player1CueOverride = std::make_shared<PoolCueProperties>(half);
    first.Init(match, 0);
    const KoruPhysics::PhysicsBody& ball = table.white().body();
    const auto straight = first.GetNewNewMotion(ball, Axis::forward, 3, {});
    EXPECT_NEAR(straight.velocity.z, 3, 1e-5f);
    EXPECT_EQ(straight.angularVelocity.Magnitude(), 0);
    const auto topSpin = first.GetNewNewMotion(ball, Axis::forward, 3, {0, 1, 0});
    // With a spin of 0.5, half of the energy goes into turning. From 3 * 3 = 9 the ball keeps 4.5
    // for moving, whose root is 2.1213. Turning counts 0.4 times its squared surface speed, as for
    // a solid ball: 0.4 * 3.3541 * 3.3541 is the other 4.5.
    EXPECT_NEAR(topSpin.velocity.z, 2.1213f, 1e-3f);
    EXPECT_NEAR(topSpin.angularVelocity.x * table.white().radius(), 3.3541f, 1e-3f);
}

TEST_F(PersonTest, ALentCueKeepsItsLevelWhenItIsChosenAgain) {
    const PoolCueDefinition &lent = PoolCueConfig::instance()->GetCue(2),
                            &own = PoolCueConfig::instance()->GetCue(0);
    table.starter.gameParams->player1CueOverride = std::make_shared<PoolCueProperties>(&lent, 4, false);
    first.Init(match, 0);
    // Going to the own cue and back must not lose the lent cue's level: it has to be 4 again the
    // second time, not 0.
    for (const auto& [cue, level] : {std::pair(&lent, 4), {&own, 0}, {&lent, 4}}) {
        first.ChangeCue(*cue);
        EXPECT_EQ(first.GetUsedCue(), cue);
        EXPECT_EQ(first.GetUsedCueProperties()->level, level);
    }
}

TEST_F(PersonTest, TheWhiteFollowsDrawsBackAndLeavesTheCushionAsItWasSpun) {
    PoolBall& ball = table.AddBall(PoolBallType::PoolBall1, {});
    // Each call lays both balls afresh, strikes with the given spin and returns the white's x one
    // second later. The balls are stopped at the end so that the next call starts from rest.
    const auto aSecondAfter = [&](float angle, Vector3 spin) {
        table.Put(table.white(), {0.5f, 0, 0});
        table.Put(ball, {0.1f, 0, 0});
        table.StartTurn(0);
        first.aimAngle = angle;
        table.controls.spinSelect->cueHitControl->SetSpin(spin);
        table.PullAndRelease(0.6f);
        match.world->Step(1, 1.0f / 60, 0);
        const float x = table.white().body().currentTransform.position.x;
        match.StopAllBalls();
        return x;
    };
    const float atTheBall = 90, atTheCushion = 0; // to the left and ahead, seen from above
    // The white comes from x 0.5 towards the ball at 0.1. With top spin it runs on past the spot
    // where the ball lay, and with back spin it returns beyond 0.2.
    EXPECT_LT(aSecondAfter(atTheBall, {0, 0.9f, 0}), 0.1f);
    EXPECT_GT(aSecondAfter(atTheBall, {0, -0.9f, 0}), 0.2f);
    // Aimed straight at the cushion the white would come back along x 0.5, so side spin must push
    // it at least 0.03 to one side or the other.
    EXPECT_GT(aSecondAfter(atTheCushion, {0.9f, 0, 0}), 0.53f);
    EXPECT_LT(aSecondAfter(atTheCushion, {-0.9f, 0, 0}), 0.47f);
}

TEST_F(PersonTest, APullDuringTheStrokeChangesNothing) {
    table.StartTurn(0);
    // The soft pull starts the stroke, and the hard one comes while it is still running. The
    // single strike must keep the power of the first.
    for (const float power : {0.1f, 0.9f}) {
        table.Pull(power);
        table.Release(7);
        ASSERT_TRUE(first.inDoHitBall);
    }
    table.Frames(120);
    ASSERT_EQ(match.hits.size(), 1u);
    EXPECT_LT(match.hits[0].normPower, 0.2f);
}

TEST_F(PersonTest, TheBreakIsTheHardestStrike) {
    // The ordinary strike comes first, so hits[0] is the measure. At the same full pull the break
    // must be more than a tenth faster.
    for (const bool isFirstBreak : {false, true}) {
        StartTurnParams turn;
        turn.isFirstBreak = isFirstBreak;
        table.StartTurn(0, turn);
        table.PullAndRelease(1);
        match.StopAllBalls();
    }
    ASSERT_EQ(match.hits.size(), 2u);
    EXPECT_GT(match.hits[1].newVelocity.Magnitude(), 1.1f * match.hits[0].newVelocity.Magnitude());
}

// Whatever takes the turn away in the middle of a pull or a stroke: no strike comes of it any more, the other
// player plays, and the next turn begins with no power.
TEST_F(PersonTest, NeverStrikesInSomebodyElsesTurn) {
    // The last entry does nothing by itself, so there the start of the other player's turn alone
    // has to end the stroke.
    const auto takeAway = std::to_array<std::pair<const char*, std::function<void()>>>({
        {"time-out", [&] { first.OnTimeout(); }},
        {"stop", [&] { match.StopTurn(); }},
        {"reset", [&] { match.ResetPlayers(); }},
        {"nothing but the next turn", [] {}},
    });
    for (const auto& [what, end] : takeAway) {
        // Each way is tried twice: with the finger still down on the power, and with the stroke
        // already under way.
        for (const bool inStroke : {false, true}) {
            match.hits.clear();
            table.StartTurn(0);
            table.controls.spinSelect->cueHitControl->SetSpin({0.5f, 0, 0});
            table.Pull(0.8f);
            if (inStroke) table.Release(7);
            EXPECT_EQ(first.inDoHitBall, inStroke);
            end();
            table.StartTurn(1);
            // The finger that pulled in the first player's turn is only lifted in the second
            // player's, and this must not strike for either of them. The frames that follow give a
            // forgotten stroke time to show itself.
            if (!inStroke) table.Release(7);
            table.Frames(120);
            EXPECT_TRUE(match.hits.empty()) << what << inStroke;
            EXPECT_TRUE(second.isPlaying) << what << inStroke;
            // The spin chosen by the first player must not pass to the next one through the shared
            // control.
            EXPECT_EQ(second.GetSpin(), Vector3()) << what << inStroke;

            table.PullAndRelease(0.5f);
            ASSERT_EQ(match.hits.size(), 1u) << what << inStroke;
            EXPECT_EQ(match.strikers.back(), &second);
            match.StopAllBalls();

            table.StartTurn(0);
            // Checked before the next pull, which would hide power left over from the interrupted
            // one.
            EXPECT_EQ(table.controls.cueStrength->power(), 0) << what << inStroke;
            table.PullAndRelease(0.5f);
            // The count is 2 because the second player's strike above is still in the list.
            EXPECT_EQ(match.hits.size(), 2u) << what << inStroke;
            EXPECT_EQ(match.strikers.back(), &first);
            match.StopAllBalls();
        }
    }
}

TEST_F(PersonTest, AThumbOnTheGlassTurnsNothingWhenTheViewChanges) {
    table.StartTurn(0);
    table.Press({300, 300});
    table.Move({320, 300});
    table.controls.onChangeCamera(); // by the other hand
    // While the other view is shown the thumb travels 380 pixels. Once the first view is back,
    // this way must not be made up for, and the 20 pixels after it must not turn the aim either.
    table.Move({700, 300});
    const float aimed = first.aimAngle;
    table.controls.onChangeCamera();
    table.Move({720, 300});
    EXPECT_EQ(first.aimAngle, aimed);
}

TEST_F(PersonTest, APullHasAnEndHoweverSoftOrSpinningTheStrikeIs) {
    // The limit is lowered so that each stroke has to end within the 62 frames below, whether a
    // soft one that would take longer or a hard one.
    first.maxStrokeDuration = 1;
    for (const float power : {0.05f, 0.3f, 1.0f}) {
        match.hits.clear();
        table.StartTurn(0);
        table.Pull(power);
        table.Release(7);
        const Vector3 lies = table.white().body().currentTransform.position;
        // Once the power is let go, the white must not be moved by hand any more, so its place is
        // compared exactly.
        first.PlaceCueBall({0.3f, 0, 0.3f}); // another finger
        EXPECT_TRUE(table.white().body().currentTransform.position == lies);
        table.Frames(62);
        EXPECT_EQ(match.hits.size(), 1u) << power;
        match.StopAllBalls();
    }
}

// A cue ball against the cushion leaves no room below the cue: it must still go where it is aimed, with most
// of its speed.
TEST_F(PersonTest, ABallOnTheCushionCanBeStruck) {
    // Leaves a gap of 0.0005 between ball and cushion, so that they are as good as touching
    // without overlapping at the start.
    const float edge = table.table().innerTableSize().x - table.white().radius() - 0.0005f;
    // These angles all lead away from the cushion at positive x, so the cue comes from over it. At
    // 25 degrees it runs nearly along the cushion, at 90 straight across.
    for (const float angle : {90.0f, 60.0f, 130.0f, 25.0f}) {
        match.hits.clear();
        table.Put(table.white(), {edge, 0, 0.3f});
        table.StartTurn(0);
        first.aimAngle = angle;
        table.PullAndRelease(0.7f);
        ASSERT_EQ(match.hits.size(), 1u);
        const HitBallParams& hit = match.hits[0];
        EXPECT_EQ(hit.angle, angle);
        // The cue has to be raised here, yet the ball must leave exactly in the direction of the
        // aim, with no part of its velocity upwards or downwards.
        EXPECT_LT(Distance(hit.newVelocity.Normalized(), AimDirection(angle)), 1e-5f);
        EXPECT_GT(hit.newVelocity.Magnitude(), 0.75f * first.cue().GetSpeedForPower(0.7f, false)) << angle;
        EXPECT_LE(hit.verticalAngle, 17.5f) << angle;
        match.StopAllBalls();
    }
}

// Over a ball behind the white one the cue strikes higher; once the aim leaves it, the person's own spin is
// back.
TEST_F(PersonTest, TheTableOnlyBorrowsTheSpin) {
    const Vector3 place = table.white().body().currentTransform.position;
    // An aim of 0 goes along positive z, so this ball lies right under the cue, 0.12 behind the
    // white. At 90 the cue passes beside it.
    table.AddBall(PoolBallType::PoolBall1, place + Vector3{0, 0, -0.12f});
    table.StartTurn(0);
    first.aimAngle = 90;
    const Vector3 chosen{0.2f, -0.2f, 0};
    table.controls.spinSelect->cueHitControl->SetSpin(chosen);
    table.Frame();
    EXPECT_EQ(first.GetSpin(), chosen);
    first.aimAngle = 0;
    table.Frames(3);
    // From the chosen -0.2 the point of the strike is lifted above 0.3 to get the cue over the
    // ball. The chosen spin is only replaced for as long as that is needed.
    EXPECT_GT(first.GetSpin().y, 0.3f);
    first.aimAngle = 90;
    table.Frames(3);
    EXPECT_EQ(first.GetSpin(), chosen);

    // Changes the spin while it is borrowed. Lower is not possible there, and 0.02 is too little
    // to count as a choice, so the old height returns after both. Only the step of 0.1 becomes the
    // person's own. It has to come last, because it replaces the height that the other two are
    // compared with.
    for (const float moved : {-0.1f, 0.02f, 0.1f}) { // in vain, hardly, and higher
        first.aimAngle = 0;
        table.Frames(3);
        table.controls.spinSelect->cueHitControl->SetSpin(first.GetSpin() + Axis::up * moved);
        const Vector3 set = first.GetSpin();
        table.Frames(3);
        first.aimAngle = 90;
        table.Frames(3);
        EXPECT_EQ(first.GetSpin(), Vector3(set.x, moved < 0.1f ? chosen.y : set.y, 0));
    }
}

// With special effects, while the power is pulled.
TEST_F(PersonTest, TheBallShowsItsSpinBeforeTheStrike) {
    PoolGameParams& params = *table.starter.gameParams;
    // A reference to the live rotation, so resetting it below acts on the ball itself.
    Quaternion& rotation = table.white().body().currentTransform.rotation;
    const Vector3 front{0, 0, 1};
    // Returns how far the front point of the ball has moved during the pull, which is zero if the
    // ball did not turn. The rotation is reset before the pull, so earlier rolling has no part in
    // it.
    const auto turnWhilePulled = [&](bool hasEffects, Vector3 spin) {
        params.hasSpecialEffects = hasEffects;
        table.StartTurn(0);
        first.aimAngle = 0;
        table.controls.spinSelect->cueHitControl->SetSpin(spin);
        rotation = {};
        table.Frames(3);
        EXPECT_EQ(rotation * front, front) << "nothing is pulled yet";
        table.Pull(0.5f);
        const Vector3 turn = rotation * front - front;
        // Ending the turn before the finger is lifted keeps the release from striking.
        first.StopTurn();
        table.Release(7);
        return turn;
    };
    EXPECT_EQ(turnWhilePulled(false, {0.8f, 0, 0}), Vector3());
    EXPECT_EQ(turnWhilePulled(true, {}), Vector3());
    const Vector3 turn = turnWhilePulled(true, {0.8f, 0, 0});
    // The cross product is the direction in which the front point moves under the spin of the real
    // strike. A positive dot product means that the ball shown turns the same way.
    EXPECT_GT(Dot(turn, Cross(first.GetNewMotion(0.5f, 0).angularVelocity, front)), 0);
}

TEST_F(PersonTest, NothingShinesAroundTheBallOnceItIsStruck) {
    table.starter.gameParams->hasSpecialEffects = true;
    table.StartTurn(0);
    table.controls.spinSelect->cueHitControl->SetSpin({0.8f, 0, 0});
    table.Pull(0.9f);
    const PoolBallEffects& effects = *table.white().effects;
    EXPECT_TRUE(effects.IsActive());
    EXPECT_TRUE(effects.spinRotatorTransform->IsActive());
    table.Release(7);
    // Goes on just until the swing is over, so the effects must be gone as soon as the strike is
    // made and not some frames later.
    while (table.IsSwinging())
        table.Frame();
    EXPECT_FALSE(effects.IsActive());
    EXPECT_FALSE(effects.spinRotatorTransform->IsActive());
}

TEST_F(PersonTest, MarksTheBallsThatMayBeHit) {
    table.AddBall(PoolBallType::PoolBall1, {0.4f, 0, 0.2f});
    table.AddBall(PoolBallType::PoolBall2, {0.5f, 0, 0.2f});
    StartTurnParams firstBreak;
    firstBreak.isFirstBreak = true;
    for (const auto& [rules, marked] :
         {std::pair(RulesName::EightBallPoolRules, 0), std::pair(RulesName::NineBallRules, 2)}) {
        table.starter.gameParams->rulesName = rules;
        firstBreak.player = &first;
        // Calls the match directly instead of table.StartTurn, so the markers are counted at once,
        // without the 180 frames in between.
        match.StartTurn(firstBreak);
        EXPECT_EQ(table.MarkedBalls(), marked) << EnumText(rules);
    }
}
