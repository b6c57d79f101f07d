#pragma once

#include "play/PoolGameParams.h"
#include "play/stages/PoolChallenges.h"
#include "table/MenuCamera.h"

class PoolBall;
class PoolStarter;
struct TableConfig;

// The table behind the menus: shown or not, seen from where a screen wants it, with a rack on it.
class MenuSceneController : public Component {
public:
    Ref<PoolStarter> starter;
    Ref<SceneObject> background; // flat, for when the table is not shown
    Ref<SceneObject> game;       // all that stands in the hall
    Ref<MenuCamera> cameraController;
    // Seen only while menus turn the camera, and only while they do not.
    std::vector<Ref<SceneObject>> forMenus, forMatches;
    FIELDS(MenuSceneController, Component, starter, background, game, cameraController, forMenus, forMatches)

    static MenuSceneController* instance(); // the scene's; none where there is no table

    void SetCameraActive(bool show);
    void ShowPerspectiveCamera(MenuCameraPosition position, bool instant);
    // What most screens want behind them, where there is a table.
    static void ShowEmptyTable(MenuCameraPosition position = MenuCameraPosition::StageMenu);
    void SetCameraControllerActive(bool active);
    void StopCameraController() { SetCameraControllerActive(false); }
    void HideBackground();

    // A table as a match of these rules will find it, in its arena.
    void SetUpStage(RulesName rulesName, int tableConfigIndex, int arenaIndex);
    // The balls of a challenge as it begins, in its own arena or another one.
    std::vector<PoolBall*> SetUpChallenge(const Challenge& challenge) {
        return SetUpChallenge(challenge, challenge.arenaIndex);
    }
    std::vector<PoolBall*> SetUpChallenge(const Challenge& challenge, int arenaIndex);

    // Racks to look at. Each takes away what was made before.
    void CreateBallsPool(int tableConfigIndex, RulesName rulesName);
    // All colours, and so many reds; rows of them, unless in a triangle.
    void CreateBalls(PoolGameParams::RedsConfiguration redsConfiguration, int tableConfigIndex, int num);

private:
    PoolBall& LayBall(const TableConfig& config, PoolBallType look, Vector3 place);
};
