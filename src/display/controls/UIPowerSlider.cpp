/*
 * Fills the two layers of the power bar and sets marks along it, making new marks only when the
 * cue has more speeds than before.
 */
#include "display/controls/UIPowerSlider.h"

#include "aiming/UICue.h"
#include "engine/data/Copy.h"
#include "ui/tools/UITools.h"

DESCRIBED(UIPowerSlider)

void UIPowerSlider::OnCreated() { UITools::SetActive(barTemplate, false); }

void UIPowerSlider::SetPower(float power, float normalisedPower, Color color) {
    UITools::SetFill(slider, power);
    UITools::SetFill(sliderBack, normalisedPower);
    UITools::SetColor(slider, color);
}

void UIPowerSlider::SetBars(FloatRange speedRange, UICue& cue) {
    if (!barTemplate || !container) return;
    const size_t count = cue.colorsForSpeed.size();
    while (barSprites.size() < count)
        barSprites.emplace_back(&Copy(*barTemplate, barTemplate->Owner().Parent()));
    const auto width = static_cast<float>(container->Width());
    for (size_t i = 0; i < barSprites.size(); i++) {
        UITools::SetActive(barSprites[i], i < count);
        // Measures from the middle of the bar: with a width of 200 and speeds from 0 to 10, a
        // maxSpeed of 7.5 gives 200 * (0.75 - 0.5) = 50.
        if (i < count)
            UITools::SetPositionX(barSprites[i],
                                  width * (speedRange.InverseLerp(cue.colorsForSpeed[i].maxSpeed) - 0.5f));
    }
}
