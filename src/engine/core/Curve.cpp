#include "engine/core/Curve.h"

#include <algorithm>

Curve::Curve(std::vector<Key> unordered) : keys(std::move(unordered)) {
    std::ranges::stable_sort(keys, {}, &Key::time);
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
    const float slope = endTime != startTime ? (endValue - startValue) / (endTime - startTime) : 0;
    return Curve({{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}});
}

Curve Curve::EaseInOut(float startTime, float startValue, float endTime, float endValue) {
    return Curve({{startTime, startValue}, {endTime, endValue}});
}

float Curve::Evaluate(float time) const {
    if (keys.empty()) return time;
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;

    const Key &a = *(next - 1), &b = *next;
    const float length = b.time - a.time;
    const float t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.outTangent +
           (3 * t2 - 2 * t3) * b.value + (t3 - t2) * length * b.inTangent;
}
