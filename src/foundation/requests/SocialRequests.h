#pragma once

#include "foundation/requests/ServerRequest.h"
#include "records/models/server/FriendsProfiles.h"

class PlayerProfileRequest : public ProtoRequestPid<ProtoModels::FBPlayerProfile> {
public:
    std::string GetUrl() override;
};

// Both lists stay in memory for half a minute.
class FacebookInviteFriends : public ProtoRequestPid<ProtoModels::InvitableFriends> {
public:
    FacebookInviteFriends();
    int pagesToFetch;

    std::string GetUrl() override;
};
class FacebookPlayingFriends : public ProtoRequestPid<ProtoModels::InvitableFriends> {
public:
    FacebookPlayingFriends();
    std::string GetUrl() override;
};

// Files of the player's friends, by name. While the server can't be reached, its last answer counts.
class KoruServerGetFriendProfiles : public ProtoRequestPid<ProtoModels::FriendsProfiles> {
public:
    explicit KoruServerGetFriendProfiles(std::vector<std::string> files);
    const std::vector<std::string> files;

    std::string GetUrl() override;
    bool TryGetFromCache() override; // not when the server says that he is signed out
};
