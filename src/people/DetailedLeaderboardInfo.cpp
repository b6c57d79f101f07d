#include "people/DetailedLeaderboardInfo.h"

#include "foundation/localisation/L10NString.h"
#include "social/LeaderboardPositionInfoManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(DetailedLeaderboardInfo)
DESCRIBED(DetailedLeaderboardInfoWithPrediction)

void DetailedLeaderboardInfo::Hide() { UITools::SetActive(content, false); }

void DetailedLeaderboardInfo::Show(std::function<void(bool)> onLeaderboardGotten) {
    Hide();
    if (const auto places = *LeaderboardPositionInfoManager::instance)
        places->FetchLeaderBoardSegmentedData([self = Ref(this), onLeaderboardGotten](const auto& answer) {
            if (!self || !answer) return;
            const bool isKnown = self->ShowPlace(*answer);
            if (onLeaderboardGotten) onLeaderboardGotten(isKnown);
        });
}

bool DetailedLeaderboardInfo::ShowPlace(const LeaderboardsAdapter& answer) {
    const auto* board = answer.firstSegmentedLeaderboard();
    if (!board || !board->player()) return false;
    const auto now = board->getPlayerRankStateByIndex();
    if (failIfNotRanked && !board->isPlayerRanked()) return false;
    UITools::SetFill(progressBar, now.progressPercentage());
    Loc::ChangeText(stageLabel, L10N(board->getStageName(now.stageLevel())));
    UITools::SetActive(content, true);
    return true;
}

void DetailedLeaderboardInfoWithPrediction::show(int64_t potentialReward) {
    potentialIncrease = potentialReward;
    UITools::SetActive(content, false);
    if (const auto places = *LeaderboardPositionInfoManager::instance)
        places->FetchLeaderBoardSegmentedData([self = Ref(this)](const auto& answer) {
            if (self) self->OnAnswer(answer);
        });
}

void DetailedLeaderboardInfoWithPrediction::OnAnswer(const std::shared_ptr<LeaderboardsAdapter>& answer) {
    const auto* board = answer ? answer->firstSegmentedLeaderboard() : nullptr;
    if (!board) return;
    const auto now = board->getPlayerRankStateByIndex(); // without a place, behind the last one
    const auto then = board->getPlayerRankStateByScore(potentialIncrease);
    if (!then) return;
    const bool isSameStage = now.stageLevel() == then->stageLevel();
    UITools::SetFill(progressBar, isSameStage ? now.progressPercentage() : 0);
    UITools::SetFill(potentialBar, then->progressPercentage());
    Loc::ChangeText(stageLabel, L10N(board->getStageName(then->stageLevel())));
    const int places = now.index - then->index;
    UITools::SetActive(Ref<Component>(improvementLabel.Get()), places > 0);
    Loc::ChangeText(
        improvementLabel,
        Loc::Format(Loc::StrPlural("[FFFF00]{0}[-] Place Up", places, "[FFFF00]{0}[-] Places Up"), places));
    UITools::SetActive(content, true);
}
