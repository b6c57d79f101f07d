#include "players/PoolPlayerExtendedPos.h"

#include "aiming/CueRubberBandAiming.h"
#include "aiming/MoveControl.h"
#include "aiming/PoolPlayerControllerSwipeOnTablePosition.h"
#include "aiming/SpinControl.h"
#include "aiming/SpinSelectButton.h"
#include "aiming/StrikeMotion.h"
#include "aiming/UICue.h"
#include "aiming/UICueStrength.h"
#include "base/Random.h"
#include "base/Vector3Ex.h"
#include "cameras/GameCamera.h"
#include "engine/render/Camera.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/switches/KoruTest.h"
#include "play/GameRecord.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/OverBallsNumberOverlay.h"
#include "play/display/ReplayShotButton.h"
#include "play/display/SnookeredLabel.h"
#include "play/display/UIPowerSlider.h"
#include "players/FirstSteps.h"
#include "players/InitialAim.h"
#include "players/OverPocketNominationManager.h"
#include "players/PotJudges.h"
#include "table/BallMarkersOptimal.h"
#include "table/PocketDefinition.h"
#include "table/PoolBall.h"
#include "table/TableConfig.h"

// How a person's turn begins.

using Pockets = OverPocketNominationManager;

void PoolPlayerExtendedPos::StartTurn(PoolBall& matchCueBall, const StartTurnParams& params) {
    EndStroke();
    turnParams = params;
    turnTime = timeSinceLastInteraction = 0;
    if (canSetNumbersOnBalls()) ShowNumbersOnBalls();
    SetAimingBall(&BallToStrike(matchCueBall, params));
    if (ConfigBase::instance()->useAddaptiveAIOnMultiplayer && !params.isFirstBreak) {
        match->stats.numTurnsPlayed++;
        match->stats.numPots++;
    }

    if (!KoruTest::allowKeepTopViewStartTurn())
        SetActiveCameraIndex(0);
    else if (KoruTest::allowTopViewGame())
        SetActiveCameraIndex(PlaysFromAbove() ? 1 : 0);
    // A pocket is called from above, where all of them are seen.
    if (game().startInTopView || params.isNominationOfPocketNeeded) SetActiveCameraIndex(1);
    match->gameType->isTopViewGame = activeCamera().isTopView;

    match->gameType->FillAvailableBalls(availableBalls);
    ShowControls();
    TakeAim();
    TakeView();

    canMoveCueBall = params.canMoveCueBall;
    myTurn = isPlaying = true;
    if (UICueStrength* power = ui().cueStrength.Get()) {
        power->SetEnableDrag(false); // a pull that began in another turn ends with it
        power->SetEnableDrag(true);
    }
    AskForPocket();
    MarkBalls();
    ShowHint(turnParams.canMoveCueBall);
}

void PoolPlayerExtendedPos::ShowHint(bool canMoveBall) {
    if (state == NominationState::IsNominating) return;
    const bool isAnywhere =
        !turnParams.bounds || turnParams.bounds->boundsType == PositionBoundsType::KeepInTable;
    hint = FirstSteps::Hint(canMoveBall, isAnywhere);
    ShowHintLine();
}

void PoolPlayerExtendedPos::ShowHintLine() {
    isWalking = ui().isControllingLookSpin();
    const std::string line = isWalking ? SpinControl::WalkInstruction().ToString() : hint;
    line.empty() ? ui().snookeredLabel->Hide() : ui().snookeredLabel->Show(line);
}

// Where any ball may be struck, one of those that may be hit.
PoolBall& PoolPlayerExtendedPos::BallToStrike(PoolBall& cueBall, const StartTurnParams& params) const {
    if (!params.canSwitchCueBall) return cueBall;
    if (params.aimingBall) return *match->getBallByIndex(params.aimingBall);
    PoolBalls suitable;
    match->gameType->FillAvailableBalls(suitable);
    std::erase_if(suitable, [](const Ref<PoolBall>& ball) { return !ball->inGame; });
    return suitable.empty()
               ? cueBall
               : *suitable[static_cast<size_t>(Chance::Play().Range(0, static_cast<int>(suitable.size())))];
}

bool PoolPlayerExtendedPos::canSetNumbersOnBalls() const {
    return GameRecord::Of(game()).on == GameRecord::On::Lowest && !turnParams.isFirstBreak;
}

void PoolPlayerExtendedPos::ShowNumbersOnBalls() {
    PoolBalls numbered;
    for (const Ref<PoolBall>& ball : match->balls)
        if (ball->inGame && IsPoolType(ball->myType)) numbered.push_back(ball);
    ui().ballsNumberOverlay->Init(numbered);
}

void PoolPlayerExtendedPos::ShowControls() {
    PoolMatchUI& display = ui();
    if (turnParams.canPutBallsBack) display.replayShotButton->Show(); // the rules hear the click
    display.ResetLookSpin();
    ResetSpin();
    if (turnParams.adjustStartSpin && display.spinSelect) display.spinSelect->SetSpin(turnParams.startSpin);
    display.SetPlayerUIActive(true);
    if (display.cueRubberBandAiming) display.cueRubberBandAiming->Owner().SetActive(true);
    if (turnParams.canMoveCueBall && display.moveControl) display.moveControl->Show(*this);
    HandOverCue();
    if (turnParams.isFirstBreak && game().showPowerTutorialOnFirstShot && display.cueStrength)
        display.cueStrength->SetPowerTutorialActive();
}

// -- The first aim

void PoolPlayerExtendedPos::TakeAim() {
    SetupInitialAimDirection({.availableBalls = availableBalls, .turnParams = turnParams});
    const bool turnsFromAfar = !turnParams.isFirstBreak && !turnParams.adjustStartAim && !IsTopView();
    const bool canTurn = ControllerFor(activeCamera());
    if (turnsFromAfar && canTurn)
        aimAngle = 0; // the controller turns the view from here
    else
        aimAngle = desiredAimAngle;
}

void PoolPlayerExtendedPos::SetupInitialAimDirection(const NominationAimingParameters& parameters) {
    const Vector3 direction = Vector3Ex::OnGround(parameters.turnParams.aimDirection);
    if (parameters.turnParams.adjustStartAim && !Vector3Ex::IsZero(direction)) {
        aimAngle = desiredAimAngle = AngleForAim(direction);
        return;
    }
    ui().snookeredLabel->Hide();
    const TablePocket* pocket = parameters.nominatedPocket;
    const auto [angle, ball] = aimDirectionSelect->GetAimingInfo(parameters.availableBalls, *this, pocket);
    if (ball != aimingBall()) SetAimingBall(ball.Get());
    desiredAimAngle = FindFairAim(*this, angle, parameters.availableBalls);
    if (!skipInitialAimDirection) {
        aimAngle = desiredAimAngle;
    } else if (pocket && parameters.turnParams.isNominationOfPocketNeeded) {
        // Towards the called pocket, unless the ball lies that way.
        const float pocketAim = AngleForAim(pocket->definition->GetTransform().Position() -
                                            aimingBall()->body().currentTransform.position);
        if (std::fabs(DeltaAngle(pocketAim, desiredAimAngle)) >= 30) desiredAimAngle = pocketAim;
        aimAngle = desiredAimAngle;
    }
}

void PoolPlayerExtendedPos::ChangeDifficultyFunction(const std::string& tag) {
    DifficultyANNTagSide = tag;
    if (isPlaying) SetupInitialAimDirection({.availableBalls = availableBalls, .turnParams = turnParams});
    aimAngle = desiredAimAngle;
}

float PoolPlayerExtendedPos::GetDifficultyOfEasiestState(const PoolBalls& availableBalls,
                                                         const PoolPlayerBase& player) {
    float easiest = 2;
    if (availableBalls.empty()) return easiest;
    TableStateCheck check;
    check.FillBallPocketStates2(availableBalls, *player.aimingBall(),
                                *player.match->starter->selectedTableConfig->table);
    const PotJudges::Difficulty difficulty =
        PotJudges::Provided().difficulty(player, DifficultyType::HumanRatingANN);
    for (const BallPocketState& state : check.ballPocketStates)
        easiest = std::min(easiest, difficulty(state));
    return easiest;
}

static void SetSeenFromAbove(const PoolMatchUI& ui, bool isSeen) {
    const Camera* camera = ui.perspectiveCamera.Get();
    if (GameCamera* view = camera ? camera->Get<GameCamera>() : nullptr) view->isInTopView = isSeen;
}

void PoolPlayerExtendedPos::TakeView() {
    const CameraDefinition& camera = activeCamera();
    controller = ControllerFor(camera);
    if (controller) {
        controller->StartTurnWithControl(*this, camera, true);
        controller->StartTurn();
    }
    if (swipeControlOnTablePosition && controller != swipeControlOnTablePosition)
        swipeControlOnTablePosition->SetModeToPlay();
    ui().SetCameraButtonLabelTopView(IsTopView());
    SetSeenFromAbove(ui(), false); // that was the shot
}

// -- A called pocket

void PoolPlayerExtendedPos::AskForPocket() {
    PoolMatchUI& display = ui();
    state = NominationState::NoNomination;
    Pockets* pockets = display.overPocketNominationManager.Get();
    if (pockets) {
        pockets->SetNominationTableUIActive(Pockets::NominationState::StopNomination, {}, false);
        pockets->ResetSelection();
    }
    const bool asks = pockets && turnParams.isNominationOfPocketNeeded;
    if (display.cue) display.cue->Owner().SetActive(!asks);
    if (!asks) return;

    state = NominationState::IsNominating;
    nominatedPockets.clear();
    const auto type = static_cast<Pockets::PocketNominationType>(turnParams.nominationType);
    pockets->SetNominationTableUIActive(Pockets::NominationState::IsNominating, pockets->GetOptions(type),
                                        true);
    pockets->onNominationSelected = [self = Ref<PoolPlayerExtendedPos>(this)] {
        if (self) self->OnPocketChosen();
    };
    display.SetControlsActive(false);
    if (swipeControlOnTablePosition) swipeControlOnTablePosition->SetModeToNominatingPocket(false);
}

void PoolPlayerExtendedPos::OnPocketChosen() {
    if (state != NominationState::IsNominating || !isPlaying) return;
    PoolMatchUI& display = ui();
    Pockets& pockets = *display.overPocketNominationManager;
    const auto type = static_cast<Pockets::PocketNominationType>(turnParams.nominationType);
    nominatedPockets = pockets.GetSelectedPockets(type);
    pockets.SetNominationTableUIActive(Pockets::NominationState::JustNominated,
                                       pockets.GetSelectedNominations(type), false);
    state = NominationState::HasNominated;
    if (display.cue) display.cue->Owner().SetActive(true);
    if (display.ballMarkers) display.ballMarkers->HideMarkers();
    ShowHint(turnParams.canMoveCueBall);
    display.SetPowerAndSpinActive(true);
    display.SetLookSpinActive(!game().disableLookSpin);
    if (IsAboveForCall()) {
        SetActiveCameraIndex(0);
        match->gameType->isTopViewGame = activeCamera().isTopView;
        SetSeenFromAbove(display, true); // from there the view comes down
        // And turns on its way to the first aim, whatever fingers did while no cue was seen.
        aimAngle = ControllerFor(activeCamera()) ? 0 : desiredAimAngle;
        TakeView();
    } else if (swipeControlOnTablePosition) {
        swipeControlOnTablePosition->FinishMoveInAnimation();
        swipeControlOnTablePosition->SetModeToPlay();
    }
}

// -- Marked balls

void PoolPlayerExtendedPos::MarkBalls() {
    HitInfo& shot = *match->gameType->currentHit;
    match->gameType->FillAvailableBalls(availableBalls, shot, this);
    match->gameType->FillNextAvailableBalls(nextAvailableBalls, shot, this);
    BallMarkersOptimal* markers = ui().ballMarkers.Get();
    if (!markers) return;
    PoolBalls marked = availableBalls; // some rules count the white among them
    if (!turnParams.canSwitchCueBall) std::erase(marked, match->cueBall);
    markers->ShowMarkers(marked, {1, 1, 1, 1}, true);
    markers->ShowMarkers(nextAvailableBalls, ballMarkersSecondaryColour, false);
    SetBallMarkersActive(true);
}

void PoolPlayerExtendedPos::SetBallMarkersActive(bool active) {
    BallMarkersOptimal* markers = ui().ballMarkers.Get();
    if (!markers) return;
    const bool showsAll = controller && controller->showAvailableBalls();
    const bool turnBegins = alwaysShowMarkers && turnTime < durationToAlwaysShowMarkers &&
                            PulledPower() <= 0.01f && !turnParams.isFirstBreak;
    if (isPlaying && (showsAll || turnBegins))
        markers->ShowMarkers();
    else
        PoolPlayerBase::SetBallMarkersActive(active);
}
