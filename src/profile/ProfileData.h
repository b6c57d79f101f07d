#pragma once

#include "engine/core/Event.h"
#include "records/models/PlayerModel.h"

#include <functional>
#include <memory>
#include <string>

class KoruPlayerSettings;

// Whom the backend asks for: it provides this once it is there. An answer of none is a failure.
class IdentityRequests {
public:
    struct Profile {
        std::string pid; // the request was sent with it
        std::string id, name, pictureUrl;
    };
    virtual ~IdentityRequests() = default;
    virtual void GetPlayerId(std::function<void(const std::string* pid)> onComplete) = 0;
    virtual void GetSocialProfile(std::function<void(const Profile* profile)> onComplete) = 0;

    static std::unique_ptr<IdentityRequests>& Provided(); // of the running game; none without a backend
};

// The player as others see him: a name and a small picture. What is missing is asked for, one request at a
// time; until it is there the player is "You".
class ProfileData {
public:
    explicit ProfileData(KoruPlayerSettings& player) : player(player) {}

    std::string name();      // to others
    std::string nameLocal(); // to the player
    std::string imageUrlSmall();
    bool isDataAvailable() { return profileData().timeLastSet > 0; }
    void LoadPlayerData();

    Event<ProfileData&> onDataChanged, onRequestFailed;

private:
    ProtoModels::PlayerModel::PlayerProfileData& profileData();
    void Changed();
    void Failed();

    KoruPlayerSettings& player;
    const std::shared_ptr<bool> life = std::make_shared<bool>(); // answers may come later than our end
    bool isGettingProfile = false, isGettingPid = false;
};
