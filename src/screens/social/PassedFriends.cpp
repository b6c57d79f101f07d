#include "screens/social/PassedFriends.h"

#include "career/PlayerCareerStages.h"
#include "engine/widgets/ScrollView.h"
#include "screens/career/StageLeaderboard.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(PassedMessageItem)
DESCRIBED(PassedMessagesLayer)

void PassedMessageItem::Init(int stage, const CareerLeaderboard& before, const CareerLeaderboard& now) {
    Loc::ChangeText(titleLabel, Loc::Format("Level {0}", stage + 1));
    const auto place = static_cast<size_t>(before.activePlayerEntry().leadPosition());
    leadUp->Init(now.playerEntries[place]);
    leadDown->Init(now.activePlayerEntry());
}

std::vector<PassedMessagesLayer::PassedItem> PassedMessagesLayer::FindNews() {
    const FriendProfilesManager& friends = *FriendProfilesManager::instance();
    std::vector<PassedItem> news;
    if (friends.lastStoredProfiles().empty()) return news;
    for (const auto& stage : PlayerCareerStages::instance()->stages) {
        if (!stage->isActive()) break;
        PassedItem item{stage->index, CareerLeaderboard(*stage, friends.lastStoredProfiles()),
                        CareerLeaderboard(*stage)};
        if (item.now.activePlayerEntry().leadPosition() > item.before.activePlayerEntry().leadPosition())
            news.push_back(std::move(item));
    }
    return news;
}

void PassedMessagesLayer::ShowNews() {
    FriendProfilesManager& friends = *FriendProfilesManager::instance();
    if (friends.friendsProfiles().empty()) return;
    auto news = FindNews();
    if (news.empty()) return friends.StoreProfileRecords();
    auto* screen = NavigationManager::instance()->GetObject<PassedMessagesLayer>();
    if (!screen) return;
    screen->passedItems = std::move(news);
    NavigationManager::instance()->PushModal(&screen->Owner());
}

void PassedMessagesLayer::OnEnabled() {
    items.ClearPool(false);
    for (const PassedItem& item : passedItems)
        if (auto* row = items.NextElement<PassedMessageItem>()) row->Init(item.stage, item.before, item.now);
    items.HideUnused();
    if (!passedItems.empty()) Start(UITools::DoShowTop(items.UsedObjects().front(), scrollView));
}

void PassedMessagesLayer::GoBack() {
    FriendProfilesManager::instance()->StoreProfileRecords();
    UILayer::GoBack();
}
