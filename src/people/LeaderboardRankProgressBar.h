#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"

#include <memory>

class Label;
class LeaderboardsAdapter;
class UISprite;

// How a match has moved the player through the stages of this week's leaderboard. It is not there while
// nobody knows where he stood before.
class LeaderboardRankProgressBar : public Component {
public:
    Ref<SceneObject> content;
    Ref<UISprite> progressBar; // the way through one stage
    Ref<Label> progressLabel;  // its name
    float ProgressBarAnimationTime = 1.5f; // seconds
    FIELDS(LeaderboardRankProgressBar, Component, content, progressBar, progressLabel,
           ProgressBarAnimationTime)

    using Boards = std::shared_ptr<const LeaderboardsAdapter>;
    void ShowBeforeMatch();   // before the end of the match has reached the server
    void FollowMatch();       // moves as soon as the match has counted
    void Show(Boards boards); // where he stands in them
    void runProgressBar(Boards now); // from there
    void Hide();

private:
    Routine DoFollowMatch();
    Routine DoAnimate(Boards now);
    void ShowProgress(const LeaderboardsAdapter& boards, float progress);

    Boards before;
};
