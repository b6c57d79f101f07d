/*
 * Lists the objects that a finger would hit at their middle. Each active collider with a pointer
 * listener has its centre projected to the screen through the interface camera, and the pointer's
 * own search then has to find that same object there. Without an interface root the list is empty.
 */
#include "engine/widgets/Touchables.h"

#include "engine/core/Application.h"
#include "engine/render/Camera.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/WidgetCollider.h"

std::vector<Touchable> Touchables() {
    std::vector<Touchable> found;
    const InterfaceRoot* interface = InterfaceRoot::Current();
    if (!interface) return found;
    const Screen& screen = Screen::Current();
    // One pixel is left out at each edge: a screen 100 wide counts from 1 to 99.
    const Rect glass{1, 1, static_cast<float>(screen.Width() - 2), static_cast<float>(screen.Height() - 2)};
    for (const auto& root : Application::Current().scene.Roots())
        for (const WidgetCollider* collider : root->GetAllBelow<WidgetCollider>()) {
            if (!collider->IsActive() || !collider->Get<PointerListener>()) continue;
            const Vector2 middle = collider->LocalRect().Center();
            const Vector3 point = interface->GetCamera().WorldToScreen(
                collider->GetTransform().PointToWorld({middle.x, middle.y, 0}));
            // An object covered at its middle by another one fails here, even if its edges are
            // free.
            if (glass.Contains({point.x, point.y}) &&
                Pointer::ObjectAt({point.x, point.y}) == &collider->Owner())
                found.push_back({&collider->Owner(), {point.x, point.y}});
        }
    return found;
}

std::string PathOf(const SceneObject& object) {
    return object.Parent() ? PathOf(*object.Parent()) + "/" + object.name : object.name;
}
