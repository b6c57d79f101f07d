/*
 * Swings the cue's offset evenly between front and back, shaped by an optional curve.
 */
#include "players/VisualStateAction.h"

#include <algorithm>

void RockCueAction::StartAction() {
    if (useCurrentValueForStart) startOffset = visualState.powerOffset;
}

void RockCueAction::UpdateAction(float localTime) {
    const float strokes = std::max(repeats, 1.0f);
    // With 2 repeats in 4 seconds, second 1 gives 1, second 2 gives 2.
    const float way = duration > 0 ? 2 * strokes * localTime / duration : 0; // odd at the back, even in front
    const float phase = std::fmod(way, 2.0f), t = phase <= 1 ? phase : 2 - phase;
    visualState.powerOffset = startOffset + amplitudeRange.Lerp(timeCurve ? timeCurve->Evaluate(t) : t);
}
