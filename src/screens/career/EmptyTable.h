#pragma once

#include "play/PoolStarter.h"
#include "table/MenuSceneController.h"

// Behind a screen of the career: the table, cleared of what the last match or menu has left on it.
inline void ShowEmptyTable() {
    MenuSceneController* menu = MenuSceneController::instance();
    if (!menu) return;
    menu->starter->DestroyCreatedObjects();
    menu->ShowPerspectiveCamera(MenuCameraPosition::StageMenu, true);
}
