#pragma once

#include "economy/SingleCurrencyPrice.h"
#include "engine/data/Fields.h"
#include "play/OpponentCommentator.h"
#include "play/PoolMatchEvents.h"
#include "play/display/Moments.h"
#include "rules/framework/TurnGameType.h"

// Eight-ball, nine-ball and free pyramid, by the set of rules that the match names: against the computer, or
// with a friend at the same table. A message leads over from one turn to the next.
class ActionEightBallGameType : public TurnGameType {
public:
    FIELDS(ActionEightBallGameType, Component)

    void SetUpGame(int startingPlayer) override;
    void OnTrickshot(const std::vector<TrickShotResult>& results) override;
    void OnShown(const HitInfo::Events& events, const SimResult& outcome) override;
    void OnGameWon(bool isPlayerWinner) override;

    int GetScoreForPlayer(int seat) const override; // at free pyramid
    int cashSpent() const override { return gameScore.cashSpent; }
    int totalScore() const override { return MaxPottedBallsForPlayer(0); }
    int replaysUsed() const override { return gameScore.timesReplayed; }
    int GetReplaysLeft() const override; // free ones
    void ReplayWholeGame() override;
    int GetActivePlayerBreakBallsNum() const override;
    int GetOtherPlayerBreakBallsNum(int seat) const override;
    int MaxScoreForPlayer(int seat) const override; // balls that the player can pot in this frame, at least 1
    int MaxPottedBallsForPlayer(int seat) const;    // seat 0's longest run, whoever is asked for

protected:
    void OnFrame(float seconds) override;
    void GreetPlayer(); // the computer does
    void LayBalls() override;
    void SetUpDisplay() override;
    void ShowActivePlayer() const override;
    static bool HasBallRamp(); // potted balls roll into it
    void Break(const StartTurnParams& turn) override;
    void ShowShot(const ShownShot& shot) override;

    // After a shot.
    void CountShot(const Verdict& verdict) override;
    void ShowVerdict(const Verdict& verdict) override;
    void GoOn(PoolPlayerBase& striker, const Verdict& verdict) override;
    void TellWhyItIsOver(const PoolPlayerBase& striker, bool isFoul, std::function<void()> goOn);
    void ContinueAfterLastShot(const PoolPlayerBase& striker, ContinueFromPointOption option);
    bool ShouldShowReplayAnimation(bool passes) const;
    void ShowReplay(); // beside the game, the person may take back the last shot
    void ApplyTheRewind(GameScore::PlayerShot& lastShot, int cost);
    void SetGrayscale(bool isActive) const;
    void CountRewind(GameScore::PlayerShot& shot, int cost);
    SingleCurrencyPrice RewindPrice() const;
    void SetStateToShot(const GameScore::PlayerShot& shot);
    bool IsTrickshot() const; // the last shot, by way of a cushion or another ball

    // The next turn.
    void Announce(const NextTurn& next) override;
    // The turn begins when the moment has been read, or beside it.
    void TellAndBegin(const MatchDisplay::Moment& moment, const StartTurnParams& turn, bool isAwaited);
    virtual void OnTurnBegun() {}
    void LetOpponentComment(std::function<void()> goOn); // on the last shot
    void Say(const OpponentComment& comment, float seconds, std::function<void()> goOn);
    ShotClassifierParameters Asked(std::shared_ptr<HitInfo> shot, const SimResult& outcome) const;

    void ShowResult(bool isPlayerWinner) override;
    void StopEverything();
    void CountInRoom(bool isWon) const;

    bool isShotRegretted = false; // the last one
    OpponentCommentator opponent; // what the computer says
};
