#pragma once

#include "base/Range.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"
#include "play/BallPocketState.h"
#include "table/PocketDefinition.h"
#include "table/PoolBallLooks.h"

class KoruPWorld;
class PocketPutManager;
class PoolBall;

// The table: it builds its six pockets and the cushions between them out of two templates, and knows where
// things are on it. Its middle is the origin of the world, its length runs along x.
class BallTable : public Component {
public:
    using MaterialForBallType = ::MaterialForBallType;
    using Pocket = TablePocket;
    using PocketType = TablePocket::Type;

    struct BallPosition {
        PoolBallType ballType = PoolBallType::CueBall;
        Ref<SceneObject> positionTransform;
        FIELDS(BallPosition, NoBase, ballType, positionTransform)
    };
    struct CollisionPoint {
        Vector3 position;
        Vector3 normal; // out of the cushion, into the table
    };
    struct PocketDefinitionWithDirection {
        const Pocket* pocket = nullptr;
        float dot = 0;            // how well the way leads to it, up to 1
        float hitPointOffset = 0; // how far beside its opening
        Vector3 hitPointPosition;
        Vector3 pocketPos; // its opening
    };

    // Authored.
    bool isCarromTable = false; // one plain rectangle of cushions
    Ref<SceneObject> tableCentre;
    Ref<PocketDefinition> sidePocket, middlePocket; // templates; the first also gives the table's size
    Ref<SceneObject> rootTransform;                 // everything below it becomes a body
    Vector3 scale{1, 1, 1};
    bool connectPocketsPrecisely = false; // otherwise every cushion runs along an axis
    bool useLineNormals = false, invertNormals = false;
    std::vector<MaterialForBallType> materialsForBalls;
    std::vector<BallPosition> ballPositions; // the spots

    FIELDS(BallTable, Component, isCarromTable, tableCentre, sidePocket, middlePocket, rootTransform, scale,
           connectPocketsPrecisely, useLineNormals, invertNormals, materialsForBalls, ballPositions)

    // Built: Middle, Side, Side, Middle, Side, Side, and the cushion after each.
    std::vector<Pocket> pockets;
    std::vector<Ref<SceneObject>> connectorLines;

    // Builds the table into a world that holds no other table, and its cups for falling balls.
    void CreateTable(KoruPWorld& world, PoolBall& ball, PocketPutManager& manager);
    void CreateTable(PoolBall* ball); // pockets and cushions without bodies
    void Clear();
    void SetScale(Vector3 newScale) { scale = newScale; }
    void FillPhysicsWorld(KoruPWorld& world);

    // Half of the length and width: to the corner pockets, and between the cushions.
    Vector3 tableSize() const;
    Vector3 innerTableSize() const;
    static bool IsBallPositionInTable(Vector3 position, float radius, Vector3 innerTableSize);

    const BallPosition* BallPositionForBallType(PoolBallType type) const; // none without such a spot

    PocketDefinition* GetClosestPocket(Vector3 position) const;
    PocketDefinition* GetPocketDefinition(const KoruPhysics::PhysicsBody* pocketBody) const;
    // The pocket that a ball on this way is best aimed at.
    PocketDefinitionWithDirection GetPocketDefinitionWithDirection(Vector3 position, Vector3 direction,
                                                                   float ballRadius) const;
    // How far back and ahead the pockets lie, along a way.
    FloatRange FindMinMaxIntersectionAlongTheLine(Vector3 direction, Vector3 position) const;
    static float DistanceFromPocket(Vector3 pocketPos, const CollisionPoint& point);

    // Where a straight way first meets the table's outline, grown by addedDistance; and where it meets the
    // cushions, to stand a player there. The factor rounds the corners.
    CollisionPoint FindCollisionPointWithTable(Vector3 cueBallPos, Vector3 ballDirection, float addedDistance,
                                               float roundedCornerRadiusFactor) const;
    CollisionPoint FindInnerCollisionPointWithPlayer(Vector3 cueBallPos, Vector3 dir,
                                                     float roundedCornerRadiusFactor) const;

private:
    PocketDefinition& InstantiatePocket(PocketDefinition& pattern);
    void CreatePockets(PoolBall* ball);
    void CreateCushions();
    void CreateConnectorLine(Vector3 p1, Vector3 p2);
    void FillPocketPutManager(PoolBall& ball, PocketPutManager& manager) const;
    void InitializeWorldFromChildren(KoruPWorld& world, const SceneObject& object);
};
