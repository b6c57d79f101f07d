#pragma once

#include "cameras/ShotCameraController.h"
#include "engine/data/Fields.h"
#include "play/PoolGameType.h"
#include "rules/snooker/SnookerScore.h"

struct NextTurn;
struct PocketContact;

// A frame of snooker on the match's own world: it writes down what the balls do while they roll, keeps the
// clock of the turns, and judges each shot when they have come to rest.
class SnookerGameType : public PoolGameType, public WinnableGameType {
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
    void StartGame() override;

    void OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hitParams) override;
    void OnCollision(KoruPhysics::Collision& collision) override;
    void OnShotComplete() override;
    void OnTimeout() override;
    void OnPutBallsBack() override { OnReplayShot(); }
    void OnReplayShot(); // after a miss: the offender plays it again
    void ContinueFromShot(ContinueFromPointOption option, PositionBoundsType positionType) override;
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
    struct Verdict {
        bool isFoul = false;
        bool isCuePotted = false;
        bool isTurnOver = false;       // the next player gets more than the turn
        bool isWithoutScratch = false; // a wrong ball, or none
        bool isMiss = false;           // the ball on was not hit
        int points = 0;                // for the other player
    };

    Score& Of(int seat) { return scores[static_cast<size_t>(seat)]; }
    int OtherSeat() const { return (activePlayerTag() + 1) % 2; }

    Vector3 CueBallPlace() const;
    void CreateBalls();
    void SetUpDisplay();
    void ShowActivePlayer() const;
    void ShowScores();
    void SetPlayerBreak(); // on the board
    void ShowLabel(const std::string& text) const;

    // While balls roll.
    void OnPot(KoruPhysics::Collision& collision, const PocketContact& pot);
    bool IsFoulSoFar() const;
    bool IsTurnedBackAtJaws(const KoruPhysics::Collision& collision) const;
    bool IsHitNear() const; // the struck ball is about to hit something
    void RunTurnClock(float seconds);

    // After a shot.
    Verdict JudgeShot();
    void KeepMissedPosition(bool isMiss);
    void BringCueBallBack();
    void CountPots();
    void OrderTable(bool isFoul);
    void PassTurn();
    void PutBlackInTheGameIfNeeded();
    void ContinueAfter(const Verdict& verdict);

    // The next turn.
    void StartTurn(const NextTurn& next);
    const PlayerTurn* MissedTurn() const;
    void SetStartAim(StartTurnParams& turn, bool isRepeat);

    std::array<Score, 2> scores;     // by seat
    ShotCameraController shotCamera; // has the view while balls roll
    bool isInOwnView = false;        // a person sees the strike from behind the cue until a hit is near
};
