#include "people/AvatarDisplay.h"

#include "foundation/core/GameConstants.h"
#include "foundation/core/KoruFormat.h"
#include "multiplayer/MultiplayerProfileData.h"
#include "people/CupsDisplay.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UIRemoteImage.h"

DESCRIBED(AvatarDisplay)

void AvatarDisplay::ShowOnly(const Component* picture) {
    UITools::SetActive(avatarSprite, picture == avatarSprite.Get());
    UITools::SetActive(flagSprite, picture == flagSprite.Get());
    UITools::SetActive(avatarTexture, picture == avatarTexture.Get());
}

void AvatarDisplay::Show(const std::string& spriteName) {
    if (avatarTexture) avatarTexture->Init(""); // lets a download go
    UITools::ChangeSprite(avatarSprite, spriteName.empty() ? unknownPlayer : spriteName);
    ShowOnly(avatarSprite.Get());
}

void AvatarDisplay::ShowUrl(const std::string& url) {
    if (url.empty() || !avatarTexture) return ShowAvatar();
    ShowOnly(avatarTexture.Get());
    avatarTexture->Init(url);
}

void AvatarDisplay::ShowUrlOrSprite(const std::string& url, const std::string& spriteName) {
    url.empty() ? Show(spriteName) : ShowUrl(url);
}

void AvatarDisplay::Show(const MultiplayerProfileData& profile) {
    UITools::ChangeTextUpper(name, KoruFormat::FirstName(profile.playerName()));
    ShowUrlOrSprite(profile.avatarImageUrl(), profile.avatarSpriteName());
    if (profile.avatarImageUrl().empty() && flagSprite && useFlagWhenNoProfile) {
        GameConstants::Instance().SetFlag(flagSprite.Get(), profile.playerFlag());
        ShowOnly(flagSprite.Get());
    }
    if (cupsDisplay) cupsDisplay->Init(profile.multiplayerCupsCollected());
}
