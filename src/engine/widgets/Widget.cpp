/*
 * Holds the size, pivot, depth and colour of a drawn rectangle and its tie to a panel. Setters
 * ignore equal values and otherwise set `isChanged`, tell the layout of a new size or ask the
 * panel for a new order. A widget without a panel is reported to the layout as homeless while it
 * is active, and being disabled ends both states.
 */
#include "engine/widgets/Widget.h"

#include "engine/core/SceneObject.h"
#include "engine/render/Material.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Panel.h"

#include <algorithm>
#include <cmath>
#include <optional>

DESCRIBED(Widget)

void Widget::SetWidth(int value) {
    // The minimum is applied before the comparison, so asking again for too small a size changes
    // nothing.
    value = std::max(value, MinWidth());
    if (width == value) return;
    width = value;
    isChanged = true;
    Layout::SizeChanged();
}

void Widget::SetHeight(int value) {
    value = std::max(value, MinHeight());
    if (height == value) return;
    height = value;
    isChanged = true;
    Layout::SizeChanged();
}

Vector2 Widget::OffsetOf(Pivot pivot) {
    const int place = static_cast<int>(pivot);
    // Pivots count in rows of three from the upper left, with y up: 5 is column 2 in row 1, which
    // gives (1, 0.5).
    return {static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
}

void Widget::SetPivot(Pivot value) {
    if (pivot == value) return;
    // The object moves along with its pivot, so that the rectangle stays where it is. At a width
    // of 100, going from left to middle moves it by 50, and the rectangle then begins at -50.
    const Vector2 move = OffsetOf(value) - PivotOffset();
    pivot = value;
    isChanged = true;
    // Without an owner there is no transform to move.
    if (!HasOwner()) return;
    Transform& transform = GetTransform();
    const Vector3 scale = transform.LocalScale();
    const Vector3 way{move.x * static_cast<float>(width) * scale.x,
                      move.y * static_cast<float>(height) * scale.y, 0};
    transform.SetLocalPosition(transform.LocalPosition() + transform.LocalRotation() * way);
}

void Widget::SetDepth(int value) {
    if (depth == value) return;
    depth = value;
    if (panel) panel->NeedsOrder();
}

void Widget::SetColor(Color value) {
    if (color.r == value.r && color.g == value.g && color.b == value.b && color.a == value.a) return;
    color = value;
    isChanged = true;
}

void Widget::SetDrawRegion(Vector4 value) {
    if (drawRegion == value) return;
    drawRegion = value;
    isChanged = true;
}

Rect Widget::LocalRect() const {
    const Vector2 offset = PivotOffset();
    const float w = static_cast<float>(width), h = static_cast<float>(height);
    return {-offset.x * w, -offset.y * h, w, h};
}

Bounds Widget::BoundsBelow(const SceneObject& object, const Transform* space) {
    std::optional<Bounds> bounds;
    for (const Widget* widget : object.GetAllBelow<Widget>()) {
        if (!widget->IsActive()) continue;
        for (Vector3 corner : widget->WorldCorners()) {
            if (space) corner = space->PointToLocal(corner);
            // Starts from the first corner and not from zero, which would pull the origin into the
            // bounds.
            if (!bounds) bounds = {corner, corner};
            bounds->Include(corner);
        }
    }
    return bounds.value_or(Bounds{});
}

// The region holds parts of the rectangle: x and y for the lower left corner, z and w for the
// upper right one.
Vector4 Widget::DrawingDimensions() const {
    const Rect r = LocalRect();
    return {Lerp(r.x, r.xMax(), drawRegion.x), Lerp(r.y, r.yMax(), drawRegion.y),
            Lerp(r.x, r.xMax(), drawRegion.z), Lerp(r.y, r.yMax(), drawRegion.w)};
}

std::shared_ptr<Texture> Widget::MainTexture() const {
    const std::shared_ptr<Material> material = GetMaterial();
    return material ? material->GetTexture("_MainTex") : nullptr;
}

Color32 Widget::VertexColor(bool premultiplied) const {
    Color shade = color.WithAlpha(FinalAlpha());
    // The colour is multiplied by alpha, and alpha itself is put back: red 1 at alpha 0.5 becomes
    // red 0.5, still at 0.5.
    if (premultiplied && shade.a != 1) shade = (shade * shade.a).WithAlpha(shade.a);
    return shade.ToBytes();
}

void Widget::MarkAsChanged() {
    isChanged = true;
    if (panel) panel->NeedsBatches();
}

void Widget::LeavePanel() {
    if (panel) panel->Remove(*this);
    panel = nullptr;
    if (IsActive()) Layout::Homeless(*this);
}

// Before a panel has taken the widget in, the nearest one above answers.
Panel* Widget::GetPanel() const { return panel ? panel : Owner().GetAbove<Panel>(); }

void Widget::OnCreated() {
    Box::OnCreated();
    // Sizes from content can lie below the minimum. They are raised before OnInit, which can rely
    // on them.
    width = std::max(width, MinWidth());
    height = std::max(height, MinHeight());
    OnInit();
}

void Widget::OnEnabled() {
    Box::OnEnabled();
    isChanged = true;
    Layout::Homeless(*this);
}

void Widget::OnDisabled() {
    Box::OnDisabled();
    if (panel) panel->Remove(*this);
    panel = nullptr;
    Layout::NotHomeless(*this);
}

void Widget::OnMovedInTree() {
    Box::OnMovedInTree();
    // Under the same panel only the order can differ; otherwise the widget leaves and an active
    // one becomes homeless again.
    if (panel && panel == Owner().GetAbove<Panel>())
        panel->NeedsOrder();
    else
        LeavePanel();
}

// Sides are in the space of the local position, and null leaves a side free. Two opposite sides
// set the size, one alone only moves the widget.
void Widget::SetSides(const float* left, const float* right, const float* bottom, const float* top) {
    if (left && right) SetWidth(static_cast<int>(std::lround(*right - *left)));
    if (bottom && top) SetHeight(static_cast<int>(std::lround(*top - *bottom)));
    const Vector2 offset = PivotOffset();
    const auto place = [](const float* low, const float* high, int length, float offset, float now) {
        // The low side wins when the minimum size keeps both from fitting. From 10 to 110 with the
        // pivot in the middle, the width is 100 and the position 10 + 50 = 60.
        if (low) return *low + offset * static_cast<float>(length);
        if (high) return *high - (1 - offset) * static_cast<float>(length);
        return now;
    };
    const Vector3 now = GetTransform().LocalPosition();
    GetTransform().SetLocalPosition(
        {place(left, right, width, offset.x, now.x), place(bottom, top, height, offset.y, now.y), now.z});
}
