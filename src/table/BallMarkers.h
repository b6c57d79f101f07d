/*
 * Shows marks at given balls until they are hidden, with a pulse of size and alpha that runs in
 * the frame update. The authored fields shape the pulse, while the last show call decides whether
 * it runs.
 */
#pragma once

#include "base/Color.h"
#include "engine/core/Component.h"
#include "engine/core/Curve.h"
#include "engine/data/Fields.h"
#include "play/PoolBallType.h"

class UISprite;

// Pictures around balls that a player may choose, which can pulse.
class BallMarkers : public Component {
public:
    Ref<UISprite> markerTemplate; // stays hidden
    float startScale = 1, endScale = 1, startAlpha = 1, endAlpha = 1;
    Curve curve;
    bool pingPong = false;
    float duration = 1; // of one pulse, in seconds
    bool animate = true;
    FIELDS(BallMarkers, Component, markerTemplate, startScale, endScale, startAlpha, endAlpha, curve,
           pingPong, duration, animate)

    void ShowMarkers(const PoolBalls& balls, Color color, bool animated);
    void HideMarkers();

protected:
    void OnCreated() override;
    void OnFrame(float seconds) override;

private:
    template<class ColorOf> void Show(const PoolBalls& balls, bool animated, ColorOf colorOf);

    // Grows to the largest number of balls shown at once; entry i marks ball i of the last list.
    std::vector<Ref<UISprite>> markers;
    float time = 0;
};
