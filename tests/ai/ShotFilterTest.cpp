#include "ai/pool/ShotFilter.h"
#include "ai/PracticeTable.h"
#include "play/PoolGameParams.h"
#include "rules/HandedShots.h"

#include <gtest/gtest.h>

namespace {

using enum ShotFilterType;

// A full rack of numbered balls, and a book to write tried strikes into. Seat 0 strikes.
class ShotFilters : public testing::Test {
protected:
    void SetUp() override {
        table.starter.gameParams->rulesName = RulesName::EightBallPoolRules;
        SeatTwoAtFifteenBalls(match, game, table);
        hit.Init(game);
    }

    bool IsCaught(ShotFilterType type) { return ShotFilter::Create(type)->IsCaught(hit); }

    // Trying a strike leaves the balls themselves where they are.
    void Try(const std::string& cleared, const std::string& shot) {
        for (const Ref<PoolBall>& ball : match.balls)
            ball->MoveInGame(match);
        shots.Write(hit, cleared);
        hit.Clear();
        shots.Write(hit, shot);
        for (const auto& event : hit.events)
            if (event->type == CollisionEvent::Type::BallPotted) event->ball1->MoveInGame(match);
    }

    // The cue ball plays the one, which goes from place to place, each time off a cushion or a jaw.
    void Follow(const std::vector<Vector3>& way, bool isPotted,
                const char* cushions = PoolGameType::CushionsTag) {
        hit.Clear();
        cushion.tag = cushions;
        PoolBall& one = shots.Ball("1");
        hit.BallHitBall(*match.cueBall, one, {}).collision.collisionPoint = way.front();
        for (size_t i = 1; i < way.size(); i++) {
            const bool isEnd = i + 1 == way.size() && isPotted;
            (isEnd ? hit.BallPotted(one, shots.Pocket(0)) : hit.BallHitSide(one, cushion))
                .collision.collisionPoint = way[i];
        }
    }
    // In front of a middle pocket, so many radii from where its opening begins.
    Vector3 BeforePocket(float radii) const {
        const PocketDefinition& pocket = *shots.PocketOf(0).definition;
        const float radius = table.starter.selectedTableConfig->ballRadius();
        return pocket.GetOpeningPos(radius) + pocket.GetTransform().Forward() * (radii * radius);
    }

    TestTable table;
    TestMatch& match = table.GetScene().Make("Match").Add<TestMatch>();
    PoolGameType& game = table.GetScene().Make("Game").Add<PoolGameType>();
    HandedShots shots{match};
    HitInfo hit;
    KoruPhysics::PhysicsBody cushion;
};

TEST_F(ShotFilters, KnowWhatHelpsTheOtherPlayer) {
    const std::string solids = "1v 2v 3v 4v 5v 6v 7v";
    struct Case {
        ShotFilterType filter;
        int stripes; // the seat that has them
        std::string cleared, shot;
        bool isCaught;
    };
    for (const Case& c : {Case{Scratch, -1, "", "c1 1v cv", true},
                          {Scratch, -1, "", "c1 1v", false},
                          {SelfHarm, -1, "", "c1 1v 9v 10v", false}, // still an open table
                          {SelfHarm, 1, "", "c1 1v 9v 10v", true},
                          {SelfHarm, 1, "", "c1 1v 9v", false},
                          {SelfHarm, 1, "", "c1 1v 9v cv", true},
                          {SelfHarm, 1, "", "c1 8v", true},
                          {SelfHarm, 1, solids, "c8 8v", false}, // wins
                          {SelfHarm, 1, solids, "c8 9v", true},
                          {PotLastBallFoul, 1, "", "c1 8v", true},
                          {PotLastBallFoul, -1, "", "c1 8v", true},
                          {PotLastBallFoul, 1, "1v 2v 3v 4v 5v 6v", "c7 7v 8v", true},
                          {PotLastBallFoul, 1, solids, "c8 8v", false},
                          {PotLastBallFoul, 1, "", "c1 1v", false}}) {
        hit.playerIndexThatHasStripes = c.stripes;
        Try(c.cleared, c.shot);
        EXPECT_EQ(IsCaught(c.filter), c.isCaught)
            << EnumText(c.filter) << ": " << c.shot << " after " << c.cleared;
    }
    table.starter.gameParams->rulesName = RulesName::NineBallRules;
    Try("", "c1 9v");
    EXPECT_FALSE(IsCaught(PotLastBallFoul));
    hit.isFoul = true;
    EXPECT_TRUE(IsCaught(PotLastBallFoul));
    EXPECT_FALSE(IsCaught(Foul)); // without a ball in hand it may do
    hit.foulResInfo = FoulResolutionInfo{.hasBallInHand = true};
    EXPECT_TRUE(IsCaught(Foul));
    EXPECT_FALSE(IsCaught(Base));
}

TEST_F(ShotFilters, KnowWeakAndLuckyWays) {
    const Vector3 a{0, 0, 0}, b{0.5f, 0, 0.5f}, c{1, 0, 0}, d{0.5f, 0, -0.5f}, e{0, 0, 0.01f};
    struct Case {
        std::vector<Vector3> way;
        bool isPotted;
        const char* cushions;
        bool isWeak, isLucky;
    };
    constexpr auto rail = PoolGameType::CushionsTag, jaw = PoolGameType::LipTag;
    for (const Case& way : {Case{{a}, false, rail, true, false},
                            {{a, b}, false, rail, true, false},
                            {{a, b, c}, false, rail, false, false},
                            {{a, b, c}, false, jaw, true, false},
                            {{a, b}, true, rail, false, false},
                            {{a, b, c}, true, rail, false, false},
                            {{a, b, c, d, e}, true, rail, false, true},
                            {{a, b, c, d, e}, true, jaw, false, false}}) {
        Follow(way.way, way.isPotted, way.cushions);
        EXPECT_EQ(IsCaught(WeakShot), way.isWeak) << way.way.size() << way.cushions;
        EXPECT_EQ(IsCaught(Lucky), way.isLucky) << way.way.size() << way.cushions;
    }
    hit.Clear();
    EXPECT_TRUE(IsCaught(WeakShot) && IsCaught(BlockPocket)); // hits nothing
    EXPECT_FALSE(IsCaught(MissShotNextToPocket));
}

TEST_F(ShotFilters, KnowWhatMissesDoToPockets) {
    const Vector3 nearPocket = BeforePocket(6) + Vector3{0.1f, 0, 0};
    struct Case {
        float radiiBeforePocket; // where the ball lies
        bool blocks, missesBeside;
    };
    for (const Case& c : {Case{2.5f, true, true}, {6, false, true}, {20, false, false}}) {
        Follow({{}, nearPocket}, false);
        shots.Ball("1").GetTransform().SetPosition(BeforePocket(c.radiiBeforePocket));
        shots.Ball("1").body().currentTransform.position = BeforePocket(c.radiiBeforePocket);
        hit.stateAtStart.RecordStatesFromMatch(match);
        EXPECT_EQ(IsCaught(BlockPocket), c.blocks) << c.radiiBeforePocket;
        EXPECT_EQ(IsCaught(MissShotNextToPocket), c.missesBeside) << c.radiiBeforePocket;
        Follow({{}, nearPocket}, true);
        EXPECT_FALSE(IsCaught(BlockPocket) || IsCaught(MissShotNextToPocket));
    }
}

// Tried on a table, as the pots that count here need true motions.
class TrickShots : public ShotFilters {
protected:
    void SetUp() override {
        ShotFilters::SetUp();
        for (const Ref<PoolBall>& ball : match.balls)
            if (ball != match.cueBall) ball->MoveOutOfGame(match, false);
    }
    void Put(const std::string& name, Vector3 place) {
        PoolBall& ball = shots.Ball(name);
        ball.MoveInGame(match);
        ball.body().Stop();
        ball.body().currentTransform.position = {place.x, 0, place.z};
    }
    void Strike(Vector3 direction) {
        practice.CopyFrom(*match.world);
        practice.Strike(*match.cueBall, match.cueBall->body().currentTransform.position,
                        {direction.Normalized() * 3, {}}, hit);
        while (practice.Roll()) {
        }
    }
    bool HasPotted(const std::string& name) {
        return hit.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallPotted, &shots.Ball(name));
    }

    PracticeTable practice{0.5f, 1};
};

TEST_F(TrickShots, AreCannonsAndBanks) {
    const Vector3 hanging = BeforePocket(0), up = shots.PocketOf(0).definition->GetTransform().Forward();

    Put("c", hanging + up * 0.5f);
    Put("1", hanging);
    Strike(-up);
    ASSERT_TRUE(HasPotted("1"));
    EXPECT_FALSE(IsCaught(TrickShot));

    // One ball drives the other in.
    Put("c", hanging + up * 0.5f);
    Put("1", hanging + up * 0.2f);
    Put("2", hanging);
    Strike(-up);
    ASSERT_TRUE(HasPotted("2"));
    EXPECT_TRUE(IsCaught(TrickShot));

    // Around the table: first the cue ball comes off a cushion, then the object ball does.
    for (const bool isObjectBanked : {false, true}) {
        int pots = 0;
        for (float aside = 0.1f; aside < 0.4f; aside += 0.005f) {
            for (const char* ball : {"1", "2"})
                shots.Ball(ball).MoveOutOfGame(match, false);
            const Vector3 start = Vector3{-0.4f, 0, 0};
            Put("c", isObjectBanked ? start - (up + Vector3{aside, 0, 0}) * 0.2f : start);
            Put("1", isObjectBanked ? start : hanging);
            Strike(up + Vector3{aside, 0, 0});
            const auto& cushions = hit.GetEventsOfType(CollisionEvent::Type::BallHitSide, true);
            if (!HasPotted("1") || cushions.empty() ||
                cushions.front()->staticBody->tag == PoolGameType::LipTag)
                continue;
            pots++;
            EXPECT_TRUE(IsCaught(TrickShot)) << aside;
        }
        EXPECT_GT(pots, 0) << isObjectBanked;
    }
}

} // namespace
