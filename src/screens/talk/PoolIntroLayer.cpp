/*
 * Plays the opening scene: the first stage's table fades in, the camera follows a path, and a tap
 * leads to an optional second path and then to the first stage. DoIntro runs these steps in order,
 * and waitingState carries the tap from OnWaitingClick to the waiting routine. Going back skips
 * the rest through Finish.
 */
#include "screens/talk/PoolIntroLayer.h"

#include "cameras/menus/PromoPath.h"
#include "career/PlayerCareerStages.h"
#include "engine/core/Operations.h"
#include "engine/render/Camera.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "screens/career/CareerDetailsScreen.h"
#include "table/MenuSceneController.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/HeaderTypeController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(PoolIntroLayer)

void PoolIntroLayer::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("OnWaitingClick", &PoolIntroLayer::OnWaitingClick);
}

void PoolIntroLayer::OnWaitingClick() {
    // Taps count only while the routine waits for one, so a tap during a camera path is not saved
    // up for later.
    if (waitingState == WaitingState::WaitingForClick) waitingState = WaitingState::Clicked;
}

void PoolIntroLayer::OnEnabled() {
    HeaderTypeController::Show(HeaderTypeController::HeaderType::None);
    UITools::SetActive(Ref<Component>(tapLabel.Get()), false);
    waitingState = WaitingState::NotWaiting;
    ShowTable();
    Start(UIAnimTools::DoFadeFromTo(bckFade, 1, 0, fadeOutDuration));
    Start(DoIntro());
}

void PoolIntroLayer::ShowTable() const {
    MenuSceneController* menu = MenuSceneController::instance();
    const auto& stages = PlayerCareerStages::instance()->stages;
    // Without a menu scene or stages the layer still runs, just with no table set up here.
    if (!menu || stages.empty()) return;
    if (const auto challenge = stages.front()->GetChallenge()) menu->SetUpChallenge(*challenge);
    menu->SetCameraActive(true);
    menu->StopCameraController();
}

Routine PoolIntroLayer::DoIntro() {
    const MenuSceneController* menu = MenuSceneController::instance();
    const PoolMatchUI* view = menu ? menu->starter->ui.Get() : nullptr;
    const Ref<Camera> camera = view ? view->perspectiveCamera : nullptr;
    // Either path may be absent, and its step is then passed over. With an outro and
    // waitForClickOnOutro it takes two taps to get through, one before the outro and one after it.
    if (introPath) co_await introPath->DoPlayPath(camera);
    co_await DoWaitForClick();
    if (!skipOutro) {
        if (outroPath) co_await outroPath->DoPlayPath(camera);
        if (waitForClickOnOutro) co_await DoWaitForClick();
    }
    Finish();
}

Routine PoolIntroLayer::DoWaitForClick() {
    UITools::SetActive(Ref<Component>(tapLabel.Get()), true);
    waitingState = WaitingState::WaitingForClick;
    // Looks once a frame, as the tap arrives from outside this routine. The state is then reset,
    // so that a second wait needs a tap of its own.
    while (waitingState != WaitingState::Clicked)
        co_await NextFrame{};
    waitingState = WaitingState::NotWaiting;
    UITools::SetActive(Ref<Component>(tapLabel.Get()), false);
}

void PoolIntroLayer::Finish() {
    // This layer leaves the stack before the first stage is started.
    NavigationManager::instance()->Pop(false, false);
    CareerDetailsScreen::StartFirstStage();
}
