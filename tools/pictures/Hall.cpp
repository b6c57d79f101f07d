// The hall behind the menus, from where each of them looks.

#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "play/PoolStarter.h"
#include "table/MenuSceneController.h"

namespace {

void Show(MenuCameraPosition position, int table) {
    Copy(*SceneTemplates::Find("match/Match"));
    auto& menu = *MenuSceneController::instance();
    menu.starter->ActivateTable(menu.starter->GetTableConfig(table));
    if (table == 0)
        menu.CreateBallsPool(table, RulesName::EightBallPoolRules);
    else
        menu.CreateBalls(PoolGameParams::RedsConfiguration::Triangle, table, 15);
    menu.ShowPerspectiveCamera(position, true);
}

const RegisteredPicture career("hall", [](Scene&) { Show(MenuCameraPosition::CareerMenu, 0); });
const RegisteredPicture snooker("hall-snooker", [](Scene&) { Show(MenuCameraPosition::CareerMenu, 1); });
const RegisteredPicture watched("hall-watched", [](Scene&) { Show(MenuCameraPosition::RemoteOpponent, 0); });

} // namespace
