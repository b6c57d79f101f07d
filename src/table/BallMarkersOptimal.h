#pragma once

#include "base/Color.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/PoolBallType.h"

class MeshRenderer;

// A mark on the cloth around one ball.
class BallMarker : public Component {
public:
    Ref<MeshRenderer> renderer;
    FIELDS(BallMarker, Component, renderer)

    void Init(Color color, Vector3 position, float scale);
};

// Marks the balls that may be hit.
class BallMarkersOptimal : public Component {
public:
    Ref<BallMarker> markerTemplate; // stays hidden
    float scale = 1;
    FIELDS(BallMarkersOptimal, Component, markerTemplate, scale)

    // In place of the balls marked before, or beside them.
    void ShowMarkers(const PoolBalls& newBalls, Color color, bool clear);
    void ShowMarkers(); // those of last time again
    void HideMarkers();
    void Hide(); // for good

    int ballsCount() const { return static_cast<int>(balls.size()); }
    bool isShown() const { return shown; }

protected:
    void OnCreated() override;

private:
    void SetShown(bool show);

    std::vector<Ref<BallMarker>> markers;
    PoolBalls balls;
    bool shown = false;
};
