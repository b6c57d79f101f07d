#pragma once

#include "economy/SingleCurrencyPrice.h"
#include "engine/core/Completion.h"
#include "play/PoolBallType.h"

#include <string>

namespace MatchDisplay {

enum class RewindAnswer {
    Decline, // what the shot has brought stands: the frame is lost, or the attempt at a stage is over
    TakeBack,
    CueBall // another one goes on from here
};

struct RewindOffer {
    SingleCurrencyPrice price; // is paid when the answer is TakeBack
    std::string title = {};    // instead of the question
    std::string reason;        // what went wrong
    int stars = 0;             // that the player keeps in any case
    bool showStars = false, isElite = false;
    bool isHard = false;      // there was no ball to play at; it takes longer to decide
    bool isPlain = false;     // the older look: only the question, and its time runs at once
    float seconds = 0;        // to decide in; 0: as always
    Ref<PoolBall> missedBall; // is marked, while the shot runs again behind the offer
    int cueBallsLeft = 0;     // one of them may be taken instead

    // What it means when nobody answers.
    RewindAnswer Silence() const { return cueBallsLeft > 0 ? RewindAnswer::CueBall : RewindAnswer::Decline; }
};

// After a shot that went wrong: for a moment it can be taken back.
class RewindRequest {
public:
    virtual ~RewindRequest() = default;
    virtual void Show(const RewindOffer& offer, Completion<RewindAnswer> onAnswer) {
        onAnswer(offer.Silence());
    }
    virtual void Hide() {} // without an answer
};

} // namespace MatchDisplay
