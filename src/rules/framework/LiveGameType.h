#pragma once

#include "cameras/shots/ShotCameraController.h"
#include "rules/framework/TurnGameType.h"

namespace MatchDisplay {
class ScoreBoard;
}

// A game whose balls roll on the match's own world: it writes down what they do meanwhile, and asks its rules
// when they have come to rest. Each turn has its clock.
class LiveGameType : public TurnGameType {
public:
    void SetUpGame(int startingPlayer) override;
    void OnCollision(KoruPhysics::Collision& collision) override;

protected:
    virtual MatchDisplay::ScoreBoard& Board() const = 0;              // with the clock
    virtual bool IsJudged() const { return true; }                    // else a pot is a pot, and no more
    virtual bool IsOn(const PoolBall&) const { return false; }        // a pity when it comes out of the jaws
    virtual std::string WorthOf(const PoolBall&) const { return {}; } // to be read over the pocket
    void RunTurnClock(float seconds) override;
    void ShowClock(const ShownClock& clock) override;

    void ShowShot(const ShownShot& shot) override;
    void OnFrame(float seconds) override;

    ShotCameraController shotCamera; // has the view while balls roll

private:
    void ShowFromAbove(); // until the balls rest
    void OnPot(const KoruPhysics::Collision& collision, const CollisionEvent& pot);
    bool IsTurnedBackAtJaws(KoruPhysics::Collision collision) const;
    bool IsHitNear() const; // the struck ball is about to hit something

    float rolledSeconds = 0;  // since the strike
    bool isInOwnView = false; // a person sees the strike from behind the cue until a hit is near
};
