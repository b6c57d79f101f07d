/*
 * Puts a widget over a point of the world by passing that point through several spaces: the camera
 * projects it to pixels, the interface turns these into its own world, and the widget's parent
 * turns that into a local place. SetToPosition runs these steps in order and can clamp the result;
 * the static steps share no state.
 */
#include "display/TableMarker.h"

#include "engine/widgets/InterfaceRoot.h"

Vector3 TableMarker::ScreenPoint(const Camera& camera, Vector3 worldPosition, Vector3 systemScreenOffset) {
    Vector3 point = camera.WorldToScreen(worldPosition);
    if (point.z + systemScreenOffset.z < 0) { // projected through the lens, and so upside down
        const Vector2 middle = camera.PixelRect().Center();
        // Mirrored about the middle of the view: with the middle at 500, an x of 700 becomes 300.
        point.x = 2 * middle.x - point.x;
        point.y = 2 * middle.y - point.y;
    }
    return point + systemScreenOffset;
}

static Vector3 SeenFromParent(const SceneObject& object, Vector3 worldPoint) {
    return object.Parent() ? object.Parent()->transform.PointToLocal(worldPoint) : worldPoint;
}

Vector3 TableMarker::LocalPoint(const Component& widget, Vector3 screenPoint) {
    Vector3 point = InterfaceRoot::Current()->ScreenToWorld({screenPoint.x, screenPoint.y});
    point.z = widget.GetTransform().Position().z;
    return SeenFromParent(widget.Owner(), point);
}

Rect TableMarker::Room(const Component& widget, const Widget* boundary) {
    const Vector3 corner{InterfaceRoot::Current()->Width() / 2, InterfaceRoot::Current()->Height() / 2, 0};
    Vector3 low = -corner, high = corner;
    if (boundary) {
        const Box::Corners corners = boundary->WorldCorners();
        low = corners[0];
        high = corners[2];
    }
    // Both corners go into the parent's space, where LocalPoint gives its result, so that
    // KeepInside compares like with like.
    low = SeenFromParent(widget.Owner(), low);
    high = SeenFromParent(widget.Owner(), high);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Vector2 TableMarker::HalfSize(const Widget& widget) {
    const Vector3 scale = widget.GetTransform().LocalScale();
    return {static_cast<float>(widget.Width()) * scale.x / 2,
            static_cast<float>(widget.Height()) * scale.y / 2};
}

// Takes the place as the widget's middle. A room from -640 to 640 and a half width of 100 let x
// run from -540 to 540.
Vector3 TableMarker::KeepInside(Rect room, Vector2 halfSize, Vector3 place) {
    return {Clamp(place.x, room.xMin() + halfSize.x, room.xMax() - halfSize.x),
            Clamp(place.y, room.yMin() + halfSize.y, room.yMax() - halfSize.y), 0};
}

void TableMarker::SetToPosition() {
    if (!mainCamera || !mainContainer) return;
    const Vector3 point = ScreenPoint(*mainCamera, trackedWorldPosition, systemScreenOffset) + screenOffset;
    Vector3 place = LocalPoint(*mainContainer, point);
    if (restrictWidgetToScreen)
        place = KeepInside(Room(*mainContainer, boundaryWidget.Get()), HalfSize(*mainContainer), place);
    mainContainer->GetTransform().SetLocalPosition(place);
}
