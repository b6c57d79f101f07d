#include "aiming/CueAimingSchemes.h"
#include "aiming/TestAiming.h"
#include "aiming/UIAimPowerVisualisation.h"
#include "aiming/UICue.h"
#include "base/Vector3Ex.h"
#include "ui/widgets/UISprite.h"

#include <gtest/gtest.h>

namespace {

bool IsShown(const Ref<UISprite>& sprite) { return sprite && sprite->Owner().IsActive(); }

// Where a line ends, on the ground.
Vector3 EndOf(const UISprite& line) {
    const Vector3 end = line.GetTransform().PointToWorld({0, static_cast<float>(line.Height()), 0});
    return {end.x, 0, end.z};
}

class AimLinesTest : public testing::Test {
protected:
    TestAiming game;
    UICue& cue = *game.hud.cue;
    PoolBall& object = game.Lay(PoolBallType::PoolBall1, {0, 0, 0.02f});

    void SetUp() override {
        game.PutBack(game.white, {-0.6f, 0, 0});
        game.AimAt({0, 0, 0});
        // The physics forgets heights with the first contact.
        for (PoolBall* ball : {&game.white, &object})
            ball->body().currentTransform.position.y = 0;
    }
};

TEST_F(AimLinesTest, TheCueDecidesHowFarOneSees) {
    game.seat.Draw();
    EXPECT_TRUE(IsShown(cue.ballAtTheEndOfDirection));
    EXPECT_TRUE(IsShown(cue.reboundObject));
    EXPECT_EQ(game.seat.aiming->currentCollisionBall, &object);
    const Vector3 ghost = game.seat.aiming->currentCollisionPosition;
    EXPECT_LT(Distance(EndOf(*cue.directionSprite2), ghost), 0.001f);
    EXPECT_GT(EndOf(*cue.reboundObject).x, 0.05f) << "onwards with the hit ball";

    game.PutBack(game.white, {-1.2f, 0, 0}); // too far for this cue
    game.PutBack(object, {0.9f, 0, 0});
    game.seat.Draw();
    EXPECT_FALSE(IsShown(cue.ballAtTheEndOfDirection));
    EXPECT_FALSE(IsShown(cue.reboundObject));
    EXPECT_TRUE(game.seat.areMarkersShown);
    EXPECT_NEAR(EndOf(*cue.directionSprite2).x, -1.2f + game.seat.cue.maxAimDistance(), 0.001f);
}

TEST_F(AimLinesTest, ColoursTellWhetherTheBallMayBeHit) {
    const PoolBall& other = game.Lay(PoolBallType::PoolBall9, {0.5f, 0, 0.5f});
    struct Case {
        PoolBalls available;
        bool isLegal;
    };
    for (const Case& c : {Case{{}, true}, {{&object}, true}, {{const_cast<PoolBall*>(&other)}, false}}) {
        game.seat.availableBalls = c.available;
        game.seat.Draw();
        EXPECT_EQ(cue.reboundObject->GetColor(), c.isLegal ? cue.legalColor : cue.illegalColor);
        EXPECT_EQ(cue.directionSprite->GetColor(), c.isLegal ? Color{} : cue.illegalColor);
        EXPECT_EQ(game.seat.areMarkersShown, !c.isLegal);
    }
}

TEST_F(AimLinesTest, TheyFanOutWhereTheCatalogueWantsIt) {
    game.seat.Draw();
    EXPECT_EQ(cue.reboundObject->Shear().x, 0);
    DistributionDescriptor& worth = PoolCueConfig::instance()->mainAbsoluteDistribution;
    worth.useSpread = true;
    for (SpreadDefinition* spread : {&worth.minSpread, &worth.maxSpread})
        spread->spreadRange.min.spread = spread->spreadRange.max.spread = {{12, 12}};
    game.seat.Draw();
    EXPECT_EQ(cue.reboundObject->Shear().x, 12);
    EXPECT_EQ(cue.reboundObject->GetType(), UISprite::Type::SlicedAdvanced) << "others cannot";
}

TEST_F(AimLinesTest, ACushionIsATargetOnlyForWhoIsSnookered) {
    game.seat.aimAngle = 0;
    game.seat.aiming = CueAimingBase::Create(PoolGameParams::AimingType::Base);
    game.seat.Draw();
    EXPECT_FALSE(IsShown(cue.reboundCue));
    game.match.gameType->currentHit->isSnookered = true;
    game.seat.Draw();
    EXPECT_TRUE(IsShown(cue.reboundCue));
}

TEST_F(AimLinesTest, ThePathIsPlayedAheadWithoutATrace) {
    UIAimPowerVisualisation& path = *game.hud.powerVisualisation;
    const AimSight sight(game.seat, game.seat.aimAngle);
    std::vector<KoruPhysics::PhysicsBody> before;
    for (const Ref<PoolBall>& ball : game.balls)
        before.push_back(ball->body());
    for (const auto& [speed, arrives] : {std::pair{0.1f, false}, {3.0f, true}, {3.0f, true}}) {
        const KoruPhysics::MotionParams motion{sight.direction * speed, {}};
        EXPECT_EQ(path.Visualise(game.white, sight.contact, game.world.world, motion, 1.0f / 60), arrives);
        EXPECT_EQ(path.progressToBall < 1, !arrives);
        EXPECT_EQ(IsShown(path.reboundLine.reboundLine), arrives);
        if (arrives) {
            const Vector3 way = path.objectReboundLine.reboundBck->GetTransform().Up();
            EXPECT_LT(AngleBetween(way, sight.objectDirection), 3) << "known shots look the same";
        }
        for (size_t i = 0; i < game.balls.size(); i++) {
            const KoruPhysics::PhysicsBody& body = game.balls[i]->body();
            EXPECT_EQ(std::memcmp(&body.currentTransform, &before[i].currentTransform,
                                  sizeof body.currentTransform),
                      0);
            EXPECT_EQ(std::memcmp(&body.myMotion, &before[i].myMotion, sizeof body.myMotion), 0);
        }
    }
}

TEST_F(AimLinesTest, AnEliteMatchMarksOnlyWhereTheWhiteMeetsABall) {
    SceneObject& mark = game.root.AddChild("Mark");
    game.hud.centerAimContainer = &mark;
    game.starter.gameParams->isEliteMode = true;
    const Camera& camera = *game.hud.perspectiveCamera;
    for (PoolPlayerController* view : {static_cast<PoolPlayerController*>(&game.position),
                                       static_cast<PoolPlayerController*>(&game.fromAbove)}) {
        game.Enter(*view);
        game.Frames(60);
        EXPECT_FALSE(IsShown(cue.reboundObject));
        const Vector3 seen = camera.WorldToScreen(
            Vector3Ex::OnGround(game.seat.aiming->currentCollisionPosition, game.config().ballY()));
        const Vector3 place = InterfaceRoot::Current()->ScreenToWorld({seen.x, seen.y});
        EXPECT_LT(Vector3Ex::HorizontalDistance(mark.transform.Position(), place), 1e-3f);
        EXPECT_NEAR(mark.transform.Position().y, place.y, 1e-3f);
    }
    EXPECT_TRUE(mark.IsActive());
    game.starter.gameParams->isSuperEliteMode = true;
    game.seat.Draw();
    EXPECT_FALSE(mark.IsActive());
}

TEST_F(AimLinesTest, EverySchemeDrawsWithoutADisplayToo) {
    using AimingType = PoolGameParams::AimingType;
    for (const AimingType type :
         {AimingType::Base, AimingType::Back, AimingType::Pressure, AimingType::CueControlled,
          AimingType::CueControlledAdvanced, AimingType::CueControlledAdvancedMaxDistance, AimingType::Dot}) {
        game.seat.aiming = CueAimingBase::Create(type);
        game.seat.Draw();
        EXPECT_EQ(IsShown(cue.reboundObject), type != AimingType::Dot) << static_cast<int>(type);
        const Ref<UICue> shown = game.hud.cue;
        game.hud.cue = nullptr;
        game.seat.Draw();
        game.hud.cue = shown;
    }
}

TEST_F(AimLinesTest, UnderPressureTheAimSways) {
    auto swaying = std::make_unique<CueAimingPressure>();
    CueAimingPressure& aiming = *swaying;
    game.seat.aiming = std::move(swaying);
    TouchPositionParams p = game.seat.Aim();
    float widest = 0, calm = 0;
    aiming.player = &game.seat;
    for (int frame = 0; frame < 240; frame++) {
        game.Frame();
        p.power = 1;
        aiming.DisplayTouchPosition(p);
        widest = std::max(widest, std::fabs(aiming.playerAngleDisplace));
        p.power = 0.3f;
        aiming.DisplayTouchPosition(p);
        calm = std::max(calm, std::fabs(aiming.playerAngleDisplace));
    }
    EXPECT_NEAR(widest, 0.5f, 0.01f);
    EXPECT_EQ(calm, 0);
}

TEST_F(AimLinesTest, TheTipMeetsTheBallWhereTheSpinSays) {
    TouchPositionParams p = game.seat.Aim();
    p.spin = {0.5f, 1, 0};
    game.seat.aiming->DisplayTouchPosition(p);
    const Vector3 ball = game.white.GetTransform().Position(), tip = cue.cue->transform.Position();
    EXPECT_NEAR(tip.x, ball.x - game.white.radius(), 1e-4f);
    EXPECT_NEAR(tip.y, ball.y + cue.circleRadius, 1e-4f);
    EXPECT_NEAR(tip.z, ball.z - cue.circleRadius / 2, 1e-3f) << "to the right of a shot along +x";
    // The butt is higher than the tip, and behind it.
    const Vector3 butt = cue.cue->transform.PointToWorld({0, -1, 0});
    EXPECT_NEAR(AngleBetween(tip - butt, Axis::right), 4, 0.2f);
    EXPECT_GT(butt.y, tip.y);
}

} // namespace
