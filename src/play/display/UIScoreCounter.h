#pragma once

namespace MatchDisplay {

class UIScoreCounter {
public:
    virtual ~UIScoreCounter() = default;
    virtual void SetScore(int) {}
    virtual void AnimateScore(int) {}
};

} // namespace MatchDisplay
