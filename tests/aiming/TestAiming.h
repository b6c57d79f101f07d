#pragma once

#include "aiming/AimingControls.h"
#include "aiming/CueAimingBase.h"
#include "aiming/PoolPlayerControllerSwipeOnTablePosition.h"
#include "aiming/PoolPlayerControllerTouch.h"
#include "aiming/StrikeMotion.h"
#include "aiming/UICueStrength.h"
#include "cues/PoolCueConfig.h"
#include "cues/PoolCueProperties.h"
#include "engine/render/Camera.h"
#include "engine/widgets/Interface.h"
#include "engine/widgets/InterfaceRoot.h"
#include "play/PoolMatchUI.h"
#include "play/TestMatch.h"
#include "ui/widgets/InputControl.h"

// A display with nothing but the camera of the table.
class TestHud : public PoolMatchUI {
public:
    bool isLooking = false;
    bool isControllingLookSpin() const override { return isLooking; }
    void SetPerspectiveCamera(Vector3 position) override {
        perspectiveCamera->GetTransform().SetPosition(position);
    }
};

// A person's seat that only aims: it drives its controller and draws the aim in every frame.
class AimingSeat : public PoolPlayerBase {
public:
    Ref<PoolPlayerController> controller;
    std::unique_ptr<CueAimingBase> aiming = CueAimingBase::Create(PoolGameParams::AimingType::CueControlled);
    PoolCueProperties cue{&PoolCueConfig::instance()->cueDefinitions.front(), 0, false};
    bool areMarkersShown = false;
    std::optional<float> struckAngle, struckPower;

    void Strike(float power) { struckAngle = aimAngle, struckPower = power; }
    TouchPositionParams Aim() {
        auto p = TouchPositionParams::Create({}, match->ui->cueStrength->power(), &cue, availableBalls, 4,
                                             canMoveCueBall, controller->isInTopView(),
                                             controller->isControllingLookSpin());
        p.startTurnParams = &turnParams;
        return p;
    }
    void Draw() {
        aiming->player = this;
        aiming->DisplayTouchPosition(Aim());
    }

    void SetBallMarkersActive(bool active) override { areMarkersShown = active; }
    CueAimingBase* usedAimingBase() const override { return aiming.get(); }
    PoolPlayerController* usedPlayerController() const override { return controller.Get(); }
    const PoolCueProperties* GetUsedCueProperties() const override { return &cue; }
    using PoolPlayerBase::GetNewMotion;
    KoruPhysics::MotionParams GetNewMotion(float power, float angle) const override {
        return ::GetNewMotion(aimingBall()->body(), AimDirection(angle), cue.GetSpeedForPower(power, false),
                              {});
    }
    void PlaceCueBall(Vector3 place) override { aimingBall()->body().currentTransform.position = place; }

protected:
    void OnFrame(float) override {
        if (!isPlaying || !controller) return;
        controller->UpdateControls();
        Draw();
    }
};

// The game's table, its controls on a screen, fingers to feed, and one person who aims:
//     TestAiming game;
//     game.Lay(PoolBallType::PoolBall1, {0.5f, 0, 0});
//     game.Drag({400, 400}, {500, 400});
class TestAiming : public TestTable {
public:
    explicit TestAiming(int width = 1280, int height = 720) : screen(width, height), interface(app, input) {
        hud.perspectiveCamera = &GetScene().Make("Camera").Add<Camera>();
        controls.Get<AimingControls>()->GiveTo(hud);
        aimDisplay.Get<AimingControls>()->GiveTo(hud);
        hud.poolMatch = &match;
        match.starter = &starter;
        match.world = &world.world;
        match.ui = &hud;
        match.gameType = &GetScene().Make("Rules").Add<PoolGameType>();
        match.cueBall = &white;
        match.balls = balls;
        match.players = {&seat};
        match.gameType->match = &match;
        seat.Init(match, 0);
        seat.isPlaying = true;
        hud.cueStrength->SetEnableDrag(true);
        hud.cueStrength->onDragCompleteDelegate.Add(&seat, &AimingSeat::Strike);
        position.centerOfAttention = white.body().currentTransform.position;
        Enter(position);
        Frame();
    }

    Screen screen;
    Interface interface;
    SceneObject& root = MakeRoot();
    SceneObject& controls = Copy(*SceneTemplates::Find("aiming/Controls"), &root);
    SceneObject& aimDisplay = Copy(*SceneTemplates::Find("aiming/AimDisplay"));
    TestHud& hud = GetScene().Make("Display").Add<TestHud>();
    TestMatch& match = GetScene().Make("Match").Add<TestMatch>();
    AimingSeat& seat = GetScene().Make("Seat").Add<AimingSeat>();
    SceneObject& controllers = Copy(*SceneTemplates::Find("aiming/Controllers"));
    PoolPlayerControllerSwipeOnTablePosition& position =
        *controllers.Get<PoolPlayerControllerSwipeOnTablePosition>();
    PoolPlayerControllerTouch& fromAbove = *controllers.Get<PoolPlayerControllerTouch>();
    PoolBall& white = TestTable::Lay(PoolBallType::CueBall, {-0.7f, 0, 0});

    PoolBall& Lay(PoolBallType type, Vector3 place) {
        PoolBall& ball = TestTable::Lay(type, place);
        match.balls = balls;
        return ball;
    }
    void Enter(PoolPlayerController& controller) {
        seat.controller = &controller;
        controller.EnterControl(seat, {}, true);
        position.SetModeToPlay();
    }
    void AimAt(Vector3 point) { seat.aimAngle = AngleForAim(point - white.body().currentTransform.position); }

private:
    SceneObject& MakeRoot() {
        SceneObject& made = GetScene().Make("Interface");
        made.Add<InterfaceRoot>();
        return made;
    }
};
