#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"

#include <vector>

class Camera;

// The way of a camera through some points, and where it looks meanwhile.
class PromoPath : public Component {
public:
    struct SinglePoint {
        Vector3 position, lookAtPointOffset;
        bool isOffsetRelative = false; // to the position
        float time = 0;                // when it is here; later than at the point before
        FIELDS(SinglePoint, NoBase, position, lookAtPointOffset, isOffsetRelative, time)

        Vector3 LookAtPoint() const {
            return isOffsetRelative ? position + lookAtPointOffset : lookAtPointOffset;
        }
    };
    std::vector<SinglePoint> points;
    float cameraFov = 46;
    FIELDS(PromoPath, Component, points, cameraFov)

    void SetTransformToTime(Camera& camera, float time) const;
    Routine DoPlayPath(Ref<Camera> camera); // from the first point's time to the last one's
};
