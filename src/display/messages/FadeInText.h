#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/display/FadeInText.h"

// Appears slowly, so that a short wait shows nothing.
class FadeInText : public Component, public MatchDisplay::FadeInText {
public:
    float duration = 1; // seconds of real time
    FIELDS(FadeInText, Component, duration)

    void Show() override;
    void Hide() override { Owner().SetActive(false); }

private:
    void OnFrame(float seconds) override;
    float time = 0;
};
