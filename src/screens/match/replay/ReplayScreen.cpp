#include "screens/match/replay/ReplayScreen.h"

#include "engine/core/Operations.h"
#include "engine/core/Scene.h"
#include "engine/render/Camera.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"
#include "foundation/localisation/L10NString.h"
#include "play/PoolMatchUI.h"
#include "screens/match/balls/SnookerBallContainer.h"
#include "screens/match/balls/UIPoolBall.h"
#include "ui/tools/UITools.h"

DESCRIBED(ReplayScreenButton)
DESCRIBED(ReplayScreen)

// -- A row

void ReplayScreenButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &ReplayScreenButton::OnClick);
}

void ReplayScreenButton::Init(size_t number, const MatchDisplay::ReplayScreen::Shot& shot) {
    turn = number;
    const auto potted = static_cast<int>(shot.potted.size());
    const std::string where = shot.pocketType == 1 ? "ball potted in the side pocket"
                                                   : "ball potted in the center pocket";
    UITools::ChangeText(turnNumberLabel, static_cast<int64_t>(number) + 1);
    UITools::SetActive(playerIdLabel, !shot.player.empty());
    UITools::ChangeText(playerIdLabel, shot.player);
    UITools::ChangeText(ballInfoLabel,
                        potted == 0   ? L10N("no balls potted").ToSentence().ToString()
                        : potted == 1 ? L10N(where).ToSentence().ToString()
                                      : Loc::Format("{0} balls potted", potted).ToString());
    UITools::ChangeText(aimTimeLabel,
                        Loc::Format("aim {0} sec", static_cast<int>(shot.aimSeconds)).ToString());
    ShowBalls(shot.potted);
}

void ReplayScreenButton::ShowBalls(const std::vector<PoolBallType>& potted) {
    const bool isPool = !potted.empty() && IsPoolType(potted.front());
    UITools::SetActive(poolBall, isPool);
    UITools::SetActive(snookerBall, !potted.empty() && !isPool);
    if (isPool && poolBall)
        poolBall->Init(potted.front(), true);
    else if (!potted.empty() && snookerBall)
        snookerBall->Init({potted.front(), 1}, false);
}

void ReplayScreenButton::SetActive(size_t activeShot) { UITools::SetActive(select, activeShot == turn); }

void ReplayScreenButton::OnClick() {
    if (auto* screen = GetAbove<ReplayScreen>()) screen->SetTurn(turn);
}

// -- The list

void ReplayScreen::ListOperations(OperationList& operations) {
    operations.Add("Play", &ReplayScreen::Play);
    operations.Add("Pause", &ReplayScreen::Pause);
    operations.Add("ShowDetails", &ReplayScreen::ShowDetails);
    operations.Add("EndDetails", &ReplayScreen::EndDetails);
    operations.Add("Leave", &ReplayScreen::Leave);
}

void ReplayScreen::Init(const std::string& whose, const std::vector<Shot>& shots, Controls newControls) {
    controls = std::move(newControls);
    Owner().SetActive(true);
    UITools::ChangeText(nameLabel, whose);
    listElementPool.ClearAndInit(true);
    replayScreenButtons.clear();
    for (size_t i = 0; i < shots.size(); i++)
        if (auto* row = listElementPool.NextElement<ReplayScreenButton>()) {
            row->Init(i, shots[i]);
            replayScreenButtons.push_back(row);
        }
    listElementPool.HideUnused();
    SetPlaying(true);
    UITools::SetActive(detailsButton, true);
    UITools::SetActive(detailsEndButton, false);
}

void ReplayScreen::SetActive(size_t shot) {
    for (const Ref<ReplayScreenButton>& row : replayScreenButtons)
        row->SetActive(shot);
}

void ReplayScreen::Hide() {
    controls = {};
    Owner().SetActive(false);
}

void ReplayScreen::SetTurn(size_t shot) {
    SetPlaying(true);
    UITools::SetActive(detailsButton, true);
    UITools::SetActive(detailsEndButton, false);
    if (controls.setTurn) controls.setTurn(shot);
}

void ReplayScreen::Leave() {
    if (const auto leave = controls.leave) leave();
}

void ReplayScreen::SetPlaying(bool isPlaying) {
    UITools::SetActive(playButton, !isPlaying);
    UITools::SetActive(pauseButton, isPlaying);
    if (controls.setPlaying) controls.setPlaying(isPlaying);
}

void ReplayScreen::LookAround(bool isLooking) {
    SetPlaying(true);
    UITools::SetActive(detailsButton, !isLooking);
    UITools::SetActive(detailsEndButton, isLooking);
    if (controls.showDetails) controls.showDetails(isLooking);
}

// -- The table beside it

void ReplayScreen::OnFrame(float) {
    const float width = InterfaceRoot::Current()->Width();
    if (!column) return;
    const float edge = column->WorldCenter().x + static_cast<float>(column->Width()) / 2;
    ShareScreen((edge + width / 2) / width);
}

void ReplayScreen::ShareScreen(float part) {
    const PoolMatchUI* ui = GetScene().Find<PoolMatchUI>();
    if (Camera* camera = ui ? ui->perspectiveCamera.Get() : nullptr)
        camera->view.viewport = {part, 0, 1 - part, 1};
}
