#include "display/replay/ReplayScreen.h"

#include "display/WaysFromMatch.h"
#include "display/balls/SnookerBallContainer.h"
#include "display/balls/UIPoolBall.h"
#include "engine/core/Operations.h"
#include "engine/core/Scene.h"
#include "engine/render/Camera.h"
#include "engine/text/Numbers.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Tween.h"
#include "engine/widgets/UISlider.h"
#include "engine/widgets/WidgetCollider.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/localisation/L10NString.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "multiplayer/ForeignText.h"
#include "people/AvatarDisplay.h"
#include "play/PoolMatchUI.h"
#include "social/LeaderboardsAdapter.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

#include <algorithm>
#include <cmath>

DESCRIBED(ReplayScreenButton)
DESCRIBED(ReplayScreen)

// -- A row

void ReplayScreenButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &ReplayScreenButton::OnClick);
}

static L10NString WhatFell(const MatchDisplay::ReplayScreen::Shot& shot) {
    const auto potted = static_cast<int>(shot.potted.size());
    if (potted > 1) return Loc::Format("{0} balls potted", potted);
    if (potted == 0) return L10N("no balls potted").ToSentence();
    return L10N(shot.pocketType == 1 ? "corner pocket" : "side pocket").ToSentence(); // beside its picture
}

void ReplayScreenButton::Init(size_t number, const MatchDisplay::ReplayScreen::Shot& shot) {
    turn = number;
    const auto seconds = static_cast<int>(shot.aimSeconds);
    UITools::ChangeText(turnNumberLabel, static_cast<int64_t>(number) + 1);
    UITools::SetActive(playerIdLabel, !shot.player.empty());
    UITools::ChangeText(playerIdLabel, shot.player);
    Loc::ChangeText(ballInfoLabel, WhatFell(shot));
    UITools::SetActive(shotInfoLabel, !shot.difficulty.empty());
    Loc::ChangeText(shotInfoLabel, L10N(shot.difficulty));
    UITools::SetActive(aimTimeLabel, seconds > 0);
    Loc::ChangeText(aimTimeLabel, Loc::Format("aim {0} sec", seconds));
    ShowBalls(shot.potted);
    const int lines = 1 + !shot.player.empty() + !shot.difficulty.empty() + (seconds > 0);
    if (auto* row = Get<Widget>()) row->SetHeight(16 + 26 * std::max(2, lines));
}

void ReplayScreenButton::ShowBalls(const std::vector<PoolBallType>& potted) {
    const bool isPool =
        !potted.empty() && (IsPoolType(potted.front()) || potted.front() == PoolBallType::CueBall);
    UITools::SetActive(poolBall, isPool);
    UITools::SetActive(snookerBall, !potted.empty() && !isPool);
    const bool hasSecond = isPool && potted.size() > 1;
    UITools::SetActive(secondPoolBall, hasSecond);
    if (hasSecond && secondPoolBall) secondPoolBall->Init(potted[1], true);
    if (isPool && poolBall)
        poolBall->Init(potted.front(), true);
    else if (!potted.empty() && snookerBall)
        snookerBall->Init({potted.front(), 1}, false);
    if (snookerBall) UITools::ClearText(snookerBall->label); // one ball needs no count
}

void ReplayScreenButton::SetActive(size_t activeShot) { UITools::SetActive(select, activeShot == turn); }

void ReplayScreenButton::OnClick() {
    if (auto* screen = GetAbove<ReplayScreen>()) screen->SetTurn(turn);
}

// -- The list

void ReplayScreen::ListOperations(OperationList& operations) {
    operations.Add("Play", &ReplayScreen::Play);
    operations.Add("Pause", &ReplayScreen::Pause);
    operations.Add("ShowNext", &ReplayScreen::ShowNext);
    operations.Add("ShowDetails", &ReplayScreen::ShowDetails);
    operations.Add("EndDetails", &ReplayScreen::EndDetails);
    operations.Add("ShowProfile", &ReplayScreen::ShowProfile);
    operations.Add("SetTime", &ReplayScreen::SetTime);
    operations.Add("Leave", &ReplayScreen::Leave);
}

void ReplayScreen::Init(const std::string& whose, const std::vector<Shot>& shots, Controls newControls) {
    controls = std::move(newControls);
    Owner().SetActive(true);
    UITools::ChangeText(nameLabel, whose);
    listElementPool.ClearAndInit(true);
    replayScreenButtons.clear();
    difficulties.clear();
    for (const Shot& shot : shots)
        difficulties.push_back(shot.difficulty);
    for (size_t i = 0; i < shots.size(); i++)
        if (auto* row = listElementPool.NextElement<ReplayScreenButton>()) {
            row->Init(i, shots[i]);
            replayScreenButtons.push_back(row);
        }
    listElementPool.HideUnused();
    SetPlaying(true);
    UITools::SetActive(detailsButton, controls.showDetails != nullptr);
    UITools::SetActive(detailsEndButton, false);
    UITools::SetActive(scrollBar, controls.setTime != nullptr);
    UITools::SetActive(playerInfoPanel, false);
    UITools::SetActive(currentTurnPanel, false);
    UITools::SetActive(whoseTurnLabel, false);
    if (!replayScreenButtons.empty()) Start(UITools::DoShowTop(&replayScreenButtons[0]->Owner(), scrollView));
}

void ReplayScreen::ShowRanking(std::shared_ptr<const Ranking> ranking, const std::string& rankName) {
    playerRanking = std::move(ranking);
    UITools::SetActive(playerInfoPanel, playerRanking != nullptr);
    if (!playerRanking) return;
    // Without a server the player has no id, and there is no more to read about him.
    const std::string id = playerRanking->playerId.value_or("");
    const bool isOwn = id == KoruServerRequestsBackend::instance()->cachedPlayerId();
    UITools::SetEnabled(Ref<Component>(playerInfoPanel->Get<WidgetCollider>()), !id.empty());
    if (avatarDisplay)
        avatarDisplay->ShowUrlOrSprite(ForeignPictureUrl(playerRanking->imageUrl.value_or("")),
                                       isOwn ? "portrait-you" : "");
    ShowStanding(*playerRanking, rankName, {scoreLabel, timeLabel, placeLabel, rankLabel});
    const bool hasRank = !isOwn || !rankName.empty();
    UITools::SetActive(rankLabel, hasRank);
    UITools::SetActive(rankLabel->Owner().Parent(), hasRank || playerRanking->leaderboardIndex >= 0);
}

// It came from the network: whatever is no number is left out.
void ReplayScreen::ShowStanding(const Ranking& ranking, const std::string& rankName,
                                const StandingLabels& labels) {
    std::string score = ForeignText(ranking.score.value_or(""), 12);
    if (const auto points = Text::ToInt64(score)) score = KoruFormat::FormatScore(*points);
    const std::string time = ranking.score2.value_or("");
    const auto seconds = Text::ToDouble(time);
    UITools::SetActive(labels.score, !score.empty());
    Loc::ChangeText(labels.score, Loc::Format("{0} pts", score).ToUpper());
    UITools::SetActive(labels.time, !time.empty());
    UITools::ChangeText(labels.time, seconds ? KoruFormat::FormatTimeSpan(
                                                   TimeSpan::FromSeconds(std::clamp(*seconds, 0.0, 1e6)))
                                             : ForeignText(time, 12));
    UITools::SetActive(labels.place, ranking.leaderboardIndex >= 0);
    UITools::ChangeText(labels.place, Loc::GetOrdinalNumber(LeaderboardsAdapter::PlaceOf(ranking) + 1));
    Loc::ChangeText(labels.rank, L10N(rankName.empty() ? "no rank" : ForeignText(rankName, 24)));
}

void ReplayScreen::SetActive(size_t shot, float secondsToPot) {
    currentTurn = shot;
    for (const Ref<ReplayScreenButton>& row : replayScreenButtons)
        row->SetActive(shot);
    if (shot >= replayScreenButtons.size()) return;
    const Ref<ReplayScreenButton>& row = replayScreenButtons[shot];
    const auto* widget = row->Get<Widget>();
    if (widget && !IsInWindow(*widget)) Start(UITools::DoShowTop(&row->Owner(), scrollView));
    UITools::SetActive(currentTurnPanel, !controls.setTime);
    Loc::ChangeText(currentTurnLabelText, Loc::Format("shot {0}", shot + 1).ToUpper());
    UITools::SetActive(shotInfoLabel, !difficulties[shot].empty());
    Loc::ChangeText(shotInfoLabel, L10N(difficulties[shot]));
    UITools::SetActive(secToPotLabel, secondsToPot > 0);
    Loc::ChangeText(secToPotLabel,
                    Loc::Format("{0} sec to pot", static_cast<int>(std::ceil(secondsToPot))).ToUpper());
    ShowProgress(0);
}

void ReplayScreen::ShowProgress(float part) {
    if (timeFill) timeFill->SetFillAmount(Clamp01(part));
    if (!scrollBar || !controls.setTime) return;
    const auto setTime = std::exchange(controls.setTime, [](float) {}); // this is no finger
    scrollBar->SetValue(part);
    controls.setTime = setTime;
}

void ReplayScreen::SetTime() {
    if (const auto setTime = controls.setTime) setTime(scrollBar->Value());
}

void ReplayScreen::ShowPlayer(const std::string& whoseTurn) {
    UITools::SetActive(whoseTurnLabel, !whoseTurn.empty());
    UITools::ChangeText(whoseTurnLabel, whoseTurn);
    if (!whoseTurnLabel || whoseTurn.empty()) return;
    whoseTurnLabel->SetAlpha(0);
    BeginTween<AlphaTween>(whoseTurnLabel->Owner(), 0.3f, 1.0f);
}

bool ReplayScreen::IsInWindow(const Widget& row) const {
    if (!scrollView) return true;
    const auto window = scrollView->GetPanel().WorldCorners(),
               place = row.WorldCorners(); // from the bottom left
    return place[0].y >= window[0].y && place[1].y <= window[1].y;
}

void ReplayScreen::Hide() {
    controls = {};
    Owner().SetActive(false);
}

void ReplayScreen::SetTurn(size_t shot) {
    SetPlaying(true);
    UITools::SetActive(detailsButton, controls.showDetails != nullptr);
    UITools::SetActive(detailsEndButton, false);
    if (controls.setTurn) controls.setTurn(shot);
}

void ReplayScreen::ShowNext() {
    if (!replayScreenButtons.empty()) SetTurn((currentTurn + 1) % replayScreenButtons.size());
}

void ReplayScreen::ShowProfile() {
    if (!playerRanking) return;
    Pause();
    WaysFromMatch::ToProfile(*playerRanking);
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
