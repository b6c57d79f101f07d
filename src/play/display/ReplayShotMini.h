#pragma once

#include "economy/SingleCurrencyPrice.h"
#include "engine/core/Completion.h"

namespace MatchDisplay {

// The offer, beside the game, to play one's last shot again.
class ReplayShotMini {
public:
    struct Offer {
        SingleCurrencyPrice price; // is paid when it is accepted
        int freeLeft = 0;
        float seconds = 10;
        bool isAlwaysOn = false; // no time limit
        bool isCentre = false;   // while the other side plays
        bool hasArrow = false;   // it is worth a thought
    };
    virtual ~ReplayShotMini() = default;
    virtual void Show(const Offer&, Completion<bool> onComplete) { onComplete(false); }
    virtual void Hide() {} // without an answer
    virtual bool isFinished() const { return true; } // else its time runs, and a computer waits with its strike
};

} // namespace MatchDisplay
