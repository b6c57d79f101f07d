#pragma once

class PoolMatch;

namespace MatchDisplay {

// The moment between the last ball and the result. Who shows a result lets it end first.
class CompleteAnimationScreen {
public:
    virtual ~CompleteAnimationScreen() = default;
    virtual bool Init(PoolMatch&, bool isWon) { return false; } // false: there is nothing to see
    virtual void PlayAnimation() {}
    virtual bool IfAnimationEnded() const { return true; }
    virtual void EndAnimation() {}
};

} // namespace MatchDisplay
