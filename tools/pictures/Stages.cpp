// Stages of the career in play.

#include "career/PlayerCareerStages.h"
#include "career/VariableCareerConfig.h"
#include "display/PoolGameScreen.h"
#include "display/pause/PauseMenuSimple.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "modes/ChallengeGameType.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/display/CentreGameMessage.h"
#include "play/display/NoStarScreen.h"
#include "play/display/StageProgressControl.h"
#include "play/display/UIScoreLabelsControl.h"
#include "table/MenuSceneController.h"
#include "table/PoolBall.h"
#include "ui/navigation/NavigationManager.h"

namespace {

// The routine keeps a reference to the stage across the wait, so the stage must outlive it. Those
// shown here are held by the career singletons.
template<class Stage> Routine PlayStage(Stage& stage) {
    co_await Seconds{0.3f};
    NavigationManager::instance()->GetObject<PoolGameScreen>()->Show(stage.GetPoolGameParams());
}

template<class Stage> void Show(Stage& stage) {
    Scenes::Load("Main");
    // The stage opens after 0.3 seconds, which leaves about 2.7 for the table to come up. Callers
    // that need longer overwrite this value after Show has returned.
    secondsToMoment = 3;
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayStage(stage), nullptr);
}

// The index counts from zero: ShowStage(4) shows the fifth stage of the list.
void ShowStage(size_t index) { Show(*PlayerCareerStages::instance()->stages[index]); }

const RegisteredPicture solo("stage", [](Scene&) { ShowStage(4); });
const RegisteredPicture snooker("stage-snooker", [](Scene&) { ShowStage(12); });
const RegisteredPicture clock("stage-clock", [](Scene&) { ShowStage(26); });
// The trainer shows how.
Routine ShowHow() {
    co_await Seconds{0.3f};
    const auto params = PlayerCareerStages::instance()->stages[5]->GetPoolGameParams();
    // Set before the screen opens, since the match is set up from these params.
    params->showRecordedStrikes = true;
    PoolGameScreen::Open(params);
}
const RegisteredPicture intro("stage-intro", [](Scene&) {
    Scenes::Load("Main");
    secondsToMoment = 4;
    RoutineHandle handle;
    Routines::Current().Start(handle, ShowHow(), nullptr);
});
// What leaving and beginning anew cost.
Routine OpenMenu() {
    // ShowStage's own routine opens the stage at 0.3 seconds, and starter->match may be followed
    // only once that match exists. Two seconds is late enough for it and still a second before the
    // moment at 3.
    co_await Seconds{2};
    MenuSceneController::instance()->starter->match->GetScene().Find<PauseMenuSimple>()->Show();
}
const RegisteredPicture menu("stage-pause", [](Scene&) {
    ShowStage(4);
    static RoutineHandle handle;
    Routines::Current().Start(handle, OpenMenu(), nullptr);
});
// After a few pots.
Routine PlayOn() {
    co_await Seconds{1.5f};
    PoolMatchUI& ui = *MenuSceneController::instance()->starter->ui;
    // Both messages are put up directly, without a ball being potted, so the score of the match
    // itself stays as it was.
    ui.scoreLabelsControl->Show("+1", {0, 0, 0.6f}, MatchDisplay::UIScoreLabelsControl::StageScore, {});
    ui.centreMessage->Show("[FFFF00]x3[-]", "[ffff00]2[-] Pots to (Star)(Star)", 100);
}
const RegisteredPicture pots("stage-pots", [](Scene&) {
    ShowStage(4);
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayOn(), nullptr);
});
// The one comes to the corner and stays out; then the player may still choose, or has nothing left.
template<bool isLastCueBall> Routine MissTheCorner() {
    co_await Seconds{3};
    // Fetched after the wait, because the match is created while this routine sleeps.
    PoolMatch& match = *MenuSceneController::instance()->starter->match;
    // A cast to a reference throws std::bad_cast if the stage is of another type, so this works
    // only with a stage that is a challenge, as stage 4 has to be.
    auto& attempt = dynamic_cast<ChallengeGameType&>(*match.gameType);
    attempt.state.score = isLastCueBall ? 1 : 3;
    // One ball less than the challenge allows has been spent, so the strike below uses the last
    // one: with five cue balls this gives 4.
    if (isLastCueBall) attempt.state.ballsSpent = attempt.challenge->numCueBalls - 1;
    HitBallParams strike;
    strike.cueBallPosition = match.cueBall->body().currentTransform.position;
    // The direction is of length one to within a thousandth, so 1.9 is the speed. With y at 0 the
    // ball stays on the cloth.
    strike.newVelocity = Vector3{0.954f, 0, 0.301f} * 1.9f;
    match.GetPlayer(0)->isPlaying = false;
    match.GetPlayer(0)->MatchHitBall(strike);
}
template<bool isLastCueBall> void ShowMiss(Scene&) {
    ShowStage(4);
    // Has to follow ShowStage, which has just set 3. The strike falls at about 3 seconds, so 11
    // leaves 8 for the balls to roll and the choice to appear, and 20 leaves 17 for the attempt to
    // end.
    secondsToMoment = isLastCueBall ? 20 : 11;
    static RoutineHandle handle;
    Routines::Current().Start(handle, MissTheCorner<isLastCueBall>(), nullptr);
}
const RegisteredPicture attempt("stage-attempt", ShowMiss<false>);
const RegisteredPicture noStar("stage-no-star", ShowMiss<true>);
// After a few pots at snooker, with the visit for those who want to see it on the board.
Routine PotThree() {
    co_await Seconds{1.5f};
    // Static, because ShowBreak is given its address and the routine's own locals are gone once it
    // ends.
    static PlayerBreak visit;
    // Starts again from three blank turns, so a second showing does not add to the first.
    visit.turns.assign(3, {});
    // Red, black, red: turn 1 is the black between two reds, the order that snooker asks for.
    for (const size_t turn : {0, 1, 2})
        visit.turns[turn].pottedBallType = {turn == 1 ? PoolBallType::BlackBall : PoolBallType::RedBall};
    PoolMatchUI& ui = *MenuSceneController::instance()->starter->ui;
    ui.stageProgress->ShowBreak(&visit);
    ui.stageProgress->ShowNextTarget("[ffff00]2[-] Pots to (Star)(Star)");
}
const RegisteredPicture snookerBreak("stage-break", [](Scene&) {
    ShowStage(12);
    static RoutineHandle handle;
    Routines::Current().Start(handle, PotThree(), nullptr);
});
// No move is left, and no more were bought.
Routine LoseLevel() {
    co_await Seconds{1.5f};
    const PoolStarter& starter = *MenuSceneController::instance()->starter;
    // The screen is filled by hand with a lost result, while the match behind it has not been
    // played out. Only the challenge comes from the running game.
    starter.ui->noStar->Show({.challenge = starter.gameParams->internalChallenge,
                              .name = "Level 20",
                              .progress = {.score = 3, .movesLeft = 0},
                              .time = "01:12",
                              .potsMissing = 5,
                              .hasCostChip = true},
                             {[](bool) {}});
}
const RegisteredPicture lostLevel("level-lost", [](Scene&) {
    // Index 19 is the twentieth level, which agrees with the name that LoseLevel writes on the
    // screen.
    Show(*VariableCareerConfig::instance()->stages[19]);
    static RoutineHandle handle;
    Routines::Current().Start(handle, LoseLevel(), nullptr);
});
const RegisteredPicture duel("stage-duel", [](Scene&) { ShowStage(13); });
const RegisteredPicture level("level", [](Scene&) { Show(*VariableCareerConfig::instance()->stages[19]); });

} // namespace
