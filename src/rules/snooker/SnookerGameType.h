#pragma once

#include "cameras/ShotCameraController.h"
#include "engine/data/Fields.h"
#include "rules/framework/TurnGameType.h"
#include "rules/snooker/SnookerScore.h"

// A frame of snooker on the match's own world: it writes down what the balls do while they roll, keeps the
// clock of the turns, and judges each shot when they have come to rest.
class SnookerGameType : public TurnGameType {
public:
    using Score = SnookerScore;
    FIELDS(SnookerGameType, Component)

    const std::array<Score, 2>& GetScores() const { return scores; }
    Score* GetScoreObjectForPlayer(int seat) { return seat == 0 || seat == 1 ? &Of(seat) : nullptr; }
    int GetScoreForPlayer(int seat) const override;
    int GetScore() const override { return scores[0].points; }
    float GetTurnMaxTime() const override;
    float GetTurnSpentTime() const override { return currentHit->spentTime; }

    void Init(PoolMatch& poolMatch, std::shared_ptr<Challenge> challenge) override;
    void SetUpGame(int startingPlayer) override;
    void OnCollision(KoruPhysics::Collision& collision) override;
    void OnPutBallsBack() override { OnReplayShot(); }
    void OnReplayShot(); // after a miss: the offender plays it again
    void OnGameWon(bool isPlayerWinner) override;
    PlayerDisconnectResolution OnPlayerDisconnect(bool currentPlayerWasWaiting, int opponentExits) override;

    // Nobody can catch up any more, unless by fouls.
    bool IsGameWon() const { return IsGameWon(*currentHit); }
    bool IsGameWon(const HitInfo& hit) const;
    ContinueFromPointOption GetOptionForWin() const;
    int TotalScoreOnTable(const HitInfo& hit) const; // that can still be made
    int BallInGameCount() const;                     // without the cue ball
    bool IsAnyBallInGame() const { return BallInGameCount() > 0; }

protected:
    void OnFrame(float seconds) override;

private:
    // What the fouls of a shot come to.
    struct Penalty {
        bool isCuePotted = false;
        bool isTurnOver = false;       // the next player gets more than the turn
        bool isWithoutScratch = false; // a wrong ball, or none
        bool isMiss = false;           // the ball on was not hit
        int points = 0;                // for the other player
    };

    Score& Of(int seat) { return scores[static_cast<size_t>(seat)]; }

    Vector3 CueBallPlace() const;
    void LayBalls() override;
    void SetUpDisplay() override;
    void ShowActivePlayer() const override;
    void Break(const StartTurnParams& turn) override;
    void ShowScores();
    void SetPlayerBreak(); // on the board
    void ShowLabel(const std::string& text) const;

    // While balls roll.
    void ShowShot(const ShownShot& shot) override;
    void OnPot(const KoruPhysics::Collision& collision, const CollisionEvent& pot);
    bool IsFoulSoFar() const;
    bool IsTurnedBackAtJaws(KoruPhysics::Collision collision, const PoolBall& ball) const;
    bool IsHitNear() const; // the struck ball is about to hit something
    void RunTurnClock(float seconds);

    // After a shot.
    void CountShot(const Verdict& verdict) override;
    Penalty PenaltyOfShot() const;
    void CountPots();
    void ShowVerdict(const Verdict& verdict) override;
    bool IsMiss(const Verdict&) const override { return penalty.isMiss; }
    void OrderTable(bool isFoul) override;
    void FinishTurn(bool passes, TurnFinishReason reason) override;
    void PutBlackInTheGameIfNeeded();
    void GoOn(PoolPlayerBase& striker, const Verdict& verdict) override;
    void CountTimeout() override;
    void GoOnAfterTimeout() override;

    // The next turn.
    void Announce(const NextTurn& next) override;
    const PlayerTurn* MissedTurn() const;
    void SetStartAim(StartTurnParams& turn, bool isRepeat);

    Penalty penalty;                 // of the last shot
    std::array<Score, 2> scores;     // by seat
    ShotCameraController shotCamera; // has the view while balls roll
    bool isInOwnView = false;        // a person sees the strike from behind the cue until a hit is near
};
