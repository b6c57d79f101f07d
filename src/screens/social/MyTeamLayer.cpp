/*
 * Lists the player and his friends by the stars of their careers. OnEnabled draws the list at once
 * and again whenever the profiles arrive, each time from the start through ShowMyTeam. OnFrame
 * fits the rows to the width of the list's parent.
 */
#include "screens/social/MyTeamLayer.h"

#include "career/PlayerCareerStages.h"
#include "engine/widgets/ScrollView.h"
#include "social/FriendProfilesManager.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(MyTeamLayer)

void MyTeamLayer::Open() { NavigationManager::Open<MyTeamLayer>(); }

void MyTeamLayer::OnEnabled() {
    // The subscription lives in a member, since the profiles may come long after this method has
    // returned.
    profiles = FriendProfilesManager::instance()->onProfilesAvailable.Subscribe([this] { ShowMyTeam(); });
    ShowMyTeam();
}

// Rows are as wide as the window allows.
void MyTeamLayer::OnFrame(float seconds) {
    const Widget* list = teamMateTags.parent ? teamMateTags.parent->Get<Widget>() : nullptr;
    for (const auto& tag : teamMateTags.UsedObjects())
        if (list) tag->Get<Widget>()->SetWidth(list->Width());
    UILayer::OnFrame(seconds);
}

void MyTeamLayer::ShowMyTeam() {
    struct Member {
        std::string name, pictureUrl;
        int stars, cups;
        bool isPlayer;
    };
    const FriendProfilesManager& known = *FriendProfilesManager::instance();
    std::vector<Member> members{{known.PlayerName(), known.myProfileImageUrl(),
                                 PlayerCareerStages::instance()->totalStarsCollected(),
                                 PlayerCareerStages::instance()->totalCupsCollected(), true}};
    for (const auto& other : known.friendsProfiles())
        members.push_back(
            {other.playerName, other.pictureUrl, other.starsCollected(), other.cupsCollected(), false});
    // Most stars first. The player was put in first and the sort is stable, so he stands above
    // friends with equal stars: 12 for him and 12 and 30 for two friends gives 30, him, 12.
    std::ranges::stable_sort(members, std::greater{}, &Member::stars);

    teamMateTags.ClearPool(false);
    for (size_t i = 0; i < members.size(); i++)
        if (auto* tag = teamMateTags.NextElement<TeamMateTag>())
            tag->Init(static_cast<int>(i), members[i].name, members[i].pictureUrl, members[i].stars,
                      members[i].cups, members[i].isPlayer);
    teamMateTags.HideUnused();
    const auto count = static_cast<int>(members.size());
    Loc::ChangeText(headerLabel,
                    Loc::Format(Loc::StrPlural("Club Member: {0}", count, "Club Members: {0}"), count));
    // The player himself always counts, so 1 means that no friend is there.
    UITools::SetActive(emptyParts, count == 1);
    Start(UITools::DoShowTop(teamMateTags.UsedObjects().front(), memberView));
}
