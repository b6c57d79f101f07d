#include "match/states/PoolMatchState.h"

#include "base/Log.h"
#include "play/MatchRecorder.h"
#include "play/PoolGameType.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/shots/HitInfo.h"
#include "play/turns/StateSerializerBase.h"
#include "rules/states/SnookerState.h"
#include "table/world/KoruPWorld.h"

DESCRIBED(PoolMatchState)

using Command = GameStateCommand::CommandType;

void PoolMatchState::PlayerHit(PoolPlayerBase& player, const HitBallParams& hitParams) {
    Log::Info("Player Hit");
    ui->HideAllPlayerItems();
    ui->world->ClearWorldEnumerator();
    lastHitBallParams = hitParams;
    HitInfo& hit = *gameType->currentHit;
    hit.hitBallParams = hitParams;
    hit.playerThatHit = &player;
    hit.commands.NewCommand(Command::HitBall);
    SnookerState state(*this);
    state.SaveLocalStateToModel(hit);
    HandOn(state);
    if (MatchRecorder* recorder = matchRecorder()) recorder->OnPlayerHitBall(*this, hitParams);
}

void PoolMatchState::OnStateChangedStartTurn(const StartTurnParams& turnParams) {
    HitInfo& hit = *gameType->currentHit;
    hit.commands.Clear();
    hit.startTurnParams = turnParams;
    hit.commands.NewCommand(Command::StartTurn);
    SnookerState state(*this);
    state.SaveLocalStateToModel(hit);
    lastState = std::make_shared<StateSerializerBase>(state);
    HandOn(state);
}

void PoolMatchState::HandOn(SnookerState& state) { gameType->OnStateChanged(state); }
