#include "ui/layout/ScaleToFit.h"

#include "engine/core/SceneObject.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"
#include "ui/navigation/NavigationManager.h"

#include <cmath>

DESCRIBED(ScaleToFitHorizontally)
DESCRIBED(ScaleToFitInPanel)
DESCRIBED(FitGridInPanel)
DESCRIBED(ScaleUI3DModel)

namespace {

template<class T> void FollowScreen(T* fitting) {
    InterfaceRoot::OnResize().Add(fitting, &T::OnScreenResize);
    NavigationManager::onLayerChanged->Add(fitting, &T::OnScreenResize);
}

// How a group of widgets would fill its share of one side of a panel.
struct Fitting {
    float scale = 1;
    Vector3 place; // its object's, in the panel, with its middle where it shall be
};

// The side runs from one corner of the panel to another; `part` 1 is the first of them.
std::optional<Fitting> FitAlong(const SceneObject& object, const Panel& panel, int from, int to, float space,
                                float part, float Vector3::*axis) {
    const Bounds bounds = Widget::BoundsBelow(object);
    const float length =
        (bounds.max.*axis - bounds.min.*axis) / std::max(object.transform.LocalScale().*axis, 0.01f);
    if (!(length > 0)) return {};
    const Box::Corners corners = panel.WorldCorners();
    const Vector3 target = corners[from] * part + corners[to] * (1 - part);
    const Vector3 fromMiddle = object.transform.Position() - (bounds.min + bounds.max) * 0.5f;
    return Fitting{space * std::fabs((corners[from].*axis - corners[to].*axis) / length),
                   panel.GetTransform().PointToLocal(target + fromMiddle)};
}

void Apply(Transform& transform, float scale, Vector3 position) {
    const Vector3 now = transform.LocalScale();
    if (now.y != scale || now.x != scale) transform.SetLocalScale({scale, scale, now.z});
    transform.SetLocalPosition(position);
}

} // namespace

void ScaleToFitHorizontally::OnCreated() { FollowScreen(this); }

void ScaleToFitHorizontally::Fit() {
    if (!panel) panel = GetAbove<Panel>();
    if (!panel) return;
    const auto fit = FitAlong(Owner(), *panel, 0, 3, horizontalSpace, rightPercent, &Vector3::x);
    if (!fit) return;
    if (centerHorizontally) {
        const Vector3 now = GetTransform().LocalPosition();
        Apply(GetTransform(), schrinkOnly ? std::min(1.0f, fit->scale) : fit->scale,
              {fit->place.x, now.y, now.z});
    }
    if (timesScaled >= 5)
        SetOn(false);
    else
        timesScaled++;
}

void ScaleToFitInPanel::OnCreated() { FollowScreen(this); }

void ScaleToFitInPanel::Fit() {
    if (maxTries >= 1 && tries > maxTries) return;
    tries++;
    if (!panel) panel = GetAbove<Panel>();
    if (!panel || !centerVertically) return;
    const auto fit = FitAlong(Owner(), *panel, 0, 1, verticalSpace, bottomPercent, &Vector3::y);
    if (!fit) return;
    const Vector3 now = GetTransform().LocalPosition();
    const float scale = ignoreScale   ? GetTransform().LocalScale().x
                        : schrinkOnly ? std::min(1.0f, fit->scale)
                                      : fit->scale;
    Apply(GetTransform(), scale, {now.x, fit->place.y, now.z});
}

void FitGridInPanel::OnEnabled() {
    if (!std::exchange(started, true)) initPosition = GetTransform().LocalPosition();
    if (doCentre && panel)
        GetTransform().SetLocalPosition(initPosition - Vector3{0.25f * panel->WindowSize().x, 0, 0});
}

void ScaleUI3DModel::OnFrame(float) {
    if (!widget || !scaleObject) return;
    const float scale = objectSizePercent * static_cast<float>(widget->Width());
    scaleObject->transform.SetLocalScale({scale, scale, scale});
}
