#pragma once

#include "engine/core/Ref.h"
#include "engine/render/Material.h"
#include "play/PoolBallType.h"

class PoolBallLooks;
class PoolStarter;
class SceneObject;
struct TableConfig;

// A ball among widgets: on the ramp of potted balls, on a button, in a preview. The screen that shows it
// switches its renderer on.
class PoolBallUI {
public:
    PoolBallUI() = default;
    PoolBallUI(const PoolBallUI&) = delete;
    PoolBallUI& operator=(const PoolBallUI&) = delete;

    struct Place {
        SceneObject* parent = nullptr;
        float radius = 1; // there
        int renderQueue = 3000;
        bool changeLayer = true; // to that of the interface
    };
    // A new ball of the table that was chosen, or one that the caller has made. The one before goes. Without
    // looks of its own it has those of the table.
    void Init(PoolBallType type, PoolStarter& starter, const Place& place,
              const PoolBallLooks* looks = nullptr);
    void Init(PoolBallType type, PoolBall& ball, const Place& place, const PoolBallLooks& looks);

    PoolBall* ball() const { return shown.Get(); }
    float radius() const { return localScale; }
    float worldRadius() const;
    void UpdateRadius(); // after its parent was scaled

private:
    Ref<PoolBall> shown;
    float localScale = 0;
};
