// The display of a match at moments that a running one takes long to reach.

#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "play/GameDoneParams.h"
#include "play/PlayerBreak.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "screens/match/PauseMenuSimple.h"
#include "screens/menus/StartScreen.h"
#include "table/PoolBall.h"
#include "ui/navigation/NavigationManager.h"

namespace {

using Moment = void (*)(PoolMatch& match);

Routine PlayUntil(int game, Moment moment) {
    co_await Seconds{0.3f};
    auto& start = *NavigationManager::instance()->GetObject<StartScreen>();
    start.ChooseGame(game);
    start.Play();
    co_await Seconds{2};
    moment(*start.GetScene().Find<PoolMatch>());
}

void Show(int game, Moment moment) {
    Scenes::Load("Main");
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayUntil(game, moment), nullptr);
}

void ShowGroups(PoolMatch& match) {
    auto& board = *match.ui->poolScoreBoard;
    board.Init("Alexandra Konstantinopoulou", "Bo", 0, 0, {}, {});
    board.SetCenterLabel("1  :  0");
    PoolBalls left = match.balls;
    for (const size_t potted : {2, 5, 11, 12, 13}) {
        const Ref<PoolBall> ball = left[potted];
        board.UpdatePottedBallsDisplay(left, *ball, nullptr);
    }
    board.SetBallsType(0);
    match.ui->foulMessage->SetFoulLabel("Ball in Hand");
    match.ui->foulMessage->SetDescriptionLabel("The cue ball was potted");
    match.ui->foulMessage->Play();
    match.ui->snookeredLabel->Show("Ball In Hand");
}

void ShowBreak(PoolMatch& match) {
    auto& board = *match.ui->snookerScoreBoard;
    board.Init("Alexandra Konstantinopoulou", "Bo", 0, 0, {}, {}, false);
    board.SetScore(0, 147);
    board.SetScore(1, 8);
    PlayerBreak visit;
    using enum PoolBallType;
    visit.turns.resize(1);
    visit.turns[0].pottedBallType = {RedBall, BlackBall, RedBall, BlueBall, RedBall, PinkBall};
    board.SetPlayerBreak(0, visit);
}

void ShowPause(PoolMatch& match) { dynamic_cast<PauseMenuSimple&>(*match.ui->pauseMenuSimple).Show(); }

void ShowResult(PoolMatch& match) {
    GameDoneParams result;
    result.winnerIndex = 1;
    result.name1 = "Alexandra Konstantinopoulou";
    result.name2 = "Friend";
    result.score1 = 29, result.score2 = 113;
    match.ui->gameDoneScreen->ShowAnim(result);
}

const RegisteredPicture groups("match-foul", [](Scene&) { Show(0, ShowGroups); });
const RegisteredPicture visit("match-break", [](Scene&) { Show(2, ShowBreak); });
const RegisteredPicture pause("match-pause", [](Scene&) { Show(0, ShowPause); });
const RegisteredPicture result("match-result", [](Scene&) { Show(0, ShowResult); });

} // namespace
