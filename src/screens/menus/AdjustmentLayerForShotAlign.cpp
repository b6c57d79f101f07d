#include "screens/menus/AdjustmentLayerForShotAlign.h"

#include "career/PlayerCareerStages.h"
#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "engine/render/Camera.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "table/MenuSceneController.h"
#include "ui/tools/UITools.h"

DESCRIBED(AdjustmentLayerForShotAlign)

namespace {

void ShowUsualCamera(bool isShown) {
    const auto* menu = MenuSceneController::instance();
    const Ref<PoolMatchUI> ui = menu && menu->starter ? menu->starter->ui : nullptr;
    if (ui && ui->perspectiveCamera) ui->perspectiveCamera->Owner().SetActive(isShown);
}

} // namespace

void AdjustmentLayerForShotAlign::ListOperations(OperationList& list) {
    list.Add("ShowPrevious", &AdjustmentLayerForShotAlign::ShowPrevious);
    list.Add("ShowNext", &AdjustmentLayerForShotAlign::ShowNext);
}

void AdjustmentLayerForShotAlign::ShowPrevious() { Choose(stageIndex - 1); }
void AdjustmentLayerForShotAlign::ShowNext() { Choose(stageIndex + 1); }

void AdjustmentLayerForShotAlign::Choose(int index) {
    const auto count = static_cast<int>(PlayerCareerStages::instance()->stages.size());
    stageIndex = (index + count) % count;
    ShowStage();
}

void AdjustmentLayerForShotAlign::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    if (auto* menu = MenuSceneController::instance()) menu->StopCameraController(); // and the lamps it shows
    ShowStage();
}

void AdjustmentLayerForShotAlign::OnDisabled() {
    UITools::SetActive(cameraTransform, false);
    ShowUsualCamera(true);
}

void AdjustmentLayerForShotAlign::OnFixedStep(float) {
    if (GameClock::Current().Time() - timeWhenLastUpdated >= timeTillUpdate) ShowStage();
}

void AdjustmentLayerForShotAlign::ShowStage() {
    timeWhenLastUpdated = GameClock::Current().Time();
    const auto& stages = PlayerCareerStages::instance()->stages;
    auto* menu = MenuSceneController::instance();
    if (!menu || stageIndex < 0 || stageIndex >= std::ssize(stages)) return;
    const auto& stage = stages[static_cast<size_t>(stageIndex)];
    if (const auto challenge = stage->GetChallenge()) menu->SetUpChallenge(*challenge);
    ShowUsualCamera(false);
    UITools::SetActive(cameraTransform, true);
    UITools::ChangeText(stageLabel,
                        std::to_string(stageIndex + 1) + ". " + stage->GetL10NStageName().ToString());
}
