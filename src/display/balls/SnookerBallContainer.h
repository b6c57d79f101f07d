#pragma once

#include "base/Color.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "rules/snooker/NeededBalls.h"

class Label;
class UISprite;
class Widget;

// A snooker ball with a number beside it.
class SnookerBallDisplay : public Component {
public:
    using BallSetting = NeededBalls::Balls;
    struct ColorForBall {
        PoolBallType ballType = PoolBallType::UnknownType;
        Color color;
        FIELDS(ColorForBall, NoBase, ballType, color)
    };

    Ref<UISprite> bck; // takes the colour of the ball
    Ref<Label> label;
    Ref<UISprite> spriteOver; // marks the first one
    std::vector<ColorForBall> ballColors;
    FIELDS(SnookerBallDisplay, Component, bck, label, spriteOver, ballColors)

    void Init(const BallSetting& setting, bool active) const;
    Color GetColorForBall(PoolBallType type) const; // white when it has none
    float Width() const;
};

// A row of them.
class SnookerBallContainer : public Component {
public:
    using BallSetting = SnookerBallDisplay::BallSetting;

    Ref<Widget> container; // its width and pivot frame the row
    Ref<Widget> caption;   // seen with the balls
    Ref<SnookerBallDisplay> ballTemplate;
    bool center = false;
    bool invertFill = false; // from the right
    bool allBalls = false;   // reds and colours in turn, ball by ball; this uses up the caller's counts
    FIELDS(SnookerBallContainer, Component, container, caption, ballTemplate, center, invertFill, allBalls)

    void Show(std::vector<BallSetting>& settings);
    const std::vector<BallSetting>& mySettings() const { return shown; }

private:
    void SpellOut(std::vector<BallSetting>& settings);

    std::vector<BallSetting> shown;
    std::vector<Ref<SnookerBallDisplay>> balls;
    int count = 0; // given last
};
