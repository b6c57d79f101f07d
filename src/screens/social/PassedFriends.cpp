/*
 * Finds the stages on which a friend has overtaken the player and tells him of them. FindNews
 * compares today's boards with boards made from the stored profiles. ShowNews opens the screen on
 * the result, and storing the profiles anew marks the news as told.
 */
#include "screens/social/PassedFriends.h"

#include "career/PlayerCareerStages.h"
#include "engine/widgets/ScrollView.h"
#include "screens/career/StageLeaderboard.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(PassedMessageItem)
DESCRIBED(PassedMessagesLayer)

void PassedMessageItem::Init(int stage, const StageLeadPlayerEntryAdapter& above,
                             const StageLeadPlayerEntryAdapter& player) {
    // Stages count from 0, so stage 4 reads as level 5.
    Loc::ChangeText(titleLabel, Loc::Format("Level {0}", stage + 1));
    leadUp->Init(above);
    leadDown->Init(player);
}

std::vector<PassedMessagesLayer::PassedItem> PassedMessagesLayer::FindNews() {
    const FriendProfilesManager& friends = *FriendProfilesManager::instance();
    std::vector<PassedItem> news;
    // Without stored profiles there is no earlier standing to compare with.
    if (friends.lastStoredProfiles().empty()) return news;
    for (const auto& stage : PlayerCareerStages::instance()->stages) {
        // The first inactive stage ends the search, so the ones after it are not looked at.
        if (!stage->isActive()) break;
        if (stage->stageScore().points == 0) continue; // not played yet
        const CareerLeaderboard now(*stage);
        if (const auto* above = now.GetFriendWhoPassed({*stage, friends.lastStoredProfiles()}))
            news.push_back({stage->index, *above, now.activePlayerEntry()});
    }
    return news;
}

void PassedMessagesLayer::ShowNews() {
    FriendProfilesManager& friends = *FriendProfilesManager::instance();
    if (friends.friendsProfiles().empty()) return;
    auto news = FindNews();
    // With nothing to tell, the current profiles become the basis for the next comparison at once.
    if (news.empty()) return friends.StoreProfileRecords();
    auto* screen = NavigationManager::instance()->GetObject<PassedMessagesLayer>();
    if (!screen) return;
    screen->passedItems = std::move(news);
    NavigationManager::instance()->PushModal(&screen->Owner());
}

void PassedMessagesLayer::OnEnabled() {
    items.ClearPool(false);
    for (const PassedItem& item : passedItems)
        if (auto* row = items.NextElement<PassedMessageItem>())
            row->Init(item.stage, item.above, item.player);
    items.HideUnused();
    if (!passedItems.empty()) Start(UITools::DoShowTop(items.UsedObjects().front(), scrollView));
}

void PassedMessagesLayer::GoBack() {
    // With news on screen the profiles are stored only on the way out; until then the same news
    // would be found again.
    FriendProfilesManager::instance()->StoreProfileRecords();
    UILayer::GoBack();
}
