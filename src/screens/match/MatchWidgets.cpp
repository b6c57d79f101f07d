#include "screens/match/MatchWidgets.h"

#include "play/PoolMatchUI.h"
#include "screens/match/AppearingText.h"
#include "screens/match/FoulMessageWidget.h"
#include "screens/match/GameMessages.h"
#include "screens/match/MultiplayerGameDone.h"
#include "screens/match/PauseMenuSimple.h"
#include "screens/match/PoolScoreBoard.h"
#include "screens/match/SimplifiedScoreDisplay.h"
#include "screens/match/SnookerScoreBoard.h"
#include "screens/match/SnookeredLabel.h"
#include "screens/match/UIAnimateMessage.h"
#include "screens/match/balls/BallRampUI.h"
#include "screens/match/balls/InGamePottedBallsDisplay.h"
#include "screens/match/balls/OverBallsNumberOverlay.h"
#include "screens/match/balls/UICueBallAnimation.h"
#include "screens/match/pockets/OverPocketDisplay.h"
#include "screens/match/seats/FloatingPlayerDisplay.h"
#include "screens/match/seats/InGameAvatar.h"
#include "screens/match/seats/PlayerSeats.h"

void ConnectMatchWidgets(const Component& screen, PoolMatchUI& ui) {
    ui.poolScoreBoard.Set(screen.GetBelow<PoolScoreBoard>());
    ui.snookerScoreBoard.Set(screen.GetBelow<SnookerScoreBoard>());
    ui.simplifiedScoreDisplay.Set(screen.GetBelow<SimplifiedScoreDisplay>());
    ui.gameMessages.Set(screen.GetBelow<GameMessages>());
    ui.foulMessage.Set(screen.GetBelow<FoulMessageWidget>());
    ui.animate.Set(screen.GetBelow<UIAnimateMessage>());
    ui.appearingText.Set(screen.GetBelow<AppearingText>());
    ui.snookeredLabel.Set(screen.GetBelow<SnookeredLabel>());
    ui.pauseMenuSimple.Set(screen.GetBelow<PauseMenuSimple>());
    ui.gameDoneScreen.Set(screen.GetBelow<MultiplayerGameDone>());
    ui.inGamePottedBallsDisplay.Set(screen.GetBelow<InGamePottedBallsDisplay>());
    ui.ballsNumberOverlay.Set(screen.GetBelow<OverBallsNumberOverlay>());
    ui.overPocketDisplay.Set(screen.GetBelow<OverPocketDisplay>());
    ui.ballRampUI.Set(screen.GetBelow<BallRampUI>());
    ui.floatingPlayerDisplay.Set(screen.GetBelow<FloatingPlayerDisplay>());
    ui.inGameAvatar.Set(screen.GetBelow<InGameAvatar>());
    ui.cueBallAnimation.Set(ui.GetBelow<UICueBallAnimation>()); // on the cloth
    ui.seats.Set(ui.GetBelow<PlayerSeats>()); // in the room
    ui.gameMessages->Hide();                  // of a match that was left in the middle of a message
}
