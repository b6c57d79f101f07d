#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <string>

class CupsDisplay;
class Label;
class MultiplayerProfileData;
class UIRemoteImage;
class UISprite;

// A person's picture: one of the game's own, one from the network, or the flag of the country. The latest
// call counts, also over a download that is still on its way.
class AvatarDisplay : public Component {
public:
    Ref<UISprite> avatarSprite;
    Ref<UIRemoteImage> avatarTexture;
    std::string unknownPlayer = "Avatar"; // the sprite of whoever has chosen none
    Ref<UISprite> flagSprite;
    bool useFlagWhenNoProfile = false; // the flag stands for a profile without a picture
    Ref<Label> name;
    Ref<CupsDisplay> cupsDisplay;
    FIELDS(AvatarDisplay, Component, avatarSprite, avatarTexture, unknownPlayer, flagSprite,
           useFlagWhenNoProfile, name, cupsDisplay)

    void ShowAvatar() { Show(""); }
    void Show(const std::string& spriteName);
    void ShowUrl(const std::string& url);
    void ShowUrlOrSprite(const std::string& url, const std::string& spriteName);
    void Show(const MultiplayerProfileData& profile);

private:
    void ShowOnly(const Component* picture);
};
