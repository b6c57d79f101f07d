// The computer at the table. It takes its first turn after two seconds; --after shows how it walks up, aims,
// strikes and stands up again. Then somebody on another device, seen from his cue and from above.

#include "ai/pool/PoolAIPlayer.h"
#include "display/PoolGameScreen.h"
#include "engine/core/Application.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "multiplayer/KoruNetwork.h"
#include "multiplayer/MIntro.h"
#include "multiplayer/MultiplayerRooms.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "remote/RemotePlayer.h"
#include "screens/menus/StartScreen.h"
#include "table/PoolBall.h"
#include "ui/navigation/NavigationManager.h"

namespace {

// Turn is the plain case and has no branch of its own in PlayComputer. The others each change one
// step there.
enum class Moment { Turn, BallInHand, Break, Cannon };

// Spreads the balls in a wave and keeps their height. The sine uses x before it is moved on: the
// first ball gets z = 0.45 sin(-7), about -0.3, and then x = -0.87. Sixteen balls would end at x =
// 1.08, with z within 0.45 of the middle.
void BreakUp(PoolMatch& match) {
    float x = -1;
    for (const Ref<PoolBall>& ball : match.balls) {
        const float z = 0.45f * std::sin(7 * x);
        ball->body().currentTransform.position = {x += 0.13f, ball->body().currentTransform.position.y, z};
    }
}

Routine WatchFarPlayer(bool isFromAbove) {
    co_await Seconds{0.3f};
    // Static because the parameters keep its address, and the match may use it for longer than
    // this routine's own variables live.
    static KoruNetwork nobody;
    RoomInfo& room = *MultiplayerRooms::instance()->FindRoomByType(MultiplayerRoomType::PeeWee);
    const auto mine = MIntro::Create(1, room, "here"), his = MIntro::Create(2, room, "there");
    his->myName = "Mara";
    auto params = MIntro::CreateGameParams(MIntro::CreateMultiplayerParams(his, mine, room.Shared(), "room"));
    params->multiplayerParams.network = &nobody;
    params->mockMultiplayer = true;
    PoolGameScreen::Open(params);
    // The game needs this time to open. The match is looked up only afterwards, since it does not
    // exist before.
    co_await Seconds{6};
    PoolMatch& match = *Application::Current().scene.Find<PoolMatch>();
    BreakUp(match);
    // Seat 1 is made the active one before the turn continues, so that the turn goes to the far
    // player.
    match.gameType->SetActivePlayerTag(1);
    match.OnContinueFromPoint(ContinueFromPointOption::ContinueTurn);
    auto& opponent = dynamic_cast<RemotePlayer&>(*match.GetPlayer(1));
    if (isFromAbove) opponent.ChangeView();
    // Read after BreakUp, so it is the cue ball's new place.
    const Vector3 white = match.cueBall->body().currentTransform.position;
    // Has no end of its own. The same aim is sent twice a second, as messages from another device
    // would keep coming, until the routine is dropped.
    for (;;) {
        opponent.OnAimPosUpdate({.isMyTurn = true, .aimAngle = -75, .cueBallPos = white, .power = 0.3f});
        co_await Seconds{0.5f};
    }
}

// The flag is a template argument, so each version fits the registration as a plain function of a
// Scene.
template<bool isFromAbove> void ShowFarPlayer(Scene&) {
    Scenes::Load("Main");
    // Aiming begins after 6.3 seconds, so about 5.7 of it have passed by then.
    secondsToMoment = 12;
    RoutineHandle handle;
    Routines::Current().Start(handle, WatchFarPlayer(isFromAbove), nullptr);
}

Routine PlayComputer(Moment moment) {
    co_await Seconds{0.3f};
    auto& start = *NavigationManager::instance()->GetObject<StartScreen>();
    start.ChooseGame(0);
    start.ChooseOpponent(4);
    start.Play();
    // Together with the 0.3 above this makes the two seconds before the computer's turn.
    co_await Seconds{1.7f};
    PoolMatch& match = *start.GetScene().Find<PoolMatch>();
    match.gameType->SetActivePlayerTag(1);
    if (moment == Moment::Break) {
        // Ends the turn in progress and starts one for seat 1 as a first break. It returns before
        // BreakUp, which would scatter the rack.
        match.StopTurn();
        match.StartTurn(StartTurnParams::StartTurn(match.GetPlayer(1), true, true, {}, &match));
        co_return;
    }
    if (moment == Moment::Cannon) {
        auto& seat = dynamic_cast<PoolAIPlayer&>(*match.GetPlayer(1));
        // The id is set first, since the thinking is then made from the career player of this
        // seat. Without the second step the seat would keep the thinking it had.
        seat.careerPoolPlayerAINameId = "ines";
        seat.thinkBeh = seat.careerPlayer().CreateThinking();
    }
    // The balls are moved before the turn goes on, so the computer weighs the places seen in the
    // picture.
    BreakUp(match);
    match.OnContinueFromPoint(moment == Moment::BallInHand ? ContinueFromPointOption::StartTurnWithFoul
                                                           : ContinueFromPointOption::ContinueTurn);
}

void Show(Moment moment) {
    Scenes::Load("Main");
    // Leaves three seconds after the turn begins.
    secondsToMoment = 5;
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayComputer(moment), nullptr);
}

const RegisteredPicture turn("opponent", [](Scene&) { Show(Moment::Turn); });
const RegisteredPicture inHand("opponent-in-hand", [](Scene&) { Show(Moment::BallInHand); });
const RegisteredPicture cannon("opponent-cannon", [](Scene&) { Show(Moment::Cannon); });
const RegisteredPicture farPlayer("opponent-far", ShowFarPlayer<false>),
    farFromAbove("opponent-far-above", ShowFarPlayer<true>);
const RegisteredPicture breakShot("opponent-break", [](Scene&) { Show(Moment::Break); });

} // namespace
