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

// Every arena, on the table that it is mostly for.
const auto arenas = [] {
    std::vector<RegisteredPicture> pictures;
    const auto add = [&](const std::string& name, int arena, bool isSnooker) {
        pictures.emplace_back("arena-" + name, [=](Scene&) {
            Copy(*SceneTemplates::Find("match/Match"));
            auto& menu = *MenuSceneController::instance();
            menu.SetUpStage(isSnooker ? RulesName::SnookerRules : RulesName::EightBallPoolRules, isSnooker,
                            arena);
            menu.ShowPerspectiveCamera(MenuCameraPosition::CareerMenu, true);
        });
    };
    int arena = 0;
    for (const char* name : {"back-room", "corner-club", "dockside", "long-table", "velvet-room",
                             "grand-foyer", "clock-loft", "lamp-room"}) {
        add(name, arena, arena == 3);
        arena++;
    }
    return pictures;
}();

} // namespace
