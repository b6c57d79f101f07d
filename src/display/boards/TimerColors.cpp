#include "display/boards/TimerColors.h"

#include "base/MathEx.h"

#include <algorithm>
#include <cmath>

Color TimerColors::GetColor(const std::vector<ColorDef>& colors, float fill, float time) {
    if (colors.empty()) return {0, 1, 1, 1};
    const auto found =
        std::ranges::find_if(colors, [=](const ColorDef& band) { return band.maxFill > fill; });
    const ColorDef& band = found == colors.end() ? colors.back() : *found;
    if (!band.shouldBlink || band.blinkDuration <= 0) return band.mainColor;
    const float phase = std::fmod(time, 2 * band.blinkDuration);
    return Lerp(band.mainColor, band.blinkColor, Clamp01(std::min(phase, 2 * band.blinkDuration - phase)));
}
