/*
 * Copies the template of tables into an empty scene, activates one table by its number, lays its
 * balls and sets a camera above it, so that a rack can be seen without a match.
 */
#include "engine/core/Scene.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Camera.h"
#include "pictures/Pictures.h"
#include "play/PoolStarter.h"
#include "table/MenuSceneController.h"

// The tables as menus show them.

namespace {

void Show(Scene& scene, int table, Vector3 eye, float down) {
    SceneObject& tables = Copy(*SceneTemplates::Find("table/Tables"));
    auto& menu = *tables.Get<MenuSceneController>();
    menu.starter->ActivateTable(menu.starter->GetTableConfig(table));
    // Table 0 gets the eight-ball rack; another number gets fifteen balls in the triangle of reds,
    // with no colours asked for.
    if (table == 0)
        menu.CreateBallsPool(table, RulesName::EightBallPoolRules);
    else
        menu.CreateBalls(PoolGameParams::RedsConfiguration::Triangle, table, 15);
    SceneObject& camera = scene.Make("Camera");
    camera.Add<Camera>();
    camera.transform.SetPose(eye, Quaternion::Euler(down, 90, 0));
}

const RegisteredPicture poolRack("rack", [](Scene& scene) { Show(scene, 0, {-0.25f, 8.4f, 0}, 28); });
const RegisteredPicture snookerRack("snooker-rack", [](Scene& scene) {
    Show(scene, 1, {-2.6f, 8.9f, 0}, 24);
});

} // namespace
