/*
 * Computes what widgets and panels share: corners, combined alpha, and edges anchored to other
 * objects. Content fills the anchors through AnchorType, FollowAnchors turns them into four edges
 * in the parent's space, and the derived class takes those in SetSides. The edges last applied are
 * remembered, so a box is moved again only when they change or the caller insists. The nearest box
 * above is cached until the tree changes.
 */
#include "engine/widgets/Box.h"

#include "engine/core/SceneObject.h"
#include "engine/data/FieldReader.h"
#include "engine/data/Json.h"
#include "engine/widgets/Layout.h"

#include <cmath>

DESCRIBED(Box)

namespace {

using Anchor = Box::Anchor;
constexpr RecordType anchorRecord([](void* anchor, FieldList& list) {
    static_cast<Anchor*>(anchor)->ListFields(list);
});

// Reads an anchor from an object with its fields, from a single number, or from a pair of part and
// distance. The short forms need the object being read, whose parent becomes the target. Writing
// uses the full form.
class AnchorType final : public FieldType {
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        if (from.Is(Json::Kind::Object)) return anchorRecord.Read(value, from, reader);
        Anchor& anchor = *static_cast<Anchor*>(value);
        const SceneObject* object = reader.Scope();
        if (!object) return reader.Report(from, "there is no parent to anchor to");
        if (const auto inwards = from.AsNumber()) {
            // The number counts inwards, so at relative 1, the right or top edge, it is negated: 5
            // becomes -5, five units before the parent's far edge. This relies on relative still
            // holding the edge's default.
            anchor.absolute = static_cast<float>(anchor.relative == 1 ? -*inwards : *inwards);
        } else {
            Vector2 edge;
            FieldTypeOf(&edge).Read(&edge, from, reader);
            anchor.relative = edge.x, anchor.absolute = edge.y;
        }
        anchor.target = object->Parent();
        // With no parent yet, the anchor is only marked, and OnCreated fills in the parent that
        // the box then has.
        anchor.isToParent = !anchor.target;
    }
    Json Write(const void* value) const override { return anchorRecord.Write(value); }
    void Copy(void* to, const void* from) const override {
        *static_cast<Anchor*>(to) = *static_cast<const Anchor*>(from);
    }
    void ForEachRef(void* value, const std::function<void(AnyRef&)>& visit) const override {
        anchorRecord.ForEachRef(value, visit);
    }
};

} // namespace

const FieldType& FieldTypeOf(Box::Anchor*) {
    static const AnchorType type;
    return type;
}

Box::Corners Box::LocalCorners() const {
    const Rect r = LocalRect();
    return {Vector3{r.x, r.y, 0}, {r.x, r.yMax(), 0}, {r.xMax(), r.yMax(), 0}, {r.xMax(), r.y, 0}};
}

Box::Corners Box::WorldCorners() const {
    Corners corners = LocalCorners();
    for (Vector3& corner : corners)
        corner = GetTransform().PointToWorld(corner);
    return corners;
}

Vector3 Box::WorldCenter() const {
    const Vector2 center = LocalRect().Center();
    return GetTransform().PointToWorld({center.x, center.y, 0});
}

Box* Box::Above() const {
    // Searches when nothing is known yet, or when the cached reference has an identity but no
    // longer yields an object. A known answer of none is kept, which spares a box at the top the
    // search on each call.
    if (!aboveKnown || (above.Identity() && !above)) {
        const SceneObject* parent = Owner().Parent();
        above = parent ? parent->GetAbove<Box>() : nullptr;
        aboveKnown = true;
    }
    return above.Get();
}

// Walks up on every call, so a change of alpha anywhere above counts at once: 0.5 below a box of
// 0.8 gives 0.4.
float Box::FinalAlpha() const {
    float alpha = 1;
    for (const Box* box = this; box; box = box->Above())
        alpha *= box->Alpha();
    return alpha;
}

void Box::AnchorTo(SceneObject& target, float left, float right, float bottom, float top) {
    // Distances count rightwards and upwards, so the right and top margins are negated to point
    // into the target.
    leftAnchor = {&target, 0, left};
    rightAnchor = {&target, 1, -right};
    bottomAnchor = {&target, 0, bottom};
    topAnchor = {&target, 1, -top};
}

void Box::ClearAnchors() {
    leftAnchor.target = rightAnchor.target = bottomAnchor.target = topAnchor.target = nullptr;
    // Anchors set later are then applied the first time, even if their edges equal the old ones.
    hasFollowed = false;
}

bool Box::FollowAnchors(bool always) {
    if (!IsAnchored()) return false;
    const SceneObject* parent = Owner().Parent();

    // The target's rectangle in the space of the parent. Most edges share one target.
    const SceneObject* measured = nullptr;
    Vector2 min, max;
    const auto measure = [&](const SceneObject& target) {
        if (measured == &target) return;
        measured = &target;
        const Box* box = target.Get<Box>();
        // The parent's own rectangle is already in the wanted space and needs no detour through
        // world space.
        if (&target == parent && box) {
            const Rect rect = box->LocalRect();
            min = {rect.x, rect.y}, max = {rect.xMax(), rect.yMax()};
            return;
        }
        const auto toParent = [parent](Vector3 p) {
            if (parent) p = parent->transform.PointToLocal(p);
            return Vector2{p.x, p.y};
        };
        if (box) {
            const Corners corners = box->WorldCorners();
            // Corners 0 and 2 are the bottom left and the top right.
            min = toParent(corners[0]), max = toParent(corners[2]);
        } else {
            // A target without a box is a single point, so relative makes no difference and only
            // absolute shifts the edge.
            min = max = toParent(target.transform.Position());
        }
    };
    // NaN marks an edge without a target. It never equals itself, so the checks below use isnan.
    const float unset = NAN;
    const auto edge = [&](const Anchor& anchor, float Vector2::*axis) {
        if (!anchor.target) return unset;
        measure(*anchor.target);
        // For a target from -100 to 100, relative 1 and absolute -10 give 90.
        return LerpUnclamped(min.*axis, max.*axis, anchor.relative) + anchor.absolute;
    };
    const std::array<float, 4> edges{edge(leftAnchor, &Vector2::x), edge(rightAnchor, &Vector2::x),
                                     edge(bottomAnchor, &Vector2::y), edge(topAnchor, &Vector2::y)};

    bool isSame = hasFollowed;
    // Compares with the edges last applied, not with where the box is now. An edge that gained or
    // lost its target counts as changed; a drift below 0.01 units does not, so rounding alone does
    // not move the box.
    for (size_t i = 0; i < edges.size() && isSame; i++)
        isSame = std::isnan(edges[i]) ? std::isnan(followed[i]) : std::fabs(edges[i] - followed[i]) < 0.01f;
    if (isSame && !always) return false;
    followed = edges;
    hasFollowed = true;
    const auto given = [&](size_t i) { return std::isnan(edges[i]) ? nullptr : &edges[i]; };
    SetSides(given(0), given(1), given(2), given(3));
    return true;
}

void Box::OnCreated() {
    // Only marked anchors without a target are filled; one that was set explicitly stays.
    for (Anchor* anchor : {&leftAnchor, &rightAnchor, &bottomAnchor, &topAnchor})
        if (anchor->isToParent && !anchor->target) anchor->target = Owner().Parent();
    // A box that was made below before this one has another above it now.
    for (Box* below : Owner().GetAllBelow<Box>())
        below->aboveKnown = false;
}

void Box::OnEnabled() {
    Layout::Join(*this);
    FollowAnchors(true);
}

void Box::OnDisabled() { Layout::Leave(*this); }

void Box::OnMovedInTree() {
    aboveKnown = false;
    Layout::Moved();
}
