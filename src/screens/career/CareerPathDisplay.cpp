/*
 * Builds a road of stage balls, lines and gates out of pools, and fits it to the window on every
 * frame. The same road serves the cup layer, which passes a delegate that opens the rounds of a
 * pressed cup. Fitting and placing the coach both measure the buttons that Init has stored, so
 * they do nothing useful before it has run. The leaderboards here stand apart from the road and
 * build a fresh CareerLeaderboard for each group they show.
 */
#include "screens/career/CareerPathDisplay.h"

#include "career/CareerLeaderboard.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "screens/career/CareerLine.h"
#include "screens/career/OpponentPanels.h"
#include "screens/career/StageLeaderboard.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(CareerPathDisplay)
DESCRIBED(CareerStageLeaderboard)
DESCRIBED(CareerLeaderboards)
DESCRIBED(TournamentCareerLayer)

// ---- The road ----

CareerPathDisplay::Buttons CareerPathDisplay::Init(const PlayerCareerStages& career,
                                                   PlayerCareerButton::OnStagePressedDelegate onPressed) {
    // Stored before any stage is added, as AddStage hands it to each button.
    onStagePressed = std::move(onPressed);
    // Hidden at first, because ShowCoach only ever turns the board on, and a road without a
    // current stage must not keep old words.
    UITools::SetActive(Ref<Component>(coachBoard.Get()), false);
    buttons.clear();
    // The pools are started over here and trimmed by HideUnused below, so a shorter road leaves no
    // pieces of a longer one behind.
    for (UIElementPool* pool : {&buttonPool, &linePool, &groupPool})
        pool->ClearPool(false);
    if (groupPool.templateObject)
        for (const StageGroupDefinition& group : career.stageGroups)
            if (auto* line = groupPool.NextElement<StageGroupLine>()) {
                line->Owner().transform.SetLocalPosition(group.position);
                line->Init(group);
            }
    // Carried from one stage to the next through both lists. Main stages join to it, optional ones
    // look up their own predecessor.
    PlayerCareerButton* previous = nullptr;
    for (const auto* list : {&career.stages, &career.optionalStages})
        for (const auto& stage : *list)
            AddStage(stage, previous);
    for (UIElementPool* pool : {&buttonPool, &linePool, &groupPool})
        pool->HideUnused();
    // Waits until all buttons exist, since the coach's place depends on where every ball lies.
    for (const auto& button : buttons)
        if (button->stage->isActive() && button->stage->isCurrent()) ShowCoach(*button->stage);
    return buttons;
}

void CareerPathDisplay::AddStage(const std::shared_ptr<StageDefinition>& stage,
                                 PlayerCareerButton*& previous) {
    // A hidden stage leaves the previous button as it was, so the road closes over the gap: with B
    // hidden between A and C, the line runs from A to C.
    if (stage->hidden) return;
    auto* button = buttonPool.NextElement<PlayerCareerButton>();
    if (!button) return;
    button->Owner().transform.SetLocalPosition(stage->position);
    button->Init(stage, stage->index, onStagePressed);
    // An optional stage finds its predecessor only among the buttons added so far. If that one is
    // hidden or comes later, the stage stands without a line.
    const auto before = std::ranges::find_if(
        buttons, [&](const auto& other) { return other->stage.get() == stage->prevStage.stage; });
    const PlayerCareerButton* from = !stage->isOptional        ? previous
                                     : before != buttons.end() ? before->Get()
                                                               : nullptr;
    buttons.push_back(button);
    // The line is bright or dotted by the stage it leads to. A stage without a start gets an empty
    // reference, which also clears what a reused button held.
    button->prevButtonLine =
        from ? DrawLine(stage->isActive(), from->Owner(), button->Owner()) : Ref<CareerLine>();
    previous = button;
}

Ref<CareerLine> CareerPathDisplay::DrawLine(bool isActive, const SceneObject& from, const SceneObject& to) {
    auto* line = linePool.NextElement<CareerLine>();
    if (!line) return {};
    line->Init(from.transform.LocalPosition(), to.transform.LocalPosition(), isActive);
    return line;
}

void CareerPathDisplay::ShowCoach(const StageDefinition& stage) {
    if (!coachBoard || stage.coachSays.empty()) return;
    std::string words = stage.L10NTagline().ToString();
    constexpr std::string_view name = "[name]";
    // Only the first [name] is replaced; words without one are shown as they are.
    if (const size_t at = words.find(name); at != words.npos)
        words.replace(at, name.size(), FriendProfilesManager::instance()->PlayerName());
    UITools::SetActive(Ref<Component>(coachBoard.Get()), true);
    UITools::ChangeText(coachLabel, words);
    coachBoard->GetTransform().SetLocalPosition(PlaceForCoach(stage));
}

// Beside the ball, where the fewest others lie.
Vector3 CareerPathDisplay::PlaceForCoach(const StageDefinition& stage) const {
    // Each of six spots is scored by its tightest gap to any ball, the stage's own included, and
    // the roomiest wins, the earlier one on a tie. For a lone ball at x 0 the spot above scores 0,
    // those at the sides 8 and the one below 58, so the board goes below.
    Vector3 best;
    float most = -INFINITY;
    for (const Vector3 aside : {Vector3{0, 96, 0}, Vector3{0, -130, 0}, Vector3{176, 40, 0},
                                Vector3{-176, 40, 0}, Vector3{176, -50, 0}, Vector3{-176, -50, 0}}) {
        const Vector3 place = stage.position + aside;
        // Room counts up to 60. A spot more than 210 from the middle starts at -100, so it wins
        // only when all others are worse still: a stage at x 50 has its right-hand spots at 226.
        float room = std::fabs(place.x) > 210 ? -100.0f : 60.0f;
        for (const auto& other : buttons) {
            const Vector3 way = other->stage->position - place;
            // The larger of the two gaps counts, because being clear in one direction is enough
            // for ball and board not to overlap.
            room = std::min(room, std::max(std::fabs(way.x) - 118, std::fabs(way.y + 12) - 34) - 50);
        }
        if (room > most) most = room, best = place;
    }
    return best;
}

void CareerPathDisplay::OnFrame(float) { FitToWidth(); }

// The whole width of the map beside the details, however wide the window is. What would be too small to read
// goes; the details say it too.
void CareerPathDisplay::FitToWidth() {
    if (buttons.empty()) return;
    float left = buttons.front()->stage->position.x, right = left;
    for (const auto& button : buttons) {
        left = std::min(left, button->stage->position.x);
        right = std::max(right, button->stage->position.x);
    }
    constexpr float margin = 70;
    const Panel& panel = scrollView->GetPanel();
    // Stages from -150 to 150 need 440 with the margins: a window of 400 gives a scale of about
    // 0.91, one of 600 is held at 1.1. The margin also keeps the divisor above zero when all
    // stages share one x.
    const float scale = std::clamp(panel.WindowSize().x / (right - left + 2 * margin), 0.6f, 1.1f);
    container->transform.SetLocalScale({scale, scale, 1});
    // Moves the middle of the road, after scaling, onto the middle of the window.
    container->transform.SetLocalPosition({panel.WindowCenter().x - scale * (left + right) / 2, 0, 0});

    constexpr float readable = 0.9f, smallestBall = 0.75f;
    // Balls grow against the scale once it falls below 0.75: at 0.6 they get 1.25, which makes
    // 0.75 on the screen.
    const float ball = std::max(1.0f, smallestBall / scale);
    for (const auto& button : buttons)
        button->GetTransform().SetLocalScale({ball, ball, 1});
    // Larger balls reach further down, so the gates move with them: 1.25 shifts them by -20.5.
    if (groupPool.parent) // below the stars
        groupPool.parent->transform.SetLocalPosition({0, 82 * (1 - ball), 0});
    // Faded rather than switched off, so that it does not undo the choice of Init and ShowCoach
    // whether the board is on.
    UITools::SetAlpha(coachBoard, scale < readable ? 0.0f : 1.0f);
    const float top = panel.WindowCenter().y + panel.WindowSize().y / 2 - 24;
    for (const auto& gate : groupPool.UsedObjects()) {
        UITools::SetActive(gate->Get<StageGroupLine>()->words, scale >= readable);
        constexpr float above = 34, fade = 20; // a name goes whole before the edge cuts it
        const float highest = panel.GetTransform().PointToLocal(gate->transform.Position()).y + above * scale;
        // Full while the name's upper edge is at or below the limit, gone 20 above it: 10 above
        // gives 0.5.
        UITools::SetAlpha(gate, Clamp01((top - highest) / fade + 1));
    }
}

Routine CareerPathDisplay::DoCenterOn(const PlayerCareerButton& button) {
    return UITools::DoCenterOnScroll(&button.Owner(), scrollView, 5);
}

// ---- Who leads ----

void CareerStageLeaderboard::Init(const StageGroupDefinition& group) {
    Loc::ChangeText(titleLabel, group.L10NStageGroupName());
    const CareerLeaderboard board(group);
    const int mine = board.activePlayerEntry().leadPosition();
    // A player in the first three places, counted from zero as 0 to 2, sees 0, 1 and 2. One at 7
    // sees 0, 6 and 7: the leader, the one just ahead and himself.
    const int second = mine > 2 ? mine - 1 : 1;
    rows.ClearPool(false);
    for (const int place : {0, second, second + 1})
        if (place < static_cast<int>(board.playerEntries.size()))
            if (auto* row = rows.NextElement<StageLeaderboardButton>())
                row->Init(board.playerEntries[static_cast<size_t>(place)]);
    rows.HideUnused();
}

void CareerLeaderboards::OnEnabled() {
    boards.ClearPool(false);
    for (const StageGroupDefinition& group : PlayerCareerStages::instance()->stageGroups)
        if (!group.isLocked())
            if (auto* board = boards.NextElement<CareerStageLeaderboard>()) board->Init(group);
    boards.HideUnused();
    // With every group locked there is no first board to scroll to.
    if (boards.usedCount() > 0)
        Start(UITools::DoAlignToLeftOnScroll(boards.UsedObjects().front()->Get<Widget>(), Get<ScrollView>(),
                                             4, 4));
}

// ---- Cups ----

void TournamentCareerLayer::Open() {
    if (const auto* cups = NavigationManager::instance()->GetObject<TournamentCareerLayer>())
        NavigationManager::instance()->GoToOrPush(&cups->Owner());
}

void TournamentCareerLayer::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    const auto buttons = pathDisplay->Init(
        *PlayerCareerStages::Tournaments(), [](const std::shared_ptr<StageDefinition>& cup) {
            auto* rounds = NavigationManager::instance()->GetObject<TournamentLayer>();
            // A cup without rounds does not react to a press.
            if (rounds && !cup->subStages.empty()) rounds->Show(cup);
        });
    // Compared by address with the stages on the road. If there is no active cup, or it is hidden,
    // the road stays where it is.
    const StageDefinition* active = PlayerCareerStages::Tournaments()->ActiveStage();
    for (const auto& button : buttons)
        if (button->stage.get() == active) Start(pathDisplay->DoCenterOn(*button));
}
