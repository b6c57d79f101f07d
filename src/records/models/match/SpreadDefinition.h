/*
 * Builds the spread of an aim from nested ranges: a FloatRange is two numbers, a RangedPoint pairs
 * two such ranges, and a LengthSpreadRange has a whole SpreadRangePoint for each end. The inner
 * records are shared pointers, so reading spreadRange->min->spread->value->min takes four null
 * tests.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels::Snooker {

// How far the aim may stray, by the length of the shot.
struct SpreadDefinition {
    struct FloatRange {
        float min = 0;
        float max = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct RangedPoint {
        std::shared_ptr<FloatRange> value;
        std::shared_ptr<FloatRange> range;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct SpreadRangePoint {
        std::shared_ptr<RangedPoint> spread;
        std::shared_ptr<RangedPoint> alphaTop;
        std::shared_ptr<RangedPoint> alphaBottom;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct LengthSpreadRange {
        std::shared_ptr<SpreadRangePoint> min;
        std::shared_ptr<SpreadRangePoint> max;
        int32_t spreadType = 0;
        std::shared_ptr<FloatRange> lengthRange;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    bool useInTopView = false;
    bool useInBottomView = false;
    std::shared_ptr<LengthSpreadRange> spreadRange;
    // The flag is separate from the pointer: true does not promise that topSpreadRange is filled.
    bool useTopSpreadRange = false;
    std::shared_ptr<LengthSpreadRange> topSpreadRange;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels::Snooker
