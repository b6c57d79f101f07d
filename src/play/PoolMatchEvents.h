#pragma once

#include <string>

class PoolMatch;

struct PoolMatchEndParameters {
    PoolMatch* match = nullptr;
    bool isWon = false;
    bool isPlayerLeave = false;
    bool isDoneBecauseOfDisconnect = false;

    static PoolMatchEndParameters Create(PoolMatch& match, bool isWon, bool isPlayerLeave,
                                         bool isDoneBecauseOfDisconnect) {
        return {&match, isWon, isPlayerLeave, isDoneBecauseOfDisconnect};
    }
};

// Whoever sent the players to the table (a career stage, a city, a room) hears of the match's start and end.
// Who answers StopExecution shows the result, or leads the player away, himself; else the match does.
class PoolMatchEventsDelegate {
public:
    enum class MatchContinueOption { Continue, StopExecution };

    virtual ~PoolMatchEventsDelegate() = default;
    virtual void PoolMatchStart(PoolMatch& match) = 0;
    virtual MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& parameters) = 0;
    virtual std::string RemarkAfterShot(PoolMatch&) { return {}; } // of the opponent; empty: he says nothing
};
