#pragma once

#include <vector>

// A value over time through authored keys, smooth between them and held at both ends. Values may leave 0..1.
// A curve without keys answers the time itself.
class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        float inTangent = 0, outTangent = 0; // slopes on the way in and out
        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keys);

    static Curve Linear(float startTime, float startValue, float endTime, float endValue);
    static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue);
    static Curve Constant(float value) { return Curve({{0, value}}); }

    float Evaluate(float time) const;
    float operator()(float time) const { return Evaluate(time); }

    bool IsEmpty() const { return keys.empty(); }
    bool operator==(const Curve&) const = default;

    std::vector<Key> keys; // in order of time
};
