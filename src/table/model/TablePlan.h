#pragma once

#include "engine/render/Shapes.h"
#include "table/model/TableShape.h"

#include <array>
#include <vector>

// The table seen from above: every outline that its mesh is built from, as points of x and z.
class TablePlan {
public:
    explicit TablePlan(const TableShape& shape);

    struct Hole {
        Vector2 centre;
        float radius;
        // Points along its edge: the short way, or past the side nearest to or farthest from the table's
        // middle.
        enum class Way { Short, Near, Far };
        std::vector<Vector2> Arc(Vector2 from, Vector2 to, Way way) const;
        Vector2 OnLine(bool isVertical, float line,
                       Vector2 nearest) const; // where its edge crosses x or z = line
    };
    struct Cushion {
        std::vector<Shapes::Station> nose; // from hole to hole, pointing into the rubber
        std::vector<Vector2> back;         // the rest of its outline, from the nose's end to its beginning
    };

    const TableShape shape;
    std::array<Hole, 6> holes; // the corners at -x-z, +x-z, +x+z, -x+z, then the sides at -z and +z
    std::vector<Cushion> cushions;

    std::vector<Vector2> Bed(float underCushion) const;
    std::array<std::vector<Vector2>, 4> Rails() const; // the flat wood, mitred at the corners
    std::vector<Shapes::Station>
    RailEdge() const; // once round the table, along the corners of the rubber's back

private:
    void AddCushions();
};
