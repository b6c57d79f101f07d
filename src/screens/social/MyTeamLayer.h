#pragma once

#include "engine/core/Event.h"
#include "screens/social/FriendList.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class ScrollView;

// The player's club: he and his friends who play, by the stars of their careers. At its side they get gifts,
// and others an invitation.
class MyTeamLayer : public UILayer {
public:
    UIElementPool teamMateTags;
    Ref<ScrollView> memberView; // the window that shows them
    Ref<Label> headerLabel;
    Ref<FriendList> friends;
    Ref<SceneObject> emptyParts;
    FIELDS(MyTeamLayer, UILayer, teamMateTags, memberView, headerLabel, friends, emptyParts)

    static void Open();

private:
    void OnEnabled() override;
    void ShowMyTeam();
    void OnFrame(float seconds) override;

    Subscription profiles;
};
