// The computer at the table. It takes its first turn after two seconds; --after shows how it walks up, aims,
// strikes and stands up again.

#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "screens/menus/StartScreen.h"
#include "table/PoolBall.h"
#include "ui/navigation/NavigationManager.h"

namespace {

enum class Moment { Turn, BallInHand, Break };

Routine PlayComputer(Moment moment) {
    co_await Seconds{0.3f};
    auto& start = *NavigationManager::instance()->GetObject<StartScreen>();
    start.ChooseGame(0);
    start.ChooseOpponent(4);
    start.Play();
    co_await Seconds{1.7f};
    PoolMatch& match = *start.GetScene().Find<PoolMatch>();
    match.gameType->SetActivePlayerTag(1);
    if (moment == Moment::Break) {
        match.StopTurn();
        match.StartTurn(StartTurnParams::StartTurn(match.GetPlayer(1), true, true, {}, &match));
        co_return;
    }
    float x = -1; // the rack has been broken up
    for (const Ref<PoolBall>& ball : match.balls) {
        const float z = 0.45f * std::sin(7 * x);
        ball->body().currentTransform.position = {x += 0.13f, ball->body().currentTransform.position.y, z};
    }
    match.OnContinueFromPoint(moment == Moment::BallInHand ? ContinueFromPointOption::StartTurnWithFoul
                                                           : ContinueFromPointOption::ContinueTurn);
}

void Show(Moment moment) {
    Scenes::Load("Main");
    secondsToMoment = 5;
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayComputer(moment), nullptr);
}

const RegisteredPicture turn("opponent", [](Scene&) { Show(Moment::Turn); });
const RegisteredPicture inHand("opponent-in-hand", [](Scene&) { Show(Moment::BallInHand); });
const RegisteredPicture breakShot("opponent-break", [](Scene&) { Show(Moment::Break); });

} // namespace
