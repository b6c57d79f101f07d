#include "display/boards/SeatBoards.h"

#include "foundation/core/GameConstants.h"
#include "foundation/core/KoruFormat.h"
#include "play/PoolGameParams.h"
#include "play/stages/IStage.h"
#include "social/FriendProfilesManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(SeatBoards)

namespace {

constexpr int flag = -1; // none

} // namespace

bool SeatBoards::ShowLeader(const PoolGameParams& params, bool countsFromHisScore) {
    const auto leader =
        params.stageInterface ? params.stageInterface->GetClosestPlayerToHuman(params) : std::nullopt;
    if (!leader) return false;
    SeatBoard& board = Board(1);
    board.Init({.name = leader->name, .score = countsFromHisScore ? leader->score : 0, .flag = flag});
    const auto seconds = static_cast<int>(leader->time);
    UITools::ChangeText(board.timeLabel, KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(seconds)));
    board.SetAvatar({leader->url, leader->spriteName});
    return true;
}

void SeatBoards::ShowOwnPlayer() {
    Board(0).Init({.name = FriendProfilesManager::instance()->PlayerName(), .flag = flag});
    Board(0).SetAvatar({});
}

void SeatBoards::SetActivePlayer(int player) {
    for (size_t seat = 0; seat < scoreBoards.size(); seat++)
        scoreBoards[seat]->SetActive(static_cast<int>(seat) == player);
}

void SeatBoards::SetCenterLabel(const std::string& text) { UITools::ChangeText(centerLabel, text); }

void SeatBoards::SetSeriesLabel(const std::string& text) { UITools::ChangeText(seriesLabel, text); }

void SeatBoards::SetTimeoutActive(bool active) {
    for (const Ref<SeatBoard>& board : scoreBoards)
        board->SetTimeoutActive(active);
}

void SeatBoards::SetTime(int secondsPlayed) {
    const std::string text = KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(secondsPlayed));
    UITools::ChangeText(centerLabel, text);
    UITools::ChangeText(Board(0).timeLabel, text);
}

void SeatBoards::HideTime() {
    for (const Ref<SeatBoard>& board : scoreBoards)
        UITools::SetActive(board->timeoutContainer, false);
}

void SeatBoards::TopViewDisable(bool disable) { UITools::SetAlpha(scoreBoard, disable ? 0.3f : 1); }
