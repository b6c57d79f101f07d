#pragma once

#include "base/Quaternion.h"
#include "base/Vector.h"

#include <cmath>
#include <memory>

// Places, turns and speeds in the records of a match, which come from other devices too.

template<class Record> std::shared_ptr<Record> VectorRecord(Vector3 v) {
    auto record = std::make_shared<Record>();
    record->x = v.x;
    record->y = v.y;
    record->z = v.z;
    return record;
}
template<class Record> std::shared_ptr<Record> RotationRecord(Quaternion q) {
    auto record = std::make_shared<Record>();
    record->x = q.x;
    record->y = q.y;
    record->z = q.z;
    record->w = q.w;
    return record;
}

template<class Record> Vector3 VectorOf(const std::shared_ptr<Record>& v) {
    return v ? Vector3{v->x, v->y, v->z} : Vector3{};
}
template<class Record> Quaternion RotationOf(const std::shared_ptr<Record>& q) {
    return q ? Quaternion{q->x, q->y, q->z, q->w} : Quaternion{};
}

// Whether physics can live with it.
inline bool IsBearable(float value) {
    constexpr float largest = 10000; // of speeds, spins and places alike
    return std::isfinite(value) && std::fabs(value) <= largest;
}
template<class Record>
requires requires(Record record) { record.z; }
bool IsBearable(const std::shared_ptr<Record>& v) {
    if (!v) return true;
    if constexpr (requires { v->w; })
        if (!IsBearable(v->w)) return false;
    return IsBearable(v->x) && IsBearable(v->y) && IsBearable(v->z);
}
