/*
 * Plays one transition chosen by name and stops the rest; an unknown name changes nothing.
 */
#include "ui/navigation/TransitionLayer.h"

#include "ui/animation/UIAnimationElement.h"

#include <algorithm>

DESCRIBED(TransitionLayer)

void TransitionLayer::Show(const std::string& transitionName, float delay, float duration) {
    const auto wanted = std::ranges::find(transitions, transitionName, &Transition::name);
    if (wanted == transitions.end() || !wanted->animation) return;
    wanted->animation->SetDelay(delay);
    wanted->animation->SetDuration(duration);
    // This stops the wanted animation too, so Play has to come after it.
    StopAllTransitions();
    wanted->animation->Play();
}

void TransitionLayer::StopAllTransitions() {
    for (const Transition& transition : transitions)
        if (transition.animation) transition.animation->Stop();
}
