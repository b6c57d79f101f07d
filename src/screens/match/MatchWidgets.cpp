#include "screens/match/MatchWidgets.h"

#include "play/PoolMatchUI.h"
#include "screens/match/AppearingText.h"
#include "screens/match/BigTimeLabel.h"
#include "screens/match/CentreGameMessage.h"
#include "screens/match/FadeInText.h"
#include "screens/match/FoulMessageWidget.h"
#include "screens/match/FwdClicker.h"
#include "screens/match/GameMessages.h"
#include "screens/match/HandController.h"
#include "screens/match/MultiplayerGameDone.h"
#include "screens/match/NewsTicker.h"
#include "screens/match/NoMoreMovesDialog.h"
#include "screens/match/PauseMenuSimple.h"
#include "screens/match/ReplayShotButton.h"
#include "screens/match/SnookeredLabel.h"
#include "screens/match/TouchAnimation.h"
#include "screens/match/TransitionAnimations.h"
#include "screens/match/UIAnimateMessage.h"
#include "screens/match/UICameraButtonInGame.h"
#include "screens/match/UIPowerSlider.h"
#include "screens/match/UIScoreCounter.h"
#include "screens/match/UIScoreLabelsControl.h"
#include "screens/match/balls/BallRampUI.h"
#include "screens/match/balls/InGamePottedBallsDisplay.h"
#include "screens/match/balls/OverBallsNumberOverlay.h"
#include "screens/match/balls/UICueBallAnimation.h"
#include "screens/match/boards/PoolScoreBoard.h"
#include "screens/match/boards/PoolVSScoreBoard.h"
#include "screens/match/boards/SimplifiedScoreDisplay.h"
#include "screens/match/boards/SnookerScoreBoard.h"
#include "screens/match/pockets/OverPocketDisplay.h"
#include "screens/match/seats/FloatingPlayerDisplay.h"
#include "screens/match/seats/InGameAvatar.h"
#include "screens/match/seats/PlayerSeats.h"

void ConnectMatchWidgets(const Component& screen, PoolMatchUI& ui) {
    ui.poolScoreBoard.Set(screen.GetBelow<PoolScoreBoard>());
    ui.snookerScoreBoard.Set(screen.GetBelow<SnookerScoreBoard>());
    ui.simplifiedScoreDisplay.Set(screen.GetBelow<SimplifiedScoreDisplay>());
    ui.poolVSScoreBoard.Set(screen.GetBelow<PoolVSScoreBoard>());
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
    ui.seats.Set(ui.GetBelow<PlayerSeats>());                   // in the room
    ui.centreMessage.Set(screen.GetBelow<CentreGameMessage>());
    ui.bigTimeLabel.Set(screen.GetBelow<BigTimeLabel>());
    ui.newsTicker.Set(screen.GetBelow<NewsTicker>());
    ui.fadeInText.Set(screen.GetBelow<FadeInText>());
    ui.transitionAnimations.Set(screen.GetBelow<TransitionAnimations>());
    ui.noMoreMovesDialog.Set(screen.GetBelow<NoMoreMovesDialog>());
    ui.scoreLabelsControl.Set(screen.GetBelow<UIScoreLabelsControl>());
    ui.scoreCounter.Set(screen.GetBelow<UIScoreCounter>());
    ui.cameraButton.Set(screen.GetBelow<UICameraButtonInGame>());
    ui.powerSlider.Set(screen.GetBelow<UIPowerSlider>());
    ui.replayShotButton.Set(screen.GetBelow<ReplayShotButton>());
    ui.fwdClicker.Set(screen.GetBelow<FwdClicker>());
    ui.handController.Set(screen.GetBelow<HandController>());
    ui.touchAnimation.Set(screen.GetBelow<TouchAnimation>());
}
