#include "social/FriendProfilesManager.h"

#include "foundation/core/ConfigBase.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/ProfileData.h"

std::string FriendProfilesManager::PlayerName() const {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    return ConfigBase::instance()->usingProfileData ? player.profileData().name() : player.GetName();
}

// Who is not signed in has no friends here, and whoever shows them hears so at once.
void FriendProfilesManager::RefreshFriendProfiles() {
    if (!KoruPlayerSettings::instance()->Model().hasLoggedIntoFacebook) onProfilesAvailable();
}
