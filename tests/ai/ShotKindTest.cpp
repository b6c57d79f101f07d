#include "ai/SearchTable.h"
#include "play/shots/ShotClassificationParametersDB.h"

#include <set>

namespace {

using enum ClassifierType;
using Kinds = std::set<ClassifierType>;

// Real strikes on a real table; what the finished shot was like.
struct ShotKinds : testing::Test {
    SearchTable table;

    Kinds KindsOf(const GameScore::PlayerShot& shot) {
        ShotClassifierParameters question{ShotClassificationParametersDB::instance()->defaultParams};
        question.currentHit = shot.hitInfo;
        question.simRes.isFoul = shot.isFoul;
        question.simRes.continueOption =
            shot.isFoul ? ContinueFromPointOption::StartTurn : ContinueFromPointOption::ContinueTurn;
        Kinds kinds;
        for (int type = 1; type <= static_cast<int>(PotOpponentBalls); type++) {
            const auto kind = static_cast<ClassifierType>(type);
            if (ShotClassifierFactory::Create(kind)->IsClassified(question).isClassified) kinds.insert(kind);
        }
        return kinds;
    }
    // Also from a book that was written before it was clear how balls leave their contacts, as in a live
    // game.
    Kinds KindsOfBoth(const GameScore::PlayerShot& shot) {
        const Kinds kinds = KindsOf(shot);
        for (const auto& event : shot.hitInfo->events)
            event->collision.body1.motionResolution = event->collision.body2.motionResolution = {};
        EXPECT_EQ(KindsOf(shot), kinds);
        return kinds;
    }
    // Strikes in this direction, and a little beside it, until the ball drops.
    Kinds Pot(int number, const std::vector<Laid>& balls, Vector3 way, float power,
              RulesName rules = RulesName::EightBallPoolRules) {
        const float angle = SearchUtilities::AngleFromDirection(way);
        for (int step = 0; step < 80; step++) {
            table.Lay(rules, balls);
            const float aside = static_cast<float>((step + 1) / 2) * (step % 2 ? 0.15f : -0.15f);
            const auto& shot = table.Play({.angle = angle + aside, .normalizedPower = power});
            const auto type = table.Ball(number).myType;
            if (!shot.isFoul &&
                std::ranges::count(shot.potted, type, &GameScore::PottedBallDescription::pottedType))
                return KindsOfBoth(shot);
        }
        ADD_FAILURE() << "ball " << number << " never dropped";
        return {};
    }
};

void Expect(const Kinds& found, const Kinds& are, const Kinds& areNot, const char* what) {
    for (const ClassifierType kind : are)
        EXPECT_TRUE(found.contains(kind)) << what << " is a " << EnumText(kind);
    for (const ClassifierType kind : areNot)
        EXPECT_FALSE(found.contains(kind)) << what << " is no " << EnumText(kind);
}

TEST_F(ShotKinds, AreFoundInRealStrikes) {
    table.Lay(RulesName::EightBallPoolRules, {{0, {}}});
    const Vector3 corner{1.25f, 0, 0.62f}, side{0, 0, 0.64f};
    const auto before = [](Vector3 pocket, Vector3 from, float metres) {
        return pocket - (pocket - from).Normalized() * metres;
    };
    const Vector3 far{-1.1f, 0, -0.5f};
    Expect(Pot(1, {{0, far}, {1, before(corner, far, 2.2f)}}, corner - far, 0.5f), {LongShot, AlwaysTrue},
           {BankShot, CannonShot, LuckyShot, OffBankShot, ThinShot, Trickshot}, "a ball along the table");
    const Vector3 near = before(corner, far, 0.8f);
    Expect(Pot(1, {{0, near}, {1, before(corner, far, 0.3f)}}, corner - near, 0.3f), {AlwaysTrue},
           {LongShot, BankShot, CannonShot, LuckyShot, ThinShot, DifficultShot}, "a ball at the pocket");
    Expect(Pot(2, {{0, near}, {1, before(corner, far, 0.4f)}, {2, before(corner, far, 0.25f)}}, corner - near,
               0.4f),
           {CannonShot, Trickshot}, {BankShot, LongShot, LuckyShot}, "a combination");

    // Into the middle pocket by way of the rail opposite.
    const Vector3 one{0.3f, 0, 0.1f}, mirrored{0, 0, -1.9f},
        behind = one - (mirrored - one).Normalized() * 0.3f;
    Expect(Pot(1, {{0, behind}, {1, one}}, mirrored - one, 0.45f), {BankShot, Trickshot},
           {CannonShot, LuckyShot, OffBankShot}, "a ball off the far rail");

    const Vector3 ball = before(side, {0, 0, 0}, 0.15f);
    Expect(Pot(1, {{0, {0.7f, 0, 0.36f}}, {1, ball}},
               Vector3{0.02f, 0, ball.z - 0.055f} - Vector3{0.7f, 0, 0.36f}, 0.5f),
           {ThinShot}, {BankShot, CannonShot, LongShot}, "a thin cut");
}

// At free pyramid any ball may be struck, and what it pots is no combination.
TEST_F(ShotKinds, GoByTheBallThatWasStruck) {
    table.Lay(RulesName::EightBallPoolRules, {{0, {}}});
    const Vector3 corner{1.25f, 0, 0.62f}, struck = corner * 0.5f, potted = corner * 0.8f;
    Pot(1, {{0, struck}, {1, potted}, {2, {}}}, corner - struck, 0.3f);
    PoolMatch& match = table.Match();
    const GameScore::PlayerShot& shot = *match.gameType->gameScore.lastShot();
    shot.hitInfo->hitBallParams.aimingBall = match.getBallIndex(match.cueBall.Get());
    match.cueBall = &table.Ball(2);
    Expect(KindsOf(shot), {AlwaysTrue}, {CannonShot, Trickshot}, "a plain pot");
}

// As the table stands after the shot.
TEST_F(ShotKinds, SayWhatIsLeft) {
    table.Lay(RulesName::NineBallRules, {{0, {}}});
    const Vector3 corner{1.25f, 0, 0.62f}, white = corner - Vector3{0.5f, 0, 0.5f},
                                           one = corner - Vector3{0.2f, 0, 0.2f};
    const auto pot = [&](std::vector<Laid> rest) {
        rest.insert(rest.end(), {{0, white}, {1, one}});
        return Pot(1, rest, corner - white, 0.2f, RulesName::NineBallRules);
    };
    Expect(pot({{9, {1.18f, 0, -0.5f}}}), {EasyFinalBall},
           {DifficultFinalBall, SelfSnookered, NoPottableBalls}, "a nine at the pocket");
    Expect(pot({{2, {1.1f, 0, -0.5f}}, {9, {}}}), {}, {EasyFinalBall, DifficultFinalBall, SelfSnookered},
           "a two before the nine");
}

TEST(ShotKindsByName, AllButOneExist) {
    EXPECT_FALSE(ShotClassifierFactory::Create(Default));
    EXPECT_FALSE(ShotClassifierFactory::Create(static_cast<ClassifierType>(29)));
    EXPECT_EQ(ShotClassifierFactory::allClassifiers().size(), 17u);
}

} // namespace
