#pragma once

namespace MatchDisplay {

// The player's energy, while he plays a stage.
class EnergyControl {
public:
    virtual ~EnergyControl() = default;
    virtual void SetActive(bool) {}
    virtual void ShowSpent(float before, float after, bool stays) {} // counts down, and goes unless it stays
};

} // namespace MatchDisplay
