#pragma once

#include "base/Range.h"
#include "play/display/StaticRewindAnimation.h"
#include "ui/widgets/UISprite.h"

#include <vector>

// Lines that drift up and down, as on an old film that is wound back.
class StaticRewindAnimation : public Component, public MatchDisplay::StaticRewindAnimation {
public:
    Ref<UISprite> line; // the pattern of all of them
    FloatRange alphaRange{0.05f, 0.3f}, speedRange{200, 900}, heightRange{2, 14};
    float maxY = 400;
    int numLines = 8;
    FIELDS(StaticRewindAnimation, Component, line, alphaRange, speedRange, heightRange, maxY, numLines)

    void Show() override;
    void Hide() override { Owner().SetActive(false); }

protected:
    void OnFrame(float seconds) override;

private:
    struct LineState {
        Ref<UISprite> line;
        float ySpeed = 0; // units a second
    };
    void Draw(LineState& state) const;

    std::vector<LineState> lines;
};
