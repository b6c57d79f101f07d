#pragma once

#include "engine/core/Event.h"
#include "foundation/core/Singleton.h"

#include <string>

// The player and his friends as the social network knows them.
class FriendProfilesManager : public Singleton<FriendProfilesManager> {
public:
    std::string PlayerName() const; // under which others see the player

    // Friends' profiles come from servers. While these can't be reached, what is known of them stays.
    void RefreshFriendProfiles();
    Event<> onProfilesAvailable;
};
