#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <cstdint>
#include <functional>
#include <memory>

class Label;
class LeaderboardsAdapter;
class UISprite;

// The player's way through this week's leaderboard.
class DetailedLeaderboardInfo : public Component {
public:
    Ref<SceneObject> content;
    Ref<UISprite> progressBar;
    Ref<Label> stageLabel;
    bool failIfNotRanked = false;
    FIELDS(DetailedLeaderboardInfo, Component, content, progressBar, stageLabel, failIfNotRanked)

    void Show(std::function<void(bool)> onLeaderboardGotten); // whether it is known
    void Hide();

private:
    bool ShowPlace(const LeaderboardsAdapter& answer);
};

// The player's way through this week's leaderboard, and how far a prize would bring him. It is not there
// while nothing is known.
class DetailedLeaderboardInfoWithPrediction : public Component {
public:
    Ref<SceneObject> content;
    Ref<UISprite> progressBar, potentialBar; // now, and with the prize
    Ref<Label> stageLabel, improvementLabel;
    FIELDS(DetailedLeaderboardInfoWithPrediction, Component, content, progressBar, potentialBar, stageLabel,
           improvementLabel)

    void show(int64_t potentialReward);

private:
    void OnAnswer(const std::shared_ptr<LeaderboardsAdapter>& answer);
    int64_t potentialIncrease = 0;
};
