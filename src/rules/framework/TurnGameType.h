#pragma once

#include "play/PoolGameType.h"
#include "rules/framework/Judge.h"

#include <set>

class ActionManager;
struct NextTurn;
struct ShownShot;

// The turn that all games share: strike, verdict, table, next turn. A mode derives from it and says what is
// its own, which is the rack, the score and what players read. Its rules come as lists from RulesConfig.json.
// The smallest mode has LayBalls alone.
class TurnGameType : public PoolGameType, public WinnableGameType {
public:
    void Init(PoolMatch& poolMatch, std::shared_ptr<Challenge> challenge) override;
    void SetUpGame(int startingPlayer) override;
    void StartGame() override;
    void OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hitParams) override;
    void OnShotComplete() override;
    void OnTimeout() override;
    void ContinueFromShot(ContinueFromPointOption option, PositionBoundsType positionType) override;
    using PoolGameType::OnStateChanged;
    void OnStateChanged(SnookerState& state) override;
    void OnGameWon(bool isPlayerWinner) override;

    // What the active player has on the tip: people's own choice, and nothing for the computer.
    const ChalkDefinition* GetActivePlayerChalk() const override;

    // How long the turn lasts: as long as its player's device says, else what the game gives, more with the
    // ball in hand, and the seconds of the cue.
    float GetTurnMaxTime() const final;
    float GetTurnSpentTime() const override { return currentHit->spentTime; }
    void SetRemainingTime(float totalSeconds, float spentSeconds) override;

protected:
    struct Verdict : Judge::Fouls {
        std::optional<ContinueFromPointOption> end; // a rule has decided the frame
        bool isGroupGiven = false;                  // stripes and solids have their players from now on
    };

    // -- Before the first turn

    virtual void SeatPlayers();  // both
    virtual void LayBalls() = 0; // the cue ball too
    bool IsLaidOut() const;      // a position against the computer, and no rack
    virtual void SetUpDisplay() {}
    virtual void ShowActivePlayer() const {}
    // The cue ball is in hand, behind the head string unless the mode says otherwise.
    virtual void Break(const StartTurnParams& turn) { BeginTurn(turn); }

    // -- The strike

    // As an action of the queue, which reports the shot complete when it has been seen. A mode whose balls
    // roll on the match's own world has its own way.
    virtual void ShowShot(const ShownShot& shot);

    // -- A finished shot, in the order of the questions

    virtual void CountShot(const Verdict&) {} // before the rules say who has won
    virtual void ShowVerdict(const Verdict&) {}
    virtual bool IsMiss(const Verdict& verdict) const { return verdict.isFoul; } // may be put back
    virtual void OrderTable(bool isFoul);
    virtual void FinishTurn(bool passes, TurnFinishReason reason);
    virtual void GoOn(PoolPlayerBase& striker, const Verdict& verdict);
    // The same, but a remarkable shot of a person is seen once more first.
    void GoOnAfterReplay(PoolPlayerBase& striker, const Verdict& verdict);
    void AfterReplay(PoolPlayerBase& striker, bool isFoul, std::function<void()> goOn);
    // A turn without a strike skips the questions.
    virtual void CountTimeout() {}
    virtual void GoOnAfterTimeout();

    // -- The next turn

    // What players read before it begins; the book of the coming shot is open, and tells how it starts.
    virtual void Announce(const NextTurn&) { BeginTurn(currentHit->startTurnParams); }
    void BeginTurn(const StartTurnParams& turn);

    // -- The clock, for games whose turns have one

    struct ShownClock {
        float left = 0, before = 0, total = 0; // seconds: now, and a frame ago
        bool isCounting = true;                // else the player may take his time
    };
    virtual void RunTurnClock(float seconds);
    virtual void ShowClock(const ShownClock&) {}

    // -- The end, unless the owner of the match shows one

    virtual void ShowResult(bool isPlayerWinner);

    void TellGroups() const; // to the seats, whose are which, or nobody's any more
    // Goals count no shot that was taken back.
    void KeepGoals() const;
    void TakeBackGoals() const;
    void TellGoals(bool isFoul);
    int OtherSeat() const { return (activePlayerTag() + 1) % 2; }

    Ref<ActionManager> actionManager;

private:
    void TellChat(const PoolPlayerBase& striker, bool isFoul) const;
    void LetGuestsRemark(bool isFoul);
    void KeepMissedPosition(bool isMiss);
    bool IsWorthReplay(const PoolPlayerBase& striker, bool isFoul) const;
    void StartTurn(const NextTurn& next);
    void CarryOut(GameStateCommand::CommandType command);

    std::set<std::string> executedLocalCommands; // by id
    float toldTurnSeconds = 0;                   // by the other device, of this turn
};
