/*
 * Holds a list of named animations, of which Show plays one at a time.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <string>
#include <vector>

class UIAnimationElement;

// Covers and uncovers the whole screen: "FadeIn", "FadeOut".
class TransitionLayer : public Component {
public:
    // Show takes the first entry with the wanted name, and does nothing if that entry has no
    // animation.
    struct Transition {
        std::string name;
        Ref<UIAnimationElement> animation;
        FIELDS(Transition, NoBase, name, animation)
    };
    std::vector<Transition> transitions;

    void Show(const std::string& transitionName, float delay, float duration); // ends all others
    void StopAllTransitions();

    FIELDS(TransitionLayer, Component, transitions)
};
