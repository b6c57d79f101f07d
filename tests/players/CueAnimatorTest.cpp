/*
 * Checks the movement of the cue around a shot. The fixture copies the cue from its scene template
 * and gives the starter just enough UI for a stroke to be computed. A test may change the hit,
 * then calls Init, and after that sets the stroke to chosen times and measures where the cue
 * stands. Other tests look at the upright cue beside the table, its walk between shots, and the
 * models in the catalogue.
 */
#include "aiming/UICue.h"
#include "cues/CueModelCustomization.h"
#include "cues/PoolCueConfig.h"
#include "engine/render/Lamplight.h"
#include "engine/render/MeshRenderer.h"
#include "play/PoolMatchUI.h"
#include "players/ShotProgression.h"
#include "table/TestTable.h"

#include <gtest/gtest.h>
#include <set>

class CueAnimatorTest : public testing::Test {
protected:
    TestTable table;
    CueAnimator& cue = *Copy(*SceneTemplates::Find("table/PlayerCue")).Get<CueAnimator>();
    CueAnimator::ShotProgression stroke;
    PoolCueDefinition definition;
    HitBallParams hit{.cueBallPosition = {-0.4f, 7.9f, 0.1f}, .newVelocity = {2, 0, 0}, .angle = -90};

    CueAnimatorTest() {
        SceneObject& display = table.GetScene().Make("Display");
        table.starter.ui = &display.Add<PoolMatchUI>();
        table.starter.ui->cue = &display.Add<UICue>();
        // The cue stands back by 0 at no power and by 0.1 at full power, so a normPower of 0.5
        // gives the 0.05 expected at time 0.
        table.starter.ui->cue->cueDisplaceWithPower = {0, 0.1f};
    }
    // Both ends of the speed range are equal, so the cue's speed does not depend on the power.
    // Changes to the hit have to be made before this call.
    void Init(float cueSpeed = 4) {
        definition.speedRange = {cueSpeed, cueSpeed};
        stroke.Init(cue, table.starter, &definition, hit);
    }
    // Metres that the tip stands behind the place where it meets the ball.
    float BehindBall(float time) {
        // The shot runs along positive x, so the result is positive while the tip is short of the
        // ball and negative once it has gone past.
        stroke.SetTransformsToTime(time);
        const Vector3 address =
            CueAnimator::GetNormalPosition(table.starter, 0, stroke.state.cuePositon, -90, 0, {}).position;
        return Dot(address - cue.GetTransform().Position(), Axis::right);
    }
};

TEST_F(CueAnimatorTest, AStrokeReachesTheBallWhenItBeginsToMove) {
    hit.normPower = 0.5f;
    Init();
    EXPECT_NEAR(stroke.state.duration, 0.03f, 1e-6f);
    EXPECT_NEAR(stroke.durationTillHit(), 0.53f, 1e-6f);
    // The clock of the physics starts at the hit: 0.53 on the stroke's clock is 0, and 1.53 is 1.
    EXPECT_EQ(stroke.GetPhysicsTime(0.53f), 0);
    EXPECT_NEAR(stroke.GetPhysicsTime(1.53f), 1, 1e-6f);

    struct Case {
        float time, behind;
    };
    const float end = stroke.totalDuration() - stroke.state.durationUp; // four radii past the ball's place
    // Drawing back is even: at 0.25 the tip is midway between 0.05 and 0.3, at 0.175. The thrust
    // speeds up from rest: after half of its 0.03 seconds it has covered a quarter of 0.3, which
    // leaves 0.225.
    for (const Case& c : {Case{0, 0.05f},
                          {0.25f, 0.175f},
                          {0.5f, 0.3f},
                          {0.515f, 0.225f},
                          {0.53f, 0},
                          {end, -4 * table.config().ballRadius()}})
        EXPECT_NEAR(BehindBall(c.time), c.behind, 1e-4f) << c.time;

    // Time 0 is the cue at address, so lowering it takes up the negative times. Before that and
    // after the end it must stand upright.
    for (const float time : {stroke.totalDuration() + 1, -stroke.state.durationUp}) {
        stroke.SetTransformsToTime(time);
        EXPECT_LT(Distance(cue.GetTransform().Position(), stroke.state.uprightPosition.position), 1e-4f);
        EXPECT_GT(cue.GetTransform().Forward().y, 0.9f);
    }
}

TEST_F(CueAnimatorTest, AStrokeWithoutSpeedEnds) {
    hit.newVelocity = {};
    Init(0);
    // With no speed to divide by, the stroke must still have a finite length. A result that is not
    // a number would fail both checks.
    EXPECT_NEAR(stroke.totalDuration(), 2.005f, 1e-5f);
    EXPECT_EQ(BehindBall(stroke.durationTillHit()), 0);
}

// Outside the table, behind the shot, with a shadow only near the cloth.
TEST_F(CueAnimatorTest, TheCueStandsBesideTheTable) {
    for (const float angle : {0.0f, 45.0f, 90.0f, 135.0f, 180.0f, 270.0f}) {
        const auto upright = cue.GetCueUprightPosition(table.starter, angle, {0.3f, 7.9f, -0.2f});
        EXPECT_FALSE(
            BallTable::IsBallPositionInTable(upright.position, -0.1f, table.table().innerTableSize()))
            << angle;
        const Vector3 aim = Quaternion::Euler(0, -angle, 0) * Axis::forward;
        // The rail point has to lie on the far side of the table's centre from where the shot
        // goes, with its normal facing along the shot.
        EXPECT_GT(Dot(upright.tableCollisionPoint.normal, aim), 0.3f) << angle;
        EXPECT_LT(Dot(upright.tableCollisionPoint.position, aim), 0) << angle;
    }
    Init();
    for (const auto& [time, isShown] :
         {std::pair{0.0f, true}, {0.53f, true}, {stroke.totalDuration(), false}}) {
        stroke.SetTransformsToTime(time);
        EXPECT_EQ(cue.shadowProjector->IsActiveSelf(), isShown) << time;
    }
}

// Upright, and the shorter way round.
TEST_F(CueAnimatorTest, TheCueWalksFromOneShotToTheNext) {
    Init();
    const Vector3 before{0.5f, stroke.state.cuePositon.y, -0.3f};
    const float seconds = stroke.p.changeCuePositionTime;
    struct Case {
        float time, away, angle; // 170 and -90 meet at 220
        Vector3 ball;
    };
    // From 170 to 270, which is -90, is 100 degrees one way and 260 the other, so halfway is 220.
    // Twice the walking time must give the end position and not overshoot.
    for (const Case& c : {Case{0, 0, 170, before},
                          {seconds / 2, 0, 220, Lerp(before, stroke.state.cuePositon, 0.5f)},
                          {seconds * 2, 0, 270, stroke.state.cuePositon},
                          {0, 0.7f, 170, before}}) {
        stroke.AnimateFromPos(c.time, 170, before, c.away);
        const auto expected = cue.GetCueUprightPosition(table.starter, c.angle, c.ball, c.away);
        EXPECT_LT(Distance(cue.GetTransform().Position(), expected.position), 1e-3f) << c.time;
    }
}

TEST_F(CueAnimatorTest, EveryCueOfTheCatalogueIsSeen) {
    // Otherwise the last check could pass merely because the whole cue was switched off.
    cue.Owner().SetActive(true);
    const CueModelCustomization& model = *cue.modelCustomization;
    std::set<std::shared_ptr<Texture>> drawings;
    for (const PoolCueDefinition& each : PoolCueConfig::instance()->cueDefinitions) {
        cue.SetCue(each);
        ASSERT_TRUE(model.cueModel) << each.cueName;
        drawings.insert(model.cueModel->cueMeshRenderer->GetMaterial(3)->GetTexture("_MainTex"));
    }
    // The set keeps one entry per texture, so the sizes match only if no two cues share a drawing.
    EXPECT_EQ(drawings.size(), PoolCueConfig::instance()->cueDefinitions.size());
    cue.SetCue(definition); // has no model
    EXPECT_FALSE(model.cueModel || model.Owner().IsActive());
}
