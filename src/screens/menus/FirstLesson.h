#pragma once

#include "engine/data/Fields.h"
#include "play/PoolMatchEvents.h"
#include "screens/menus/FirstRunScreens.h"

// Leads a new player from the first start to the trainer. The start screen waits below. Whoever stays to the
// end has earned a box.
class FirstLesson : public InitialGameFlow, public PoolMatchEventsDelegate {
public:
    FIELDS(FirstLesson, Component)

    void StartInitialFlow() override;
    void Begin();
    static void SetKnown(); // this player needs none

    void PoolMatchStart(PoolMatch&) override {}
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override;
};
