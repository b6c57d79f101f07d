#pragma once

#include "backend/mail/AppServerMessagesManager.h"
#include "social/LeaderboardsAdapter.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class AvatarDisplay;
class Label;
class Widget;

// What a player has won in an event, or a word about it.
class OnlineEventsProfileDialogMessage : public Component {
public:
    using SingleMessage = AppServerMessagesManager::SingleMessage;
    Ref<Label> titleLabel, subtitleLabel, dateLabel, scoreLabel, likesLabel, prizeLabel;
    Ref<SceneObject> replayButton, likesContainer;
    std::vector<Ref<Widget>> coloredItems;
    FIELDS(OnlineEventsProfileDialogMessage, Component, titleLabel, subtitleLabel, dateLabel, scoreLabel, likesLabel,
           prizeLabel, replayButton, likesContainer, coloredItems)

    void Init(const SingleMessage& message, int colorId);
    void SetPrizeCount(int times); // how many of the same prize begin here

    void ListOperations(OperationList& list) override;
    void PlayReplay();

private:
    L10NString prizeString;
    std::shared_ptr<const LeaderboardsAdapter::Ranking> ranking;
};

// A player's evenings in online events, those with the same prize together.
class OnlineEventsProfileDialog : public UILayer {
public:
    UIElementPool messagesPool;
    Ref<Label> nameLabel;
    Ref<AvatarDisplay> avatarDisplay;
    Ref<SceneObject> loading, retry, noResult;
    FIELDS(OnlineEventsProfileDialog, UILayer, messagesPool, nameLabel, avatarDisplay, loading, retry, noResult)

    static void ShowLocalPlayer();
    static void Show(const LeaderboardsAdapter::Ranking& player);

    void ListOperations(OperationList& list) override;
    void Retry();
    void Dismiss();

private:
    void OnEnabled() override { Retry(); }
    void Init(const ProtoModels::MessageList& answer);
    void ShowOnly(const Ref<SceneObject>& part);
    static void Open(std::string pid, std::string playerName, std::string imageUrl);

    std::string pid, playerName, imageUrl; // no id: the player at this device
};
