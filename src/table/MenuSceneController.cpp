#include "table/MenuSceneController.h"

#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "engine/core/Application.h"
#include "engine/render/Camera.h"
#include "engine/text/Format.h"
#include "play/GameRecord.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/stages/PoolChallenges.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "table/Rack.h"

using Vector3Ex::OnGround;

DESCRIBED(MenuCamera)
DESCRIBED(MenuSceneController)

MenuSceneController* MenuSceneController::instance() {
    return Application::Current().scene.Find<MenuSceneController>();
}

void MenuSceneController::SetCameraActive(bool show) {
    Log::Info(Text::Format("Set Camera Active {0}", show));
    PoolMatchUI* ui = starter->ui.Get();
    if (game) game->SetActive(show);
    if (ui && ui->perspectiveCamera) ui->perspectiveCamera->Owner().SetActive(show);
    if (background) background->SetActive(!show);
    SetCameraControllerActive(show);
    if (!show || !ui) return;
    ui->HideAllPlayerItems();
    if (auto* cue = dynamic_cast<Component*>(ui->cueAnimator.Target())) cue->Owner().SetActive(false);
}

void MenuSceneController::ShowPerspectiveCamera(MenuCameraPosition position, bool instant) {
    SetCameraActive(true);
    if (!cameraController) return;
    if (starter->ui) cameraController->controlledCamera = starter->ui->perspectiveCamera;
    cameraController->SetPos(position, instant);
}

void MenuSceneController::ShowEmptyTable(MenuCameraPosition position) {
    MenuSceneController* menu = instance();
    if (!menu) return;
    menu->starter->DestroyCreatedObjects();
    menu->ShowPerspectiveCamera(position, true);
}

void MenuSceneController::SetCameraControllerActive(bool active) {
    if (cameraController) cameraController->SetOn(active);
    for (const Ref<SceneObject>& object : forMenus)
        if (object) object->SetActive(active);
    for (const Ref<SceneObject>& object : forMatches)
        if (object) object->SetActive(!active);
}

void MenuSceneController::HideBackground() {
    if (background) background->SetActive(false);
}

namespace {

void Dress(PoolBall& ball, const PoolBallLooks& looks, PoolBallType type) {
    if (const MaterialForBallType* look = looks.GetMaterialForBallType(type))
        ball.SetMaterial(look->material, false);
}

} // namespace

void MenuSceneController::SetUpStage(RulesName rulesName, int tableConfigIndex, int arenaIndex) {
    const TableConfig& config = starter->GetTableConfig(tableConfigIndex);
    starter->ActivateTable(config);
    starter->SetArena(config, arenaIndex);
    if (GameRecord::Of(rulesName).isSnooker())
        CreateBalls(PoolGameParams::RedsConfiguration::Triangle, tableConfigIndex, 15);
    else
        CreateBallsPool(tableConfigIndex, rulesName);
}

std::vector<PoolBall*> MenuSceneController::SetUpChallenge(const Challenge& challenge, int arenaIndex) {
    std::vector<PoolBall*> balls;
    const TableConfig& config = starter->GetTableConfig(challenge.tableConfigIndex);
    starter->ActivateTable(config);
    starter->SetArena(config, arenaIndex);
    starter->DestroyCreatedObjects();
    const auto lay = [&](const BallSetting& setting, PoolBallType look) {
        PoolBall& ball = LayBall(config, look, setting.position);
        balls.push_back(&ball);
        ball.body().currentTransform.rotation = setting.rotation;
        const float size = challenge.realBallScale() * setting.realScale();
        if (size == 1) return;
        ball.SetScaleOverride(size);
        ball.body().currentTransform.position = OnGround(setting.position, config.BallYForScale(size));
        ball.GetTransform().SetPosition(ball.body().currentTransform.position);
    };
    if (const auto& white = challenge.startCueBall()) lay(*white, PoolBallType::CueBall);
    for (const BallSetting& ball : challenge.startBalls())
        lay(ball, ball.type);
    return balls;
}

PoolBall& MenuSceneController::LayBall(const TableConfig& config, PoolBallType look, Vector3 place) {
    PoolBall& ball = starter->CreateBall(config);
    ball.GetTransform().SetPosition(OnGround(place, config.ballY()));
    ball.body().currentTransform.position = ball.GetTransform().Position();
    Dress(ball, starter->BallLooksOn(config), look);
    return ball;
}

void MenuSceneController::CreateBallsPool(int tableConfigIndex, RulesName rulesName) {
    starter->DestroyCreatedObjects();
    Log::Info("9RULES: rules name is " + EnumText(rulesName));
    const GameRecord& game = GameRecord::Of(rulesName);
    const std::vector<PoolBallType> types = Rack::CreateBallIndices(rulesName, game.balls);
    const TableConfig& config = starter->GetTableConfig(tableConfigIndex);
    const std::vector<Vector3> positions =
        game.rack == PoolGameParams::RedsConfiguration::Diamond
            ? Rack::GetRedPositionsDiamond(*config.table, *config.ballPrefab, game.lines)
            : Rack::GetRedPositions(*config.table, *config.ballPrefab, game.balls);
    const BallTable::BallPosition* eight = config.table->BallPositionForBallType(PoolBallType::EightBall);
    const Vector3 shift = positions[4] - eight->positionTransform->transform.Position();
    const Quaternion upwards = Quaternion::AngleAxis(-25, Axis::forward); // the numbers look, to the camera
    for (size_t i = 0; i < types.size(); i++) {
        PoolBall& ball = starter->CreateBall(config);
        ball.body().currentTransform = {OnGround(positions[i] - shift, config.ballY()), upwards};
        Dress(ball, starter->BallLooksOn(config), types[i]);
        ball.myType = types[i];
    }
}

void MenuSceneController::CreateBalls(PoolGameParams::RedsConfiguration redsConfiguration,
                                      int tableConfigIndex, int num) {
    starter->DestroyCreatedObjects();
    const TableConfig& config = starter->GetTableConfig(tableConfigIndex);
    for (const PoolBallType color :
         {PoolBallType::YellowBall, PoolBallType::GreenBall, PoolBallType::BrownBall, PoolBallType::BlueBall,
          PoolBallType::PinkBall, PoolBallType::BlackBall})
        if (const BallTable::BallPosition* spot = config.table->BallPositionForBallType(color))
            LayBall(config, color, spot->positionTransform->transform.Position());
    const bool isTriangle = redsConfiguration == PoolGameParams::RedsConfiguration::Triangle;
    for (const Vector3 place : isTriangle
                                   ? Rack::GetRedPositions(*config.table, *config.ballPrefab, num)
                                   : Rack::GetRedPositionsDiamond(*config.table, *config.ballPrefab, num))
        LayBall(config, PoolBallType::RedBall, place);
}
