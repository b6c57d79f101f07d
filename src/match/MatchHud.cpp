#include "match/MatchHud.h"

#include "aiming/MoveControl.h"
#include "aiming/SpinControl.h"
#include "aiming/SpinSelectButton.h"
#include "aiming/UIAimPowerVisualisation.h"
#include "aiming/UICue.h"
#include "aiming/UICueStrength.h"
#include "base/Log.h"
#include "cameras/CameraBehavioursDB.h"
#include "cameras/GameCamera.h"
#include "cameras/TopViewCameraRender.h"
#include "engine/core/Operations.h"
#include "engine/core/Scene.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Screen.h"
#include "play/MatchDisplay.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "players/CueAnimator.h"
#include "players/OverPocketNominationManager.h"
#include "table/BallMarkersOptimal.h"
#include "ui/navigation/NavigationManager.h"

#include <cmath>

DESCRIBED(MatchHud)

using Pockets = OverPocketNominationManager;

namespace {

void Hide(const std::vector<Ref<SceneObject>>& objects) {
    for (const Ref<SceneObject>& object : objects)
        if (object) object->SetActive(false);
}

// Of classes that stand above this room.
void HideObjectOf(const AnyRef& part) {
    if (auto* component = dynamic_cast<Component*>(part.Target())) component->Owner().SetActive(false);
}

} // namespace

void MatchHud::ListOperations(OperationList& list) {
    list.Add("OnChangeCamera", &MatchHud::OnChangeCamera);
    list.Add("OnToggleStandUp", &MatchHud::OnToggleStandUp);
}

void MatchHud::Init(PoolMatch& match) {
    PoolMatchUI::Init(match);
    DestroyActiveRenderTexture();
    sounds->StartAmbience();
}

void MatchHud::LeaveScreen() {
    if (NavigationManager* screens = NavigationManager::instance()) screens->Pop();
}

void MatchHud::SetCue1(const PoolCueDefinition* definition) {
    if (cue) cue->SetCue(definition, cueStrength.Get());
    if (cueAnimator && definition) cueAnimator->SetCue(*definition);
}

void MatchHud::SetCue2(const PoolCueDefinition* definition) {
    if (cueAnimator1 && definition) cueAnimator1->SetCue(*definition);
}

void MatchHud::HideAllPlayerItems() {
    staticCamera.End();
    if (!pictureFromAbove) pictureFromAbove = GetScene().Find<TopViewCameraRender>();
    if (pictureFromAbove) pictureFromAbove->Hide();
    Hide(playerItems);
    SetPlayerUIActive(false);
    snookeredLabel->Hide();
    replayShotButton->Hide();
    ballsNumberOverlay->Hide();
    HideObjectOf(cueAnimator);
    HideObjectOf(cueAnimator1);
    HideObjectOf(cueRubberBandAiming);
    if (ballMarkers) ballMarkers->HideMarkers();
    HideObjectOf(centerDot);
    if (centerAimContainer) centerAimContainer->SetActive(false);
    if (cue) cue->HideLines();
    if (powerVisualisation) powerVisualisation->Hide();
    if (moveControl) moveControl->Hide();
    SetControlsActive(false);
}

void MatchHud::HideAllItems() {
    moments->Clear();
    gameMessages->Hide();
    newsTicker->Hide();
    floatingPlayerDisplay->Hide();
    inGamePottedBallsDisplay->Hide();
    overPocketDisplay->Hide();
    if (Pockets* pockets = overPocketNominationManager.Get())
        pockets->SetNominationTableUIActive(Pockets::NominationState::StopNomination, {}, false);
    pauseMenuSimple->HideWithoutAnimation();
    ballRampUI->Hide();
    HideObjectOf(topCamera);
    centreMessage->Hide();
    bigTimeLabel->SetActive(false);
    inGameAvatar->SetActive(false);
    fwdClicker->Hide();
    replayShotMini->Hide();
    replayScreen->Hide();

    HideAllPlayerItems();
    if (cueAnimator1) cueAnimator1->visualState = {}; // the next match may seat somebody else there
    Hide(items);
    simplifiedScoreDisplay->SetActive(false);
    poolVSScoreBoard->Hide();
    foulMessage->Hide();
    stageProgress->Hide();
    animate->Hide();
    appearingText->Hide();
    commentator->Hide();
    fadeInText->Hide();
    scoreLabelsControl->StopAll();
    achievementsMenu->Hide();
    multiplayerMessages->HideCompletely();
    playerIntro->Hide();
    rewindRequest->Hide(); // whoever waits for their answers may be gone
    noMoreMovesDialog->Hide();
    noStar->Hide();
    gameDoneScreen->Hide();
    handController->Hide();
    if (spinSelect && spinSelect->cueHitControl) spinSelect->cueHitControl->HideSpinText();
    seats->SetActive(false);
    GameCamera* game = perspectiveCamera ? perspectiveCamera->Get<GameCamera>() : nullptr;
    if (game) game->isInTopView = false;
}

// -- Controls

void MatchHud::SetPlayerUIActive(bool active) {
    cameraButton->SetActive(active && poolMatch && poolMatch->starter->gameParams->canUseTopView);
}

void MatchHud::SetCameraButtonLabelTopView(bool isTopViewNow) {
    cameraButton->SetText(isTopViewNow ? "3D" : "2D"); // where a tap leads
    stageProgress->SetSeenFromAbove(isTopViewNow);
    replayShotButton->SetSeenFromAbove(isTopViewNow);
}

void MatchHud::SetPowerAndSpinActive(bool active) {
    SetPowerActive(active);
    SetSpinActive(active);
}

void MatchHud::SetPowerActive(bool active) {
    if (cueStrength) cueStrength->Owner().SetActive(active);
}

void MatchHud::SetSpinActive(bool active) {
    if (spinSelect) spinSelect->Owner().SetActive(active);
}

void MatchHud::SetLookSpinActive(bool active) {
    if (lookSpin) lookSpin->Owner().SetActive(active);
}

void MatchHud::ResetLookSpin() {
    if (lookSpin) lookSpin->ResetSpin();
}

Vector3 MatchHud::lookSpinOffset() const { return lookSpin ? lookSpin->relativeRadiusVector : Vector3{}; }

bool MatchHud::isControllingLookSpin() const {
    return lookSpin && lookSpin->cueHitControl && lookSpin->cueHitControl->isControllingSpin();
}

// -- Cameras

Camera* MatchHud::activeCamera() const {
    return mainCamera && mainCamera->Owner().IsActive() ? mainCamera.Get() : perspectiveCamera.Get();
}

void MatchHud::ShowPerspectiveCamera() {
    if (mainCamera) mainCamera->Owner().SetActive(false);
    if (perspectiveCamera) perspectiveCamera->Owner().SetActive(true);
}

void MatchHud::SetPerspectiveCamera(Vector3 position) {
    if (perspectiveCamera) perspectiveCamera->GetTransform().SetPosition(position);
}

void MatchHud::ShowStaticCamera() {
    if (!perspectiveCamera || !poolMatch) return;
    const GameCamera* game = perspectiveCamera->Get<GameCamera>();
    if (game && game->isInTopView) return; // shows it already
    const std::string& cameras = poolMatch->starter->selectedTableConfig->cameraBehaviourDBName;
    CameraBehavioursDB* behaviours = CameraBehavioursDB::GetInstance(cameras);
    if (behaviours && !behaviours->staticShotCamera.empty())
        staticCamera.StartSingleBehaviour(*poolMatch->gameType, &behaviours->staticShotCamera.front());
}

void MatchHud::SetRectToPerspectiveCamera(Rect rect) {
    if (!perspectiveCamera) return;
    activeCameraRect = rect;
    const bool isPart = rect.width < 1 || rect.height < 1;
    Log::Info(isPart ? "NEEDS TO RENDER TO TEXTURE true" : "NEEDS TO RENDER TO TEXTURE false");
    DestroyActiveRenderTexture();
    perspectiveCamera->view.viewport = isPart ? Rect{0, 0, 1, 1} : rect;
    if (isPart) {
        const auto pixels = [](float part, int whole) {
            return static_cast<int>(std::lround(part * static_cast<float>(whole)));
        };
        const Screen& screen = Screen::Current();
        perspectiveCamera->target = std::make_shared<RenderTexture>(pixels(rect.width, screen.Width()),
                                                                    pixels(rect.height, screen.Height()));
    }
    if (clearCamera) clearCamera->Owner().SetActive(isPart);
}

void MatchHud::DestroyActiveRenderTexture() {
    if (perspectiveCamera) perspectiveCamera->target = nullptr;
}
