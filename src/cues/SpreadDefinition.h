#pragma once

#include "base/Range.h"
#include "engine/data/Fields.h"

// How far a line of the aim fans out: the weaker the cue and the longer the line, the less it tells.

enum class ControllerType { Touch, Swipe, SwipeOnTable, SwipeOnTablePosition };
ENUM_NAMES(ControllerType, Touch, Swipe, SwipeOnTable, SwipeOnTablePosition)

class SpreadDefinition {
public:
    struct SpreadSettings {
        float spread = 0; // of each side at the far end, in units of the line
        float alphaTop = 1, alphaBottom = 1;

        static SpreadSettings Lerp(const SpreadSettings& from, const SpreadSettings& to, float n) {
            return {::Lerp(from.spread, to.spread, n), ::Lerp(from.alphaTop, to.alphaTop, n),
                    ::Lerp(from.alphaBottom, to.alphaBottom, n)};
        }
    };
    static SpreadSettings NoSpread() { return {}; }

    struct RangedPoint {
        FloatRange value;
        FloatRange range{0, 1};

        FIELDS(RangedPoint, NoBase, value, range)
        float Get(float n) const { return value.Lerp(range.InverseLerp(n)); }
    };

    struct SpreadRangePoint {
        RangedPoint spread;
        RangedPoint alphaTop{{1, 1}};
        RangedPoint alphaBottom{{1, 1}};

        FIELDS(SpreadRangePoint, NoBase, spread, alphaTop, alphaBottom)
        SpreadSettings Get(float dot) const {
            return {spread.Get(dot), alphaTop.Get(dot), alphaBottom.Get(dot)};
        }
    };

    struct LengthSpreadRange {
        enum class SpreadType { UseLength, UseMin, UseMax };
        friend ENUM_NAMES(SpreadType, UseLength, UseMin, UseMax);

        SpreadRangePoint min, max;
        SpreadType spreadType = SpreadType::UseLength;
        FloatRange lengthRange{0, 1};

        FIELDS(LengthSpreadRange, NoBase, min, max, spreadType, lengthRange)
        SpreadSettings Get(float length, float dot) const {
            if (spreadType == SpreadType::UseMax) return max.Get(dot);
            if (spreadType == SpreadType::UseMin) return min.Get(dot);
            return SpreadSettings::Lerp(min.Get(dot), max.Get(dot), lengthRange.InverseLerp(length));
        }
    };

    virtual ~SpreadDefinition() = default;

    bool useInTopView = true;
    bool useInBottomView = true;
    LengthSpreadRange spreadRange;
    bool useTopSpreadRange = false;
    LengthSpreadRange topSpreadRange; // for the touch controller

    FIELDS(SpreadDefinition, NoBase, useInTopView, useInBottomView, spreadRange, useTopSpreadRange,
           topSpreadRange)

    // `dot` grows with the angle between the aim and where the ball goes.
    virtual SpreadSettings GetObjectSpread(float length, float dot, ControllerType controllerType) const {
        return RangeFor(controllerType).Get(length, dot);
    }
    virtual SpreadSettings GetCueSpread(float length, float dot, ControllerType controllerType) const {
        return RangeFor(controllerType).Get(length, dot);
    }

private:
    const LengthSpreadRange& RangeFor(ControllerType controllerType) const {
        return useTopSpreadRange && controllerType == ControllerType::Touch ? topSpreadRange : spreadRange;
    }
};
