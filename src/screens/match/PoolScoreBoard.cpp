#include "screens/match/PoolScoreBoard.h"

#include "foundation/core/KoruFormat.h"
#include "foundation/localisation/L10NString.h"
#include "screens/match/PottedBallsDisplay.h"
#include "ui/tools/UITools.h"

DESCRIBED(PoolScoreBoard)

void PoolScoreBoard::ScoreBoard::Init(const std::string& name) const {
    UITools::ChangeText(scoreLabel, "0");
    UITools::ChangeText(nameLabel, name);
    UITools::ClearText(rankLabel);
    UITools::ClearText(rankLabelActive);
}

void PoolScoreBoard::ScoreBoard::SetTimeoutActive(bool active) const {
    UITools::SetActive(timeoutContainer, active);
    if (active) return;
    UITools::SetActive(rankLabel, true);
    UITools::SetActive(rankLabelActive, false);
}

void PoolScoreBoard::Init(const std::string& name1, const std::string& name2, int, int,
                          const MatchDisplay::Profile&, const MatchDisplay::Profile&) {
    Board(0).Init(name1);
    Board(1).Init(name2);
}

void PoolScoreBoard::SetActive(bool active) { Owner().SetActive(active); }

void PoolScoreBoard::SetActivePlayer(int player) {
    for (size_t i = 0; i < scoreBoards.size(); i++)
        (static_cast<int>(i) == player ? scoreBoards[i].activeStyle : scoreBoards[i].notActiveStyle).Apply();
}

void PoolScoreBoard::SetScore(int player, int score) { UITools::ChangeText(Board(player).scoreLabel, score); }

void PoolScoreBoard::ShowScore(bool show) {
    for (const ScoreBoard& board : scoreBoards)
        UITools::SetActive(board.scoreLabel, show);
}

void PoolScoreBoard::SetRank(int player, const std::string& rank) {
    UITools::ChangeText(Board(player).rankLabel, rank);
    UITools::ChangeText(Board(player).rankLabelActive, rank);
}

// Who has chosen no picture keeps the one of his side.
void PoolScoreBoard::SetAvatar(int player, const MatchDisplay::Avatar& avatar) {
    if (!avatar.spriteName.empty()) UITools::ChangeSprite(Board(player).avatarDisplay, avatar.spriteName);
}

void PoolScoreBoard::SetCenterLabel(const std::string& text) { UITools::ChangeText(centerLabel, text); }

void PoolScoreBoard::SetFill(int player, float fill, const std::string& text) {
    const ScoreBoard& board = Board(player);
    UITools::SetFill(board.fillSprite, fill);
    UITools::ChangeText(board.timeoutLabel, text);
    UITools::SetColor(board.fillSprite, TimerColors::GetColor(colors, fill, time));
}

void PoolScoreBoard::SetTimeoutActive(bool active) {
    for (const ScoreBoard& board : scoreBoards)
        board.SetTimeoutActive(active);
}

void PoolScoreBoard::SetTime(int secondsPlayed) {
    const std::string text = KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(secondsPlayed));
    UITools::ChangeText(centerLabel, text);
    UITools::ChangeText(Board(0).timeLabel, text);
}

void PoolScoreBoard::TopViewDisable(bool disable) { UITools::SetAlpha(scoreBoard, disable ? 0.3f : 1); }

// -- Balls

void PoolScoreBoard::Set8BallPottedBallsDisplayActive(bool active) {
    for (const ScoreBoard& board : scoreBoards)
        if (board.pottedBallsDisplay) board.pottedBallsDisplay->SetActive(active);
}

void PoolScoreBoard::SetBallsType(int playerIndexThatHasStripes) {
    if (playerIndexThatHasStripes < 0) return; // the table is open again
    const char* message = playerIndexThatHasStripes == 0 ? "you are stripes" : "you are solids";
    UITools::ChangeText(stripesOrSolidsMessage, L10N(message).ToUpper().ToString());
    UITools::PlayAnimation(stripesOrSolidsHideAnimation);
    for (const int offset : {0, 1})
        if (const auto& row = Board((playerIndexThatHasStripes + offset) % 2).pottedBallsDisplay)
            row->SetBallsType(offset == 0 ? PoolBallType::Stripes : PoolBallType::Solids);
}

void PoolScoreBoard::UpdatePottedBallsDisplay(const PoolBalls& onTheTable, PoolBall& potted,
                                              KoruPhysics::PhysicsBody*) {
    for (const ScoreBoard& board : scoreBoards)
        if (board.pottedBallsDisplay) board.pottedBallsDisplay->Show(onTheTable, potted);
}
