// What the player of this device sees while somebody far away is at the table.

#include "cameras/CameraBehavioursDB.h"
#include "cameras/GameCamera.h"
#include "engine/render/Camera.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/MIntro.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/FloatingPlayerDisplay.h"
#include "play/display/NewsTicker.h"
#include "play/display/UICameraButtonInGame.h"
#include "remote/RemotePlayer.h"
#include "table/PoolBall.h"

bool RemotePlayer::isControllingCamera() const {
    return isPlaying && (timePlaying > minTimeBeforeSwitchToHuman || !usePlayerView);
}

bool RemotePlayer::IsTopViewForGameType() const { return !usePlayerView && KoruTest::allowTopViewGame(); }

// Who plays from above watches from there, too, unless he has asked for the other view.
void RemotePlayer::BeginView() {
    if (!hasChosenView) usePlayerView = !match->GetPlayer(0)->IsTopViewForGameType();
    PoolMatchUI& ui = *match->ui;
    timePlaying = 0;
    hasView = isInHisView = false;
    match->gameType->isTopViewGame = !usePlayerView;
    ui.cameraButton->ShowOpponentsViews(usePlayerView, [self = Ref(this)] {
        if (self) self->ChangeView();
    });
    const auto& intro = match->starter->gameParams->multiplayerParams.opponentIntro;
    auto& card = *ui.floatingPlayerDisplay;
    if (KoruTest::useCardsSelection() || !intro) return card.Hide();
    card.ShowRemotePlayer(*intro);
    card.Show(ui.cueAnimator1.Get(), nullptr, ui.perspectiveCamera.Get(), false);
    card.SetScale(floatingDisplayScaleWhenPlaying);
    card.SetRestrictToScreen(true);
}

void RemotePlayer::EndView() {
    PoolMatchUI& ui = *match->ui;
    hasView = isInHisView = false;
    ui.cameraButton->HideOpponentsViews();
    ui.newsTicker->Hide();
    ui.floatingPlayerDisplay->Hide();
}

// From above, and on the way to his cue, it would lie over the balls.
void RemotePlayer::ShowCard(Vector3 place) const {
    constexpr float way = 1.2f, fade = 0.3f; // seconds
    match->ui->floatingPlayerDisplay->SetWorldPosition(place);
    match->ui->floatingPlayerDisplay->SetAlpha(
        usePlayerView ? Clamp01((timeInHisView - way) / fade) * (1 - Clamp01(2 * shown.standupAngle)) : 0);
}

void RemotePlayer::ChangeView() {
    usePlayerView = !usePlayerView;
    hasChosenView = true;
    isInHisView = false;
    match->gameType->isTopViewGame = !usePlayerView;
    if (usePlayerView) timePlaying = minTimeBeforeSwitchToHuman + 1; // he has asked for it
    match->ui->cameraButton->ShowOpponentsViews(usePlayerView, [self = Ref(this)] {
        if (self) self->ChangeView();
    });
}

// Until then the whole table is shown.
void RemotePlayer::TakeView() {
    match->gameType->SetControllingCamera(false);
    match->ui->HideAllPlayerItems();
    MarkBalls();
}

void RemotePlayer::ShowView() {
    PoolMatchUI& ui = *match->ui;
    Camera* eye = ui.perspectiveCamera.Get();
    if (!eye || !isControllingCamera()) return;
    if (!std::exchange(hasView, true)) TakeView();
    if (match->gameType->isControllingCamera()) return;
    GameCamera* game = eye->Get<GameCamera>();
    if (game) game->isInTopView = !usePlayerView;
    if (usePlayerView) return ShowHisView();
    ui.newsTicker->Hide();
    const std::string& cameras = match->starter->selectedTableConfig->cameraBehaviourDBName;
    const auto& views = CameraBehavioursDB::GetInstance(cameras)->topViewCameras;
    if (views.empty()) return;
    TopViewSnookerCamera view = views.front();
    view.playerBase = this;
    view.Start(*eye, nullptr, true);
    view.Update();
}

void RemotePlayer::ShowHisView() {
    auto* view = playerCameraController.Get();
    if (!view) return;
    match->ui->newsTicker->ShowWithAnimationIfNotVisible();
    view->disableDirectControl = view->overrideLookSpin = view->alwaysAllowFastSwitch = true;
    if (!std::exchange(isInHisView, true)) view->StartTurnWithControl(*this, camera, true);
    view->yOffset = shown.yOffset;
    view->centerOfAttention = shown.cuePosition;
    view->SetModeToPlay();
    view->overridenLookSpin = view->forceLookSpin = heard.isLooking;
    view->forcedLookSpin = shown.lookOffset;
    if (heard.isLooking) {
        view->SetCameraAimAngle(shown.lookAngle);
        view->lookCameraAngle = shown.lookAngle;
        view->lookCameraYOffset = shown.lookYOffset;
    }
    view->UpdateControlsInternal(false);
}
