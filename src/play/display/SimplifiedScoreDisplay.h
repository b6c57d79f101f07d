#pragma once

class PoolGameType;

namespace MatchDisplay {

// What a player still needs, in balls.
class SimplifiedScoreDisplay {
public:
    virtual ~SimplifiedScoreDisplay() = default;
    virtual void SetActive(bool) {}
    virtual void SetScores(PoolGameType&) {}
    virtual void SetFill(float) {}
};

} // namespace MatchDisplay
