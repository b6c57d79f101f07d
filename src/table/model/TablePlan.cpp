/*
 * Works out a table's outlines, seen from above, from its measures. The constructor places the six
 * holes first and then lays the cushions, since each cushion ends at two of them. A cushion's end
 * is walked in a frame where the pocket lies towards +x and is then mirrored and turned onto its
 * rail, so one walk serves all twelve ends. Bed and rails are cut from the same holes on request,
 * with arcs that start and stop where a straight edge crosses a hole.
 */
#include "table/model/TablePlan.h"

#include "base/MathEx.h"

#include <algorithm>
#include <cmath>

using MathEx::pi;

namespace {

// Walks from the straight nose round the jaw and along the cushion's end until the hole or the wood. The
// corner of nose and end lies at 0, the pocket on the side of +x with its middle at `hole`.
std::vector<Shapes::Station> WalkJaw(const TableShape::Pocket& pocket, Vector2 hole, float depth) {
    // A slant of 1 turns the nose by 45 degrees, a slant of 0 by 90. The arc touches both nose and
    // end, so it starts radius * tan(turn / 2) before the corner: 0.025 m for a radius of 0.060
    // and 45 degrees.
    const float turn = std::atan2(1.0f, pocket.slant), radius = pocket.jawRadius;
    const Vector2 middle{-radius * std::tan(turn / 2), radius}, end{std::cos(turn), std::sin(turn)};
    constexpr int steps = 8;
    constexpr float bend = 1; // the way's first unit is the bend, then it runs straight on, in metres
    const auto at = [&](float way) -> Shapes::Station {
        const float angle = std::min(way, bend) * turn;
        const Vector2 out{-std::sin(angle), std::cos(angle)};
        return {middle - out * radius + end * std::max(0.0f, way - bend), out};
    };
    const auto isInRubber = [&](float way) {
        const Vector2 p = at(way).place;
        return p.y <= depth && Distance(p, hole) >= pocket.radius;
    };
    std::vector<Shapes::Station> walk;
    // The search needs `bad` outside the rubber. The end rises by sin(turn) per metre, so a run of
    // 2 * depth reaches the wood for slants up to about 1.7.
    float good = 0, bad = bend + 2 * depth;
    for (int i = 0; i <= steps; i++) {
        const float way = bend * static_cast<float>(i) / steps;
        if (!isInRubber(way)) {
            bad = way;
            break;
        }
        walk.push_back(at(way));
        good = way;
    }
    // The hole may already cut into the bend, so this closes in between the last good step and
    // whatever lies beyond it. Twenty halvings shrink a gap of 0.1 m to less than a micrometre,
    // and keeping `good` ends the walk inside the rubber.
    for (int i = 0; i < 20; i++) {
        const float between = (good + bad) / 2;
        (isInRubber(between) ? good : bad) = between;
    }
    walk.push_back(at(good));
    return walk;
}

} // namespace

TablePlan::TablePlan(const TableShape& shape) : shape(shape) {
    const Vector2 corner = shape.half + Vector2{shape.corner.outside, shape.corner.outside};
    const float side = shape.half.y + shape.side.outside;
    const float wide = shape.corner.radius, narrow = shape.side.radius;
    // AddCushions, Bed and Rails pick holes by index, so this order is fixed. Pool's corner holes
    // lie 1.27 + 0.030 = 1.300 from the middle along x and 0.665 along z.
    holes = {Hole{{-corner.x, -corner.y}, wide}, Hole{{corner.x, -corner.y}, wide},
             Hole{{corner.x, corner.y}, wide},   Hole{{-corner.x, corner.y}, wide},
             Hole{{0, -side}, narrow},           Hole{{0, side}, narrow}};
    AddCushions();
}

void TablePlan::AddCushions() {
    const float x = shape.half.x, z = shape.half.y, mouth = shape.corner.mouth, gap = shape.side.mouth;
    for (const float s : {-1.0f, 1.0f}) {
        // Both long rails run towards +x and both short ones towards +z, so opposite cushions are
        // mirror images and their outlines go round in opposite senses.
        const RailView longRail{{1, 0}, {0, s}, {0, s * z}}, shortRail{{0, 1}, {s, 0}, {s * x, 0}};
        const Hole &left = holes[s < 0 ? 0 : 3], &right = holes[s < 0 ? 1 : 2], &side = holes[s < 0 ? 4 : 5];
        const Hole &low = holes[s < 0 ? 0 : 1], &high = holes[s < 0 ? 3 : 2];
        AddCushion(longRail, {-x + mouth, shape.corner, left}, {-gap, shape.side, side});
        AddCushion(longRail, {gap, shape.side, side}, {x - mouth, shape.corner, right});
        AddCushion(shortRail, {-z + mouth, shape.corner, low}, {z - mouth, shape.corner, high});
    }
}

void TablePlan::AddCushion(const RailView& rail, const CushionEnd& first, const CushionEnd& last) {
    Cushion cushion;
    // Each jaw is walked from the nose to its hole, so the first is reversed to give one line from
    // hole to hole. The straight nose is the step between the two walks.
    cushion.nose = JawOf(rail, first, -1);
    std::ranges::reverse(cushion.nose);
    const auto end = JawOf(rail, last, 1);
    cushion.nose.insert(cushion.nose.end(), end.begin(), end.end());

    // Along the edge of each hole to the wood.
    const Vector2 wood = rail.Place({(first.corner + last.corner) / 2, shape.cushionDepth});
    // A hole crosses the wood's line twice, and the crossing nearer to the cushion's middle is
    // wanted. At pool's corner the line lies 0.685 - 0.665 = 0.020 from the hole's centre, so the
    // crossing is sqrt(0.056 * 0.056 - 0.020 * 0.020) = 0.052 along from it.
    const auto toWood = [&](const Hole& hole, Vector2 from) {
        const bool isVertical = rail.out.x != 0;
        return hole.Arc(from, hole.OnLine(isVertical, isVertical ? wood.x : wood.y, wood), Hole::Way::Short);
    };
    cushion.back = toWood(last.hole, cushion.nose.back().place);
    const auto rest = toWood(first.hole, cushion.nose.front().place);
    cushion.back.insert(cushion.back.end(), rest.rbegin(), rest.rend());
    cushions.push_back(std::move(cushion));
}

std::vector<Shapes::Station> TablePlan::JawOf(const RailView& rail, const CushionEnd& end,
                                              float direction) const {
    // The walk expects the hole at +x, so x is flipped for a cushion's first end, here and again
    // on the way back. Directions go through Way, which leaves out the rail's origin.
    const Vector2 way = end.hole.centre - rail.Place({end.corner, 0});
    auto walk =
        WalkJaw(end.pocket, {Dot(way, rail.along) * direction, Dot(way, rail.out)}, shape.cushionDepth);
    for (auto& [place, out] : walk) {
        place = rail.Place({end.corner + place.x * direction, place.y});
        out = rail.Way({out.x * direction, out.y});
    }
    return walk;
}

Vector2 TablePlan::Hole::Corner() const {
    return {std::copysign(1.0f, centre.x), std::copysign(1.0f, centre.y)};
}

Vector2 TablePlan::Hole::Outermost() const { return centre + Corner().Normalized() * radius; }

std::vector<Vector2> TablePlan::Hole::Arc(Vector2 from, Vector2 to, Way way) const {
    // Only the directions of `from` and `to` count: a point off the edge is drawn onto it.
    const auto angleOf = [this](Vector2 p) { return std::atan2(p.y - centre.y, p.x - centre.x); };
    const auto at = [this](float angle) {
        return centre + Vector2{std::cos(angle), std::sin(angle)} * radius;
    };
    const float start = angleOf(from);
    // From 170 to -170 degrees the turn is -340 and the other way round is 20, which Short takes.
    // Near and Far compare how far the middles of both arcs lie from the origin.
    float turn = angleOf(to) - start;
    const float other = turn > 0 ? turn - 2 * pi : turn + 2 * pi;
    const float middle = at(start + turn / 2).Magnitude(), otherMiddle = at(start + other / 2).Magnitude();
    const bool isOther = way == Way::Short  ? std::fabs(other) < std::fabs(turn)
                         : way == Way::Near ? otherMiddle < middle
                                            : otherMiddle > middle;
    if (isOther) turn = other;
    const int steps = std::max(1, static_cast<int>(std::ceil(std::fabs(turn) / (pi / 24))));
    std::vector<Vector2> points;
    for (int i = 0; i <= steps; i++)
        points.push_back(at(start + turn * static_cast<float>(i) / static_cast<float>(steps)));
    return points;
}

Vector2 TablePlan::Hole::OnLine(bool isVertical, float line, Vector2 nearest) const {
    const float away = line - (isVertical ? centre.x : centre.y);
    // A line that misses the hole is held at 0 here, which gives the point of the line beside the
    // centre instead of one on the edge.
    const float half = std::sqrt(std::max(0.0f, radius * radius - away * away));
    const auto point = [&](float sign) {
        return isVertical ? Vector2{line, centre.y + sign * half} : Vector2{centre.x + sign * half, line};
    };
    return Distance(point(-1), nearest) < Distance(point(1), nearest) ? point(-1) : point(1);
}

std::vector<Vector2> TablePlan::Bed(float underCushion) const {
    // The edge has to reach into the holes: pool's side holes lie 0.066 out with a radius of
    // 0.055, so more than 0.011 must go under the cushion.
    const float x = shape.half.x + underCushion, z = shape.half.y + underCushion;
    std::vector<Vector2> outline;
    const auto bite = [&](const Hole& hole, Vector2 from, Vector2 to) {
        const std::vector<Vector2> arc = hole.Arc(from, to, Hole::Way::Near);
        outline.insert(outline.end(), arc.begin(), arc.end());
    };
    // Against the clock from the corner at -x-z on.
    const Vector2 middle;
    bite(holes[0], holes[0].OnLine(true, -x, middle), holes[0].OnLine(false, -z, middle));
    bite(holes[4], holes[4].OnLine(false, -z, {-x, -z}), holes[4].OnLine(false, -z, {x, -z}));
    bite(holes[1], holes[1].OnLine(false, -z, middle), holes[1].OnLine(true, x, middle));
    bite(holes[2], holes[2].OnLine(true, x, middle), holes[2].OnLine(false, z, middle));
    bite(holes[5], holes[5].OnLine(false, z, {x, z}), holes[5].OnLine(false, z, {-x, z}));
    bite(holes[3], holes[3].OnLine(false, z, middle), holes[3].OnLine(true, -x, middle));
    return outline;
}

std::array<std::vector<Vector2>, 4> TablePlan::Rails() const {
    const Vector2 back = shape.half + Vector2{shape.cushionDepth, shape.cushionDepth};
    std::array<std::vector<Vector2>, 4> rails;
    for (size_t i = 0; i < 4; i++) {
        // The rail between the corner holes i and i + 1: along -z, +x, +z, -x.
        const Hole &first = holes[i], &last = holes[(i + 1) % 4];
        const bool isLong = i % 2 == 0;
        const float line = (i == 0 || i == 3 ? -1.0f : 1.0f) * (isLong ? back.y : back.x);
        const Vector2 middle;
        const auto add = [&rail = rails[i]](const std::vector<Vector2>& points) {
            rail.insert(rail.end(), points.begin(), points.end());
        };
        add(first.Arc(first.Outermost(), first.OnLine(!isLong, line, middle), Hole::Way::Far));
        if (isLong) {
            const Hole& side = holes[i == 0 ? 4 : 5];
            const float s = first.centre.x < 0 ? 1.0f : -1.0f;
            add(side.Arc(side.OnLine(false, line, {-s, line}), side.OnLine(false, line, {s, line}),
                         Hole::Way::Far));
        }
        add(last.Arc(last.OnLine(!isLong, line, middle), last.Outermost(), Hole::Way::Far));
        // The outline returns along the outer edge: from the mitre at the last hole to the
        // straight part, then through the first hole's turn backwards to its mitre, where it
        // closes.
        add(Shoulder(last, isLong));
        std::vector<Vector2> begin = Shoulder(first, isLong);
        std::ranges::reverse(begin);
        add(begin);
    }
    return rails;
}

std::vector<Vector2> TablePlan::Shoulder(const Hole& hole, bool isLong) const {
    const Vector2 sign = hole.Corner(), back = shape.half + Vector2{shape.cushionDepth, shape.cushionDepth};
    std::vector<Vector2> turn;
    for (int k = 0; k <= 6; k++) {
        // From 45 degrees, the mitre where the neighbouring rail meets this one, to 90, straight
        // out from this rail.
        const float angle = pi / 4 * (1 + static_cast<float>(k) / 6);
        const Vector2 way{std::cos(angle), std::sin(angle)};
        turn.push_back(Vector2{back.x * sign.x, back.y * sign.y} +
                       Vector2{sign.x * (isLong ? way.x : way.y), sign.y * (isLong ? way.y : way.x)} *
                           shape.railWidth);
    }
    return turn;
}

std::vector<Shapes::Station> TablePlan::RailEdge() const {
    const Vector2 back = shape.half + Vector2{shape.cushionDepth, shape.cushionDepth};
    const std::array<Vector2, 4> corners = {Vector2{back.x, back.y}, Vector2{-back.x, back.y},
                                            Vector2{-back.x, -back.y}, Vector2{back.x, -back.y}};
    constexpr int steps = 12;
    std::vector<Shapes::Station> edge;
    for (int corner = 0; corner < 4; corner++)
        for (int k = 0; k <= steps; k++) {
            // In a corner the place stands still while the direction turns by 90 degrees; between
            // corners the direction holds and the place moves on.
            const float angle = (static_cast<float>(corner) + static_cast<float>(k) / steps) * pi / 2;
            edge.push_back({corners[static_cast<size_t>(corner)], {std::cos(angle), std::sin(angle)}});
        }
    // Repeating the first station, rather than working out one at 360 degrees, closes the ring
    // without a rounding gap.
    edge.push_back(edge.front());
    return edge;
}
