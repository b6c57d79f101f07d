#pragma once

#include "play/shots/HitInfo.h"

#include <optional>
#include <string>

class PoolMatch;
struct ShotClassifierParameters;

// What the opponent says of a shot.
struct OpponentComment {
    std::string text;
    std::string speaker;  // one of the computer's players
    bool isModal = false; // on the talk screen, which has to be touched
};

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
    // An attempt with stars is put aside, and the system may end the game there: they are written down. Who
    // comes back wins them at the end.
    virtual void PoolMatchAway(PoolMatch&) {}
    virtual void PoolMatchBack() {}
    virtual std::string RemarkAfterShot(PoolMatch&) { return {}; } // of the opponent; empty: he says nothing

    // Whether the opponent has words of his own for shots; else he praises trick shots as all others do.
    virtual bool CommentsOnShots() const { return false; }
    // On events that playback has just reached, or without them on the whole shot, before the next turn.
    virtual std::optional<OpponentComment> CommentOnShot(const ShotClassifierParameters&, bool isPersonsShot,
                                                         const HitInfo::Events* reached) {
        return {};
    }
};
