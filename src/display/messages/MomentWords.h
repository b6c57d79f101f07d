#pragma once

#include "play/display/Moments.h"

// What a moment of the match is called for whoever looks at this device. A new message is one more case here.
struct MomentWords {
    std::string title, subtitle; // over the table; without a title nothing is shown
    std::string note;            // below the boards, about how the cue ball lies
    float seconds = 0.5f;
    bool isGood = true; // for a person here

    static MomentWords For(const MatchDisplay::Moment& moment, const PoolMatch& match);
};
