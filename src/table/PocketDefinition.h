#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"
#include "physics/PhysicsBody.h"

class KoruPSphereCollider;

// One jaw of a pocket: its object carries the jaw's lines.
class PocketEdgeDefinition : public Component {
public:
    Ref<SceneObject> connectorPoint; // where the cushion begins
    FIELDS(PocketEdgeDefinition, Component, connectorPoint)
};

// One pocket. It looks along its forward axis into the table, towards the middle. Its body in the world, a
// sphere, leads back here.
class PocketDefinition : public Component, public KoruPhysics::PhysicsUserData {
public:
    enum class PocketType { CenterPockets, SidePockets, FirstPocket, SamePocket, AllPockets };
    friend ENUM_NAMES(PocketType, CenterPockets, SidePockets, FirstPocket, SamePocket, AllPockets)

        PocketType type = PocketType::CenterPockets;
    Ref<KoruPSphereCollider> pocket;
    Ref<PocketEdgeDefinition> rightEdge, leftEdge; // a template has the right one only
    // A ball that comes in more aslant than this finds it closed.
    float maxAngleDeg = 90;
    bool useMaxAngleDeg = true;
    float oppeningOffset = 0; // how far out the opening lies, in radii of a ball

    FIELDS(PocketDefinition, Component, type, pocket, rightEdge, leftEdge, maxAngleDeg, useMaxAngleDeg,
           oppeningOffset)

    // Where to aim for. From within two radii of it, the pocket itself.
    Vector3 GetOpeningPos(float ballRadius) const;
    Vector3 GetOpeningPosFromPosition(Vector3 position, float ballRadius) const;

    // Turns the pocket and moves it to the side of the table that it looks away from.
    void SetAngle(float angle);
    void CreateBothEdges(); // the left one as a mirror image of the right
    void DestroyLeftEdge();
};
