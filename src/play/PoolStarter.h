#pragma once

#include "engine/core/Component.h"
#include "play/CueBallRepositionBounds.h"
#include "play/PoolGameParams.h"
#include "table/TableConfig.h"

#include <memory>
#include <vector>

class PocketPutManager;
class PoolMatch;
class PoolMatchUI;

// The tables of the scene, and what everybody at one may ask about the match that was started. Whoever starts
// matches derives from it.
class PoolStarter : public Component {
public:
    std::shared_ptr<PoolGameParams> gameParams = std::make_shared<PoolGameParams>();
    std::shared_ptr<TableConfig> selectedTableConfig;
    Ref<PoolMatch> match;
    Ref<PoolMatchUI> ui; // none without a window
    Ref<PocketPutManager> pocketManager;
    std::vector<TableConfig> tables;

    // For a turn that brings none of its own.
    CueBallRepositionBounds firstBreakBounds{.boundsType = PositionBoundsType::FirstBreak};
    CueBallRepositionBounds ballInHandBounds;

    // Whether a touch also pushes balls sideways: of the struck ball, and of all others.
    bool useThrowWithCueBall = true;
    bool useThrowWithObjectBalls = false;
    float minPocketVelocity = 0.5f; // a ball drops into a pocket no slower than this

    FIELDS(PoolStarter, Component, ui, pocketManager, tables, firstBreakBounds, ballInHandBounds,
           useThrowWithCueBall, useThrowWithObjectBalls, minPocketVelocity)

    TableConfig& GetTableConfig(int index);                 // the nearest there is
    int GetTableConfigIndex(const std::string& name) const; // -1 when there is none
    void ActivateTable(const TableConfig& config);          // the others disappear
    // A copy of this one is played on from now.
    void InitTable(int index);

    // A ball of that table, in nobody's world. Listed, it goes with the next DestroyCreatedObjects.
    PoolBall& CreateBall(const TableConfig& config, bool addToList = true);
    void DestroyCreatedObjects();

protected:
    std::vector<Ref<SceneObject>> createdObjects;
};
