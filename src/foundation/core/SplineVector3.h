#pragma once

#include "base/Vector3Ex.h"

#include <vector>

// A recorded track of timed points with a smooth curve through them. Clearing keeps the memory.
class SplineVector3 {
public:
    struct SplinePoint {
        float time = 0;
        Vector3 value;
    };

    bool isDeltaTimeBetweenAllSplinePointsConstant = false; // the caller's promise: then finding is quick

    int pointsCount() const { return static_cast<int>(points.size()); }
    void Clear() { points.clear(); }
    void Add(Vector3 value, float time) { points.push_back({time, value}); }

    int ClosestIndexBeforeTime(float time) const; // -1 before the first point
    Vector3 ValueAtTime(float time) const;        // held at both ends; zero without points

private:
    const SplinePoint& At(int index) const {
        return points[static_cast<size_t>(Clamp(index, 0, pointsCount() - 1))];
    }

    std::vector<SplinePoint> points;
};
