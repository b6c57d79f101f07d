#pragma once

#include "base/Range.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"
#include "play/BallPocketState.h"

#include <memory>
#include <string>
#include <vector>

class ArenaCustomization;
class BallTable;
class PocketDefinition;
class PoolBall;
class PoolBallLooks;
class PoolStarter;
struct TablePhysics;

namespace KoruPhysics {
class PhysicsWorld;
}

// One table of the scene with the balls that go on it. A match plays on a copy, with its own scale and
// physics.
struct TableConfig {
    // How wide a kind of pocket opens to a ball, by how squarely the ball comes; from square to aslant.
    struct PocketOpeningDefinition {
        struct OpeningDef {
            float dotWithOpening = 0;
            FloatRange opening;
            FIELDS(OpeningDef, NoBase, dotWithOpening, opening)
        };
        TablePocket::Type type = TablePocket::Type::Middle;
        std::vector<OpeningDef> openings;
        FIELDS(PocketOpeningDefinition, NoBase, type, openings)

        FloatRange FindOpening(float dot) const;
    };

    // Balls of its own for a table whose arena names none.
    struct BallLooksForArena {
        Ref<PoolBallLooks> ballLooks;
        std::string byNameId; // or one of the starter's sets
        FIELDS(BallLooksForArena, NoBase, ballLooks, byNameId)
    };

    std::string name;
    Vector3 scale{1, 1, 1};
    Ref<BallTable> table;
    Ref<PoolBallLooks> ballLooks;
    std::vector<BallLooksForArena> ballLooksList; // the first one counts
    Ref<PoolBall> ballPrefab;                     // lies on the cloth, as all balls shall
    Ref<ArenaCustomization> arenaCustomization;   // none: it always looks the same
    Ref<SceneObject> obj;
    std::vector<Ref<SceneObject>> additionalObjs; // shown with the table
    std::string cameraBehaviourDBName = "CameraBehavioursDB";
    std::vector<std::string> cameraBehaviourDBNameAlternatives; // a switch chooses one instead
    int physicsTableIndex = 0;
    std::vector<PocketOpeningDefinition> pocketDefinitions;
    float scaleOverride = 1; // of the balls

    FIELDS(TableConfig, NoBase, name, scale, table, ballLooks, ballLooksList, ballPrefab, arenaCustomization,
           obj, additionalObjs, cameraBehaviourDBName, cameraBehaviourDBNameAlternatives, physicsTableIndex,
           pocketDefinitions, scaleOverride)

    std::shared_ptr<TablePhysics> tableConfigurationOverride;

    float origBallRadius() const;
    float ballRadius() const { return origBallRadius() * scaleOverride; }
    float ballY() const { return BallYForScale(scaleOverride); } // of ball centres
    float BallYForScale(float scale) const;
    float ballMass() const;
    Vector3 footSpot() const;
    Vector3 headSpot() const;

    PoolBallLooks* GetBallLooksForArena(const PoolStarter& starter, int arenaIndex) const;
    void SetActive(bool active) const;
    const TablePhysics& physics() const;
    // To a world that holds the table.
    void ApplyPhysicsDefinitionsToWorld(KoruPhysics::PhysicsWorld& world) const;
    PocketOpeningDefinition& GetDefinitionForPocket(const PocketDefinition& pocket);
};
