#include "rules/states/StatePoolGameType.h"

#include "base/Log.h"
#include "cues/PoolCueProperties.h"
#include "engine/core/GameClock.h"
#include "engine/text/Format.h"
#include "foundation/localisation/L10NString.h"
#include "play/ActionManager.h"
#include "play/MatchDisplay.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/ShownShot.h"
#include "play/StateSerializerBase.h"
#include "rules/framework/MatchStart.h"
#include "rules/framework/StrHelper.h"
#include "rules/states/PoolGameState.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <utility>

DESCRIBED(StatePoolGameType)

using Command = PoolGameState::Command;
using enum ContinueFromPointOption;

namespace {

// A text of the other side: no marks, no symbols, and no more than a line.
std::string Harmless(std::string text) {
    constexpr size_t longest = 60;
    std::erase_if(text, [](char c) { return c == '[' || c == ']' || c == '(' || c == ')'; });
    size_t end = std::min(text.size(), longest);
    while (end < text.size() && end > 0 && (text[end] & 0xC0) == 0x80)
        end--; // not within a letter
    return text.substr(0, end);
}

} // namespace

// -- What is written down

void StatePoolGameType::StartGame() {
    if (const auto& written = match->starter->gameParams->writtenState) return OnStateChanged(*written);
    MatchStart::SetupCurrentHit(*currentHit, *match);
    State first = NextState();
    first->model->turnNumber = 0;
    first->model->startTurnParams->continueOption = static_cast<int32_t>(ContinueFromPointOption::Break);
    first->model->startTurnParams->repositionType = static_cast<int32_t>(PositionBoundsType::FirstBreak);
    if (!first->IsThisClientResponsibleForStateChange(*this)) return;
    Display(first);
    Submit(first);
}

// The table as it lies, and the turn of the active player. What led there is added by who knows it.
StatePoolGameType::State StatePoolGameType::NextState() const {
    auto next = std::make_shared<PoolGameState>();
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

bool StatePoolGameType::IsResponsible() const {
    return state && state->IsThisClientResponsibleForStateChange(*this);
}

void StatePoolGameType::Submit(const State& next) { match->SumbitNewState(next); }

void StatePoolGameType::OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hitParams) {
    if (!IsResponsible()) return;
    const State struck = state->Clone();
    struck->SetHitBallParams(hitParams, player.playerTag, *this);
    struck->AddCommand(Command::FireShot);
    Display(struck);
    Submit(struck);
}

void StatePoolGameType::OnShotComplete() {
    if (IsResponsible()) ActionEightBallGameType::OnShotComplete();
}

void StatePoolGameType::GoOn(PoolPlayerBase&, const Verdict& verdict) {
    Log::Info("Create new state from completed shot");
    const State next = NextState();
    auto& turn = *next->model->startTurnParams;
    turn.continueOption =
        static_cast<int32_t>(verdict.isFoul ? ContinueFromPointOption::StartTurn : ContinueTurn);
    turn.didNominateBallTypeInThisTurn = verdict.isGroupGiven;
    const bool isBreakAgain =
        verdict.ballInHand && verdict.ballInHand->myRuleType() == FoulRuleType::IllegalBreakType;
    turn.repositionType = static_cast<int32_t>(isBreakAgain         ? PositionBoundsType::FirstBreak
                                               : verdict.ballInHand ? PositionBoundsType::KeepInTable
                                                                    : PositionBoundsType::CantMove);
    turn.foulReason = Judge::FoulName(*currentHit);
    turn.isNominationNeeded =
        StartTurnParams::StartTurn(match->GetPlayer(activePlayerTag()), false, false, {}, match.Get())
            .isNominationOfPocketNeeded;
    if (verdict.end) next->SetPlayerTagThatWon(*verdict.end == Win ? 0 : 1, *this);
    next->AddShotFromHitInfo(*this, *currentHit, verdict.isFoul);
    Submit(next);
}

void StatePoolGameType::OnTimeout() {
    if (IsResponsible()) ActionEightBallGameType::OnTimeout();
}

void StatePoolGameType::GoOnAfterTimeout() {
    const State next = NextState();
    auto& turn = *next->model->startTurnParams;
    turn.continueOption = static_cast<int32_t>(ContinueFromPointOption::StartTurn);
    turn.repositionType = static_cast<int32_t>(PositionBoundsType::KeepInTable);
    turn.foulReason = "Time ran out";
    next->AddShotFromTimeout(*this, OtherSeat());
    Submit(next);
}

std::shared_ptr<KoruISerializableObject> StatePoolGameType::CreateWinState(PoolPlayerBase& winner) {
    const State won = NextState();
    won->SetPlayerTagThatWon(winner.playerTag, *this);
    return won;
}

// -- What is shown

void StatePoolGameType::OnStateChanged(StateSerializerBase& serializer) {
    const State received = serializer.DeserializeState<PoolGameState>();
    if (!received) return Log::Warning("A state of the match cannot be read, and is left out");
    Log::Info(std::string("State Changed game Done ") + (received->isGameDone() ? "True" : "False"));
    if (match->gameDone) return;
    if (!received->isGameDone()) return Display(received);
    state = received;
    SetTable(*received);
    OnGameWon(received->GetPlayerTagThatWon(*this) == 0);
}

// A state comes again and again: with a strike added, and back from whoever passes it on.
void StatePoolGameType::Display(const State& received) {
    std::vector<Command> toDo;
    for (const auto& command : received->model->commands)
        if (!executedCommands.contains(command->commandId.value_or("")))
            toDo.push_back(static_cast<Command>(command->type));
    if (toDo.empty()) return;
    if (state && received->TurnNumber() < state->TurnNumber()) { // played anew from there
        actionManager->StopAllActions();
        isShotRunning = false;
    }
    if (isShotRunning && received->stateTurnId() != state->stateTurnId()) {
        waiting = received;
        return;
    }
    state = received;
    for (const auto& command : received->model->commands)
        executedCommands.insert(command->commandId.value_or(""));
    // A strike that is known already need not wait for somebody to aim.
    if (received->ContainsCommand(Command::FireShot)) return FireShot(*received);
    StartNewTurn(*received);
}

void StatePoolGameType::SetTable(const PoolGameState& shown) {
    shown.SetState(*match);
    SetActivePlayerTag(shown.GetActivePlayerTag(*this));
    MatchStart::SetupCurrentHit(*currentHit, *match);
    currentHit->playerIndexThatHasStripes = shown.GetPlayerTagThatHasStripes(*this);
    currentHit->turnNumber = shown.TurnNumber();
    currentHit->continueFromPointOption = shown.continueOption();
    match->ui->poolScoreBoard->SetBallsType(currentHit->playerIndexThatHasStripes);
}

void StatePoolGameType::FireShot(const PoolGameState& shown) {
    Log::Info("TG-COMMAND - FIRE SHOT COMMAND");
    SetTable(shown);
    PoolPlayerBase& player = *shown.GetActivePlayer(*this);
    const HitBallParams hit = shown.hitBallParams();
    match->cueBall->body().currentTransform = {hit.cueBallPosition, hit.cueBallRotation};
    match->KeepBallsInOrder();
    player.turnParams = shown.GetMatchStartTurnParams(*this);
    isShotRunning = true;
    TurnGameType::OnPlayerHitBall(player, hit);
}

void StatePoolGameType::ShowShot(const ShownShot& shot) {
    ShownShot shown = shot;
    shown.onComplete = [self = Ref<StatePoolGameType>(this), then = shot.onComplete] {
        if (!self) return;
        if (then) then();
        self->isShotRunning = false;
        if (const State next = std::exchange(self->waiting, nullptr)) self->Display(next);
    };
    ActionEightBallGameType::ShowShot(shown);
}

void StatePoolGameType::StartNewTurn(const PoolGameState& shown) {
    useSyncCountDown = false;
    match->StopTurn();
    SetTable(shown);
    HitInfo& hit = *currentHit;
    hit.inGame = true;
    hit.startTurnParams = shown.GetMatchStartTurnParams(*this);
    match->ui->bigTimeLabel->SetActive(false);
    Log::Info(Text::Format("TG-COMMAND - START NEW TURN COMMAND {0} turnId {1}", shown.TurnNumber(),
                           shown.stateTurnId()));
    Show(MessageFor(shown, hit.startTurnParams), hit.startTurnParams);
    match->OnGameTypeDisplayedGameStateChanged(hit, !waiting);
    if (shown.continueOption() != ContinueTurn)
        match->ui->sounds->PlaySoundType(MatchDisplay::SnookerSounds::HitObject::ChangeTurn, 1);
}

StatePoolGameType::Message StatePoolGameType::MessageFor(const PoolGameState& shown,
                                                         const StartTurnParams& turn) const {
    using Conotation = MatchDisplay::GameMessages::Conotation;
    const bool isHuman = turn.player->isHumanPlayer();
    Message message{.conotation = isHuman ? Conotation::Good : Conotation::Bad};
    const auto option = shown.continueOption();
    if (option == ContinueFromPointOption::Break) {
        message.title = StrHelper::GetBreakLabel(*match, activePlayerTag());
        message.seconds = 1;
    } else if (option == ContinueTurn) {
        if (shown.model->startTurnParams->didNominateBallTypeInThisTurn)
            message.title = GroupsTitle(*turn.player);
    } else {
        const PoolGameState::Shot* last = shown.lastShot();
        const std::string foul = shown.model->startTurnParams->foulReason.value_or("");
        message.title = !last                  ? StrHelper::GetTurnLabel(*match, activePlayerTag())
                        : isHuman              ? StrHelper::Title("your turn!")
                        : last->isTimeout      ? StrHelper::Title("timeout")
                        : !turn.canMoveCueBall ? StrHelper::Title("opponent's turn")
                        : foul.empty()         ? StrHelper::Title("foul")
                                               : Harmless(foul);
        if (turn.canMoveCueBall) {
            message.subtitle = StrHelper::Title("ball in hand");
            message.seconds = 1.5f;
        }
    }
    return message;
}

// -- The clock

float StatePoolGameType::GetTurnMaxTime() const {
    const PoolGameParams& params = *match->starter->gameParams;
    const PoolPlayerBase* player = match->GetActivePlayer();
    const PoolCueProperties* cue = player ? player->GetUsedCueProperties() : nullptr;
    return params.maxTimeForPlayerTurn + currentHit->additionalTime +
           (currentHit->startTurnParams.canMoveCueBall ? params.addedTimeForBallInHand : 0) +
           (cue && cue->cue ? cue->addedTime() : 0);
}

void StatePoolGameType::OnFrame(float) {
    if (!state || state->isGameDone() || match->gameDone || !currentHit->inGame || isShotRunning ||
        currentHit->isTimeout)
        return;
    const PoolGameParams& params = *match->starter->gameParams;
    if (!(activePlayerTag() == 0 ? params.canCountPlayer1Time : params.canCountPlayer2Time)) return;
    RunClock(GameClock::Current().RealDeltaWithPause());
}

void StatePoolGameType::RunClock(float seconds) {
    const float total = GetTurnMaxTime(), before = total - currentHit->spentTime;
    currentHit->spentTime += seconds;
    if (useSyncCountDown) return;
    ShowClock(before - seconds, before, total);
    if (currentHit->spentTime <= total) return;
    currentHit->isTimeout = true;
    match->OnShotComplete(true);
}

void StatePoolGameType::ShowClock(float left, float before, float total) {
    PoolMatchUI& ui = *match->ui;
    ui.poolVSScoreBoard->SetTimeRemaining(activePlayerTag(), left, before, Clamp01(left / total),
                                          before == total);
    ui.bigTimeLabel->SetTimeRemaining(left, before);
    using Sound = MatchDisplay::SnookerSounds::HitObject;
    constexpr Sound ticks[] = {Sound::Timeout,    Sound::Clocktick1, Sound::Clocktick2,
                               Sound::Clocktick3, Sound::Clocktick4, Sound::Clocktick5};
    const PoolPlayerBase* player = match->GetActivePlayer();
    if (!player || !player->isHumanPlayer()) return;
    for (int second = 0; second < 6; second++)
        if (before > static_cast<float>(second) && left <= static_cast<float>(second))
            ui.sounds->PlaySoundType(ticks[second], 1);
}

void StatePoolGameType::SetRemainingTime(float totalSeconds, float spentSeconds) {
    if (totalSeconds == 0) return;
    const float before = std::exchange(useSyncCountDown, true) ? previousRemainingTime : totalSeconds;
    previousRemainingTime = totalSeconds - spentSeconds;
    ShowClock(previousRemainingTime, before, totalSeconds);
}

// -- The end, and what others ask

PoolPlayerBase* StatePoolGameType::playerThatWon() const {
    return state && state->isGameDone() ? match->GetPlayer(state->GetPlayerTagThatWon(*this)) : nullptr;
}

void StatePoolGameType::OnGameWon(bool isPlayerWinner) {
    isShotRunning = false;
    waiting = nullptr;
    ActionEightBallGameType::OnGameWon(isPlayerWinner);
}

void StatePoolGameType::OnLeave() {
    Log::Info("StatePoolGameType:On Leave");
    isShotRunning = false;
    waiting = nullptr;
}

int StatePoolGameType::GetActivePlayerBreakBallsNum() const {
    return state ? state->PottedBallsInLastBreak(activePlayerTag(), *this) : 0;
}

int StatePoolGameType::GetOtherPlayerBreakBallsNum(int seat) const {
    return state ? state->PottedBallsInLastBreak((seat + 1) % 2, *this) : 0;
}
