#pragma once

#include "engine/core/PerGame.h"
#include "social/LeaderboardsAdapter.h"
#include "ui/navigation/UILayer.h"

#include <memory>

class AvatarDisplay;
class Label;
class LeaderboardDataRequest;
class OnlineEvent;
struct Challenge;

// A run that somebody left with his score.
struct SharedReplay {
    using Ranking = LeaderboardsAdapter::Ranking;

    std::string replayId, eventId; // without an event the replay's id is its address
    int startingTurn = 0;
    std::shared_ptr<const Ranking> ranking; // whose it is; may be none
    std::shared_ptr<OnlineEvent> event;     // where it can be liked; may be none
    std::shared_ptr<Challenge> challenge;   // that was played, where it is known
    std::string rankName = {};              // where it stands by now; else the recording tells
};

// Fetches the recording of such a run, and shows it on the table when it is there.
class ReplayDownload : public UILayer {
public:
    Ref<AvatarDisplay> avatar;
    Ref<Label> nameLabel, scoreLabel, timeLabel, placeLabel, rankLabel, messageLabel;
    Ref<SceneObject> standing, retryButton;
    FIELDS(ReplayDownload, UILayer, avatar, nameLabel, scoreLabel, timeLabel, placeLabel, rankLabel,
           messageLabel, standing, retryButton)

    static void Open(SharedReplay replay); // nothing for a run without a recording

    void ListOperations(OperationList& list) override;
    void Retry();
    void Cancel();

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnReplayRequestComplete(const LeaderboardDataRequest& request);

    SharedReplay wanted;
    std::shared_ptr<LeaderboardDataRequest> currentRequest;
};

// How many like the run that is shown, and the way to join them. It lies on the match's screen.
class ReplayLikes : public Component {
public:
    Ref<SceneObject> container, likeButton, isLikedMark, exportButton;
    Ref<Label> likeCountText;
    FIELDS(ReplayLikes, Component, container, likeButton, isLikedMark, exportButton, likeCountText)

    static inline PerGame<SharedReplay> shown; // of the match that begins next

    void ListOperations(OperationList& list) override;
    void LikeThisReplay();
    // For developers: a message of the event leads to the shot that is shown.
    void ExportReplayCurrentTurn();
    void ExportReplay(int startingTurn, bool addLast);

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void UpdateLikes();

    SharedReplay replay;
    int count = 0;
    bool isAsking = false;
};
