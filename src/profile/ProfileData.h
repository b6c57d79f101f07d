#pragma once

#include "engine/core/Event.h"
#include "records/models/PlayerModel.h"

#include <memory>
#include <string>

class KoruPlayerSettings;

// The player as others see him: a name and a small picture. What is missing is asked for, one request at a
// time; until it is there the player is "You".
class ProfileData {
public:
    explicit ProfileData(KoruPlayerSettings& player) : player(player) {}

    std::string name();      // to others
    std::string nameLocal(); // to the player
    std::string imageUrlSmall();
    void LoadPlayerData();

    Event<ProfileData&> onDataChanged, onRequestFailed;

private:
    const ProtoModels::PlayerModel::PlayerProfileData& profileData();
    void GetPlayerId();
    void GetSocialProfile();
    void Tell(bool isChanged);

    KoruPlayerSettings& player;
    const std::shared_ptr<bool> life = std::make_shared<bool>(); // answers may come later than our end
    bool isGettingProfile = false, isGettingPid = false;
};
