#pragma once

#include "engine/data/Fields.h"
#include "play/PoolGameParams.h"
#include "play/PoolMatch.h"

class DramaticHitSymulationAction;
struct CollisionEvent;
struct SimResult;

// The match as it is played on this device: it builds the table and the seats, rolls the balls in every frame
// in which no shot action does, and ends on the result. Matches over the network derive from it.
class MatchController : public PoolMatch {
public:
    FIELDS(MatchController, Component)

    void CreateChallengeBotPlayer() override;
    void CreatePlayer1() override;
    void CreatePlayer2() override;
    PoolBall& CreateBall(float ballScale) override;
    void RemoveFallingBody(KoruPhysics::PhysicsBody& body) override;
    void PlayerHit(PoolPlayerBase& player, const HitBallParams& hitParams) override;
    void ShowFollowThrough(const PoolPlayerBase& striker, const HitBallParams& hit) override;
    std::shared_ptr<ActionBase> CreateShotAction(const ShownShot& shot) override;
    void OfferRewind(ActionManager& queue, const MatchDisplay::RewindOffer& offer,
                     Completion<MatchDisplay::RewindAnswer> onAnswer) override;
    void ReturnBalls(ActionManager& queue, const Challenge& challenge, Completion<> onComplete) override;
    void RewindLastShot(ActionManager& queue, Completion<> onComplete) override;
    void ReplayLastShot(ActionManager& queue, std::shared_ptr<HitInfo> shot, Completion<> onComplete,
                        bool followsBall) override;
    void ReplayShots(ActionManager& queue, std::vector<EndOfTurnResult> shots) override;
    void ShowEnd(ActionManager& queue, bool isWon) override;
    void OnGameFinished(bool isPlayerWinner) override;
    void ShowGameDoneAnim(bool isPlayerWinner, GameDoneParams& result) override;
    void OnRematch() override; // the same again, and the other side breaks
    void OnCueChanged(const PoolCueDefinition& cue) override;

    void UpdateBodyPositions(); // the balls on the screen, between two steps

protected:
    void BuildTable() override;
    void LeaveScreen() override;
    void OnLateFrame(float seconds) override;
    int LateStepOrder() const override { return -1; } // before the balls follow their bodies

private:
    bool IsWonHere(bool isPlayerWinner) const;
    void OnShown(const std::vector<CollisionEvent*>& events, const SimResult& outcome);
    void AddSeat(PoolPlayerBase& pattern);
    PoolPlayerBase* TemplateFor(PoolGameParams::Opponent kind, bool isOpponent) const;
    float StepWorld(float seconds);
    Routine FollowThrough(int seat, HitBallParams hit);

    // For game types that queue their strikes. In turns: the next strike may come while the last shot is
    // still being judged.
    std::shared_ptr<DramaticHitSymulationAction> nextShot, lastShot;
    RoutineHandle followThrough;
    float stepFraction = 0, stepSeconds = 0; // how much of the next step has passed, and its length
};
