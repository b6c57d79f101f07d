#pragma once

#include "base/Log.h"
#include "multiplayer/MIntro.h"
#include "play/ActionManager.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/turns/StateSerializerBase.h"
#include "rules/framework/MatchStart.h"
#include "rules/states/PoolGameState.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <set>
#include <utility>

// A game whose turns pass as whole states. Whoever's player is at the table writes down the strike, and then
// what has come of it; the match hands every state back, here and to all who watch, and only then is it
// played. So a match can stop after any shot, and go on from what was written.
//
// Game is played with the same verdicts either way; State is what it writes.
template<class Game, class State> class WrittenGameType : public Game {
public:
    using Game::activePlayerTag;
    using Game::currentHit;
    using Game::match;

    void StartGame() override {
        if (const auto& written = match->starter->gameParams->writtenState) return OnStateChanged(*written);
        MatchStart::SetupCurrentHit(*currentHit, *match);
        const StateRef first = NextState();
        first->model->turnNumber = 0;
        SetOption(*first, ContinueFromPointOption::Break);
        WriteBreak(*first);
        if (!first->IsThisClientResponsibleForStateChange(*this)) return;
        Display(first);
        Submit(first);
    }

    void OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hitParams) override {
        if (!IsResponsible()) return;
        const StateRef struck = state->Clone();
        struck->RecordStatesFromMatch(*match); // as the player found it
        struck->SetHitBallParams(hitParams, player.playerTag, *this);
        struck->AddCommand(Command::FireShot);
        Display(struck);
        Submit(struck);
    }

    void OnShotComplete() override {
        if (IsResponsible()) Game::OnShotComplete();
    }
    void OnTimeout() override {
        if (IsResponsible()) Game::OnTimeout();
    }

    void OnStateChanged(StateSerializerBase& serializer) override {
        const StateRef received = serializer.DeserializeState<State>();
        if (!received) return Log::Warning("A state of the match cannot be read, and is left out");
        Log::Info(std::string("State Changed game Done ") + (received->isGameDone() ? "True" : "False"));
        if (match->gameDone) return;
        if (!received->isGameDone()) return Display(received);
        state = received;
        const Ref<PoolPlayerBase> striker = currentHit->playerThatHit; // the result asks who it was
        SetTable(*received);
        currentHit->playerThatHit = striker;
        OnGameWon(received->GetPlayerTagThatWon(*this) == 0);
    }

    void OnLeave() override { Forget(); }
    void OnGameWon(bool isPlayerWinner) override {
        Forget();
        Game::OnGameWon(isPlayerWinner);
    }

    std::shared_ptr<KoruISerializableObject> CreateWinState(PoolPlayerBase& winner) override {
        const StateRef won = NextState();
        won->SetPlayerTagThatWon(winner.playerTag, *this);
        return won;
    }
    PoolPlayerBase* playerThatWon() const override {
        return state && state->isGameDone() ? match->GetPlayer(state->GetPlayerTagThatWon(*this)) : nullptr;
    }

    int GetActivePlayerBreakBallsNum() const override {
        return state ? state->PottedBallsInLastBreak(activePlayerTag(), *this) : 0;
    }
    int GetOtherPlayerBreakBallsNum(int seat) const override {
        return state ? state->PottedBallsInLastBreak((seat + 1) % 2, *this) : 0;
    }

protected:
    using StateRef = std::shared_ptr<State>;
    using Command = PoolGameState::Command;

    virtual void WriteBreak(State& first) const = 0; // where the cue ball may lie
    virtual void StartNewTurn(const State& shown) = 0;

    // The table as it lies, and the turn of the active player. What led there is added by who knows it. The
    // score goes on in one record, so each state has one successor.
    StateRef NextState() const {
        auto next = std::make_shared<State>();
        if (state) {
            next->model->gameScore = state->model->gameScore;
            next->model->turnNumber = state->model->turnNumber + 1;
        }
        next->CreateUniqueStateTurnId();
        next->SetActivePlayerTag(activePlayerTag(), *this);
        next->SetPlayerTagThatHasStripes(currentHit->playerIndexThatHasStripes, *this);
        next->RecordStatesFromMatch(*match);
        next->AddCommand(Command::StartNewTurn);
        return next;
    }
    static void SetOption(State& next, ContinueFromPointOption option) {
        next.model->startTurnParams->continueOption = static_cast<int32_t>(option);
    }
    static void SetBounds(State& next, PositionBoundsType bounds) {
        next.model->startTurnParams->repositionType = static_cast<int32_t>(bounds);
    }
    // The other player has the ball in hand, or breaks if nobody has. Two devices judge alike.
    void SetTurnAfterTimeout(State& next) const {
        const auto& opponent = match->starter->gameParams->multiplayerParams.opponentIntro;
        const bool isRackWhole = state->continueOption() == ContinueFromPointOption::Break &&
                                 (!opponent || opponent->breaksAfterTimeout());
        SetOption(next, isRackWhole ? ContinueFromPointOption::Break : ContinueFromPointOption::StartTurn);
        SetBounds(next, PositionBoundsType::KeepInTable);
        if (isRackWhole) WriteBreak(next);
    }
    void Submit(const StateRef& next) { match->SumbitNewState(next); }
    bool IsResponsible() const { return state && state->IsThisClientResponsibleForStateChange(*this); }

    virtual void SetTable(const State& shown) {
        shown.SetState(*match);
        Game::SetActivePlayerTag(shown.GetActivePlayerTag(*this));
        MatchStart::SetupCurrentHit(*currentHit, *match);
        currentHit->turnNumber = shown.TurnNumber();
        currentHit->continueFromPointOption = shown.continueOption();
    }

    // Whoever shows the shot tells when it has been seen.
    void OnShotSeen() {
        isShotRunning = false;
        if (const StateRef next = std::exchange(waiting, nullptr)) Display(next);
    }

    StateRef state;   // that is shown
    StateRef waiting; // until its predecessor's shot has been seen
    bool isShotRunning = false;

private:
    // A state comes again and again: with a strike added, and back from whoever passes it on. Each command is
    // carried out once.
    void Display(const StateRef& received) {
        const auto& commands = received->model->commands;
        const auto isDone = [&](const auto& command) {
            return executedCommands.contains(command->commandId.value_or(""));
        };
        if (std::ranges::all_of(commands, isDone)) return;
        if (state && received->TurnNumber() < state->TurnNumber()) { // played anew from there
            Game::actionManager->StopAllActions();
            isShotRunning = false;
        }
        if (isShotRunning && received->stateTurnId() != state->stateTurnId()) {
            waiting = received;
            return;
        }
        state = received;
        for (const auto& command : commands)
            executedCommands.insert(command->commandId.value_or(""));
        // A strike that is known already need not wait for somebody to aim.
        if (received->ContainsCommand(Command::FireShot)) return FireShot(*received);
        StartNewTurn(*received);
    }

    void FireShot(const State& shown) {
        Log::Info("TG-COMMAND - FIRE SHOT COMMAND");
        SetTable(shown);
        PoolPlayerBase& player = *shown.GetActivePlayer(*this);
        const HitBallParams hit = shown.hitBallParams();
        match->KeepBallsInOrder();
        player.turnParams = shown.GetMatchStartTurnParams(*this);
        isShotRunning = true;
        Game::OnPlayerHitBall(player, hit);
    }

    void Forget() {
        isShotRunning = false;
        waiting = nullptr;
    }

    std::set<std::string> executedCommands;
};
