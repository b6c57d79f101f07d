#pragma once

#include "engine/data/Fields.h"
#include "play/ActionManager.h"
#include "play/MatchDisplay.h"
#include "play/PoolGameType.h"

struct NextTurn;

// Eight-ball, nine-ball and free pyramid, by the set of rules that the match names: against the computer, or
// with a friend at the same table. Every strike is an action of its own queue; when the balls rest, the shot
// is judged, and a message leads over to the next turn.
class ActionEightBallGameType : public PoolGameType, public WinnableGameType {
public:
    FIELDS(ActionEightBallGameType, Component)

    void Init(PoolMatch& poolMatch, std::shared_ptr<Challenge> challenge) override;
    void SetUpGame(int startingPlayer) override;
    void StartGame() override;

    void OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hitParams) override;
    void OnShotComplete() override;
    void OnTimeout() override;
    void ContinueFromShot(ContinueFromPointOption option, PositionBoundsType positionType) override;
    void OnGameWon(bool isPlayerWinner) override;

    // What the active player has on the tip: the person's choice, and nothing for the computer.
    const ChalkDefinition* GetActivePlayerChalk() const override;
    int cashSpent() const override { return gameScore.cashSpent; }
    int totalScore() const override { return MaxPottedBallsForPlayer(0); }
    int replaysUsed() const override { return gameScore.timesReplayed; }
    int GetReplaysLeft() const override; // free ones
    int GetActivePlayerBreakBallsNum() const override;
    int GetOtherPlayerBreakBallsNum(int seat) const override;
    int MaxScoreForPlayer(int seat) const override; // balls that the player can pot in this frame, at least 1
    int MaxPottedBallsForPlayer(int seat) const; // seat 0's longest run, whoever is asked for

private:
    struct Message {
        std::string title, subtitle; // nothing is shown without a title
        MatchDisplay::GameMessages::Conotation conotation = MatchDisplay::GameMessages::Conotation::Good;
        float seconds = 0.5f;
    };

    void SetUpDisplay();

    // After a shot.
    void CountPyramidPoints(bool isFoul);
    void ShowFoul(const FoulRule& foul) const;
    void KeepMissedPosition(bool isFoul);
    void OrderTable(bool isFoul);
    void FinishTurn(bool passes, TurnFinishReason reason);
    void TellWhyItIsOver(PoolPlayerBase& player, bool isFoul, ContinueFromPointOption option);
    void ContinueAfterLastShot(const PoolPlayerBase& player, ContinueFromPointOption option);

    bool IsTrickshot() const; // the last shot, by way of a cushion or another ball

    // The next turn.
    void StartTurn(const NextTurn& next);
    Message MessageFor(const StartTurnParams& turn, ContinueFromPointOption option) const;
    std::string GroupsTitle(const PoolPlayerBase& player) const;    // who has just got one
    void Show(const Message& message, const StartTurnParams& turn); // and then begins the turn
    void BeginTurn(const StartTurnParams& turn);
    void ShowActivePlayer() const;
    void SetStateToShot(const GameScore::PlayerShot& shot);

    void StopEverything();
    void CountInRoom(bool isWon) const;

    Ref<ActionManager> actionManager;
};
