#pragma once

#include "engine/animation/SequenceAction.h"

class UISprite;

// Fills a sprite, that of its own object unless told. Code sets the ends before the sequence plays.
class KoruTweenFill : public SequenceAction {
public:
    Ref<UISprite> sprite;
    float from = 0, to = 1;
    Easing easing = Easing::QuadInOut;
    FIELDS(KoruTweenFill, SequenceAction, sprite, from, to, easing)

private:
    void OnProgress(float t) override;
};
