#pragma once

#include "base/Bytes.h"
#include "play/shots/HitBallParams.h"

#include <optional>
#include <vector>

class PoolBall;
class PoolMatch;
struct StartTurnParams;
struct TablePocket;

// What a player did in his turn: all that the other device must hear, for there the same balls and the same
// rules make the same of it.
struct MatchTurn {
    enum class Kind : uint8_t { Strike, Timeout, PutBack }; // on the wire: new ones at the end

    Kind kind = Kind::Strike;
    HitBallParams hit;
    int calledPockets = 0; // a bit for each of the table's
    struct Ball {
        bool isInGame = false;
        Vector3 position;
    };
    std::vector<Ball> table; // as he saw it, in the order of the match's balls

    static MatchTurn Of(Kind kind, const HitBallParams& hit, const PoolMatch& match);
    std::vector<const TablePocket*> CalledPockets(const PoolMatch& match) const;
    Bytes Write() const;
    static std::optional<MatchTurn> Read(const Bytes& bytes);

    // Whether that strike can be played in this turn on this table, by any cue there is.
    bool IsPossible(const PoolMatch& match, const StartTurnParams& turn) const;
    // Tables end alike to the last bit. Should they ever not, what is left is made up for here; one that
    // differs by more is not this table. True when it is the same now.
    bool Align(const PoolMatch& match) const;

private:
    bool IsStrikeOfCue(const PoolBall& struck, bool isBreak) const;
    bool CanLieThere(const PoolBall& struck, const StartTurnParams& turn, const PoolMatch& match) const;
};
