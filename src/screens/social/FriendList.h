#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/core/AssetSingleton.h"
#include "records/models/server/FriendsProfiles.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>
#include <string>
#include <vector>

class AvatarDisplay;
class Button;
class Label;
class ScrollView;
class ServerRequest;
class UISprite;

// What friends can be sent: assets/data/KoruMessageConfig.json.
class KoruMessageConfig : public AssetSingleton<KoruMessageConfig> {
public:
    enum class FbObjectType { EnergyGift, CoinGift, DollarGift, CinemaTrip, None };
    friend ENUM_NAMES(FbObjectType, EnergyGift, CoinGift, DollarGift, CinemaTrip, None);
    struct FacebookGiftObject {
        FbObjectType objectType = FbObjectType::None;
        std::string name;              // as the player reads it
        std::string objectId, message; // as the network knows it
        float popularityBoost = 0, moodBoost = 0;
        int coinCost = 0; // who sends it must own as many
        FIELDS(FacebookGiftObject, NoBase, objectType, name, objectId, message, popularityBoost, moodBoost,
               coinCost)
    };
    std::vector<FacebookGiftObject> giftDefinitions;
    std::string invitation;
    FIELDS(KoruMessageConfig, DataAsset, giftDefinitions, invitation)

    const FacebookGiftObject* GetGiftForType(FbObjectType type) const; // none when there is none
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

// Friends to choose from, for a gift, an invitation or an evening together. The network itself delivers it.
class FriendList : public Component {
public:
    enum class FriendDisplayAction { Invite, SendGifts, SendSocialRequest };

    int maxRequestCount = 10;
    UIElementPool friendButtons;
    Ref<ScrollView> friendView;
    Ref<Label> header, requestCount, message, selectAllLabel, submitLabel;
    Ref<Button> submitButton;
    Ref<Button> giftButton; // which gift; a touch offers the next
    Ref<Label> giftLabel;
    FIELDS(FriendList, Component, maxRequestCount, friendButtons, friendView, header, requestCount, message,
           selectAllLabel, submitLabel, submitButton, giftButton, giftLabel)

    void ListOperations(OperationList& list) override;
    void ShowGifts() { Ask(FriendDisplayAction::SendGifts, GiftType::EnergyGift); }
    void ShowInvitations() { Ask(FriendDisplayAction::Invite, GiftType::None); }
    void ShowSocialRequests() { Ask(FriendDisplayAction::SendSocialRequest, GiftType::CinemaTrip); }
    void ChangeGift();
    void SelectAll(); // or none, when all are
    void SendInvites();

private:
    using GiftType = KoruMessageConfig::FbObjectType;
    void OnEnabled() override { ShowGifts(); }
    void OnFrame(float seconds) override;
    void Ask(FriendDisplayAction wanted, GiftType gift);
    void OnFriendsCame(ServerRequest& request);
    void Fill(const ProtoModels::InvitableFriends* answer);
    std::vector<FriendsButton*> Chosen() const;

    FriendDisplayAction action = FriendDisplayAction::SendGifts;
    GiftType giftType = GiftType::EnergyGift;
    int question = 0; // an answer to an earlier one comes too late
};
