#pragma once

#include "play/MatchStats.h"

#include <memory>
#include <string>

// A seat that the computer plays from. It hears who it is before it sits down.
class ComputerSeat {
public:
    virtual ~ComputerSeat() = default;
    virtual void SetPlayerDefinition(const std::string& name) {} // at snooker
    virtual void SetDesiredOutcome(std::shared_ptr<MatchParameters> outcome) {}
};
