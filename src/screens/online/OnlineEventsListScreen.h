#pragma once

#include "engine/core/Operations.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>
#include <vector>

class Label;
class LeaderboardsAdapter;
class OnlineEvent;
class Widget;

// One range of places in an event: who leads it and what it gives.
class OnlineEventPlace : public Component {
public:
    Ref<Label> rangeLabel, leaderLabel, prizeLabel;
    FIELDS(OnlineEventPlace, Component, rangeLabel, leaderLabel, prizeLabel)
};

// An event: when it runs, who leads, how the player stands, and the way in.
class OnlineEventsListItem : public Component {
public:
    Ref<Label> title, subtitle, timeLabel, bottomLabel, energyLabel;
    Ref<SceneObject> playButton, retryButton, places;
    Ref<Widget> mainWidget;
    UIElementPool placePool;
    FIELDS(OnlineEventsListItem, Component, title, subtitle, timeLabel, bottomLabel, energyLabel, playButton,
           retryButton, places, mainWidget, placePool)

    void Init(std::shared_ptr<OnlineEvent> event);
    void ListOperations(OperationList& list) override;
    void OnClick();
    void Retry(); // to send the latest score

private:
    void OnFrame(float) override { ShowState(); }
    void ShowState();
    void ShowPlaces(const LeaderboardsAdapter* boards);
    std::shared_ptr<OnlineEvent> myEvent;
};

// All online events, the running one in front.
class OnlineEventsListScreen : public UILayer {
public:
    UIElementPool listElementPool;
    Ref<SceneObject> loading, error;
    FIELDS(OnlineEventsListScreen, UILayer, listElementPool, loading, error)

    static void Open();
    void ListOperations(OperationList& list) override;
    void Retry();
    void GoBack();

private:
    void OnEnabled() override;
    void ShowEvents();
    std::vector<std::shared_ptr<OnlineEvent>> events;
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
