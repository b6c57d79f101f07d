#pragma once

#include "rules/eightball/ActionEightBallGameType.h"

#include <set>

class PoolGameState;

// Eight-ball and nine-ball whose turns pass as whole states. Whoever's player is at the table writes down the
// strike, and then what has come of it; the match hands every state back, here and to all who watch, and only
// then is it played. So a match can stop after any shot, and go on from what was written.
class StatePoolGameType : public ActionEightBallGameType {
public:
    FIELDS(StatePoolGameType, Component)

    void StartGame() override;
    void OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hitParams) override;
    void OnShotComplete() override;
    void OnTimeout() override;
    void OnStateChanged(StateSerializerBase& state) override;
    void OnLeave() override;
    void OnGameWon(bool isPlayerWinner) override;
    std::shared_ptr<KoruISerializableObject> CreateWinState(PoolPlayerBase& winner) override;

    PoolPlayerBase* playerThatWon() const override;
    float GetTurnMaxTime() const override;
    float GetTurnSpentTime() const override { return currentHit->spentTime; }
    void SetRemainingTime(float totalSeconds, float spentSeconds) override; // the other side's clock
    int GetActivePlayerBreakBallsNum() const override;
    int GetOtherPlayerBreakBallsNum(int seat) const override;

protected:
    void OnFrame(float seconds) override;

private:
    using State = std::shared_ptr<PoolGameState>;

    void ShowShot(const ShownShot& shot) override;

    // What comes next is written down.
    void GoOn(PoolPlayerBase& striker, const Verdict& verdict) override;
    void GoOnAfterTimeout() override;
    State NextState() const;
    void Submit(const State& next);
    bool IsResponsible() const;

    // And then played, each command once.
    void Display(const State& received);
    void FireShot(const PoolGameState& shown);
    void StartNewTurn(const PoolGameState& shown);
    Message MessageFor(const PoolGameState& shown, const StartTurnParams& turn) const;
    void SetTable(const PoolGameState& shown);

    void RunClock(float seconds);
    void ShowClock(float left, float before, float total);

    State state;   // that is shown
    State waiting; // until its predecessor's shot has been seen
    std::set<std::string> executedCommands;
    bool isShotRunning = false;
    bool useSyncCountDown = false; // the other side tells how long the turn still lasts
    float previousRemainingTime = 0;
};
