/*
 * Starts a match when the screen is shown and clears it away when the screen is left. Show stores
 * the parameters and pushes the screen; OnEnabled then reads them, connects the widgets to the
 * match's PoolMatchUI and hands the parameters to the PoolStarter. So the parameters have to be
 * stored before the push, and the widgets connected before StartGame. Open finds the screen for
 * callers that do not hold it, and OpenMadeStage adjusts the parameters first.
 */
#include "display/PoolGameScreen.h"

#include "aiming/AimingControls.h"
#include "aiming/CenterDot.h"
#include "base/Log.h"
#include "cues/PoolCueConfig.h"
#include "engine/core/GameClock.h"
#include "engine/core/Scene.h"
#include "engine/render/Camera.h"
#include "engine/text/Format.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Widget.h"
#include "foundation/core/KoruApplication.h"
#include "foundation/switches/KoruTest.h"
#include "match/recording/RecMatch.h"
#include "play/MatchDisplay.h"
#include "play/PoolGameParams.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "players/OverPocketNominationManager.h"
#include "profile/KoruPlayerSettings.h"
#include "social/FriendProfilesManager.h"
#include "social/cloud/SnapshotSyncManager.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/HeaderTypeController.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(PoolGameScreen)

namespace {

// The type of a part decides which component is looked up for it, so a further widget only needs
// its member named in one of the lists below.
template<class... Faces> void FindBelow(const Component& place, DisplayPart<Faces>&... parts) {
    (parts.Set(place.GetBelow<Faces>()), ...);
}

void ConnectWidgets(const Component& screen, PoolMatchUI& ui) {
    FindBelow(screen, ui.poolScoreBoard, ui.snookerScoreBoard, ui.simplifiedScoreDisplay, ui.poolVSScoreBoard,
              ui.stageProgress, ui.energyControl, ui.inGameAvatar, ui.floatingPlayerDisplay, ui.scoreCounter,
              ui.scoreLabelsControl);
    FindBelow(screen, ui.inGamePottedBallsDisplay, ui.ballRampUI, ui.overPocketDisplay,
              ui.ballsNumberOverlay);
    FindBelow(screen, ui.moments, ui.gameMessages, ui.foulMessage, ui.animate, ui.appearingText,
              ui.commentator, ui.snookeredLabel, ui.centreMessage, ui.bigTimeLabel, ui.newsTicker,
              ui.fadeInText, ui.noMoreMovesDialog, ui.noStar, ui.transitionAnimations, ui.achievementsMenu,
              ui.multiplayerMessages, ui.playerIntro, ui.completeAnimation, ui.gameDoneScreen,
              ui.disconnectContainer, ui.rewindRequest, ui.rewindAnimation);
    FindBelow(screen, ui.cameraButton, ui.powerSlider, ui.replayShotButton, ui.replayShotMini,
              ui.replayScreen, ui.fwdClicker, ui.handController, ui.touchAnimation, ui.pauseMenuSimple);
    FindBelow(ui, ui.cueBallAnimation, ui.seats); // on the cloth and in the room
}

} // namespace

PoolStarter* PoolGameScreen::starter() const { return GetScene().Find<PoolStarter>(); }

// The parameters must not be null, as they are written to at once. Nothing here clears them after
// the match, so enabling the screen again starts from the same object.
void PoolGameScreen::Show(std::shared_ptr<PoolGameParams> params) {
    gameParams = std::move(params);
    gameParams->removeScoreInTopUI = false; // from above the table ends below the boards
    const GameClock& clock = GameClock::Current();
    const double before = clock.SteadySeconds();
    NavigationManager::instance()->Push(&Owner(), true); // over a running match it hides and shows itself
    // The clock counts seconds, so a push that took 0.25 is logged as 250 milliseconds.
    Log::Info(Text::Format("Loading Duration {0}", (clock.SteadySeconds() - before) * 1000));
}

// Without such a screen nothing opens, and the parameters are dropped.
void PoolGameScreen::Open(std::shared_ptr<PoolGameParams> params) {
    if (auto* screen = NavigationManager::instance()->GetObject<PoolGameScreen>())
        screen->Show(std::move(params));
}

void PoolGameScreen::OpenMadeStage(std::shared_ptr<PoolGameParams> params) {
    params->useTopView = KoruTest::preferTopView();
    const PoolCueDefinition* cue = PoolCueConfig::instance()->GetUsedCue();
    // Having no cue in use counts as Normal, which leaves the aiming in the parameters as the
    // caller set it.
    const auto rarity = cue ? cue->cardDefinition.type : CollectableCardType::Normal;
    if (KoruTest::isCueTypeAimType() && rarity != CollectableCardType::Normal) {
        params->aimingLineType = PoolGameParams::AimingType::CueControlled;
        params->isEliteMode = true;
        // An Epic cue gets both flags; the other kinds that come here get only the first.
        params->isSuperEliteMode = rarity == CollectableCardType::Epic;
    }
    Open(std::move(params));
}

void PoolGameScreen::OnEnabled() {
    // The pause is held through this pointer until OnDisabled drops it. It is taken before the
    // check below, so it also holds when there is no match to start.
    withoutSync = SnapshotSyncManager::instance()->Pause();
    if (!gameParams) return;
    ConnectComponents();
    if (MenuSceneController* menu = MenuSceneController::instance()) {
        menu->StopCameraController();
        menu->HideBackground();
    }
    HeaderTypeController::Show(HeaderTypeController::HeaderType::None);
    const bool isWatchedAgain = !KoruPlayerSettings::instance()->Model().disableReplays;
    // It has to be in the parameters before StartGame receives them. A recorder that the caller
    // supplied is kept.
    if (isWatchedAgain && gameParams->stageInterface && !gameParams->matchRecorder) // from its result
        gameParams->matchRecorder = std::make_shared<KoruMatchRec::RecMatch>();
    starter()->StartGame(gameParams);
    FriendProfilesManager::instance()->RefreshFriendProfiles();
    KoruApplication::SetTargetFrameRate(NavigationManager::instance()->desiredFrameRateForGameplay);
}

// Before the first turn, which begins inside this very call.
void PoolGameScreen::ConnectComponents() {
    const SceneObject* controls = &Owner();
    // A negative index would become a huge number in this cast and fail the size check, just like
    // one past the end. The controls are then looked for below the whole screen.
    const auto chosen = static_cast<size_t>(gameParams->controlsIndex);
    if (chosen < controlSetups.size()) {
        // Only the chosen setup stays active, and only its aiming parts are given to the match
        // below.
        for (const Ref<SceneObject>& setup : controlSetups)
            setup->SetActive(setup == controlSetups[chosen]);
        controls = controlSetups[chosen].Get();
    }
    // The starter and its ui must already be in the scene here; OnDisabled, in contrast, allows
    // for either being gone.
    PoolMatchUI& ui = *starter()->ui;
    for (const AimingControls* part : controls->GetAllBelow<AimingControls>())
        part->GiveTo(ui);
    ConnectWidgets(*this, ui);
    ui.overPocketNominationManager = overPocketNominationManager;
    ui.centerDot = GetBelow<CenterDot>();
    ui.centerAimContainer = centerAim;
    ui.header = header;
    ui.uiCamera = &InterfaceRoot::Current()->GetCamera();
}

void PoolGameScreen::OnDisabled() {
    withoutSync = nullptr;
    PoolStarter* hall = starter();
    if (!hall) return; // the game ends
    if (hall->ui) {
        // Stopping comes first, or it would silence the ambience as well.
        hall->ui->sounds->StopAllSounds();
        hall->ui->sounds->StartAmbience(); // the hall stays, behind the menus
        hall->ui->HideAllItems();
    }
    // Outside the check for the ui, so that what the match created goes even when there is no ui
    // left to hide.
    hall->DestroyCreatedObjects();
    if (NavigationManager* screens = NavigationManager::instance()) screens->SetFrameRateToDefault();
}
