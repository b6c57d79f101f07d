#pragma once

#include "play/display/UIPowerSlider.h"
#include "ui/widgets/UISprite.h"

// A bar of the shot's power: in front what the spin leaves of it, behind it the whole pull. Marks show where
// the speeds of the cue's display end; they stay when the bar itself is hidden.
class UIPowerSlider : public Component, public MatchDisplay::UIPowerSlider {
public:
    Ref<UISprite> slider, sliderBack;
    Ref<UISprite> barTemplate;
    Ref<Widget> container; // as wide as the bar is long
    FIELDS(UIPowerSlider, Component, slider, sliderBack, barTemplate, container)

    void Show(bool active) override { Owner().SetActive(active); }
    void SetPower(float power, float normalisedPower, Color color) override;
    void SetBars(FloatRange speedRange, UICue& cue) override;

private:
    void OnCreated() override;
    std::vector<Ref<UISprite>> barSprites;
};
