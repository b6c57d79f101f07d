/*
 * Passes the camera button's taps on to the match and shows what the match tells it. A tap ends in
 * onChangeCamera of the PoolStarter's ui, while the name of the next view comes in through
 * SetText. The opponent's views are left to a ViewCameraButton, which may be absent.
 */
#include "display/controls/UICameraButtonInGame.h"

#include "display/controls/ViewCameraButton.h"
#include "engine/core/Operations.h"
#include "engine/core/Scene.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "ui/tools/UITools.h"

DESCRIBED(UICameraButtonInGame)

void UICameraButtonInGame::ListOperations(OperationList& list) {
    list.Add("ButtonOnClick_CameraChange", &UICameraButtonInGame::ButtonOnClick_CameraChange);
}

void UICameraButtonInGame::SetText(const std::string& nextView) { UITools::ChangeText(nameLabel, nextView); }

void UICameraButtonInGame::ShowOpponentsViews(bool isAtTheCue, std::function<void()> onChange) {
    if (viewCameraButton) viewCameraButton->Show(isAtTheCue, std::move(onChange));
}

void UICameraButtonInGame::HideOpponentsViews() {
    if (viewCameraButton) viewCameraButton->Owner().SetActive(false);
}

void UICameraButtonInGame::ButtonOnClick_CameraChange() {
    // Looked up at each tap; without a hall or its ui the tap does nothing.
    const PoolStarter* starter = GetScene().Find<PoolStarter>();
    if (starter && starter->ui) starter->ui->onChangeCamera();
}
