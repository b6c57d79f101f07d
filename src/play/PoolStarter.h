#pragma once

#include "engine/core/Component.h"
#include "play/PoolGameParams.h"
#include "play/RuleBook.h"
#include "play/turns/CueBallRepositionBounds.h"
#include "table/TableConfig.h"

#include <memory>
#include <vector>

class ArenaCustomization;
class PocketPutManager;
class PoolBallLooks;
class PoolGameType;
class PoolMatch;
class PoolMatchUI;
class PoolPlayerBase;

// Starts the matches of the scene, one after the other. It holds the tables and templates that they are made
// of, and what everybody at the table may ask about the one that is running.
class PoolStarter : public Component {
public:
    std::shared_ptr<PoolGameParams> gameParams = std::make_shared<PoolGameParams>();
    std::shared_ptr<TableConfig> selectedTableConfig;
    Ref<PoolMatch> match;
    Ref<PoolMatchUI> ui; // none without a window
    Ref<PocketPutManager> pocketManager;
    std::vector<TableConfig> tables;
    struct GeneralBallLook { // a set of balls that arenas can name
        std::string nameId;
        Ref<PoolBallLooks> ballLooks;
        FIELDS(GeneralBallLook, NoBase, nameId, ballLooks)
    };
    std::vector<GeneralBallLook> generalBallLooks;
    Ref<ArenaCustomization> mainArenaCustomization; // of the hall round the tables

    // For a turn that brings none of its own.
    CueBallRepositionBounds firstBreakBounds{.boundsType = PositionBoundsType::FirstBreak};
    CueBallRepositionBounds ballInHandBounds;

    // Whether a touch also pushes balls sideways: of the struck ball, and of all others.
    bool useThrowWithCueBall = true;
    bool useThrowWithObjectBalls = false;
    float minPocketVelocity = 0.5f; // a ball drops into a pocket no slower than this

    // Templates of the seats.
    Ref<PoolPlayerBase> player, playerExtended, playerExtendedPos, aiPlayer, poolAIPlayer,
        pyramidPoolAIPlayer, remotePlayer, remoteLookPlayer;
    // The rules of modes that bring none of their own.
    Ref<RuleBook> eightBallRules, challengeRulesSnooker;
    std::vector<Ref<SceneObject>> topViewTransformsToHide; // while a shot is shown

    FIELDS(PoolStarter, Component, ui, pocketManager, tables, generalBallLooks, mainArenaCustomization,
           firstBreakBounds, ballInHandBounds, useThrowWithCueBall, useThrowWithObjectBalls,
           minPocketVelocity, player, playerExtended, playerExtendedPos, aiPlayer, poolAIPlayer,
           pyramidPoolAIPlayer, remotePlayer, remoteLookPlayer, eightBallRules, challengeRulesSnooker,
           topViewTransformsToHide)

    // The previous match goes. Nothing starts when its player has too little energy. What a match is made of
    // stands in src/match/, and these too.
    void StartGame(std::shared_ptr<PoolGameParams> params);
    void StartGame(const std::string& challengeName);
    void RestartGame();
    void StartNextFrame(std::shared_ptr<PoolGameParams> params); // the same again, and the other side breaks
    // One player alone with two reds, until somebody starts a match or tells the game type to stop.
    PoolGameType* StartPractice(std::shared_ptr<PoolGameParams> params);

    TableConfig& GetTableConfig(int index);                 // the nearest there is
    int GetTableConfigIndex(const std::string& name) const; // -1 when there is none
    void ActivateTable(const TableConfig& config);          // the others disappear
    // How the table looks, and the hall round it: as the arena says, or as the look of that name.
    struct ArenaLookDescriptor {
        const TableConfig& tableConfig;
        int arenaIndex = 0;
        bool useRoomLook = false;
        std::string roomLookName;
    };
    void SetArena(const ArenaLookDescriptor& look);
    void SetArena(const TableConfig& config, int arenaIndex) { SetArena({config, arenaIndex}); }
    PoolBallLooks* GetGeneralBallLook(const std::string& name) const; // none when there is none
    PoolBallLooks& BallLooksOn(const TableConfig& config) const;      // in the arena that is shown
    // A copy of this one is played on from now.
    void InitTable(int index);

    // A ball of that table, in nobody's world. Listed, it goes with the next DestroyCreatedObjects.
    PoolBall& CreateBall(const TableConfig& config, bool addToList = true);
    // One component on an object of its own, gone at the next DestroyCreatedObjects.
    Component& CreateObject(const ClassInfo& kind);
    void DestroyCreatedObjects();

private:
    std::vector<Ref<SceneObject>> createdObjects;
};
