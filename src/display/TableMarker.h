#pragma once

#include "base/Rect.h"
#include "engine/render/Camera.h"
#include "engine/widgets/Widget.h"

// A widget that floats over a point of the table, wherever the camera goes.
struct TableMarker {
    Ref<Widget> mainContainer;  // the widget
    Ref<Widget> boundaryWidget; // holds it inside; none: the screen
    bool restrictWidgetToScreen = true;
    Vector3 screenOffset; // from the point, in pixels
    FIELDS(TableMarker, NoBase, mainContainer, boundaryWidget, restrictWidgetToScreen, screenOffset)

    Vector3 systemScreenOffset; // of the view inside the screen
    Ref<Camera> mainCamera;
    Vector3 trackedWorldPosition;

    void SetToPosition(); // in every frame, once the camera stands

    // Its steps, for markers with rules of their own.
    // Pixels and the depth. A point behind the camera comes out on the side on which it lies.
    static Vector3 ScreenPoint(const Camera& camera, Vector3 worldPosition, Vector3 systemScreenOffset = {});
    // Where that is for a widget, seen from its parent; the widget keeps its depth.
    static Vector3 LocalPoint(const Component& widget, Vector3 screenPoint);
    static Rect Room(const Component& widget, const Widget* boundary); // seen from there, too
    static Vector2 HalfSize(const Widget& widget);
    static Vector3 KeepInside(Rect room, Vector2 halfSize, Vector3 place);
};
