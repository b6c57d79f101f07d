#pragma once

#include "base/Quaternion.h"
#include "base/Range.h"
#include "engine/core/Curve.h"
#include "engine/data/Fields.h"

class PoolPlayerControllerSwipeOnTablePosition;

// Flies the camera to the ball when a turn begins: the aim turns from where the camera faced to where it
// shall begin, and the cue is laid down.
class TurnFlight {
public:
    // Seconds, each as its earliest and latest time.
    struct Settings {
        float desiredStartTurnYOffsetMax = 1.5f; // the height that it comes from
        FloatRange changeAngleTimeRange;
        Curve changeAngleCurve; // none: evenly
        float changeAngleTimeForCircle = 2;
        FloatRange changePerspectiveTimeRange;
        Curve changePerspectiveCurve;
        Curve rotateCurve, standupDropCurve; // over the turn

        // Swings around the point that the camera looks at, in place of a straight way.
        bool useSphericalIntro = false;
        FloatRange changeAngleTimeRangeSpherical;
        float changeAngleTimeForCircleSpherical = 2, changeAngleTimeForDistanceSpherical = 0.25f;
        Curve changeAngleCurveSpherical;

        FIELDS(Settings, NoBase, desiredStartTurnYOffsetMax, changeAngleTimeRange, changeAngleCurve,
               changeAngleTimeForCircle, changePerspectiveTimeRange, changePerspectiveCurve, rotateCurve,
               standupDropCurve, useSphericalIntro, changeAngleTimeRangeSpherical,
               changeAngleTimeForCircleSpherical, changeAngleTimeForDistanceSpherical,
               changeAngleCurveSpherical)
    };

    explicit TurnFlight(PoolPlayerControllerSwipeOnTablePosition& controller) : c(controller) {}
    virtual ~TurnFlight() = default;

    virtual bool Step(float seconds) = 0; // one frame; false once it has arrived

protected:
    PoolPlayerControllerSwipeOnTablePosition& c;
};
