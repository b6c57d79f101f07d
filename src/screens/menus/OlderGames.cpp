/*
 * Starts eight-ball and snooker with the settings of older variants. The operations build their
 * parameters through ParamsFor, and the eight-ball ones go on through PlayEightBall, which opens
 * the game screen. What the parameters do not carry is set around that call: the camera after it,
 * on the running match, and the player's seat before it.
 */
#include "screens/menus/OlderGames.h"

#include "ai/PoolAIPlayers.h"
#include "display/OlderMenus.h"
#include "display/PoolGameScreen.h"
#include "display/intro/OpponentAnimation.h"
#include "engine/core/Operations.h"
#include "engine/data/SceneTemplate.h"
#include "match/OfferedGames.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "rules/eightball/EightBallGameType.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(OlderGames)
DESCRIBED(OlderMenusToggleManager)

bool OlderMenusToggleManager::IsOn() const { return *OlderMenus::areChosen; }
// Kept in the flag of OlderMenus and not in the player's settings.
void OlderMenusToggleManager::Choose(bool isOn) { *OlderMenus::areChosen = isOn; }

using Seat = PoolGameParams::Opponent;

namespace {

constexpr const char* olderOpponent = "Amateur";

std::shared_ptr<PoolGameParams> ParamsFor(OfferedGame game, Seat own, Seat other) {
    auto params = ParamsOf(game, *MenuSceneController::instance()->starter);
    params->useActionEightBall = false;
    params->myType = own;
    params->opponentType = other;
    params->aiPlayerDefinitionName = olderOpponent;
    params->player1Name = "You";
    // Only a second seat of this one kind makes a friend; with the others the name is "Computer".
    params->player2Name = other == Seat::HumanPlayerExtendPos ? "A friend" : "Computer";
    params->matchRecorder = nullptr;
    return params;
}

void PlayEightBall(Seat own, Seat other, bool isPocketCalled) {
    const auto params = ParamsFor(OfferedGame::EightBall, own, other);
    params->canCountPlayer2Time = false;
    params->pocketNominationType = isPocketCalled
                                       ? PoolGameParams::PocketNominationType::AllShotsExceptBreakShot
                                       : PoolGameParams::PocketNominationType::NoNomination;
    PoolGameScreen::Open(params);
}

// For use after PlayEightBall, as it goes through the current match. The cast is to a reference,
// so another kind of game throws std::bad_cast.
EightBallGameType& Game() {
    return dynamic_cast<EightBallGameType&>(*MenuSceneController::instance()->starter->match->gameType);
}

} // namespace

void OlderGames::ListOperations(OperationList& list) {
    list.Add("SnookerMode", &OlderGames::SnookerMode);
    list.Add("ByOwnEyes", &OlderGames::ByOwnEyes);
    list.Add("AtOnce", &OlderGames::AtOnce);
    list.Add("SnookerMode2", &OlderGames::SnookerMode2);
    list.Add("SnookerMode3", &OlderGames::SnookerMode3);
    list.Add("Test_PlaySnookerNewTable", &OlderGames::Test_PlaySnookerNewTable);
}

void OlderGames::SnookerMode() { PlayEightBall(Seat::HumanPlayerExtendPos, Seat::PoolAIPlayer, true); }
void OlderGames::ByOwnEyes() {
    SnookerMode();
    // Set after the start, because the game type belongs to the match that SnookerMode has just
    // begun.
    Game().gameCamera = CameraType::FirstPerson;
}
void OlderGames::AtOnce() {
    SnookerMode();
    Game().gameCamera = CameraType::FirstPersonInstant;
}
void OlderGames::SnookerMode2() {
    PlayEightBall(Seat::HumanPlayerExtendPos, Seat::HumanPlayerExtendPos, false);
}
void OlderGames::SnookerMode3() {
    // The name is the one ParamsFor uses, so the opponent who is shown is also the one who plays.
    // The match waits for the callback, which pops a layer before it opens the game and holds
    // nothing of this component.
    OpponentAnimation::Show(*PoolAIPlayers::instance()->GetCareerPoolAIPlayer(olderOpponent),
                            L10N("Good luck!").ToString(), [] {
                                NavigationManager::instance()->Pop(true, false);
                                PlayEightBall(Seat::HumanPlayerExtend, Seat::PoolAIPlayer, false);
                            });
}

void OlderGames::Test_PlaySnookerNewTable() {
    const auto params = ParamsFor(OfferedGame::Snooker, Seat::HumanPlayer, Seat::AIPlayer);
    // Six balls fill a triangle of three rows, 1 + 2 + 3, so these two numbers change together.
    params->numBalls = 6;
    params->numLines = 3;
    params->useStateMatch = true;
    // All others of that kind sit at the newest seat, and so does he in the next frame.
    PoolStarter& hall = *MenuSceneController::instance()->starter;
    // Swapped for the length of Open only: the hall's usual player is put back right after, so
    // that later matches get him again.
    const auto usual =
        std::exchange(hall.player, SceneTemplates::Find("players/ClassicPerson")->Get<PoolPlayerBase>());
    PoolGameScreen::Open(params);
    hall.player = usual;
}
