#include "engine/widgets/Panel.h"

#include "engine/core/Guarded.h"
#include "engine/core/SceneObject.h"
#include "engine/render/Layers.h"
#include "engine/render/Material.h"
#include "engine/widgets/GlyphPage.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Ornament.h"
#include "engine/widgets/Widget.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float leastAlpha = 0.001f;
constexpr int firstQueue = 3000;
constexpr float overhang = 32; // what outlines and shadows may reach beyond their widget

bool IsEqual(Vector3 a, Vector3 b) { return a.x == b.x && a.y == b.y && a.z == b.z; }

Vector3 ToSpaceOf(const Transform::Pose& pose, Vector3 p) {
    return pose.origin + (pose.x * p.x + pose.y * p.y + pose.z * p.z);
}

// From the own space of `object` to that of one above it. Taken step by step from the local values, so that
// it stays the same, bit for bit, while the one above moves.
Transform::Pose PoseIn(const SceneObject& object, const SceneObject& above) {
    Transform::Pose pose;
    for (const SceneObject* step = &object; step && step != &above; step = step->Parent()) {
        const Vector3 scale = step->transform.LocalScale(), position = step->transform.LocalPosition();
        const Quaternion rotation = step->transform.LocalRotation();
        const bool isTurned = rotation.x != 0 || rotation.y != 0 || rotation.z != 0;
        const auto carry = [&](Vector3 v) {
            v = {v.x * scale.x, v.y * scale.y, v.z * scale.z};
            return isTurned ? rotation * v : v;
        };
        pose = {carry(pose.x), carry(pose.y), carry(pose.z), carry(pose.origin) + position, {}};
    }
    return pose;
}

} // namespace

DESCRIBED(Panel)

void Panel::SetDepth(int value) {
    if (depth == value) return;
    depth = value;
    Layout::PanelsChanged();
}

Vector2 Panel::Scrolled() const {
    if (!holdsWindow) return {};
    const Vector3 position = GetTransform().LocalPosition();
    return Vector2{position.x, position.y} - *home;
}

void Panel::HoldWindow() {
    if (holdsWindow) return;
    const Vector3 position = GetTransform().LocalPosition();
    if (!home) home = {position.x, position.y}; // a copy keeps that of its original
    holdsWindow = true;
}

void Panel::SetWindow(Vector2 center, Vector2 size) {
    windowCenter = center + Scrolled();
    windowSize = size;
}

Vector2 Panel::WindowCenter() const { return LocalRect().Center(); }

Vector2 Panel::WindowSize() const {
    const Rect rect = LocalRect();
    return {rect.width, rect.height};
}

Rect Panel::LocalRect() const {
    if (windowSize.x != 0 || windowSize.y != 0) {
        const Vector2 corner = windowCenter - Scrolled() - windowSize * 0.5f;
        return {corner.x, corner.y, windowSize.x, windowSize.y};
    }
    const SceneObject* parent = Owner().Parent();
    const Panel* outer = parent ? parent->GetAbove<Panel>() : nullptr;
    if (!outer) return {};
    const Corners corners = outer->WorldCorners();
    const Vector3 min = GetTransform().PointToLocal(corners[0]),
                  max = GetTransform().PointToLocal(corners[2]);
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

void Panel::SetSides(const float* left, const float* right, const float* bottom, const float* top) {
    const Rect now = LocalRect();
    const Vector3 position = GetTransform().LocalPosition();
    const float x0 = left ? *left - position.x : now.x, x1 = right ? *right - position.x : now.xMax();
    const float y0 = bottom ? *bottom - position.y : now.y, y1 = top ? *top - position.y : now.yMax();
    SetWindow({(x0 + x1) / 2, (y0 + y1) / 2}, {x1 - x0, y1 - y0});
}

void Panel::RefreshNow() {
    Layout::RunPlaces();
    UpdateGeometry();
}

void Panel::Add(Widget& widget) {
    if (widget.panel) return;
    widget.panel = this;
    entries.push_back({});
    entries.back().widget = &widget;
    inOrder = false;
}

void Panel::Remove(Widget& widget) {
    const auto entry = std::ranges::find(entries, &widget, &Entry::widget);
    if (entry == entries.end()) return;
    if (entry->isVisible) isBuilt = false;
    entries.erase(entry);
}

std::vector<Widget*> Panel::Widgets() {
    Order();
    std::vector<Widget*> widgets;
    for (const Entry& entry : entries)
        widgets.push_back(entry.widget);
    return widgets;
}

void Panel::Order() {
    if (inOrder) return;
    inOrder = true;
    isBuilt = false;
    std::vector<std::pair<const Widget*, int>> places;
    const auto visit = [&](const auto& self, const SceneObject& object) -> void {
        for (const auto& component : object.Components())
            if (const auto* widget = dynamic_cast<const Widget*>(component.get());
                widget && widget->panel == this)
                places.emplace_back(widget, static_cast<int>(places.size()));
        for (const auto& child : object.Children())
            if (child->IsActiveSelf()) self(self, *child);
    };
    visit(visit, Owner());
    std::ranges::sort(places);
    for (Entry& entry : entries) {
        const auto place = std::ranges::lower_bound(places, static_cast<const Widget*>(entry.widget), {},
                                                    &std::pair<const Widget*, int>::first);
        entry.treeOrder = place != places.end() && place->first == entry.widget ? place->second : 0;
    }
    std::ranges::sort(entries, [](const Entry& a, const Entry& b) {
        return a.widget->depth != b.widget->depth ? a.widget->depth < b.widget->depth
                                                  : a.treeOrder < b.treeOrder;
    });
}

void Panel::UpdateWidgets() {
    for (size_t i = 0; i < entries.size(); i++) {
        Widget& widget = *entries[i].widget;
        Guarded("OnUpdate", typeid(widget), [&] { widget.OnUpdate(); });
    }
}

Panel::Move Panel::Follow(Entry& entry, const SceneObject& panel) {
    const Transform& transform = entry.widget->GetTransform();
    if (entry.version == transform.Version()) return Move::None;
    entry.version = transform.Version();
    transform.World(); // a pose that nobody reads does not count its changes
    const Transform::Pose pose = PoseIn(entry.widget->Owner(), panel);
    const Transform::Pose& old = entry.pose;
    if (IsEqual(pose.origin, old.origin) && IsEqual(pose.x, old.x) && IsEqual(pose.y, old.y) &&
        IsEqual(pose.z, old.z))
        return Move::WithPanel;
    entry.pose = pose;
    return Move::InPanel;
}

void Panel::Fill(Entry& entry) {
    Widget& widget = *entry.widget;
    widget.geometry.Clear();
    entry.material = widget.GetMaterial();
    if (entry.material && widget.filledAlpha >= leastAlpha)
        Guarded("OnFill", typeid(widget), [&] { widget.OnFill(widget.geometry); });
    widget.isChanged = false;
    fills++;
}

void Panel::UpdateGeometry() {
    Order();
    const Rect window = LocalRect();
    const bool clips = clipping != Clipping::None && !forceVisibilityCheckTrue;
    const auto isInWindow = [&](const Entry& entry) {
        if (!clips) return true;
        Vector2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};
        for (const Vector3 corner : entry.widget->LocalCorners()) {
            const Vector3 p = ToSpaceOf(entry.pose, corner);
            min = {std::min(min.x, p.x), std::min(min.y, p.y)};
            max = {std::max(max.x, p.x), std::max(max.y, p.y)};
        }
        return min.x - overhang <= window.xMax() && max.x + overhang >= window.x &&
               min.y - overhang <= window.yMax() && max.y + overhang >= window.y;
    };

    for (Entry& entry : entries) {
        Widget& widget = *entry.widget;
        const Move move = Follow(entry, Owner());
        const bool wasVisible = entry.isVisible;
        entry.isVisible = isInWindow(entry);
        bool isNew = false;
        if (entry.isVisible) {
            const float finalAlpha = widget.FinalAlpha();
            isNew = widget.isChanged || finalAlpha != widget.filledAlpha ||
                    (move != Move::None && widget.ShouldRecreateGeometryOnMove());
            if (isNew) {
                widget.filledAlpha = finalAlpha;
                const std::shared_ptr<Material> before = entry.material;
                Fill(entry);
                if (entry.material != before) isBuilt = false;
            }
            entry.isVisible = !widget.geometry.IsEmpty();
        }
        if (entry.isVisible != wasVisible ||
            (entry.isVisible && entry.count != widget.geometry.positions.size()))
            isBuilt = false;
        if (isBuilt && entry.isVisible && (isNew || move == Move::InPanel)) Write(entry);
    }
    if (!isBuilt) Build();
}

void Panel::Build() {
    size_t used = 0;
    Batch* batch = nullptr;
    for (Entry& entry : entries) {
        entry.count = entry.widget->geometry.positions.size();
        entry.batch = nullptr;
        if (!entry.isVisible) continue;
        if (!batch || !GlyphPage::Share(batch->material, entry.material)) {
            if (used == batches.size()) batches.push_back(std::make_unique<Batch>());
            batch = batches[used++].get();
            batch->material = entry.material;
            batch->count = 0;
        }
        entry.batch = batch;
        entry.first = batch->count;
        batch->count += entry.count;
    }
    batches.resize(used);
    for (const auto& built : batches) {
        if (built->mesh.vertices.size() == built->count) continue;
        built->mesh.vertices.resize(built->count);
        built->mesh.uv.resize(built->count);
        built->mesh.colors.resize(built->count);
        built->mesh.MakeQuads();
        built->mesh.Changed();
    }
    for (const Entry& entry : entries)
        if (entry.batch) Write(entry);
    isBuilt = true;
    builds++;
}

void Panel::Write(const Entry& entry) const {
    const Geometry& geometry = entry.widget->geometry;
    Mesh& mesh = entry.batch->mesh;
    Transform::Pose pose = entry.pose;
    if (IsOnScreen() && entry.widget->StandsOnPixels()) pose.origin = GlyphPage::ToPixels(pose.origin);
    bool isNew = false; // some widgets are filled alike in each frame
    const auto put = [&](auto& place, const auto& value) {
        if (place == value) return;
        place = value;
        isNew = true;
    };
    for (size_t i = 0; i < entry.count; i++) {
        put(mesh.vertices[entry.first + i], ToSpaceOf(pose, geometry.positions[i]));
        put(mesh.uv[entry.first + i], geometry.uvs[i]);
        put(mesh.colors[entry.first + i], geometry.colors[i]);
    }
    if (isNew) mesh.Changed(!entry.widget->GetAbove<Ornament>());
}

bool Panel::IsOnScreen() const { return Owner().layer == Layers::ui; }

void Panel::Collect(const Camera&, std::vector<DrawCall>& calls) {
    Transform::Pose pose = GetTransform().World();
    if (IsOnScreen()) pose.origin = GlyphPage::ToPixels(pose.origin);
    for (size_t i = 0; i < batches.size(); i++)
        calls.push_back({&batches[i]->mesh, 0, &Dress(*batches[i]), pose, firstQueue + Layout::PlaceOf(*this),
                         static_cast<int>(i), isCoveredByObjects ? Shader::Depth::Read : Shader::Depth::Off});
}

// The material itself where the panel adds nothing, else a copy with the panel's values.
const Material& Panel::Dress(Batch& batch) const {
    const bool clips = clipping != Clipping::None;
    if (!clips && !shaderOverride && shinyOffset1 == 0) return *batch.material;
    if (batch.drawn)
        *batch.drawn = *batch.material;
    else
        batch.drawn = std::make_unique<Material>(*batch.material);
    Material& drawn = *batch.drawn;
    if (shaderOverride) drawn.SetShader(shaderOverride);
    drawn.Set("_ShinyOffset1", shinyOffset1);
    if (!clips) return drawn;
    const Rect window = LocalRect();
    const Vector2 half{std::max(window.width / 2, 0.001f), std::max(window.height / 2, 0.001f)};
    const Vector2 soft = clipping == Clipping::SoftClip ? softness : Vector2{};
    drawn.Set("_PanelWindow", Vector4{window.Center().x, window.Center().y, half.x, half.y});
    drawn.Set("_PanelSharpness",
              Vector4{half.x / std::max(soft.x, 0.5f), half.y / std::max(soft.y, 0.5f), 0, 0});
    return drawn;
}

void Panel::OnCreated() {
    Box::OnCreated();
    // Widgets that are there already have a nearer panel now.
    for (Widget* widget : Owner().GetAllBelow<Widget>())
        widget->LeavePanel();
}

void Panel::TakeLayer() {
    if (const InterfaceRoot* root = GetAbove<InterfaceRoot>()) Owner().layer = root->Owner().layer;
}

void Panel::OnEnabled() {
    TakeLayer();
    Box::OnEnabled();
    Layout::Join(*this);
}

void Panel::OnDisabled() {
    Box::OnDisabled();
    Layout::Leave(*this);
    if (!IsDestroyed()) return;
    for (const Entry& entry : std::exchange(entries, {})) { // those that outlive it find another one
        entry.widget->panel = nullptr;
        entry.widget->LeavePanel();
    }
}

void Panel::OnMovedInTree() {
    Box::OnMovedInTree();
    TakeLayer();
    Layout::PanelsChanged();
}
