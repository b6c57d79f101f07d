#include "screens/editor/LevelEditorScreen.h"

#include "editor/FreePlace.h"
#include "editor/UserChallenge.h"
#include "engine/core/Operations.h"
#include "engine/widgets/ButtonColors.h"
#include "engine/widgets/InterfaceRoot.h"
#include "screens/editor/StageNameDialog.h"
#include "screens/editor/TableFromAbove.h"
#include "screens/match/PoolGameScreen.h"
#include "table/LevelPropsDB.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(BallSource)
DESCRIBED(LevelEditorScreen)

namespace {

constexpr float tableWidth = 852, tableHeight = 476;

void Mark(const Ref<UISprite>& mark, bool isDone) {
    UITools::ChangeSprite(mark, isDone ? "check-on" : "check-off");
}

void Enable(const Ref<Button>& button, bool isEnabled) {
    if (button && button->IsEnabled() != isEnabled) button->SetEnabled(isEnabled);
}

} // namespace

void BallSource::OnPress(bool pressed) {
    if (!editor) return;
    if (pressed)
        editor->TakeBall(*this);
    else
        editor->PutDownBall();
}

void BallSource::OnDrag(Vector2) {
    if (editor) editor->MoveBall();
}

void LevelEditorScreen::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("Undo", &LevelEditorScreen::Undo);
    list.Add("Clear", &LevelEditorScreen::Clear);
    list.Add("Try", &LevelEditorScreen::Try);
    list.Add("Done", &LevelEditorScreen::Done);
    list.Add("Rename", &LevelEditorScreen::Rename);
    list.Add("ChangeGrid", &LevelEditorScreen::ChangeGrid);
    list.Add("ChangeTray", &LevelEditorScreen::ChangeTray);
    list.Add("ChangeCueBalls", &LevelEditorScreen::ChangeCueBalls);
}

void LevelEditorScreen::Open(std::shared_ptr<UserChallenge> challenge) {
    auto* screen = NavigationManager::instance()->GetObject<LevelEditorScreen>();
    if (!screen) return;
    screen->userChallenge = std::move(challenge);
    NavigationManager::instance()->Push(screen, true);
}

void LevelEditorScreen::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    FillTray();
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

void LevelEditorScreen::FillTray() {
    if (!userChallenge) return;
    if (auto* source = table ? table->Get<BallSource>() : nullptr) source->editor = this;
    ballButtons.ClearPool(false);
    const auto add = [&](std::optional<PoolBallType> type, const std::string& prop,
                         const std::string& sprite) {
        auto* source = ballButtons.NextElement<BallSource>();
        if (!source) return;
        source->editor = this;
        source->type = type;
        source->prop = prop;
        UITools::ChangeSprite(Ref<UISprite>(source->Get<UISprite>()), sprite);
    };
    if (areThingsShown)
        for (const auto& item : LevelPropsDB::instance()->props)
            add({}, item.name, item.sprite);
    else
        for (const PoolBallType type : userChallenge->room().BallsForRule())
            add(type, {}, TableFromAbove::SpriteFor(type));
    ballButtons.HideUnused();
    UITools::ChangeSprite(trayIcon, areThingsShown ? "ball-8" : "prop-post");
}

void LevelEditorScreen::ChangeTray() {
    areThingsShown = !areThingsShown;
    FillTray();
}

// The table takes no more of it.
bool LevelEditorScreen::IsSpent(const BallSource& source) const {
    return source.type ? userChallenge->CountOf(*source.type) >= ChallengeRoomsDB::Room::MostOf(*source.type)
                       : userChallenge->Position().props.size() >= UserChallenge::mostProps;
}

// ---- Something in the hand ----

void LevelEditorScreen::TakeBall(const BallSource& source) {
    if (hand || !userChallenge) return;
    const Pointer::Touch& touch = Pointer::Current();
    if (source.type || !source.prop.empty()) {
        if (IsSpent(source)) return;
        hand = Hand{source.type, source.prop, {}, touch.id, {}, false};
        return userChallenge->BeginStep();
    }
    const Vector2 finger = table->PlaceAt(touch.position);
    float nearest = 4 * TableOf(userChallenge->Position()).ballRadius; // fingers are wide
    const auto look = [&](int first, size_t count) {
        for (int i = first; i < first + static_cast<int>(count); i++) {
            const auto place = userChallenge->PlaceOf(i);
            const Vector2 way = place ? Vector2{place->x, place->z} - finger : Vector2{nearest, 0};
            if (way.Magnitude() >= nearest) continue;
            nearest = way.Magnitude();
            const BallSetting* ball = userChallenge->Ball(i);
            hand = Hand{ball ? std::optional(ball->type) : std::nullopt,
                        ball ? "" : userChallenge->Prop(i)->name,
                        i,
                        touch.id,
                        way,
                        true};
        }
    };
    look(UserChallenge::white, userChallenge->Position().balls.size() + 1);
    look(UserChallenge::firstProp, userChallenge->Position().props.size());
    if (hand) userChallenge->BeginStep();
}

void LevelEditorScreen::MoveBall() {
    const Pointer::Touch& touch = Pointer::Current();
    if (!hand || hand->finger != touch.id || !touch.hasLeft) return; // a touch alone moves nothing
    const Vector2 finger = table->PlaceAt(touch.position);
    const TableShape shape = TableOf(userChallenge->Position());
    const Vector2 edge = shape.half + Vector2{1, 1} * shape.cushionDepth;
    hand->isOverTable = std::abs(finger.x) < edge.x && std::abs(finger.y) < edge.y;
    if (!hand->isOverTable) return;
    const Vector2 place = finger + hand->grip;
    if (hand->laid)
        userChallenge->Move(*hand->laid, {place.x, 0, place.y});
    else
        hand->laid = Lay({place.x, 0, place.y});
}

std::optional<int> LevelEditorScreen::Lay(Vector3 place) {
    return hand->type ? userChallenge->AddBall(*hand->type, place)
                      : userChallenge->AddProp(hand->prop, place);
}

// Off the table it is taken away. What was only tapped in the tray goes to the middle.
void LevelEditorScreen::PutDownBall() {
    const Pointer::Touch& touch = Pointer::Current();
    if (!hand || hand->finger != touch.id) return;
    if (hand->laid && !hand->isOverTable)
        userChallenge->Remove(*hand->laid);
    else if (!hand->laid && (!touch.hasLeft || hand->isOverTable) && !Lay({}) && hand->type)
        TellThatTableIsFull();
    else
        UISounds::Play("place");
    hand.reset();
}

void LevelEditorScreen::TellThatTableIsFull() {
    const int most = userChallenge->mostBalls();
    BrisaDialog::instance()->Tell(
        L10N("max balls").ToTitle(),
        Loc::Format(
            Loc::StrPlural("You can't put more than {0} ball on the table, remove some of the balls", most,
                           "You can't put more than {0} balls on the table, remove some of the balls"),
            most));
}

// ---- What is shown ----

// The table is as large as there is room; on narrow screens the tray has two rows.
void LevelEditorScreen::FitToWindow() {
    const InterfaceRoot* root = InterfaceRoot::Current();
    if (!root || !room || !tray || !panel || !table) return;
    const bool isNarrow = root->Width() < 1040;
    panel->SetWidth(isNarrow ? 268 : 356);
    UITools::SetActive(cueBallsWords, !isNarrow);
    const Rect space = room->LocalRect();
    constexpr float forTray = 108;
    const float scale = std::min({1.0f, space.width / tableWidth, (space.height - forTray) / tableHeight});
    const float middle = space.Center().x;
    table->GetTransform().SetLocalScale({scale, scale, 1});
    table->GetTransform().SetLocalPosition({middle, space.yMax() - tableHeight * scale / 2, 0});

    const int count = std::max(1, static_cast<int>(ballButtons.UsedObjects().size()));
    const int rows = isNarrow && count > 10 ? 2 : 1, columns = (count + rows - 1) / rows;
    const float width = std::min(space.width, 72 * static_cast<float>(columns) + 120);
    const float pitch = std::min(72.0f, (width - 120) / static_cast<float>(columns));
    const float height = rows > 1 ? 2 * pitch + 24 : 96;
    const float left = -32; // room for what changes the tray
    tray->SetSize(static_cast<int>(width), static_cast<int>(height));
    tray->GetTransform().SetLocalPosition({middle, space.yMax() - tableHeight * scale - 20 - height / 2, 0});
    int index = 0;
    for (const auto& button : ballButtons.UsedObjects()) {
        const int row = index / columns, column = index % columns;
        index++;
        const int size = static_cast<int>(pitch - 6);
        const auto* item = LevelPropsDB::instance()->GetItem(button->Get<BallSource>()->prop);
        const float longest = item ? std::max(item->extents.x, item->extents.y) : 1;
        button->Get<Widget>()->SetSize(item ? static_cast<int>(pitch * item->extents.x / longest) : size,
                                       item ? static_cast<int>(pitch * item->extents.y / longest) : size);
        button->transform.SetLocalPosition(
            {left + (static_cast<float>(column) - static_cast<float>(columns - 1) / 2) * pitch,
             (static_cast<float>(rows - 1) / 2 - static_cast<float>(row)) * pitch, 0});
    }
}

void LevelEditorScreen::Show() {
    const Challenge& position = userChallenge->Position();
    const UserChallenge::Room& place = userChallenge->room();
    const int balls = position.numberOfPlayableBalls();
    const bool isPlayable = userChallenge->isPlayable(), isCleared = userChallenge->isCleared(),
               isPublished = userChallenge->isPublished();
    table->SetCloth(place.cloth);
    table->ShowGrid(gridColumns);
    table->Show(position,
                hand && hand->laid && !hand->isOverTable ? userChallenge->Thing(*hand->laid) : nullptr);
    for (const auto& button : ballButtons.UsedObjects())
        UITools::SetAlpha(button, IsSpent(*button->Get<BallSource>()) ? 0.25f : 1);

    UITools::ChangeText(titleLabel, userChallenge->GetStageName());
    UITools::ChangeText(countLabel, std::to_string(position.balls.size()) + " / " +
                                        std::to_string(place.maxBallsOnTable));
    Loc::ChangeText(headlineLabel, L10N(isPublished  ? "Out in the world"
                                        : isCleared  ? "Well laid"
                                        : isPlayable ? "Ready to try"
                                                     : "Lay the balls"));
    Loc::ChangeText(ballsLabel,
                    Loc::Format(Loc::StrPlural("1 ball lies", balls, "{0} balls lie", "No ball yet"), balls));
    Loc::ChangeText(ballsHintLabel, L10N(isPlayable ? "drag off to remove" : "drag one in"));
    const int percent = static_cast<int>(userChallenge->validateProgress() * 100);
    Loc::ChangeText(clearedLabel, isCleared     ? L10N("Cleared")
                                  : percent > 0 ? Loc::Format("{0}% cleared", percent)
                                                : L10N("Not cleared yet"));
    Loc::ChangeText(clearedHintLabel, L10N(isCleared ? "it can be done" : "clear it to publish"));
    Loc::ChangeText(publishedLabel, L10N(isPublished ? "Published" : "Not published"));
    Loc::ChangeText(publishedHintLabel, L10N(isPublished ? "others play it now" : "nobody else has it"));
    Mark(ballsMark, isPlayable);
    Mark(clearedMark, isCleared);
    Mark(publishedMark, isPublished);
    Loc::ChangeText(doneLabel, L10N(isCleared && !isPublished ? "Publish" : "Done"));

    UITools::ChangeText(cueBallsLabel, position.numCueBalls);
    Enable(lessButton, position.numCueBalls > 1);
    Enable(moreButton, position.numCueBalls < UserChallenge::mostCueBalls);
    Enable(undoButton, userChallenge->canUndo());
    Enable(clearButton, !position.balls.empty() || !position.props.empty());
    Enable(tryButton, isPlayable);
}

void LevelEditorScreen::ShowHand() {
    const BallSetting* ball =
        hand && hand->laid && hand->isOverTable ? userChallenge->Ball(*hand->laid) : nullptr;
    UITools::SetActive(closeUp, ball != nullptr);
    UITools::SetActive(marker, ball != nullptr);
    UITools::SetActive(ballInHand, hand && !hand->isOverTable);
    if (ball && closeUp) {
        const Vector3 place = Vector3{ball->position.x, ball->position.z, 0} * table->unitsPerMetre();
        constexpr float aside = 220, highest = tableHeight / 2 - 90;
        UITools::SetPosition(marker, place);
        closeUp->GetTransform().SetLocalPosition(
            {place.x + (place.x > 0 ? -aside : aside), std::clamp(place.y, -highest, highest), 0});
        UITools::ChangeColor(closeUp->cloth, userChallenge->room().cloth);
        closeUp->Show(userChallenge->Position(), ball->position);
    } else if (const Pointer::Touch* finger = hand ? Pointer::Find(hand->finger) : nullptr) {
        const auto* item = LevelPropsDB::instance()->GetItem(hand->prop);
        UITools::ChangeSprite(ballInHand, item ? item->sprite : TableFromAbove::SpriteFor(*hand->type));
        UITools::SetScreenPosition(Ref<Widget>(ballInHand.Get()), finger->position);
    }
}

// ---- Buttons ----

void LevelEditorScreen::Undo() { userChallenge->Undo(); }
void LevelEditorScreen::Clear() { userChallenge->RemoveAllBalls(); }
void LevelEditorScreen::ChangeCueBalls(int by) {
    userChallenge->SetCueBalls(userChallenge->Position().numCueBalls + by);
}

// The marks on the rails first, then twice as fine.
void LevelEditorScreen::ChangeGrid() { gridColumns = gridColumns == 0 ? 8 : gridColumns == 8 ? 16 : 0; }

void LevelEditorScreen::Rename() { StageNameDialog::Rename(userChallenge); }

void LevelEditorScreen::Done() {
    if (userChallenge->isCleared() && !userChallenge->isPublished())
        StageNameDialog::Publish(userChallenge);
    else
        GoBack();
}

void LevelEditorScreen::Try() {
    if (userChallenge->isPlayable()) PoolGameScreen::Open(userChallenge->GetGameParamsForValidate());
}
