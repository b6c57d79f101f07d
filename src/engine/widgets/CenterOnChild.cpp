/*
 * Brings a scroll view to rest with one child in the middle. While enabled it replaces the view's
 * own return inside and waits for the end of a drag; Recenter then picks the nearest active child,
 * and CenterOn springs the view to it.
 */
#include "engine/widgets/CenterOnChild.h"

#include "engine/core/SceneObject.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/SpringMover.h"

#include <cmath>

DESCRIBED(CenterOnChild)

namespace {
constexpr float lookAhead = 0.2f; // seconds of momentum that count as way already made
}

void CenterOnChild::OnEnabled() {
    view = GetAbove<ScrollView>();
    if (!view) return;
    view->returnsInside = false;
    view->onDragFinished.Add(this, &CenterOnChild::Recenter);
}

void CenterOnChild::OnDisabled() {
    if (!view) return;
    view->returnsInside = true;
    view->onDragFinished.Remove(this, &CenterOnChild::Recenter);
}

// How far the view must move for the child's center to meet the panel's, in the view's own space.
// Axes that cannot scroll give 0 and so do not count as distance. Callers check view first.
Vector3 CenterOnChild::WayToCenter(const SceneObject& child) const {
    const Box* box = child.Get<Box>();
    const Vector3 center = box ? box->WorldCenter() : child.transform.Position();
    const Transform& panel = view->GetTransform();
    const Vector3 way = panel.PointToLocal(view->GetPanel().WorldCenter()) - panel.PointToLocal(center);
    return {view->CanMoveHorizontally() ? way.x : 0, view->CanMoveVertically() ? way.y : 0, 0};
}

void CenterOnChild::Recenter() {
    if (!view) return;
    const Vector3 ahead = view->Momentum() * lookAhead;
    SceneObject* nearest = nullptr;
    float nearestDistance = INFINITY;
    for (const auto& child : Owner().Children()) {
        if (!child->IsActiveSelf()) continue;
        // With a momentum of 500, ahead is 100: a child that needs a way of 90 is then 10 off and
        // beats one already centered, which is 100 off.
        const float distance = (WayToCenter(*child) - ahead).Magnitude();
        if (distance >= nearestDistance) continue;
        nearest = child.get();
        nearestDistance = distance;
    }
    if (nearest) CenterOn(*nearest);
}

void CenterOnChild::CenterOn(SceneObject& child) {
    if (!view) return;
    view->Stop();
    SpringMover::Begin(view->Owner(), view->GetTransform().LocalPosition() + WayToCenter(child), strength);
    if (centered == &child) return;
    // Set before the event, so a handler that centers the same child again does not raise it
    // twice.
    centered = &child;
    onCenter();
}
