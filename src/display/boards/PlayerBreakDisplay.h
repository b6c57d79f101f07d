#pragma once

#include "display/balls/SnookerBallContainer.h"
#include "play/PlayerBreak.h"

// The balls and points of the visit in progress, once it is worth telling: with two kinds of balls.
class PlayerBreakDisplay : public Component {
public:
    Ref<SnookerBallContainer> ballContainer;
    Ref<Label> scoreLabel;
    Ref<SceneObject> background;
    Ref<SceneObject> insteadOf; // what stands there while there is no break
    FIELDS(PlayerBreakDisplay, Component, ballContainer, scoreLabel, background, insteadOf)

    bool isActive = false;
    void Show(const PlayerBreak& visit);
    void SetActive(bool active);

    static std::vector<SnookerBallDisplay::BallSetting>
    BallsOf(const PlayerBreak& visit); // the latest kind first

private:
    std::vector<SnookerBallDisplay::BallSetting> ballSettings;
};
