#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/core/AssetSingleton.h"
#include "records/models/FriendsProfiles.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>
#include <string>
#include <vector>

class AvatarDisplay;
class Button;
class Label;
class ScrollView;
class UISprite;

// What friends can be sent: assets/data/KoruMessageConfig.json.
class KoruMessageConfig : public AssetSingleton<KoruMessageConfig> {
public:
    std::string objectId, message; // of the gift, as the network knows it
    std::string invitation;
    FIELDS(KoruMessageConfig, DataAsset, objectId, message, invitation)
};

// A member of the club.
class TeamMateTag : public Component {
public:
    Ref<Label> indexLabel, nameLabel, starsCountLabel, cupsCollectedLabel;
    Ref<AvatarDisplay> avatar;
    Ref<SceneObject> mine;
    FIELDS(TeamMateTag, Component, indexLabel, nameLabel, starsCountLabel, cupsCollectedLabel, avatar, mine)

    void Init(int index, const std::string& name, const std::string& avatarUrl, int stars, int cups,
              bool isPlayer);
};

// A friend who can be chosen.
class FriendsButton : public Component {
public:
    using Friend = ProtoModels::InvitableFriends::InvitableFriend;

    Ref<Label> nameLabel;
    Ref<AvatarDisplay> avatar;
    Ref<UISprite> mark;
    FIELDS(FriendsButton, Component, nameLabel, avatar, mark)

    std::shared_ptr<Friend> shown;
    bool isChosen = false;
    void Init(std::shared_ptr<Friend> newFriend);
    void Choose(bool chosen);

    void ListOperations(OperationList& list) override;
    void OnClick() { Choose(!isChosen); }
};

// Friends to choose from, for a gift or an invitation. The network itself delivers it.
class FriendList : public Component {
public:
    enum class FriendDisplayAction { SendGifts, Invite };

    int maxRequestCount = 10;
    UIElementPool friendButtons;
    Ref<ScrollView> friendView;
    Ref<Label> header, requestCount, message, selectAllLabel, submitLabel;
    Ref<Button> submitButton;
    FIELDS(FriendList, Component, maxRequestCount, friendButtons, friendView, header, requestCount, message,
           selectAllLabel, submitLabel, submitButton)

    void ListOperations(OperationList& list) override;
    void ShowGifts() { Ask(FriendDisplayAction::SendGifts); }
    void ShowInvitations() { Ask(FriendDisplayAction::Invite); }
    void SelectAll(); // or none, when all are
    void SendInvites();

private:
    void OnEnabled() override { ShowGifts(); }
    void OnFrame(float seconds) override;
    void Ask(FriendDisplayAction wanted);
    void Fill(const ProtoModels::InvitableFriends* answer);
    std::vector<FriendsButton*> Chosen() const;

    FriendDisplayAction action = FriendDisplayAction::SendGifts;
    int question = 0; // an answer to an earlier one comes too late
};
