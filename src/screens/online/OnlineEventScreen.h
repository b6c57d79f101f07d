#pragma once

#include "foundation/core/KoruUrlLink.h"
#include "screens/online/ServerChallengesScreenshotsManager.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>
#include <vector>

class AchievementsList;
class AvatarDisplay;
class Label;
class OnlineEvent;
class LeaderboardDataRequest;
class OnlineEventLeaderboard;
class PageRow;
class UIRemoteImage;
class UITabButton;
class UITexture;

// A button below what an event tells: it opens a screen of the game or a page of the web.
class OnlineEventTopInfoButton : public Component {
public:
    Ref<Label> buttonLabel;
    FIELDS(OnlineEventTopInfoButton, Component, buttonLabel)

    void Init(const ProtoModels::OnlineEvent::ButtonList& button);
    void ListOperations(OperationList& list) override;
    void Click() { KoruUrlLink(url).Open(); }

private:
    std::string url;
};

// A page of what an event tells about itself.
class OnlineEventInfoPanel : public Component {
public:
    Ref<UIRemoteImage> bckTexture;
    Ref<Label> topLabel, mainLabel, bottomLabel;
    UIElementPool buttons;
    FIELDS(OnlineEventInfoPanel, Component, bckTexture, topLabel, mainLabel, bottomLabel, buttons)

    void Init(const ProtoModels::OnlineEvent::InfoPanel& definition);
};

// A message of an event, perhaps about a player, and perhaps with a link.
class OnlineEventCommentItem : public Component {
public:
    Ref<AvatarDisplay> playerAvatar;
    Ref<Label> promotedPlayerName, messageTitle, messageText, bottomLabel;
    FIELDS(OnlineEventCommentItem, Component, playerAvatar, promotedPlayerName, messageTitle, messageText,
           bottomLabel)

    void Init(std::shared_ptr<ProtoModels::OnlineEvent::EventMessage> shown);
    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    KoruUrlLink link;
};

// One online event: what it is about, its best runs, goals and messages, and the way to play it.
class OnlineEventScreen : public UILayer {
public:
    Ref<Label> title, descriptionLabel, energyLabel, stateLabel;
    Ref<SceneObject> energy, playButton, commentsPage, achievementsPage, runsPage, noComments;
    Ref<UITabButton> runsTab, achievementsTab, commentsTab;
    Ref<OnlineEventLeaderboard> leaderboard;
    Ref<AchievementsList> achievements;
    Ref<PageRow> infoPanels;
    Ref<OnlineEventCommentItem> onlineEventMessagePanel;
    Ref<UITexture> displayTexture;
    UIElementPool comments;
    FIELDS(OnlineEventScreen, UILayer, displayTexture, title, descriptionLabel, energyLabel, stateLabel,
           energy, playButton, commentsPage, achievementsPage, runsPage, noComments, runsTab, achievementsTab,
           commentsTab, leaderboard, achievements, infoPanels, onlineEventMessagePanel, comments)

    static void Open(std::shared_ptr<OnlineEvent> event);
    static void Play(OnlineEvent& event); // or says that energy is missing
    // What a match costs, as long as it does.
    static void ShowEnergy(const OnlineEvent& event, const Ref<Label>& label, const Ref<SceneObject>& parts);

    void ListOperations(OperationList& list) override;
    void OnPlay();

private:
    void OnEnabled() override;
    void OnDisabled() override { HideReplay(); }
    void OnLateFrame(float seconds) override;
    void ShowTable();
    void ShowReplay(const std::vector<std::string>& replayIds);
    void HideReplay();
    void ShowTopPanel();
    void ShowMessages();
    void SelectPage(const Ref<UITabButton>& tab);

    std::shared_ptr<OnlineEvent> onlineEvent;
    std::shared_ptr<ServerChallengesScreenshotsManager::ScreenShotRequest> picture;
    std::shared_ptr<LeaderboardDataRequest> currentRequest; // for a run to show in the picture's place
    bool isReplayShown = false;
    float fieldOfViewBefore = 0;
};
