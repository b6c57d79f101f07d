/*
 * Switches the start-up screen between its four panels and takes it off the screen when start-up
 * is over. Show picks the panel and clears the finished mark; FinishStartup sets the mark, and
 * OnFrame pops the screen as soon as it is on top. The buttons are bound by name in
 * ListOperations.
 */
#include "social/cloud/StartupPanelController.h"

#include "engine/core/Operations.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruApplication.h"
#include "foundation/core/KoruSupportMenu.h"
#include "social/cloud/SnapshotSyncManager.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(StartupPanelController)

StartupPanelController* StartupPanelController::instance() {
    auto* screens = NavigationManager::instance();
    return screens ? screens->GetObject<StartupPanelController>() : nullptr;
}

void StartupPanelController::Show(const Ref<SceneObject>& shown) {
    // Showing a panel again takes back an earlier finish, so this must come before the next frame.
    isFinished = false;
    for (const auto& panel : {syncing, loggingIn, cantReachServer, versionOutOfDate})
        UITools::SetActive(panel, panel == shown);
}

void StartupPanelController::FinishStartup() {
    isFinished = true;
    // Pops at once if the screen is on top; otherwise the later frames try again.
    OnFrame(0);
}

// What lies over it at that moment, such as a prize, goes first. The back key has no way out of here.
void StartupPanelController::OnFrame(float) {
    auto* screens = NavigationManager::instance();
    if (isFinished && screens->TopLayer() == &Owner()) screens->Pop();
}

void StartupPanelController::OnQuit() {
    // Must precede Quit: with the flag off the manager finishes without a last sync. It stays off
    // until the next Init.
    SnapshotSyncManager::instance()->syncOnQuit = false;
    KoruApplication::instance()->Quit();
}

void StartupPanelController::ListOperations(OperationList& list) {
    // The names are plain strings, so renaming a method leaves its entry as it was.
    list.Add("OnQuit", &StartupPanelController::OnQuit);
    list.Add("OnContinue", &StartupPanelController::OnContinue);
    list.Add("OnUpdate", &StartupPanelController::OnUpdate);
}

void StartupPanelController::DisplayVersionOutOfDate() {
    const bool hasStore = !KoruSupportMenu::instance()->appUrl("", false).empty();
    UITools::SetActive(updateButton, hasStore);
    Show(versionOutOfDate);
}

void StartupPanelController::OnUpdate() {
    KoruSupportMenu::instance()->showRateApp(ConfigBase::instance()->rateProvider);
}
