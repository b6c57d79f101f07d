#pragma once

#include "base/Color.h"
#include "base/Range.h"

class UICue;

namespace MatchDisplay {

class UIPowerSlider {
public:
    virtual ~UIPowerSlider() = default;
    virtual void Show(bool) {}
    virtual void SetPower(float power, float normalisedPower, Color) {}
    virtual void SetBars(FloatRange speedRange, UICue&) {}
};

} // namespace MatchDisplay
