/*
 * Fades a set of bars together by giving each element the same ends and duration before playing
 * it.
 */
#include "ui/animation/LetterboxAnimation.h"

#include "ui/animation/UIFadeFromToAnimation.h"
#include "ui/tools/UITools.h"

DESCRIBED(LetterboxAnimation)

void LetterboxAnimation::OnStarted() {
    if (playState == PlayState::FadeIn) return; // shown before its first frame
    for (const auto& animation : animations)
        if (animation) animation->SetAlpha(0);
}

void LetterboxAnimation::Show() {
    playState = PlayState::FadeIn;
    // Comes before the fades, because an element that is not active drops its run instead of
    // starting it.
    Owner().SetActive(true);
    Fade(0, 1, durationIn);
}

void LetterboxAnimation::Hide() {
    playState = PlayState::FadeOut;
    Fade(1, 0, durationOut);
}

void LetterboxAnimation::Fade(float from, float to, float duration) {
    for (const auto& animation : animations) {
        if (!animation) continue;
        animation->duration = duration;
        animation->fadeFrom = from;
        animation->fadeTo = to;
        animation->Play();
    }
}
