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
        Vector2 Corner() const;                // of the table, as signs of x and z
        Vector2 Outermost() const;             // on its edge, towards that corner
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
    // A rail's own view: x runs along it, y outwards from the cushion's nose.
    struct RailView {
        Vector2 along, out, origin;
        Vector2 Place(Vector2 p) const { return origin + Way(p); }
        Vector2 Way(Vector2 v) const { return along * v.x + out * v.y; }
    };
    struct CushionEnd {
        float corner; // where the straight nose would end, along the rail
        const TableShape::Pocket& pocket;
        const Hole& hole;
    };
    void AddCushions();
    void AddCushion(const RailView& rail, const CushionEnd& first, const CushionEnd& last);
    std::vector<Shapes::Station> JawOf(const RailView& rail, const CushionEnd& end, float direction) const;
    std::vector<Vector2> Shoulder(const Hole& hole, bool isLong) const; // half of a corner's outer turn
};
