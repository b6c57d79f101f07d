#include "screens/editor/TableView.h"

#include "base/MathEx.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Widget.h"

#include <algorithm>
#include <cmath>

DESCRIBED(TableView)

namespace {

constexpr float notch = 1.15f; // of the wheel: so much nearer
constexpr float returnSpeed = 5;
constexpr float edge = 58, edgeSpeed = 210; // units, and units of the table a second

float WidthSeen(float degrees) { return std::tan(MathEx::pi / 360 * degrees); }

} // namespace

void TableView::Begin(float first, float nearest, float widest) {
    nearestOfAll = std::max(1.0f, WidthSeen(widest) / WidthSeen(std::max(1.0f, nearest)));
    nearness = first > 0 ? std::clamp(WidthSeen(widest) / WidthSeen(first), 1.0f, nearestOfAll) : 1;
    middle = {};
    fingers.clear();
    Place();
}

Vector2 TableView::PointAt(Vector2 screenPoint) const {
    const InterfaceRoot* root = InterfaceRoot::Current();
    const Vector3 point = root ? GetTransform().PointToLocal(root->ScreenToWorld(screenPoint)) : Vector3{};
    return {point.x, point.y};
}

Vector2 TableView::Half() const {
    const Rect window = Get<Widget>()->LocalRect();
    return Vector2{window.width, window.height} / 2;
}

bool TableView::Contains(Vector2 screenPoint) const {
    const Vector2 point = PointAt(screenPoint), half = Half();
    return std::abs(point.x) < half.x && std::abs(point.y) < half.y;
}

Vector2 TableView::Beyond() const {
    const Vector2 room = Half() * (nearness - 1);
    return middle - Vector2{std::clamp(middle.x, -room.x, room.x), std::clamp(middle.y, -room.y, room.y)};
}

// The farther beyond, the less it follows.
void TableView::Push(Vector2 way) {
    constexpr float softness = 20;
    const Vector2 beyond = Beyond();
    if (beyond.x * way.x > 0) way.x /= 1 + std::abs(beyond.x) / softness;
    if (beyond.y * way.y > 0) way.y /= 1 + std::abs(beyond.y) / softness;
    middle += way;
}

// What lies at that point stays there.
void TableView::Zoom(float factor, Vector2 around) {
    const float before = nearness;
    nearness = std::clamp(nearness * factor, 1.0f, nearestOfAll);
    middle = around + (middle - around) * (nearness / before);
}

void TableView::OnScroll(float wheel) {
    Zoom(std::pow(notch, wheel), PointAt(Pointer::Find(Pointer::mouse)->position));
    middle -= Beyond();
    Place();
}

void TableView::Take(int finger) {
    if (const Pointer::Touch* touch = Pointer::Find(finger))
        fingers.push_back({finger, PointAt(touch->position)});
}

bool TableView::Follow(Vector2 screenPoint, float seconds) {
    const Vector2 point = PointAt(screenPoint), inner = Half() - Vector2{edge, edge};
    const auto way = [&](float at, float limit) { return at > limit ? -1.0f : at < -limit ? 1.0f : 0.0f; };
    const Vector2 before = middle;
    middle += Vector2{way(point.x, inner.x), way(point.y, inner.y)} * (edgeSpeed * nearness * seconds);
    middle -= Beyond();
    Place();
    return Distance(before, middle) > 0;
}

void TableView::OnFrame(float seconds) {
    std::erase_if(fingers, [](const Finger& finger) {
        const Pointer::Touch* touch = Pointer::Find(finger.id);
        return !touch || !touch->isDown;
    });
    std::vector<Finger> now = fingers;
    for (Finger& finger : now)
        finger.place = PointAt(Pointer::Find(finger.id)->position);
    if (now.size() >= 2) {
        const Vector2 between = (now[0].place + now[1].place) / 2;
        const float before = Distance(fingers[0].place, fingers[1].place);
        Push(between - (fingers[0].place + fingers[1].place) / 2);
        if (before > 1) Zoom(Distance(now[0].place, now[1].place) / before, between);
    } else if (now.size() == 1) {
        Push(now[0].place - fingers[0].place);
    } else {
        middle -= Beyond() * std::min(1.0f, returnSpeed * seconds);
    }
    fingers = std::move(now);
    Place();
}

void TableView::Place() {
    if (!table) return;
    table->transform.SetLocalPosition({middle.x, middle.y, 0});
    table->transform.SetLocalScale({nearness, nearness, 1});
}
