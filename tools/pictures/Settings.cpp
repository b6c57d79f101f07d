/*
 * Opens the settings panel over the main scene and turns to one of its three pages. The builder
 * loads the scene and starts a routine, which waits a little, prepares the player's name and the
 * debug flags, then opens the panel and selects the tab. The preparation comes before Open so that
 * the panel is built from those values.
 */
#include "engine/core/Application.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "foundation/core/ConfigBase.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/menus/AdjustmentLayerForShotAlign.h"
#include "screens/menus/SettingsPanel.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UITabButton.h"

// The settings as the start screen opens them, and their second page.

namespace {

Routine OpenSettings(size_t page) {
    co_await Seconds{0.3f};
    KoruPlayerSettings::instance()->SetName("Maximiliana von der Wendeltreppe");
    ConfigBase& config = *ConfigBase::instance();
    // Both flags are written for each page, so pages 0 and 1 turn them off even if they were on
    // before.
    config.isDebug = config.isDebugOnDevice = page == 2;
    SettingsPanel::Open();
    const auto* panel = Application::Current().scene.Find<SettingsPanel>();
    auto* pages = panel->GetBelow<UITabController>();
    pages->SelectTab(pages->tabs[page].button.Get());
}

// The page is a template argument, so that ShowSettings<1> is a plain function that fits the
// builder's signature.
template<size_t page> void ShowSettings(Scene&) {
    Scenes::Load("Main");
    secondsToMoment = 1.5f;
    RoutineHandle handle;
    Routines::Current().Start(handle, OpenSettings(page), nullptr);
}

const RegisteredPicture yourSettings("settings", ShowSettings<0>),
    gameSettings("settings-game", ShowSettings<1>), developersSettings("settings-reset", ShowSettings<2>);
const RegisteredPicture shotAlign("shot-align", [](Scene&) {
    Scenes::Load("Main");
    NavigationManager::Open<AdjustmentLayerForShotAlign>();
});

} // namespace
