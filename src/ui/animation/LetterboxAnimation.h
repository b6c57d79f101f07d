#pragma once

#include "engine/widgets/Widget.h"
#include "ui/animation/UIAnimationElement.h"

#include <vector>

class UIFadeFromToAnimation;

// Dark bars above and below a scene that plays by itself.
class LetterboxAnimation : public Component {
public:
    enum class PlayState { FadeIn, FadeOut };
    std::vector<Ref<UIFadeFromToAnimation>> animations;
    float durationIn = 0.5f, durationOut = 0.5f;
    PlayState playState = PlayState::FadeOut;

    void Show();
    void Hide(); // the object stays, unseen

    FIELDS(LetterboxAnimation, Component, animations, durationIn, durationOut)

private:
    void OnStarted() override;
    void Fade(float from, float to, float duration);
};
