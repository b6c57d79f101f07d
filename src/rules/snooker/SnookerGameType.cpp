#include "rules/snooker/SnookerGameType.h"

#include "base/Log.h"
#include "foundation/core/GameConstants.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/MIntro.h"
#include "multiplayer/MultiplayerProfileData.h"
#include "play/MatchDisplay.h"
#include "play/PoolChallenges.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/MatchStart.h"
#include "rules/framework/StrHelper.h"
#include "rules/snooker/NominatedColor.h"
#include "rules/snooker/TableScoreList.h"
#include "table/PoolBall.h"
#include "table/Rack.h"

#include <algorithm>

DESCRIBED(SnookerGameType)

// -- Before the first turn

void SnookerGameType::Init(PoolMatch& poolMatch, std::shared_ptr<Challenge> challenge) {
    LiveGameType::Init(poolMatch, std::move(challenge));
    scores = {};
    currentHit->Reserve(200); // events; a hard break has about 70
}

void SnookerGameType::SetUpGame(int startingPlayer) {
    LiveGameType::SetUpGame(startingPlayer);
    match->ui->replayShotButton->SetOnClick([self = Ref<SnookerGameType>(this)] {
        if (self) self->OnReplayShot();
    });
}

// In the D, beside the brown.
Vector3 SnookerGameType::CueBallPlace() const {
    return Lerp(MatchBalls::SpotOf(*match, PoolBallType::YellowBall),
                MatchBalls::SpotOf(*match, PoolBallType::BrownBall), 0.5f);
}

// The colours come first in the match's list, then the reds.
void SnookerGameType::LayBalls() {
    using enum PoolBallType;
    if (match->starter->gameParams->stageType == PoolGameParams::StageType::AIChallenge)
        return MatchBalls::LayChallenge(*match, *match->starter->gameParams->internalChallenge);
    MatchBalls::PlaceCueBall(*match, CueBallPlace());
    for (const PoolBallType color : {YellowBall, GreenBall, BrownBall, BlueBall, PinkBall, BlackBall})
        MatchBalls::Add(*match, color, MatchBalls::SpotOf(*match, color));

    const PoolGameParams& params = *match->starter->gameParams;
    const TableConfig& config = *match->starter->selectedTableConfig;
    const bool isTriangle = params.redsConfiguration == PoolGameParams::RedsConfiguration::Triangle;
    const auto places = isTriangle
                            ? Rack::GetRedPositions(*config.table, *match->cueBall, params.numBalls)
                            : Rack::GetRedPositionsDiamond(*config.table, *match->cueBall, params.numLines);
    for (const Vector3 place : places)
        MatchBalls::Add(*match, RedBall, place);
    config.ApplyPhysicsDefinitionsToWorld(*match->world);
}

void SnookerGameType::SetUpDisplay() {
    const PoolGameParams& params = *match->starter->gameParams;
    const PoolGameParams::MultiplayerParams& online = params.multiplayerParams;
    const MatchDisplay::Avatar opponent = MatchStart::OpponentAvatar(params);
    PoolMatchUI& ui = *match->ui;
    ui.HideAllPlayerItems();
    ui.SetPlayerUIActive(false);
    ui.ShowPerspectiveCamera();
    ui.poolScoreBoard->SetActive(false);
    ui.simplifiedScoreDisplay->SetActive(true);
    ui.simplifiedScoreDisplay->SetScores(*this);

    constexpr int flag = static_cast<int>(GameConstants::Flags::Norway);
    auto& board = *ui.snookerScoreBoard;
    board.SetActive(true);
    board.Init(params.player1Name, params.player2Name, flag, flag, params.player1Profile,
               params.player2Profile, params.hideRank2);
    if (!online.opponentRank.empty()) board.SetRank(1, online.opponentRank);
    if (!online.myRank.empty()) board.SetRank(0, online.myRank);
    board.SetAvatar(0, {});
    board.SetAvatar(1, opponent);
    board.SetCenterLabel(MatchStart::CenterLabel(params));

    auto& seats = *ui.seats;
    seats.SetActive(true);
    seats.Init(0, params.player1Name, params.player1Flag, {});
    seats.Init(1, params.player2Name, params.player2Flag, opponent);
    if (const PoolPlayerBase* own = match->GetPlayer(0)) seats.SetCue(0, own->GetUsedCue());
}

void SnookerGameType::Break(const StartTurnParams& turn) {
    ShowScores();
    ShowLabel(StrHelper::GetBreakLabel(*match, activePlayerTag()));
    currentHit->startTurnParams = turn;
    currentHit->startTurnParams.bounds = {.boundsType = PositionBoundsType::RestrictInBulk};
    SetPlayerBreak();
    BeginTurn(currentHit->startTurnParams);
}

// -- The display

void SnookerGameType::ShowActivePlayer() const {
    match->ui->snookerScoreBoard->SetActivePlayer(activePlayerTag());
    match->ui->seats->SetActivePlayer(activePlayerTag());
}

MatchDisplay::ScoreBoard& SnookerGameType::Board() const { return *match->ui->snookerScoreBoard; }

bool SnookerGameType::IsOn(const PoolBall& ball) const {
    return &ball != match->cueBall && GetNominatedColor(*currentHit).IsNominated(ball.myType);
}

std::string SnookerGameType::WorthOf(const PoolBall& ball) const {
    return std::to_string(currentHit->isFreeBall ? 1 : GetScoreForBallType(ball.myType));
}

void SnookerGameType::ShowScores() {
    for (const int seat : {0, 1})
        match->ui->snookerScoreBoard->SetScore(seat, scores[static_cast<size_t>(seat)].points);
    match->ui->simplifiedScoreDisplay->SetScores(*this);
}

void SnookerGameType::SetPlayerBreak() {
    const PlayerBreak* visit = Of(activePlayerTag()).lastBreak();
    if (visit && KoruTest::enablePlayerBreak())
        match->ui->snookerScoreBoard->SetPlayerBreak(activePlayerTag(), *visit);
    else
        match->ui->snookerScoreBoard->HidePlayerBreak();
}

void SnookerGameType::ShowLabel(const std::string& text) const {
    if (match->starter->gameParams->useStateMatch) return;
    match->ui->animate->ShowLabel(text, {[ui = match->ui] {
                                      if (ui) ui->animate->Hide();
                                  }});
}

// -- What is left

int SnookerGameType::GetScoreForPlayer(int seat) const {
    return seat == 0 || seat == 1 ? scores[static_cast<size_t>(seat)].points : 0;
}

int SnookerGameType::BallInGameCount() const {
    return static_cast<int>(std::ranges::count_if(match->balls, [](const Ref<PoolBall>& ball) {
        return ball->inGame && ball->myType != PoolBallType::CueBall;
    }));
}

int SnookerGameType::TotalScoreOnTable(const HitInfo& hit) const {
    if (!IsAnyBallInGame()) return 0;
    const NominatedColor on = GetNominatedColor(hit);
    const PlayerTurn* last = hit.playerBreak.lastTurn();
    const int colorToCome = on.canUseAnyColor || on.canUseAnyColorExceptRed ? 7 : 0;
    return GetMaxScore(match->balls) + colorToCome + (last && last->isFreeBall ? 6 : 0);
}

bool SnookerGameType::IsGameWon(const HitInfo& hit) const {
    const auto [low, high] = std::minmax(scores[0].points, scores[1].points);
    const int ballsLeft = BallInGameCount();
    if (ballsLeft == 0) return low != high;
    const int snookers = ballsLeft > 1 ? match->starter->gameParams->maxSnookers : 0;
    return low < high && high >= low + TotalScoreOnTable(hit) + 4 * snookers;
}

ContinueFromPointOption SnookerGameType::GetOptionForWin() const {
    return scores[0].points > scores[1].points ? ContinueFromPointOption::Win : ContinueFromPointOption::Lose;
}

// -- The end

// Beside its owner, the match has a result of its own, unless a stage has been won.
void SnookerGameType::OnGameWon(bool isPlayerWinner) {
    TurnGameType::OnGameWon(isPlayerWinner);
    const bool isStage = match->starter->gameParams->stageType == PoolGameParams::StageType::AIChallenge;
    if (match->hasOwner() && !(isStage && isPlayerWinner)) ShowResult(isPlayerWinner);
    match->ui->simplifiedScoreDisplay->SetActive(false);
    match->ui->HideAllPlayerItems();
}

PlayerDisconnectResolution SnookerGameType::OnPlayerDisconnect(bool currentPlayerWasWaiting, int) {
    const auto& opponent = match->starter->gameParams->multiplayerParams.opponentIntro;
    if (currentPlayerWasWaiting) {
        if (opponent && opponent->hasPatchForReconnect())
            currentHit->additionalTime += 15;
        else
            scores[0].points += 10;
    }
    if (!IsGameWon()) return {};
    return {.isGameDone = true, .pointOption = GetOptionForWin()};
}
