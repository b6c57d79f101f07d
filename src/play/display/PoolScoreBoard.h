#pragma once

#include "play/PoolBallType.h"
#include "play/display/ScoreBoard.h"

#include <string>

namespace KoruPhysics {
class PhysicsBody;
}

namespace MatchDisplay {

class PoolScoreBoard : public virtual ScoreBoard {
public:
    virtual void Init(const std::string& name1, const std::string& name2, int flag1, int flag2,
                      const Profile& profile1, const Profile& profile2) {}
    virtual void ShowScore(bool) {}
    virtual void SetBallsType(int playerIndexThatHasStripes) {}
    virtual void Set8BallPottedBallsDisplayActive(bool) {}
    virtual void SetBallOn(PoolBallType) {} // where they go in the order of their numbers
    virtual void UpdatePottedBallsDisplay(const PoolBalls& onTheTable, PoolBall& potted,
                                          KoruPhysics::PhysicsBody*) {}
};

} // namespace MatchDisplay
