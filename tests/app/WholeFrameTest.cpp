#include "aiming/MoveControl.h"
#include "aiming/StrikeMotion.h"
#include "app/PlayedGame.h"
#include "base/Random.h"
#include "base/Vector3Ex.h"
#include "display/pockets/PocketMark.h"
#include "engine/render/Camera.h"
#include "engine/widgets/Widget.h"
#include "physics/WorldCopy.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/shots/PocketContact.h"
#include "players/AimingFinger.h"
#include "players/OverPocketNominationManager.h"
#include "rules/framework/TableStateCheck.h"
#include "screens/menus/StartScreen.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "ui/navigation/NavigationManager.h"

#include <gtest/gtest.h>

namespace {

struct Plan {
    float angle = 0, power = 0;
    const BallPocketState* pot = nullptr;
};

// Knows how balls roll: tries each strike on a table of its own before it plays one.
class Experience {
public:
    explicit Experience(PoolMatch& playedMatch) : match(playedMatch) {
        copy.world.onCollision.Add<&Experience::OnCollision>(*this);
    }

    // The easiest pot, with the aim that the balls need. None when nothing can be potted for sure.
    std::optional<Plan> FindPot() {
        copy.CopyFrom(*match.world);
        PoolBalls balls;
        match.gameType->FillAvailableBalls(balls);
        look.FillBallPocketStates2(balls, *match.cueBall, *match.starter->selectedTableConfig->table);
        look.SortByWeight();
        const KoruPhysics::PhysicsBody& cue = match.cueBall->body();
        look.FindPottableBalls(look.ballPocketStates, cue, cue.currentTransform.position, *match.world, 3);
        for (const BestPoolBallResult& found : look.pottableBalls)
            for (const float power : {0.35f, 0.5f, 0.25f})
                for (const float aside : {0.0f, 0.1f, -0.1f, 0.2f, -0.2f, 0.4f, -0.4f, 0.6f, -0.6f}) {
                    const BallPocketState& pot = found.pottableState;
                    const float angle = AngleForAim(pot.cueToBallAimDirection) + aside;
                    if (Pots({angle, power, &pot}) && Pots({angle + 0.03f, power, &pot}) &&
                        Pots({angle - 0.03f, power, &pot}))
                        return Plan{angle, power, &pot};
                }
        return {};
    }
    // At any ball that may be hit, hard enough that something reaches a cushion.
    Plan AtABall() {
        PoolBalls balls;
        match.gameType->FillAvailableBalls(balls);
        const PoolBall* ball = TableStateCheck::instance()->GetSelectedBall(balls, match);
        return {AngleForAim(ball->body().currentTransform.position -
                            match.cueBall->body().currentTransform.position),
                0.5f};
    }

private:
    bool Pots(const Plan& plan) {
        copy.Restore();
        wanted = plan.pot;
        isPotted = isSpoilt = false;
        KoruPhysics::PhysicsBody& white = *copy.CopyOf(&match.cueBall->body());
        white.ApplyForce(match.GetActivePlayer()->GetNewMotion(plan.power, plan.angle));
        for (float time = 0; time < 20 && IsMoving(); time += 0.5f)
            copy.world.Step(0.5f, 1.0f / 60, time);
        return isPotted && !isSpoilt;
    }
    bool IsMoving() const {
        for (const KoruPhysics::PhysicsBody* body : copy.world.physicsBodies())
            if (body->isDynamic() && body->myMotion.isMoving()) return true;
        return false;
    }
    void OnCollision(KoruPhysics::Collision& collision) {
        const PocketContact pot = PocketContact::Of(collision);
        if (!pot) return;
        collision.isCanceled = true;
        pot.body->Stop();
        copy.world.RemovePhysicsBody(pot.body);
        const auto* ball = pot.body->GetUserData<PoolBall>();
        const PocketDefinition* pocket = match.starter->selectedTableConfig->table->GetClosestPocket(
            pot.pocket->currentTransform.position);
        if (ball == wanted->ball)
            (pocket == wanted->pocket->definition ? isPotted : isSpoilt) = true;
        else
            isSpoilt |= ball == match.cueBall || IsEightBall(ball->myType);
    }

    PoolMatch& match;
    KoruPhysics::WorldCopy copy;
    TableStateCheck look;
    const BallPocketState* wanted = nullptr;
    bool isPotted = false, isSpoilt = false; // the wanted pot; by another one
};

// Two friends with one tablet: whoever's turn it is, these fingers play it.
class Fingers {
public:
    explicit Fingers(PlayedGame& touchedGame) : game(touchedGame), aiming(touchedGame) {}

    void PlayTurn() {
        PoolMatch& match = *game.Match();
        const PoolPlayerBase& person = *match.GetActivePlayer();
        if (person.turnParams.isFirstBreak) return game.Strike(1);
        Experience experience(match);
        const auto& bounds = person.turnParams.bounds; // the D is too small for this
        const bool isAnywhere = bounds && bounds->boundsType == PositionBoundsType::KeepInTable;
        if (person.turnParams.canMoveCueBall && isAnywhere) PutCueBallBehindABall();
        const Plan strike = experience.FindPot().value_or(experience.AtABall());
        if (person.turnParams.isNominationOfPocketNeeded) CallPocket(strike);
        ASSERT_TRUE(aiming.AimAt(person, strike.angle, 0.02f));
        aiming.Lift();
        game.Frames(10);
        game.Strike(Lerp(0.06f, 1, strike.power));
    }

private:
    // The one of the pot, or any.
    void CallPocket(const Plan& strike) {
        const auto& pockets = game.Match()->starter->selectedTableConfig->table->pockets;
        const auto index = strike.pot ? strike.pot->pocket - pockets.data() : 0;
        for (const PocketMark* mark : game.GetScene().FindAll<PocketMark>()) {
            if (!mark->Owner().IsActive() || mark->pocketIndex != index) continue;
            const Vector3 at = mark->GetTransform().Position();
            game.Tap({at.x + 640, at.y + 360});
        }
        game.Frames(60);
        EXPECT_EQ(game.GetScene().Find<OverPocketNominationManager>()->GetSelectedPocketIndex(), index);
    }
    void PutCueBallBehindABall() {
        PoolMatch& match = *game.Match();
        const BallTable& table = *match.starter->selectedTableConfig->table;
        PoolBalls balls;
        match.gameType->FillAvailableBalls(balls);
        TableStateCheck look;
        look.FillBallPocketStatesWhenCueBallCanMove(balls, table);
        look.SortByWeight();
        for (const BallPocketState& pot : look.ballPocketStates) {
            const Vector3 place = pot.ballPos - pot.ballToPocketDirection * 0.3f;
            if (!BallTable::IsBallPositionInTable(place, 0.03f, table.innerTableSize())) continue;
            return DragCueBallTo(place);
        }
    }
    // By its handle, as far as the glass reaches; then the view has followed, and the finger takes it again.
    void DragCueBallTo(Vector3 place) {
        place.y = WhitePlace().y;
        for (int grab = 0; grab < 8 && Distance(WhitePlace(), place) > 0.01f; grab++) {
            CarryCueBallTowards(place);
            game.Frames(30);
        }
        EXPECT_LT(Distance(WhitePlace(), place), 0.02f) << "the ball cannot be brought there";
    }
    void CarryCueBallTowards(Vector3 place) {
        const Camera& eye = *game.Match()->ui->perspectiveCamera;
        const MoveControl& handle = *game.GetScene().Find<MoveControl>();
        const Vector3 grip = handle.myWidget->WorldCenter();
        Vector2 finger{640 + grip.x, 360 + grip.y};
        game.Press(finger);
        EXPECT_TRUE(handle.isMoving());
        const Rect glass{20, 20, 1240, 680};
        for (int i = 0; i < 60 && glass.Contains(finger) && Distance(WhitePlace(), place) > 0.005f; i++) {
            const Vector3 way = eye.WorldToScreen(place) - eye.WorldToScreen(WhitePlace());
            finger += Vector2{way.x, way.y} * 0.3f;
            game.Move({Clamp(finger.x, 0.0f, 1280.0f), Clamp(finger.y, 0.0f, 720.0f)});
        }
        game.Release();
    }
    Vector3 WhitePlace() const { return game.Match()->cueBall->body().currentTransform.position; }

    PlayedGame& game;
    AimingFinger aiming;
};

struct Choice {
    const char* name;
    Vector2 game, opponent; // where the start screen has them
};
constexpr Vector2 aFriend{-1, -1}, beginner{100, 184}; // a friend is there from the first start on
constexpr Choice choices[] = {
    {"EightBallWithAFriend", {250, 556}, aFriend},
    {"NineBallWithTheComputer", {250, 466}, beginner},
    {"SnookerWithTheComputer", {250, 376}, beginner},
};
class WholeFrame : public testing::TestWithParam<Choice> {};

// Nothing is recorded: the fingers look at the table and play what lies there.
TEST_P(WholeFrame, IsPlayedByTouchesFromTheStartScreenToTheNextFrame) {
    Chance::SeedAll(2);
    PlayedGame game;
    const auto isAtStart = [] {
        return NavigationManager::instance()->TopLayer()->Get<StartScreen>() != nullptr;
    };
    game.Tap(GetParam().game);
    if (GetParam().opponent != aFriend) game.Tap(GetParam().opponent);
    game.Tap({1080, 180}); // play
    ASSERT_TRUE(game.Match());
    const size_t balls = game.Match()->balls.size();
    Fingers fingers(game);
    const HitInfo& hit = *game.Match()->gameType->currentHit;
    for (int turn = 0; turn < 200 && !game.Match()->gameDone; turn++) {
        game.WaitForTurn();
        const int before = hit.turnNumber;
        if (game.Match()->GetActivePlayer()->isHumanPlayer()) fingers.PlayTurn();
        const auto isOver = [&] { return game.Match()->gameDone || hit.turnNumber > before; };
        for (int i = 0; i < 20 * 60 && !isOver(); i++)
            game.Frame(1.0 / 20);
        ASSERT_TRUE(isOver()) << "no strike came of it";
    }
    ASSERT_TRUE(game.Match()->gameDone);
    game.SkipToResult();
    EXPECT_FALSE(isAtStart()) << "the result is there to be read";
    const Ref<PoolMatch> played = game.Match();
    game.Tap({760, 80}); // rematch
    game.Frames(60);
    EXPECT_FALSE(played);
    ASSERT_TRUE(game.Match());
    EXPECT_EQ(game.Match()->balls.size(), balls);
    EXPECT_EQ(game.Match()->gameType->activePlayerTag(), 1) << "the other one breaks";
}

INSTANTIATE_TEST_SUITE_P(Play, WholeFrame, testing::ValuesIn(choices),
                         [](const auto& choice) { return choice.param.name; });

} // namespace
