/*
 * Hands the widgets of the match screen to the match, which knows them only through the slots of
 * PoolMatchUI. One call fills every slot, each with the widget of one type that is found below the
 * screen or below the match's own object. Nothing is created here and nothing is kept, so both
 * trees must stand before the call, and a widget that is built later needs another call to be
 * reached.
 */
#include "screens/match/MatchWidgets.h"

#include "play/PoolMatchUI.h"
#include "screens/match/balls/BallRampUI.h"
#include "screens/match/balls/InGamePottedBallsDisplay.h"
#include "screens/match/balls/OverBallsNumberOverlay.h"
#include "screens/match/balls/UICueBallAnimation.h"
#include "screens/match/boards/PoolScoreBoard.h"
#include "screens/match/boards/PoolVSScoreBoard.h"
#include "screens/match/boards/SimplifiedScoreDisplay.h"
#include "screens/match/boards/SnookerScoreBoard.h"
#include "screens/match/controls/FwdClicker.h"
#include "screens/match/controls/HandController.h"
#include "screens/match/controls/ReplayShotButton.h"
#include "screens/match/controls/TouchAnimation.h"
#include "screens/match/controls/UICameraButtonInGame.h"
#include "screens/match/controls/UIPowerSlider.h"
#include "screens/match/messages/AppearingText.h"
#include "screens/match/messages/BigTimeLabel.h"
#include "screens/match/messages/CentreGameMessage.h"
#include "screens/match/messages/FadeInText.h"
#include "screens/match/messages/FoulMessageWidget.h"
#include "screens/match/messages/GameMessages.h"
#include "screens/match/messages/NewsTicker.h"
#include "screens/match/messages/SnookeredLabel.h"
#include "screens/match/messages/TransitionAnimations.h"
#include "screens/match/messages/UIAnimateMessage.h"
#include "screens/match/messages/UIScoreCounter.h"
#include "screens/match/messages/UIScoreLabelsControl.h"
#include "screens/match/pause/PauseMenuSimple.h"
#include "screens/match/pockets/OverPocketDisplay.h"
#include "screens/match/result/MultiplayerGameDone.h"
#include "screens/match/result/NoMoreMovesDialog.h"
#include "screens/match/seats/FloatingPlayerDisplay.h"
#include "screens/match/seats/InGameAvatar.h"
#include "screens/match/seats/PlayerSeats.h"

// The widgets are looked up by type and not by name, so where one sits below its root can change
// without a change here, but two of one type can't both be reached. What GetBelow finds goes on to
// Set unchecked. A new widget needs a slot in PoolMatchUI, its header above, and a line here;
// without the line its slot isn't filled by this call.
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
    // This and the seats are looked for below `ui`, not `screen`: they belong to the table and the
    // room, and a search below the screen is the wrong tree for them.
    ui.cueBallAnimation.Set(ui.GetBelow<UICueBallAnimation>()); // on the cloth
    ui.seats.Set(ui.GetBelow<PlayerSeats>());                   // in the room
    // From here on it is the screen again. The order of the lines carries no meaning, as no lookup
    // uses the result of another.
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
