#pragma once

#include "engine/data/Fields.h"
#include "screens/menus/FirstRunScreens.h"

// Leads a new player from the first start to the trainer. The start screen waits below.
class FirstLesson : public InitialGameFlow {
public:
    FIELDS(FirstLesson, Component)

    void StartInitialFlow() override;
    static void Begin();
    static void SetKnown(); // this player needs none
};
