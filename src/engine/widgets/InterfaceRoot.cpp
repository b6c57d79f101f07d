#include "engine/widgets/InterfaceRoot.h"

#include "engine/core/SceneObject.h"
#include "engine/render/Camera.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/SafeFrame.h"

#include <algorithm>
#include <cmath>

namespace {

InterfaceRoot* currentRoot = nullptr;
constexpr float viewDistance = 2000; // 3D things among the widgets are up to this deep, both ways
constexpr int cameraOrder = 100;     // after those of the room

} // namespace

DESCRIBED(InterfaceRoot)

InterfaceRoot* InterfaceRoot::Current() { return currentRoot; }

Event<>& InterfaceRoot::OnResize() {
    static Event<> resized;
    return resized;
}

void InterfaceRoot::OnCreated() {
    previous = currentRoot;
    currentRoot = this;
    if (Owner().layer == Layers::standard) Owner().layer = Layers::ui;

    SceneObject& eye = Owner().AddChild("Camera");
    camera = &eye.Add<Camera>([this](Camera& made) {
        made.view.isOrthographic = true;
        made.view.nearPlane = -viewDistance; // so that a screen point of depth 0 lies among the widgets
        made.view.farPlane = viewDistance;
        made.view.layers = Layers::Only(Owner().layer);
        made.view.order = cameraOrder;
        made.view.clear = Camera::View::Clear::Depth;
    });
    panel = Owner().Get<Panel>();
    if (!panel) panel = &Owner().Add<Panel>();
    Fit();
    Screen::Current().onChanged.Add(this, &InterfaceRoot::ScreenChanged);
}

void InterfaceRoot::OnDestroyed() {
    Screen::Current().onChanged.Remove(this, &InterfaceRoot::ScreenChanged);
    InterfaceRoot** place = &currentRoot; // that of another scene may already stand over this one
    while (*place && *place != this)
        place = &(*place)->previous;
    if (*place) *place = previous;
}

float InterfaceRoot::UnitsPerPixel() {
    const Screen& screen = Screen::Current();
    return std::max(leastHeight / static_cast<float>(screen.Height()),
                    leastWidth / static_cast<float>(screen.Width()));
}

void InterfaceRoot::Fit() {
    const auto units = [](int pixels) { return static_cast<float>(pixels) * UnitsPerPixel(); };
    width = std::ceil(units(Screen::Current().Width()) - 0.01f);
    height = std::ceil(units(Screen::Current().Height()) - 0.01f);
    camera->view.orthographicSize = units(Screen::Current().Height()) / 2;
    if (panel) panel->SetWindow({}, {width, height});
}

void InterfaceRoot::ScreenChanged() {
    Fit();
    for (SafeFrame* frame : Owner().GetAllBelow<SafeFrame>())
        if (frame->IsActive()) frame->Fit();
    Layout::RunPlaces();
    OnResize()();
}

Vector3 InterfaceRoot::ScreenToWorld(Vector2 pixel) const {
    return camera->ScreenToWorld({pixel.x, pixel.y, 0});
}
