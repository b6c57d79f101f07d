#pragma once

#include <string>

// The small noises of the interface, equally loud in both ears.
class UISounds {
public:
    // One of its variations: "tick" plays "tick-1", "tick-2" or "tick-3". No name: nothing. What sounds many
    // times in one moment is heard once.
    static void Play(const std::string& name, float volume = 1, float delaySeconds = 0);
};
