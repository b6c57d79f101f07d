#include "foundation/math/ScreenPoints.h"

#include "engine/render/Camera.h"
#include "engine/widgets/InterfaceRoot.h"

Vector3 Vector3Ex::MainCameraWorldToUICameraWorld(Vector3 mainCameraPosition, Vector3 uiTransformPos) {
    const Camera* scene = Camera::Main();
    const InterfaceRoot* interface = InterfaceRoot::Current();
    if (!scene || !interface) return uiTransformPos;
    const Vector3 pixel = scene->WorldToScreen(mainCameraPosition);
    const Vector3 place = interface->ScreenToWorld({pixel.x, pixel.y});
    return {place.x, place.y, uiTransformPos.z};
}
