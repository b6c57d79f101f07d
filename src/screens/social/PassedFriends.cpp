#include "screens/social/PassedFriends.h"

#include "career/CareerLeaderboard.h"
#include "career/PlayerCareerStages.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"

void TellWhoPassed() {
    FriendProfilesManager& friends = *FriendProfilesManager::instance();
    if (friends.friendsProfiles().empty()) return;
    constexpr int mostLines = 6;
    std::string lines;
    int count = 0;
    for (const auto& stage : PlayerCareerStages::instance()->stages) {
        if (!stage->isActive() || friends.lastStoredProfiles().empty()) break;
        const CareerLeaderboard before(*stage, friends.lastStoredProfiles()), now(*stage);
        const int place = before.activePlayerEntry().leadPosition();
        if (now.activePlayerEntry().leadPosition() <= place || ++count > mostLines) continue;
        lines += Loc::Format("Level {0}: {1}", stage->index + 1,
                             now.playerEntries[static_cast<size_t>(place)].name)
                     .ToString() +
                 "\n";
    }
    friends.StoreProfileRecords();
    if (lines.empty()) return;
    lines.pop_back();
    BrisaDialog::instance()->Tell(L10N("friends have passed you").ToTitle(), Loc::StrNotLoc(lines));
}
