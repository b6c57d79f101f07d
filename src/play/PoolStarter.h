#pragma once

#include "engine/core/Component.h"
#include "play/CueBallRepositionBounds.h"
#include "play/PoolGameParams.h"

#include <memory>

class PocketPutManager;
class PoolMatch;
class PoolMatchUI;
struct TableConfig;

// What everybody at the table may ask about the match that was started. Whoever starts matches derives from
// it.
class PoolStarter : public Component {
public:
    std::shared_ptr<PoolGameParams> gameParams = std::make_shared<PoolGameParams>();
    std::shared_ptr<TableConfig> selectedTableConfig;
    Ref<PoolMatch> match;
    Ref<PoolMatchUI> ui; // none without a window
    Ref<PocketPutManager> pocketManager;

    // For a turn that brings none of its own.
    CueBallRepositionBounds firstBreakBounds{.boundsType = PositionBoundsType::FirstBreak};
    CueBallRepositionBounds ballInHandBounds;

    // Whether a touch also pushes balls sideways: of the struck ball, and of all others.
    bool useThrowWithCueBall = true;
    bool useThrowWithObjectBalls = false;
    float minPocketVelocity = 0.5f; // a ball drops into a pocket no slower than this

    FIELDS(PoolStarter, Component, ui, pocketManager, firstBreakBounds, ballInHandBounds, useThrowWithCueBall,
           useThrowWithObjectBalls, minPocketVelocity)
};
