#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/PoolMatchEvents.h"

#include <functional>

// What a new player learns from the trainer, and the short frame against her that follows.
class FirstLesson : public Component, public PoolMatchEventsDelegate {
public:
    FIELDS(FirstLesson, Component)

    // Told once, when the frame is won or the player has left; the match's screen is still open then.
    void Begin(std::function<void()> onEnd = {});
    void BeginFrame();       // at once, as far as a match is open
    static bool HasPlayed(); // for stars or in a room, wherever he began
    static bool IsOpen();    // not for who has played
    static void SetKnown();  // this player needs none, and no welcome in the rooms

    void PoolMatchStart(PoolMatch&) override {}
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override;

private:
    std::function<void()> onEnd;
};
