/*
 * Describes a spread as nested ranges of numbers. A definition points to length ranges, these to a
 * minimum and a maximum point, and each point to values that are ranges themselves. The links are
 * shared pointers that start as null, so a reader checks each step on the way down.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels::Snooker {

struct SpreadDefinition {
    // Starts as the range from 0 to 0. The struct does not put its two ends in order itself.
    struct FloatRange {
        float min = 0;
        float max = 0;
        Bytes unknownFields;

        static const RecordType recordType;
    };

    struct RangedPoint {
        std::shared_ptr<FloatRange> value;
        std::shared_ptr<FloatRange> range;
        Bytes unknownFields;

        static const RecordType recordType;
    };

    struct SpreadRangePoint {
        std::shared_ptr<RangedPoint> spread;
        std::shared_ptr<RangedPoint> alphaTop;
        std::shared_ptr<RangedPoint> alphaBottom;
        Bytes unknownFields;

        static const RecordType recordType;
    };

    struct LengthSpreadRange {
        std::shared_ptr<SpreadRangePoint> min;
        std::shared_ptr<SpreadRangePoint> max;
        int32_t spreadType = 0;
        std::shared_ptr<FloatRange> lengthRange;
        Bytes unknownFields;

        static const RecordType recordType;
    };

    bool useInTopView = false;
    bool useInBottomView = false;
    std::shared_ptr<LengthSpreadRange> spreadRange;
    // Independent of the pointer below: true with a null topSpreadRange is a possible state.
    bool useTopSpreadRange = false;
    std::shared_ptr<LengthSpreadRange> topSpreadRange;
    Bytes unknownFields;

    static const RecordType recordType;
};

} // namespace ProtoModels::Snooker
