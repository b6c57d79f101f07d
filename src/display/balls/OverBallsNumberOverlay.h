#pragma once

#include "display/TableMarker.h"
#include "play/display/OverBallsNumberOverlay.h"
#include "ui/widgets/UIElementPool.h"

class Label;

// The number of one ball.
class BallNumberOverlay : public Component {
public:
    Ref<Widget> container;
    Ref<Label> label;
    FIELDS(BallNumberOverlay, Component, container, label)

    Ref<PoolBall> ball;
    void Init(PoolBall& numbered);
};

// Keeps a number over each ball that may be played, the smaller the farther it lies.
class OverBallsNumberOverlay : public Component, public MatchDisplay::OverBallsNumberOverlay {
public:
    UIElementPool numberOverlayPool; // of BallNumberOverlays
    Vector3 screenOffset;            // half the way from a ball to its number, in pixels
    float buttonScaleMult = 0;       // the size of a number a metre away
    float scaleSpeed = 1;            // of coming and going
    FIELDS(OverBallsNumberOverlay, Component, numberOverlayPool, screenOffset, buttonScaleMult, scaleSpeed)

    void Init(const PoolBalls& availableBalls) override;
    void SetDesireToShow(bool show) { shouldShow = show; }
    void Show() override;
    void SetActive(bool active) override { Owner().SetActive(active); }
    void Hide() override;

private:
    void OnLateFrame(float seconds) override;
    int LateStepOrder() const override { return 200; } // after the cameras
    void Place(const BallNumberOverlay& marker) const;

    bool shouldShow = false;
    float currentScaleMult = 0;
};
