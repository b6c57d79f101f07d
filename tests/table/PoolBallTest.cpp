/*
 * Checks how a ball changes its look and how it enters and leaves a match. The look test advances
 * time in frames and reads colours back from the renderer's material, so it sees what is drawn.
 * The match test places a cue ball and a red, then compares the red's transform, its physics body
 * and its presence in the physics world after each move.
 */
#include "play/TestMatch.h"

#include "engine/render/Lamplight.h"
#include "engine/render/MeshRenderer.h"

#include <gtest/gtest.h>

namespace {

std::shared_ptr<Material> Look(TestTable& table, PoolBallType type) {
    return table.config().ballLooks->GetMaterialForBallType(type)->material;
}

TEST(PoolBall, ChangesItsLook) {
    TestTable table;
    PoolBall& ball = table.Lay(PoolBallType::RedBall, {});
    const auto shown = [&] { return ball.ballRenderer->GetMaterial()->GetColor("_Color"); };
    const auto red = Look(table, PoolBallType::RedBall), blue = Look(table, PoolBallType::BlueBall);
    ball.SetMaterials(red, blue, true);
    // The switch comes between 0.4 and 0.6 seconds: the total is 0.4 here, still red, and 0.6
    // after the next frame, blue.
    table.Frame(0.4);
    EXPECT_EQ(shown(), red->GetColor("_Color"));
    table.Frame(0.2);
    EXPECT_EQ(shown(), blue->GetColor("_Color"));
    EXPECT_EQ(ball.GetBelow<ShadowBall>()->color.b, blue->GetColor("_Color").b); // as others mirror it
    table.Frame(1.2);                                                            // one change a frame at most
    EXPECT_EQ(shown(), red->GetColor("_Color"));

    ball.LerpDesat(1, 0.5f);
    EXPECT_FLOAT_EQ(ball.ballRenderer->GetMaterial()->Number("_Desat"), 0.5f);
    EXPECT_FLOAT_EQ(red->Number("_Desat"), 0); // others that wear it keep their colour

    ball.SetBallLooks(table.config().ballLooks.Get());
    ball.ChangeType(PoolBallType::Stripes, true); // which has no look here
    EXPECT_EQ(shown(), red->GetColor("_Color"));
    EXPECT_EQ(ball.myType, PoolBallType::Stripes);
    ball.ChangeType(PoolBallType::PoolBall3, true);
    EXPECT_EQ(ball.ballRenderer->GetMaterial()->GetTexture("_MainTex"),
              Look(table, PoolBallType::PoolBall3)->GetTexture("_MainTex"));
}

TEST(PoolBall, ComesBackToAFreePlaceAroundTheMiddle) {
    TestTable table;
    TestMatch& match = table.GetScene().Make("Match").Add<TestMatch>();
    match.Init(table.starter, table.GetScene().Make("Game").Add<PoolGameType>());
    PoolBall& red = match.CreateBall(1);
    // The cue ball must be in first: it takes the middle, so the red has to find a place beside
    // it, at least two radii away. The factor 1.999 below allows for rounding.
    match.cueBall->MoveInGame(match); // in the very middle
    red.MoveInGame(match, true);
    const Vector3 place = red.GetTransform().Position();
    EXPECT_FLOAT_EQ(place.y, 7.9f);
    EXPECT_GE(Distance(place, match.cueBall->GetTransform().Position()), 1.999f * red.radius());
    EXPECT_LT(Distance(place, red.body().currentTransform.position), 1e-6f);
    EXPECT_TRUE(match.world->ContainsBody(&red.body()));
    // Leaving the game takes the body out of the world but leaves the object active.
    red.MoveOutOfGame(match, true);
    EXPECT_FALSE(red.inGame || match.world->ContainsBody(&red.body()));
    EXPECT_TRUE(red.Owner().IsActive());
}

} // namespace
