#include "screens/editor/LevelEditorScreen.h"

#include "editor/UserChallenge.h"
#include "engine/core/Operations.h"
#include "engine/widgets/ButtonColors.h"
#include "engine/widgets/InterfaceRoot.h"
#include "play/PoolStarter.h"
#include "screens/editor/TableFromAbove.h"
#include "screens/match/PoolGameScreen.h"
#include "table/MenuSceneController.h"
#include "table/model/TableShape.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(BallSource)
DESCRIBED(LevelEditorScreen)

namespace {

constexpr int ballCount = 15;
constexpr float tableWidth = 852, tableHeight = 476;

PoolBallType BallNumber(int number) {
    return static_cast<PoolBallType>(static_cast<int>(PoolBallType::PoolBall1) + number - 1);
}

void Mark(const Ref<UISprite>& mark, bool isDone) {
    UITools::ChangeSprite(mark, isDone ? "check-on" : "check-off");
}

void Enable(const Ref<Button>& button, bool isEnabled) {
    if (button && button->IsEnabled() != isEnabled) button->SetEnabled(isEnabled);
}

} // namespace

void BallSource::OnPress(bool pressed) {
    if (!editor) return;
    if (pressed) editor->TakeBall(type);
    else editor->PutDownBall();
}

void BallSource::OnDrag(Vector2) {
    if (editor) editor->MoveBall();
}

void LevelEditorScreen::ListOperations(OperationList& list) {
    list.Add("GoBack", &LevelEditorScreen::GoBack);
    list.Add("Undo", &LevelEditorScreen::Undo);
    list.Add("Clear", &LevelEditorScreen::Clear);
    list.Add("Try", &LevelEditorScreen::Try);
    list.Add("ChangeCueBalls", &LevelEditorScreen::ChangeCueBalls);
}

void LevelEditorScreen::Open(std::shared_ptr<UserChallenge> challenge) {
    auto* screen = NavigationManager::instance()->GetObject<LevelEditorScreen>();
    if (!screen) return;
    screen->userChallenge = std::move(challenge);
    NavigationManager::instance()->Push(screen, true);
}

void LevelEditorScreen::OnCreated() {
    if (auto* source = table ? table->Get<BallSource>() : nullptr) source->editor = this;
    for (int number = 1; number <= ballCount; number++)
        if (auto* source = ballButtons.NextElement<BallSource>()) {
            source->editor = this;
            source->type = BallNumber(number);
            UITools::ChangeSprite(Ref<UISprite>(source->Get<UISprite>()), TableFromAbove::SpriteFor(source->type));
        }
}

void LevelEditorScreen::OnEnabled() {
    if (auto* menu = MenuSceneController::instance()) {
        menu->starter->DestroyCreatedObjects();
        menu->ShowPerspectiveCamera(MenuCameraPosition::StageMenu, true);
    }
}

void LevelEditorScreen::OnDisabled() { hand.reset(); }

void LevelEditorScreen::OnFrame(float seconds) {
    if (userChallenge) {
        FitToWindow();
        Show();
        ShowHand();
    }
    UILayer::OnFrame(seconds);
}

// ---- A ball in the hand ----

void LevelEditorScreen::TakeBall(PoolBallType type) {
    if (hand || !userChallenge) return;
    const Pointer::Touch& touch = Pointer::Current();
    const Vector2 finger = table->PlaceAt(touch.position);
    const bool isNew = type != PoolBallType::UnknownType;
    if (isNew) {
        if (userChallenge->FindBall(type)) return;
        hand = Hand{type, touch.id, {}, false, true};
    } else {
        float nearest = 4 * TableShape::Pool().ballRadius; // fingers are wide
        const auto look = [&](const BallSetting& ball) {
            const Vector2 way = Vector2{ball.position.x, ball.position.z} - finger;
            if (way.Magnitude() >= nearest) return;
            nearest = way.Magnitude();
            hand = Hand{ball.type, touch.id, way, true, false};
        };
        if (userChallenge->Position().cueBall) look(*userChallenge->Position().cueBall);
        std::ranges::for_each(userChallenge->Position().balls, look);
    }
    if (hand) userChallenge->BeginStep();
}

void LevelEditorScreen::MoveBall() {
    const Pointer::Touch& touch = Pointer::Current();
    if (!hand || hand->finger != touch.id) return;
    const Vector2 finger = table->PlaceAt(touch.position);
    const TableShape shape = TableShape::Pool();
    const Vector2 edge = shape.half + Vector2{1, 1} * shape.cushionDepth;
    hand->isOverTable = std::abs(finger.x) < edge.x && std::abs(finger.y) < edge.y;
    if (!hand->isOverTable) return;
    const Vector2 place = finger + hand->grip;
    userChallenge->LayBall(hand->type, {place.x, 0, place.y});
}

// Off the table it is taken away. A ball of the tray that was only tapped goes to the middle.
void LevelEditorScreen::PutDownBall() {
    const Pointer::Touch& touch = Pointer::Current();
    if (!hand || hand->finger != touch.id) return;
    constexpr float tap = 12;
    const bool isTap = touch.totalDelta.Magnitude() * InterfaceRoot::UnitsPerPixel() < tap;
    if (hand->isNew && isTap) userChallenge->LayBall(hand->type, {});
    else if (!hand->isOverTable) userChallenge->RemoveBall(hand->type);
    hand.reset();
}

// ---- What is shown ----

// The table is as large as there is room; on narrow screens the tray has two rows.
void LevelEditorScreen::FitToWindow() {
    const InterfaceRoot* root = InterfaceRoot::Current();
    if (!root || !room || !tray || !panel || !table) return;
    const bool isNarrow = root->Width() < 1040;
    panel->SetWidth(isNarrow ? 268 : 356);
    const Rect space = room->LocalRect();
    const float scale = std::min(1.0f, space.width / tableWidth), middle = space.Center().x;
    table->GetTransform().SetLocalScale({scale, scale, 1});
    table->GetTransform().SetLocalPosition({middle, space.yMax() - tableHeight * scale / 2, 0});

    const int rows = isNarrow ? 2 : 1, columns = (ballCount + rows - 1) / rows;
    const float width = tableWidth * scale, pitch = (width - 40) / static_cast<float>(columns);
    const float height = isNarrow ? 2 * pitch + 24 : 96;
    tray->SetSize(static_cast<int>(width), static_cast<int>(height));
    tray->GetTransform().SetLocalPosition({middle, space.yMax() - tableHeight * scale - 20 - height / 2, 0});
    int index = 0;
    for (const auto& button : ballButtons.UsedObjects()) {
        const int row = index / columns, column = index % columns;
        index++;
        const int size = static_cast<int>(pitch - 6);
        button->Get<Widget>()->SetSize(size, size);
        button->transform.SetLocalPosition({(static_cast<float>(column) - static_cast<float>(columns - 1) / 2) * pitch,
                                            (static_cast<float>(rows - 1) / 2 - static_cast<float>(row)) * pitch, 0});
    }
}

void LevelEditorScreen::Show() {
    const Challenge& position = userChallenge->Position();
    const int balls = position.numberOfPlayableBalls();
    const bool isPlayable = userChallenge->isPlayable(), isCleared = userChallenge->isCleared();
    table->Show(position, hand && !hand->isOverTable ? hand->type : PoolBallType::UnknownType);
    for (const auto& button : ballButtons.UsedObjects())
        UITools::SetAlpha(button, userChallenge->FindBall(button->Get<BallSource>()->type) ? 0.25f : 1);

    UITools::ChangeText(titleLabel, userChallenge->GetStageName());
    UITools::ChangeText(countLabel, std::to_string(balls) + " / " + std::to_string(ballCount));
    Loc::ChangeText(headlineLabel, L10N(isCleared    ? "Well laid"
                                        : isPlayable ? "Ready to try"
                                                     : "Lay the balls"));
    Loc::ChangeText(ballsLabel, Loc::Format(Loc::StrPlural("1 ball lies", balls, "{0} balls lie", "No ball yet"), balls));
    Loc::ChangeText(ballsHintLabel, L10N(isPlayable ? "drag off to remove" : "drag one in"));
    Loc::ChangeText(clearedLabel, L10N(isCleared ? "Cleared" : "Not cleared yet"));
    Loc::ChangeText(clearedHintLabel, L10N(isCleared ? "it can be done" : "pot them all"));
    Mark(ballsMark, isPlayable);
    Mark(clearedMark, isCleared);

    UITools::ChangeText(cueBallsLabel, position.numCueBalls);
    Enable(lessButton, position.numCueBalls > 1);
    Enable(moreButton, position.numCueBalls < UserChallenge::mostCueBalls);
    Enable(undoButton, userChallenge->canUndo());
    Enable(clearButton, isPlayable);
    Enable(tryButton, isPlayable);
}

void LevelEditorScreen::ShowHand() {
    const BallSetting* ball = hand && hand->isOverTable ? userChallenge->FindBall(hand->type) : nullptr;
    UITools::SetActive(closeUp, ball != nullptr);
    UITools::SetActive(marker, ball != nullptr);
    UITools::SetActive(ballInHand, hand && !hand->isOverTable);
    if (ball && closeUp) {
        const Vector3 place = Vector3{ball->position.x, ball->position.z, 0} * table->unitsPerMetre;
        constexpr float aside = 220, highest = tableHeight / 2 - 90;
        UITools::SetPosition(marker, place);
        closeUp->GetTransform().SetLocalPosition(
            {place.x + (place.x > 0 ? -aside : aside), std::clamp(place.y, -highest, highest), 0});
        closeUp->Show(userChallenge->Position(), ball->position);
    } else if (const Pointer::Touch* finger = hand ? Pointer::Find(hand->finger) : nullptr) {
        UITools::ChangeSprite(ballInHand, TableFromAbove::SpriteFor(hand->type));
        UITools::SetScreenPosition(Ref<Widget>(ballInHand.Get()), finger->position);
    }
}

// ---- Buttons ----

void LevelEditorScreen::GoBack() { NavigationManager::instance()->Pop(); }
void LevelEditorScreen::Undo() { userChallenge->Undo(); }
void LevelEditorScreen::Clear() { userChallenge->RemoveAllBalls(); }
void LevelEditorScreen::ChangeCueBalls(int by) {
    userChallenge->SetCueBalls(userChallenge->Position().numCueBalls + by);
}

void LevelEditorScreen::Try() {
    if (userChallenge->isPlayable()) PoolGameScreen::Open(userChallenge->GetGameParamsForValidate());
}
