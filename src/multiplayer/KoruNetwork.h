#pragma once

#include "base/Quaternion.h"
#include "base/Range.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Writes and reads the messages that two players of a match exchange: whoever has something to say adds it
// field by field, and the other side gets it in the same order. This base sends nothing and reads zeros.
class KoruNetwork {
public:
    virtual ~KoruNetwork() = default;

    virtual void BeginWrite(int messageType) {}
    virtual void AddInt(int) {}
    virtual void AddFloat(float) {}
    virtual void AddString(std::string_view) {}
    virtual void AddBool(bool) {}
    virtual void AddBytes(std::span<const uint8_t>) {}
    virtual void AddVector3(Vector3 v) {
        AddFloat(v.x);
        AddFloat(v.y);
        AddFloat(v.z);
    }
    virtual void AddQuaternion(Quaternion q) {
        AddFloat(q.x);
        AddFloat(q.y);
        AddFloat(q.z);
        AddFloat(q.w);
    }
    virtual void AddFloatRange(FloatRange range) {
        AddFloat(range.min);
        AddFloat(range.max);
    }
    virtual void EndWrite() {}

    virtual void BeginRead() {}
    virtual int GetInt() { return 0; }
    virtual float GetFloat() { return 0; }
    virtual std::string GetString() { return {}; }
    virtual bool GetBool() { return false; }
    virtual std::vector<uint8_t> GetBytes() { return {}; }
    virtual Vector3 GetVector3() {
        const float x = GetFloat(), y = GetFloat(), z = GetFloat();
        return {x, y, z};
    }
    virtual Quaternion GetQuaternion() {
        const float x = GetFloat(), y = GetFloat(), z = GetFloat(), w = GetFloat();
        return {x, y, z, w};
    }
    virtual FloatRange GetFloatRange() {
        const float min = GetFloat(), max = GetFloat();
        return {min, max};
    }
    virtual void EndRead() {}
};
