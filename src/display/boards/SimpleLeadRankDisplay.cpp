/*
 * Asks the leaderboard manager for a player's position and writes the name of its first entry into
 * the label. Meanwhile the widgets change style: loading while the question is open, error for an
 * empty id, display once an answer is in.
 */
#include "display/boards/SimpleLeadRankDisplay.h"

#include "foundation/localisation/L10NString.h"
#include "people/LeaderboardPositionDisplay.h"
#include "ui/tools/UITools.h"

DESCRIBED(SimpleLeadRankDisplay)

void SimpleLeadRankDisplay::InitWithPlayerId(const std::string& pid, const std::string& noRankedReplace) {
    if (!noRankedReplace.empty()) UITools::ChangeText(myLabel, noRankedReplace);
    FetchPlayerInfo(pid);
}

void SimpleLeadRankDisplay::FetchPlayerInfo(const std::string& pid) {
    myPosition = nullptr;
    _pid = pid;
    if (pid.empty()) return errorStyle.Apply(widgetsToHide);
    loadingStyle.Apply(widgetsToHide);
    const auto positions = *LeaderboardPositionInfoManager::instance;
    // Without a manager the question is answered at once with nothing, or the loading style would
    // stay.
    if (!positions) return OnAnswer(nullptr);
    positions->GetPlayerPostion(pid, [self = Ref(this), pid](std::shared_ptr<const PlayerPosition> position) {
        if (self && self->_pid == pid) self->OnAnswer(std::move(position));
    });
}

void SimpleLeadRankDisplay::OnAnswer(std::shared_ptr<const PlayerPosition> position) {
    myPosition = std::move(position);
    // Without a place the label keeps its text, but the display style still comes.
    if (myPosition && !myPosition->leadPositions.empty())
        Loc::ChangeText(myLabel, LeaderboardPositionDisplay::NameOf(*myPosition->leadPositions[0]));
    displayStyle.Apply(widgetsToHide);
}
