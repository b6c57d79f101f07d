#pragma once

#include "engine/core/Event.h"
#include "foundation/core/Singleton.h"
#include "records/models/career/CareerScoreDAO.h"
#include "records/models/server/FriendsProfiles.h"

#include <memory>
#include <string>
#include <vector>

class ServerRequest;

// The player and his friends as the social network knows them, with what the friends have reached. Friends
// come from servers; while these can't be reached, what is known of them stays.
class FriendProfilesManager : public Singleton<FriendProfilesManager> {
public:
    struct FriendProfile {
        std::string fbIdForApp; // says who it is
        std::string playerName, pictureUrl;
        std::shared_ptr<const ProtoModels::CareerScoreDAO> careerScore; // never none

        int maxStageReached() const { return careerScore->maxStageReached; }
        int starsCollected() const;
        int cupsCollected() const; // goals done
        // None when he never passed it.
        const ProtoModels::CareerScoreDAO::StageScore* GetStageScore(const std::string& stageId) const;
    };
    using Friends = std::vector<FriendProfile>;

    FriendProfilesManager();

    std::string PlayerName() const;        // under which others see the player
    std::string myProfileImageUrl() const; // likewise; may be empty

    void RefreshFriendProfiles();
    Event<> onProfilesAvailable;
    const Friends& friendsProfiles() const { return current; }

    // As they were when the player last heard of them. Whoever told him what is new stores them.
    const Friends& lastStoredProfiles() const { return lastStored; }
    void StoreProfileRecords();

private:
    void OnRefreshProfilesFinished(ServerRequest& request);

    static constexpr const char* Filename = "fp.bytes";
    using Record = ProtoModels::FriendsProfiles;
    static Friends ReadFriends(const Record& record);

    std::shared_ptr<Record> record; // none before the first answer
    Friends current, lastStored;
    bool inRequest = false;
    const std::shared_ptr<bool> alive = std::make_shared<bool>(); // answers may come later than our end
};
