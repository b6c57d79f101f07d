// What the match's screen shows of balls, pockets and players over a real table, though nobody looks.

#include "ai/CareerPoolAIPlayer.h"
#include "display/balls/BallRampUI.h"
#include "display/balls/InGamePottedBallsDisplay.h"
#include "display/balls/OverBallsNumberOverlay.h"
#include "display/balls/PottedBallsCurrentShotDisplay.h"
#include "display/balls/UICuesContainer.h"
#include "display/balls/UIPoolBall.h"
#include "display/pockets/OverPocketDisplay.h"
#include "display/pockets/PocketMark.h"
#include "display/pockets/PocketMarkSize.h"
#include "display/pockets/PocketNomination.h"
#include "display/seats/FloatingPlayerDisplay.h"
#include "engine/render/MeshRenderer.h"
#include "engine/widgets/WidgetCollider.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/SimResult.h"
#include "players/CueAnimator.h"
#include "players/OverPocketNominationManager.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/match/TestPieces.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "ui/widgets/UISprite.h"

#include <deque>

namespace {

class OverTheTable : public TestPieces<> {
protected:
    OverTheTable() {
        auto params = std::make_shared<PoolGameParams>();
        params->matchRules = PoolGameParams::GameRules::EightBall;
        params->useActionEightBall = true;
        params->rulesName = RulesName::EightBallPoolRules;
        params->numBalls = 15;
        params->numLines = 5;
        params->myType = params->opponentType = PoolGameParams::Opponent::HumanPlayerExtendPos;
        starter.StartGame(params);
        for (const Ref<PoolPlayerBase>& player : starter.match->players)
            player->Owner().SetActive(false); // they would move the camera
        starter.match->dontUpdateBodies = true;
    }

    template<class T> T& At(const Component& piece, const char* path) {
        return *piece.Owner().FindPath(path)->Get<T>();
    }
    // From above, and from a little behind the middle towards the right end.
    void LookDown() { Look({0, 10.5f, 0}, {90, 90, 0}); }
    void LookAlong() { Look({-0.4f, 8.6f, 0}, {25, 90, 0}); }
    void Look(Vector3 from, Vector3 turn) { camera.GetTransform().SetPose(from, Quaternion::Euler(turn)); }
    PoolBall& Ball(PoolBallType type) {
        for (const Ref<PoolBall>& ball : starter.match->balls)
            if (ball->myType == type) return *ball;
        throw std::out_of_range("no such ball");
    }
    Vector3 Pocket(size_t index) {
        return starter.selectedTableConfig->table->pockets[index].definition->GetTransform().Position();
    }
    void Touch(InputEvent::Kind kind, Vector2 at) {
        game.input.Feed({.kind = kind, .position = at});
        game.Frame();
    }
    // Where a widget stands on the screen of 1280 x 720.
    static Vector2 Pixel(const SceneObject& widget) {
        const Vector3 place = widget.transform.Position();
        return {place.x + 640, place.y + 360};
    }

    PoolStarter& starter = *Copy(*SceneTemplates::Find("match/Play")).Get<PoolStarter>();
    Camera& camera = *starter.ui->perspectiveCamera;
};

TEST_F(OverTheTable, ABallIsKnownByNumberBandAndColour) {
    auto& icon = Make<UIPoolBall>("screens/match/balls/BallIcon");
    struct Case {
        PoolBallType type;
        const char *number, *sprite;
        bool hasBand;
    };
    for (const Case& c : {Case{PoolBallType::PoolBall12, "12", "p_ball4", true},
                          {PoolBallType::PoolBall8, "8", "p_ball8", false},
                          {PoolBallType::PoolBall9, "9", "p_ball1", true},
                          {PoolBallType::CueBall, "", "button_circle", false}}) {
        icon.Init(c.type, true);
        EXPECT_EQ(icon.numberLabel->Text(), c.number);
        EXPECT_EQ(icon.ballColorSprite->SpriteName(), c.sprite);
        EXPECT_EQ(icon.stripesContainer->Owner().IsActive(), c.hasBand);
    }
}

TEST_F(OverTheTable, PotsOfAShotStandInARowOverTheLastPocket) {
    LookDown();
    auto& row = Make<InGamePottedBallsDisplay>("screens/match/balls/PottedInShot");
    HitInfo& hit = *starter.match->gameType->currentHit;
    std::deque<KoruPhysics::PhysicsBody> bodies;
    const auto pot = [&](PoolBallType ball, size_t pocket, float time) {
        KoruPhysics::PhysicsBody& body = bodies.emplace_back(); // of no pocket: the nearest one counts
        body.currentTransform.position = Pocket(pocket) + Vector3{0.05f, 0, 0};
        hit.BallPotted(Ball(ball), body).time = time;
        row.Show(hit, -1);
    };
    const auto icon = [&](size_t i) -> SceneObject& { return *row.ballsPool.UsedObjects()[i]; };
    const auto isArriving = [&](size_t i) { return icon(i).Get<UIPoolBall>()->inAnimation->isPlaying(); };

    pot(PoolBallType::PoolBall3, 1, 1.99f);
    game.Frames(60);
    pot(PoolBallType::CueBall, 4, 2);
    EXPECT_EQ(row.marker.mainContainer->Width(), 110);
    EXPECT_FLOAT_EQ(icon(0).transform.LocalPosition().x, -25);
    EXPECT_FLOAT_EQ(icon(1).transform.LocalPosition().x, 25);
    EXPECT_FALSE(isArriving(0));
    EXPECT_TRUE(isArriving(1));
    const Vector3 over = camera.WorldToScreen(Pocket(4));
    EXPECT_NEAR(Distance(Pixel(row.Owner()), Vector2{over.x, over.y}), 0, 1);

    row.Show(hit, 2); // what fell before the second second
    EXPECT_EQ(row.ballsPool.usedCount(), 1);
    row.Hide();
    EXPECT_FALSE(row.Owner().IsActive());
    hit.Clear();
    row.Show(hit, -1);
    EXPECT_FALSE(row.Owner().IsActive());
}

TEST_F(OverTheTable, APocketIsCalledByATapWhereverItLies) {
    LookAlong();
    auto& pockets = Make<OverPocketNominationManager>("screens/match/pockets/Pockets");
    using Manager = OverPocketNominationManager;
    pockets.Init(*starter.match);
    pockets.SetNominationTableUIActive(Manager::NominationState::IsNominating,
                                       pockets.GetOptions(Manager::PocketNominationType::SinglePocket), true);
    game.Frames(2);
    const auto mark = [&](int i) -> PocketMark& {
        return dynamic_cast<PocketMark&>(*pockets.NominationForIndex(i));
    };
    const auto mouth = [&](size_t i) { return Pocket(i) + Axis::up * 0.035f; }; // between the rails
    int told = 0;
    pockets.onNominationSelected = [&] { told++; };
    for (int i = 0; i < 6; i++) {
        const Vector3 place = Pocket(static_cast<size_t>(i));
        const Vector2 shown = Pixel(mark(i).Owner());
        const bool isAhead = place.x > 0.5f; // the others lie beside and behind the player
        if (isAhead) {
            const Vector3 point = camera.WorldToScreen(mouth(static_cast<size_t>(i)));
            EXPECT_NEAR(Distance(shown, Vector2{point.x, point.y}), 0, 1) << i;
        }
        EXPECT_EQ(shown.x > 640, place.z < 0) << i; // to the right
        EXPECT_TRUE((Rect{140, 100, 1000, 516}.Contains(shown))) << i;
        Touch(InputEvent::Kind::FingerDown, shown);
        EXPECT_EQ(mark(i).state(), PocketMark::NominationState::Selecting);
        Touch(InputEvent::Kind::FingerUp, shown);
        EXPECT_EQ(mark(i).state(), PocketMark::NominationState::ShowingOptions);
        EXPECT_EQ(pockets.selectedNomination, &mark(i));
        EXPECT_EQ(told, i + 1);
    }
    Touch(InputEvent::Kind::FingerDown, Pixel(mark(0).Owner()));
    Touch(InputEvent::Kind::FingerMove, {640, 360}); // thinks better of it
    Touch(InputEvent::Kind::FingerUp, {640, 360});
    EXPECT_EQ(mark(0).state(), PocketMark::NominationState::ShowingOptions);
    EXPECT_EQ(told, 6);

    // The player chooses how large the marks are; near and far they are the same.
    auto& sizes = *pockets.GetBelow<OverPocketNominationUISizeScreen>();
    const auto width = [&](int i) { return mark(i).optionSpriteParent->transform.WorldScale().x; };
    EXPECT_FLOAT_EQ(width(0), 1);
    game.Frame();
    sizes.buttons.UsedObjects()[2]->Get<PocketNominationSizeOption>()->ClickEvent();
    game.Frame();
    for (int i = 0; i < 6; i++)
        EXPECT_FLOAT_EQ(width(i), 2 / 1.5f);
    EXPECT_EQ(sizes.buttons.usedCount(), 3);

    pockets.SetNominationTableUIActive(Manager::NominationState::JustNominated, {&mark(2)}, false);
    game.Frame();
    EXPECT_TRUE(mark(2).Owner().IsActive());
    EXPECT_FALSE(mark(2).colliderSceneObject->IsActive());
    EXPECT_FALSE(mark(1).Owner().IsActive());

    // The view turns to a ball, and the pin stays with its pocket up to the edge of the picture.
    camera.view.fieldOfView = 20;
    camera.GetTransform().LookAt(Pocket(2));
    camera.GetTransform().LookAt(camera.ViewportToWorld({0.96f, 0.5f, 2}));
    game.Frame();
    const Vector3 point = camera.WorldToScreen(mouth(2));
    EXPECT_LT(point.x, 100);
    EXPECT_NEAR(Distance(Pixel(mark(2).Owner()), Vector2{point.x, point.y}), 0, 1);
}

TEST_F(OverTheTable, AButtonStandsOverEachPocketUntilOneIsNamed) {
    LookDown();
    auto& panel = Make<PocketNomination>("screens/match/pockets/PocketButtons");
    panel.Show(starter.selectedTableConfig->table->pockets);
    const auto& buttons = panel.listElementPool.UsedObjects();
    ASSERT_EQ(buttons.size(), 6u);
    auto& button = *buttons[2]->Get<PocketNominationButton>();
    button.overPocketY = 40;
    game.Frame();
    const Vector3 point = camera.WorldToScreen(Pocket(2));
    EXPECT_NEAR(Distance(Pixel(*buttons[2]), Vector2{point.x, point.y + 40}), 0, 0.01f);
    button.Nominate();
    EXPECT_FALSE(buttons[2]->IsActive());
    EXPECT_TRUE(panel.nominatedPocketDisplay->Owner().IsActive());
    EXPECT_EQ(panel.nominatedPocketDisplay->pocket, button.pocket);
}

TEST_F(OverTheTable, ATurnsPotsAreListedInOrder) {
    LookDown();
    auto& lists = Make<PottedBallsCurrentShotDisplay>("screens/match/balls/PottedInTurn");
    lists.bottonPanel.ignoreBalls = {PoolBallType::CueBall};
    lists.showAllBalls = true;
    KoruPhysics::PhysicsBody pocket;
    pocket.currentTransform.position = Pocket(1);
    for (const PoolBallType type : {PoolBallType::PoolBall4, PoolBallType::CueBall, PoolBallType::PoolBall9})
        lists.AddBall(Ball(type), &pocket);
    game.Frame();
    const auto& low = lists.bottonPanel.showBalls;
    ASSERT_EQ(low.size(), 2u);
    EXPECT_EQ(low[1]->type, PoolBallType::PoolBall9);
    EXPECT_FLOAT_EQ(low[1]->GetTransform().LocalPosition().x, -78);
    EXPECT_EQ(lists.bottonPanel.panelBck->Width(), 112);
    EXPECT_EQ(lists.overPocketPanel.showBalls.size(), 3u);
    const Vector3 point = camera.WorldToScreen(Pocket(1));
    EXPECT_NEAR(Distance(Pixel(*lists.overPocketPanel.displayPanel), Vector2{point.x, point.y + 64}), 0, 1);
    lists.StartNewTurn();
    EXPECT_EQ(low.size(), 2u);
    EXPECT_TRUE(lists.overPocketPanel.showBalls.empty());
    lists.StartNewGame();
    EXPECT_TRUE(low.empty());
}

TEST_F(OverTheTable, WordsOverAPocketGoAfterThreeSecondsOfBeingSeen) {
    auto& display = Make<OverPocketDisplay>("screens/match/pockets/PocketDisplay");
    const auto words = [&] { return display.textLabel->Text(); };
    display.Show(Pocket(0), &camera);
    display.ShowLabel("bank shot");
    game.Frames(60);
    display.ShowLabel("carom");
    EXPECT_EQ(words(), "carom\nbank shot");
    game.Frames(121);
    EXPECT_EQ(words(), "carom");
    display.Hide();
    game.Frames(300);
    display.Show(Pocket(0), &camera);
    EXPECT_EQ(words(), "carom");
    game.Frames(61);
    EXPECT_EQ(words(), "");

    // Two pots of one shot.
    for (const int pocket : {1, 2}) {
        auto& own = dynamic_cast<OverPocketDisplay&>(display.GetDisplayForPocket(Pocket(pocket)));
        own.Show(Pocket(pocket), &camera);
        own.ShowLabel("pot " + std::to_string(pocket));
        EXPECT_EQ(own.textLabel->Text(), "pot " + std::to_string(pocket));
        EXPECT_EQ(&own, &display.GetDisplayForPocket(Pocket(pocket)));
    }
    EXPECT_EQ(words(), "");

    struct Case {
        int count;
        const char *extra, *text;
    };
    for (const Case& c : {Case{1, "", ""}, {1, "bank", "bank"}, {3, "", "x3"}, {3, "bank", "x3, bank"}}) {
        display.ShowAchievements(c.count, c.count > 1, c.extra);
        EXPECT_EQ(display.achievementCountLabel->Text(), c.text);
        EXPECT_EQ(display.achievementCountLabel->Owner().IsActive(), *c.text != 0);
        EXPECT_EQ(display.Owner().FindPath("Look/Goals/Star")->IsActive(), c.count > 1);
        EXPECT_FALSE(display.textLabel->Owner().IsActive());
    }
}

TEST_F(OverTheTable, PottedBallsRollUpInTheRack) {
    using State = BallRampUI::RollingBall::State;
    auto& ramp = Make<BallRampUI>("screens/match/balls/BallRamp");
    const auto& balls = ramp.RollingBalls();
    CollisionEvent pots[3];
    const PoolBallType types[] = {PoolBallType::PoolBall3, PoolBallType::CueBall, PoolBallType::PoolBall9};
    for (size_t i = 0; i < 3; i++) {
        pots[i].type = CollisionEvent::Type::BallPotted;
        pots[i].ball1 = &Ball(types[i]);
    }
    ramp.Init(starter);
    ramp.OnCollision({&pots[0]}, {}); // in a match that does not show it
    EXPECT_TRUE(balls.empty());

    ramp.Show();
    ramp.OnCollision({&pots[0], &pots[1], &pots[2]}, {});
    ASSERT_EQ(balls.size(), 3u);
    const auto place = [&](size_t i) { return balls[i]->ballUI.ball()->GetTransform().LocalPosition().x; };
    const float right = ramp.ballRack->LocalRect().xMax(), radius = balls[0]->ballUI.radius();
    EXPECT_FLOAT_EQ(radius, ramp.ballRack->LocalRect().width / 32);
    const Quaternion before = balls[0]->Turning().LocalRotation();
    game.Frame();
    EXPECT_FALSE(balls[1]->ballUI.ball()->ballRenderer->IsOn()); // waits until the way is free
    game.Frames(150);
    for (size_t i = 0; i < 3; i++) {
        EXPECT_EQ(balls[i]->state, State::Stopped);
        EXPECT_NEAR(place(i), right - radius / 2 - 2 * radius * static_cast<float>(i), 0.01f);
    }
    EXPECT_GT(std::fabs(Dot(before, balls[0]->Turning().LocalRotation())), 0.9999f);

    ramp.RemoveBall(Ball(PoolBallType::CueBall));
    game.Frames(29);
    EXPECT_EQ(balls.size(), 3u);
    game.Frames(3);
    EXPECT_EQ(balls.size(), 2u);
    game.Frames(30);
    EXPECT_NEAR(place(1), right - radius / 2 - 2 * radius, 0.01f);

    // What the table says counts: the nine was potted, the three is back.
    BoardState& board = starter.match->gameType->currentHit->stateAtStart;
    board.RecordStatesFromMatch(*starter.match);
    board.GetBallState(&Ball(PoolBallType::PoolBall9))->isInGame = false;
    board.GetBallState(&Ball(PoolBallType::PoolBall5))->isInGame = false;
    ramp.AddMissingBallsFromGameType();
    game.Frames(150);
    ASSERT_EQ(balls.size(), 2u);
    EXPECT_EQ(balls[1]->ballUI.ball()->myType, PoolBallType::PoolBall5);

    ramp.Hide();
    EXPECT_TRUE(balls.empty());
    game.Frames(30);
    EXPECT_FALSE(ramp.Owner().IsActive());
    EXPECT_EQ(ramp.state, BallRampUI::UIState::Disabled);
}

TEST_F(OverTheTable, NumbersComeWithTheAimAndShrinkWithDistance) {
    LookAlong();
    auto& numbers = Make<OverBallsNumberOverlay>("screens/match/balls/BallNumbers");
    PoolBall &near = Ball(PoolBallType::PoolBall1), &far = Ball(PoolBallType::PoolBall12),
             &behind = Ball(PoolBallType::PoolBall3);
    const float y = near.GetTransform().Position().y;
    near.body().currentTransform.position = {0.3f, y, 0};
    far.body().currentTransform.position = {1, y, 0.2f};
    behind.body().currentTransform.position = {-1.1f, y, 0};
    for (PoolBall* ball : {&near, &far, &behind})
        ball->perspectiveCamera = &camera;
    numbers.Init({&near, &far, &behind});
    const auto& shown = numbers.numberOverlayPool.UsedObjects();
    const auto size = [&](size_t i) { return shown[i]->transform.LocalScale().x; };
    game.Frames(30);
    EXPECT_FALSE(shown[0]->IsActive());
    numbers.Show();
    game.Frames(120);
    EXPECT_TRUE(shown[0]->IsActive());
    EXPECT_FALSE(shown[2]->IsActive());
    EXPECT_GT(size(0), 1.3f * size(1));
    EXPECT_EQ(shown[1]->Get<BallNumberOverlay>()->label->Text(), "12");
    numbers.Hide();
    EXPECT_EQ(numbers.numberOverlayPool.usedCount(), 0);
}

TEST_F(OverTheTable, TheOpponentsCardFollowsHisCueAndStaysInView) {
    LookAlong();
    auto& card = Make<FloatingPlayerDisplay>("screens/match/seats/OpponentCard");
    CareerPoolAIPlayer mara{.nameId = "Mara", .playerName = "Mara"},
        theo{.nameId = "Theo", .playerName = "Theo"};
    card.ShowCareerPlayer(&mara);
    EXPECT_EQ(card.playerNameLabel->Text(), "MARA");
    card.Hide();
    card.playerNameLabel->SetText("kept");
    card.ShowCareerPlayer(&mara);
    EXPECT_EQ(card.playerNameLabel->Text(), "kept");
    card.ShowPlayer("Ines", "portrait-ines"); // somebody else meanwhile
    EXPECT_FALSE(card.cueContainer->Owner().IsActive());
    card.ShowCareerPlayer(&mara);
    EXPECT_EQ(card.playerNameLabel->Text(), "MARA");

    card.ShowMessage(1, "unseen");
    EXPECT_FALSE(card.messageContainer->Owner().IsActive());
    card.Show(nullptr, nullptr, &camera, false);
    card.SetRestrictToScreen(true);
    for (const Vector3 place : {Vector3{0.6f, 8, 0}, {-3, 8, 0.1f}, {-3, 8, -0.1f}, {0, 8, 4}}) {
        card.SetWorldPosition(place);
        game.Frame();
        const Vector2 middle = Pixel(card.Owner());
        EXPECT_GE(middle.x, 125);
        EXPECT_LE(middle.x, 1155);
        EXPECT_GE(middle.y, 38);
        EXPECT_LE(middle.y, 682);
    }
    card.ShowMessage(1, "Nice shot");
    game.Frames(30);
    EXPECT_TRUE(card.messageContainer->Owner().IsActive());
    game.Frames(90);
    EXPECT_FALSE(card.messageContainer->Owner().IsActive());
}

TEST_F(OverTheTable, TheCardShrinksTowardsTheEdgeOrWithDistance) {
    LookAlong();
    auto& card = Make<FloatingPlayerDisplay>("screens/match/seats/OpponentCard");
    card.boundaryWidget = &game.Make<Widget>(1280, 720);
    card.changeScaleWithDistance = true;
    card.distanceRangeForScaleChange = {0, 300};
    card.scaleRangeWithDistance = {0.5f, 1};
    card.screenOffset = {};
    card.restrictWidgetToScreen = false;
    card.Show(starter.ui->cueAnimator.Get(), nullptr, &camera, false);
    const auto size = [&](Vector3 place) {
        card.SetWorldPosition(place);
        game.Frames(2); // the size follows the place
        return card.innerScaleWidget->GetTransform().LocalScale().x;
    };
    EXPECT_NEAR(size(camera.ScreenToWorld({640, 360, 2})), 1, 0.01f);
    const float half = static_cast<float>(card.enclosingWidget->Width()) / 2;
    EXPECT_NEAR(size(camera.ScreenToWorld({half, 360, 2})), 0.5f, 0.01f); // touches the edge

    card.scalingType = FloatingPlayerDisplay::ScalingType::CameraForwardProjection;
    card.distanceRangeForScaleChange = {1, 3};
    Transform& cue = starter.ui->cueAnimator->GetTransform();
    for (const auto& [depth, expected] : {std::pair{0.5f, 1.0f}, {2, 0.75f}, {4, 0.5f}}) {
        cue.SetPosition(camera.ScreenToWorld({900, 200, depth}));
        EXPECT_NEAR(size({}), expected, 0.001f);
    }
}

TEST_F(OverTheTable, CueBallsAreSpentFromARowThatShrinksToFit) {
    auto& row = Make<UICuesContainer>("screens/match/balls/CueBallsLeft");
    row.container->SetWidth(200);
    row.ballTemplate->bck->SetWidth(50);
    row.Init(5);
    const auto token = [&](size_t i) -> SceneObject& { return *row.Owner().Children()[i + 1]; };
    EXPECT_FLOAT_EQ(token(0).Get<UICuesContainerBall>()->bck->GetTransform().LocalScale().x, 0.8f);
    EXPECT_FLOAT_EQ(token(4).transform.LocalPosition().x, 80);
    row.SetNumActiveBalls(5);
    int spent = 0;
    row.SpendActiveBall(4, {[&] { spent++; }});
    game.Frames(30);
    EXPECT_EQ(spent, 0);
    game.Frames(40);
    EXPECT_EQ(spent, 1);
    EXPECT_FALSE(token(4).Get<UICuesContainerBall>()->ball->Owner().IsActive());
    row.SpendActiveBall(5, {[&] { spent++; }});
    EXPECT_EQ(spent, 2);
}

} // namespace
