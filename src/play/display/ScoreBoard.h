#pragma once

#include "play/display/Avatar.h"

#include <string>

namespace MatchDisplay {

class ScoreBoard {
public:
    virtual ~ScoreBoard() = default;
    virtual void SetActive(bool) {}
    virtual void SetActivePlayer(int player) {}
    virtual void SetScore(int player, int score) {}
    virtual void SetAvatar(int player, const Avatar&) {}
    virtual void SetCenterLabel(const std::string&) {}
    virtual void SetSeriesLabel(const std::string&) {} // below it: how long the series is
    // The ring of the turn's clock, 1 when full, and the seconds in it.
    virtual void SetFill(int player, float fill, const std::string&) {}
    virtual void SetTimeoutActive(bool) {}
    virtual void SetTime(int secondsPlayed) {}
    virtual void HideTime() {}
    virtual void TopViewDisable(bool disable) {}
    virtual void ShowMessage(int player, const std::string&) {} // what the player says
};

} // namespace MatchDisplay
