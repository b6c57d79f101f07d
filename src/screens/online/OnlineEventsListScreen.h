#pragma once

#include "engine/core/Operations.h"
#include "screens/online/ServerChallengesScreenshotsManager.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"
#include "ui/widgets/UIRemoteImage.h"

#include <memory>
#include <vector>

class Label;
class LeaderboardsAdapter;
class OnlineEvent;
class PageRow;
class UITexture;
class Widget;

// One range of places in an event: who leads it and what it gives.
class OnlineEventPlace : public Component {
public:
    Ref<Label> rangeLabel, leaderLabel, prizeLabel;
    Ref<SceneObject> coin;
    FIELDS(OnlineEventPlace, Component, rangeLabel, leaderLabel, prizeLabel, coin)
};

// An event: its table, when it runs, who leads, how the player stands, and the ways in.
class OnlineEventsListItem : public Component {
public:
    Ref<Label> title, subtitle, timeLabel, bottomLabel, energyLabel, playersLabel;
    Ref<SceneObject> playButton, resultsButton, energy, players;
    Ref<UITexture> mainImage;
    UIElementPool placePool;
    bool needFacebookToPlay = false; // for events with prizes that nobody shall win under many names
    FIELDS(OnlineEventsListItem, Component, title, subtitle, timeLabel, bottomLabel, energyLabel,
           playersLabel, playButton, resultsButton, energy, players, mainImage, placePool, needFacebookToPlay)

    void Init(std::shared_ptr<OnlineEvent> event, ServerChallengesScreenshotsManager* pictures);
    void AskPlaces(); // those that are shown stay until the answer comes
    void ListOperations(OperationList& list) override;
    void OnClick(); // shows all about it
    void Play();

private:
    void OnFrame(float) override { ShowState(); }
    void ShowState();
    void ShowPlaces(const LeaderboardsAdapter* boards);
    bool MayOpen() const; // or says why not

    void ShowPicture(std::shared_ptr<Texture> shown);

    std::shared_ptr<OnlineEvent> myEvent;
    std::shared_ptr<ServerChallengesScreenshotsManager::ScreenShotRequest> picture; // of its table
    std::shared_ptr<ImageDownloads::Download> ownPicture;
};

// All online events, the running one in the middle.
class OnlineEventsListScreen : public UILayer {
public:
    Ref<PageRow> events;
    Ref<Label> titleLabel;
    Ref<SceneObject> loading, error, noEvents, communityStagesButton;
    FIELDS(OnlineEventsListScreen, UILayer, events, titleLabel, loading, error, noEvents,
           communityStagesButton)

    static void Open();
    void ListOperations(OperationList& list) override;
    void Retry();
    void ShowProfile();
    void ShowCommunityStages();

private:
    void OnEnabled() override;
    void OnEventsLoaded(const std::vector<std::shared_ptr<OnlineEvent>>& list);

    bool isAnew = false; // opened from elsewhere, not come back to
};

// The way there, on a button. It hides without a server.
class OnlineEventsEntry : public Component {
public:
    FIELDS(OnlineEventsEntry, Component)
    void ListOperations(OperationList& list) override {
        list.Add("OpenEvents", &OnlineEventsEntry::OpenEvents);
    }
    void OpenEvents() { OnlineEventsListScreen::Open(); }

private:
    void OnEnabled() override;
};
