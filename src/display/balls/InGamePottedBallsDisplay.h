#pragma once

#include "display/TableMarker.h"
#include "play/display/InGamePottedBallsDisplay.h"
#include "ui/widgets/UIElementPool.h"

struct CollisionEvent;

// The balls that a shot has potted so far, over the pocket that took the last one.
class InGamePottedBallsDisplay : public Component, public MatchDisplay::InGamePottedBallsDisplay {
public:
    TableMarker marker;
    UIElementPool ballsPool; // of UIPoolBalls
    float padding = 10;      // between the balls and at both ends
    FIELDS(InGamePottedBallsDisplay, Component, marker, ballsPool, padding)

    void Show(HitInfo& currentHit, float maxTime) override;
    void Hide() override;

private:
    void OnLateFrame(float) override { marker.SetToPosition(); }
    int LateStepOrder() const override { return 200; } // after the cameras
    void LayOut(const std::vector<CollisionEvent*>& pots);

    size_t knownPottedBallsCount = 0; // have come in already
};
