#pragma once

#include "base/Vector.h"
#include "table/model/TableShape.h"

#include <optional>
#include <string>

struct Challenge;
struct LevelItemDescription;

TableShape TableOf(const Challenge& position);
float BallRadiusOf(const Challenge& position);

// The room that something takes on the table: a rectangle of this half size, with so much more all round.
struct Footprint {
    Vector2 half;
    float radius = 0;

    static Footprint OfBall(const Challenge& position) { return {{}, BallRadiusOf(position)}; }
    static Footprint OfProp(const LevelItemDescription& prop); // as it is turned and scaled
};

// Where it may lie: next to the place that is wished for, on the cloth, and clear of pockets and of
// everything on the table but `moved`. None when there is no room around.
std::optional<Vector3> FreePlace(const Challenge& position, const void* moved, Footprint size, Vector3 wish);
