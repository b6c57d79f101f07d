#pragma once

#include "base/Quaternion.h"
#include "base/Range.h"
#include "engine/core/Curve.h"
#include "engine/data/Fields.h"

#include <memory>

class PoolPlayerControllerSwipeOnTablePosition;

// Flies the camera to the ball when a turn begins: the aim turns from where the camera faced to where it
// shall begin, and the cue is laid down.
class TurnFlight {
public:
    // Times are in seconds; ranges are the earliest and the latest.
    struct Settings {
        float desiredStartTurnYOffsetMax = 1.5f; // the height that it comes from
        FloatRange changeAngleTimeRange;
        Curve changeAngleCurve; // none: evenly, as with the others
        float changeAngleTimeForCircle = 2;
        FloatRange changePerspectiveTimeRange;
        Curve changePerspectiveCurve;
        Curve rotateCurve, standupDropCurve; // over the turn: how far the aim and the cue are

        // Swings around the point that the camera looks at, in place of a straight way.
        bool useSphericalIntro = false;
        FloatRange changeAngleTimeRangeSpherical;
        float changeAngleTimeForCircleSpherical = 2;
        float changeAngleTimeForDistanceSpherical = 0.25f; // for each metre
        Curve changeAngleCurveSpherical;

        FIELDS(Settings, NoBase, desiredStartTurnYOffsetMax, changeAngleTimeRange, changeAngleCurve,
               changeAngleTimeForCircle, changePerspectiveTimeRange, changePerspectiveCurve, rotateCurve,
               standupDropCurve, useSphericalIntro, changeAngleTimeRangeSpherical,
               changeAngleTimeForCircleSpherical, changeAngleTimeForDistanceSpherical,
               changeAngleCurveSpherical)
    };

    // The way that suits where the camera is now.
    static std::unique_ptr<TurnFlight> Create(PoolPlayerControllerSwipeOnTablePosition& controller);
    virtual ~TurnFlight() = default;

    bool Step(float seconds); // one frame; false once it has arrived
    void Finish();            // at once, but for the camera

protected:
    explicit TurnFlight(PoolPlayerControllerSwipeOnTablePosition& controller);

    virtual void Begin() = 0;
    virtual bool Fly() = 0; // shows the present time; false at the end
    virtual void Arrive() {}

    PoolPlayerControllerSwipeOnTablePosition& c;
    const Settings& settings;
    const Vector3 ball;     // where it flies to
    const float startAngle; // of the aim
    float desiredAngle;     // in -180 to 180 once it flies
    float time = 0;

private:
    void BeginOnce();

    bool hasBegun = false;
};
