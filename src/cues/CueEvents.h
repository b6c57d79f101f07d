#pragma once

#include "foundation/core/KoruNotificationCenter.h"

class PoolCueDefinition;

// News of the player's cues, on the event bus.
struct CueImportedEvent : BusEvent {
    explicit CueImportedEvent(const PoolCueDefinition& cue) : cue(cue) {}
    const PoolCueDefinition& cue;
};

struct CueUpgradedEvent : BusEvent {
    explicit CueUpgradedEvent(const PoolCueDefinition& cue) : cue(cue) {}
    const PoolCueDefinition& cue;
};
