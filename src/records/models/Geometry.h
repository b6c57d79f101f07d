/*
 * Holds float vectors, a colour, and two physics records built from the vectors. The vectors store
 * their numbers directly, whereas KoruPhyTransform and KoruPhyMotionParams reach them through
 * shared pointers that start null.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels::Snooker {

struct InternalVector2 {
    float x = 0;
    float y = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct InternalVector3 {
    float x = 0;
    float y = 0;
    float z = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct InternalVector4 {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// Aggregate initialisation follows the member order b, a, r, g: {1, 0, 0, 0} sets b, not r.
struct InternalColor {
    float b = 0;
    float a = 0;
    float r = 0;
    float g = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct KoruPhyTransform {
    // A copy of the struct shares this vector with the original, so a change to position->x shows
    // in both.
    std::shared_ptr<InternalVector3> position;
    std::shared_ptr<InternalVector4> rotation;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct KoruPhyMotionParams {
    std::shared_ptr<InternalVector3> velocity;
    std::shared_ptr<InternalVector3> angularVelocity;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels::Snooker
