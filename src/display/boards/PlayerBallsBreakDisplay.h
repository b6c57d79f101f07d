#pragma once

#include "play/PoolBallType.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class PoolGameType;
class UIPoolBall;
class UISprite;
class Widget;

// A player's run at eight-ball: the balls of this visit, the places of those that are left, and the eight. It
// is hidden until somebody shows it.
class PlayerBallsBreakDisplay : public Component {
public:
    enum class Orientation { Left, Center, Right };
    friend ENUM_NAMES(Orientation, Left, Center, Right);

    UIElementPool ballsPool;         // of UIPoolBall
    Ref<Widget> mainSliderContainer; // as long as its balls
    Ref<UISprite> fillSprite;
    Ref<Label> displayLabel;
    float padding = 0;       // before, between and behind the balls
    float labelPadding = 10; // between them and the label
    Orientation orientation = Orientation::Left;
    FIELDS(PlayerBallsBreakDisplay, Component, ballsPool, mainSliderContainer, fillSprite, displayLabel,
           padding, labelPadding, orientation)

    void SetActive(bool active) { Owner().SetActive(active); }
    // Balls that were not shown before fly in from their pockets.
    void SetFromEightBall(const PoolGameType& game, int player);

private:
    struct Place { // of the bar on its widget
        float start = 0, direction = 1;
        float ball = 0, length = 0; // of one, and of the whole
    };
    Place Arrange(int slots);
    void SetDisplayLabel(int ballsLeft, int run, PoolBallType group) const;
    void PlaceLabel(const Place& bar) const;

    int displayedBallsCount = 0;
};
