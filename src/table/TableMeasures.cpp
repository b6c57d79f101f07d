#include "table/TableMeasures.h"

#include "table/BallTable.h"
#include "table/model/TablePlan.h"
#include "table/world/KoruPShape.h"

#include <algorithm>

DESCRIBED(TableMeasures)

namespace {

constexpr float rootOfThree = 1.7320508f;

// Both ends of a cushion, each from where the straight nose begins to bend, round the jaw, to the hole.
std::array<std::vector<Vector2>, 2> JawsOf(const TablePlan::Cushion& cushion) {
    std::vector<Vector2> nose;
    for (const Shapes::Station& station : cushion.nose)
        nose.push_back(station.place);
    size_t straight = 0; // the longest piece by far
    for (size_t i = 1; i + 1 < nose.size(); i++)
        if (Distance(nose[i], nose[i + 1]) > Distance(nose[straight], nose[straight + 1])) straight = i;
    const auto middle = nose.begin() + static_cast<std::ptrdiff_t>(straight) + 1;
    std::array<std::vector<Vector2>, 2> jaws{{{nose.begin(), middle}, {middle, nose.end()}}};
    std::ranges::reverse(jaws[0]);
    return jaws;
}

Vector3 OnBed(Vector2 place) { return {place.x, 0, place.y}; }

} // namespace

void TableMeasures::OnCreated() {
    const TableShape shape = kind == Kind::Pool ? TableShape::Pool() : TableShape::Snooker();
    const TablePlan plan(shape);
    BallTable& table = *Get<BallTable>();
    LayPocket(*table.sidePocket, plan, 1, -45);
    LayPocket(*table.middlePocket, plan, 4, 0);
    LaySpots(table, shape);
}

void TableMeasures::LayPocket(PocketDefinition& pocket, const TablePlan& plan, size_t holeIndex,
                              float angle) {
    const TablePlan::Hole& hole = plan.holes[holeIndex];
    Transform& transform = pocket.GetTransform();
    transform.SetLocalPosition(OnBed(hole.centre));
    transform.SetLocalRotation(Quaternion::AngleAxis(angle, Axis::up));
    pocket.pocket->sphere->radius = hole.radius;

    // Its right jaw is the one to the right of whoever looks out of the pocket.
    const auto fromPocket = [&](Vector2 place) {
        return transform.LocalRotation().Inverse() * OnBed(place - hole.centre);
    };
    std::vector<Vector2> right;
    for (const TablePlan::Cushion& cushion : plan.cushions)
        for (std::vector<Vector2>& jaw : JawsOf(cushion))
            if (fromPocket(jaw.back()).x > 0 &&
                (right.empty() || Distance(jaw.back(), hole.centre) < Distance(right.back(), hole.centre)))
                right = std::move(jaw);

    PocketEdgeDefinition& edge = *pocket.rightEdge;
    edge.connectorPoint->transform.SetLocalPosition(fromPocket(right.front()));
    for (size_t i = 0; i + 1 < right.size(); i++) {
        auto& line = *edge.Owner().AddChild("Jaw").Add<KoruPLineCollider>().line;
        line.point1 = fromPocket(right[i]);
        line.point2 = fromPocket(right[i + 1]);
    }
}

void TableMeasures::LaySpots(BallTable& table, const TableShape& shape) {
    const auto add = [&](PoolBallType type, float x, float z = 0) {
        SceneObject& spot = spots->AddChild(EnumText(type));
        spot.transform.SetLocalPosition({x, 0, z});
        table.ballPositions.push_back({type, &spot});
    };
    add(PoolBallType::YellowBall, shape.baulk, -shape.baulkRadius);
    add(PoolBallType::GreenBall, shape.baulk, shape.baulkRadius);
    add(PoolBallType::BrownBall, shape.baulk); // where a cue ball begins, too
    add(PoolBallType::BlueBall, 0);
    add(PoolBallType::BlackBall, shape.black);
    // Racks are laid out from the pink spot, their first ball two radii behind it, and then moved until their
    // fifth lies on the eight-ball's spot. In pool the first ball belongs on the foot spot.
    const float r = shape.ballRadius;
    const float pink = kind == Kind::Pool ? shape.foot - 2 * r : shape.foot;
    add(PoolBallType::PinkBall, pink);
    add(PoolBallType::EightBall, pink + (2 + 2 * rootOfThree) * r);
}
