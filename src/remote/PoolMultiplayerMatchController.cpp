#include "remote/PoolMultiplayerMatchController.h"

#include "base/Log.h"
#include "cues/PoolCueDefinition.h"
#include "cues/PoolCueProperties.h"
#include "engine/core/GameClock.h"
#include "multiplayer/MIntro.h"
#include "play/PoolGameType.h"
#include "play/PoolStarter.h"
#include "remote/RemotePlayer.h"
#include "table/PoolBall.h"

DESCRIBED(PoolMultiplayerMatchController)

using enum ContinueFromPointOption;

namespace {

double MessageTime() { return GameClock::Current().SteadySeconds(); }

} // namespace

void PoolMultiplayerMatchController::Init(PoolStarter& poolStarter, PoolGameType& poolGameType) {
    MultiplayerMatch::Init(poolStarter, poolGameType);
    messages = Network().onMessageReceived.Subscribe([self = Ref(this)](KoruNetwork&) {
        if (self) self->Listen();
    });
}

DisconnectHandlerBase& PoolMultiplayerMatchController::AddDisconnectHandler(KoruNetworkRelay& relay) {
    auto& handler = Owner().Add<DisconnectHandler>();
    handler.Init(*this, relay, Online().supportRoomNameGUID, Online().roomInfo);
    return handler;
}

// -- What is said

// Until he answers it is kept: it may be lost with the line.
void PoolMultiplayerMatchController::Tell(Message message) {
    unanswered.push_back(std::move(message));
    unanswered.back()(Network());
    toldAt = MessageTime();
}

void PoolMultiplayerMatchController::Repeat() {
    for (Message& message : unanswered)
        message(Network());
    toldAt = MessageTime();
}

void PoolMultiplayerMatchController::OnFrame(float seconds) {
    constexpr double longestAnswer = 5;
    MultiplayerMatch::OnFrame(seconds);
    if (gameDone || !disconnectHandler) return;
    if (ending && IsEndHeard())
        return MultiplayerMatch::OnContinueFromPoint(*ending, PositionBoundsType::CantMove);
    if (!disconnectHandler->isConnectionOk()) return;
    if (!isStarted) return Begin();
    if (!unanswered.empty() && MessageTime() - toldAt > longestAnswer) Repeat();
    AgreeOnTurn();
}

// Each says every second that he is ready, until he has heard the other one.
void PoolMultiplayerMatchController::Begin() {
    constexpr double pause = 1;
    if (MessageTime() - greetedAt >= pause) Greet();
    isStarted = hasHeardGreeting;
    if (isStarted && comingTurn) StartTurn(StartTurnParams(*comingTurn));
}

void PoolMultiplayerMatchController::Greet() {
    greetedAt = MessageTime();
    Network().Send(KoruNetworkMessageType::InitGameSync, KoruNetwork::reliable, 0);
}

void PoolMultiplayerMatchController::Deserialize(int type, KoruNetwork& network) {
    using enum KoruNetworkMessageType;
    constexpr size_t mostUnheard = 8; // nobody can be so far ahead
    const bool isRoomLeft = heard.size() < mostUnheard;
    switch (static_cast<KoruNetworkMessageType>(type)) {
    case InitGameSync: // who says it again has missed our answer
        if (!std::exchange(hasHeardGreeting, true) || MessageTime() - greetedAt > 2) Greet();
        return;
    case HitBallMessage: {
        const MHitBall strike = MHitBall::Read(network);
        if (!isRoomLeft || (lastStrike && strike.IsSameStrike(*lastStrike))) return;
        return heard.push_back(*(lastStrike = strike));
    }
    case GameScoreSync: {
        const MGameScoreSync result = MGameScoreSync::Read(network);
        if (isRoomLeft && result != lastResult) heard.push_back(*(lastResult = result));
        return;
    }
    case StartTurn: {
        const MStartTurn start = MStartTurn::Read(network);
        const bool isExpected = heard.empty() ? isRemoteTurn() && !IsHisShot()
                                              : std::holds_alternative<MGameScoreSync>(heard.back());
        if (isRoomLeft && isExpected) heard.push_back(start); // else it comes again, after what was lost
        return;
    }
    case StartTurnReceived:
        if (gameDone || !comingTurn || isRemoteTurn()) return;
        unanswered.clear();
        return BeginTurn();
    case ReconnectSync:
        return HearReconnect(MGameScoreSync::Read(network));
    case OnCueChanged: {
        const MCueChaged changed = MCueChaged::Read(network);
        if (RemotePlayer* opponent = Opponent(); opponent && isRemoteTurn())
            opponent->SetCue(changed.cueName);
        return;
    }
    case MAimPos: {
        const MRemotePosInfo heardAim = MRemotePosInfo::Read(network);
        if (RemotePlayer* opponent = Opponent()) opponent->OnAimPosUpdate(heardAim);
        return;
    }
    default:
        return MultiplayerMatch::Deserialize(type, network);
    }
}

void PoolMultiplayerMatchController::SendAim() {
    constexpr double pause = 0.5;
    if (MessageTime() - aimSentAt < pause || !disconnectHandler->isConnectionOk()) return;
    aimSentAt = MessageTime();
    const MRemotePosInfo now{.aimAngle = aim.aimAngle,
                             .cueBallPos = aim.cueBallPos,
                             .cueBallOrientation = cueBall->body().currentTransform.rotation,
                             .cuePos = aim.cueBallPos,
                             .spin = aim.spin,
                             .power = aim.power};
    if (now != sentAim) (sentAim = now).Send(Network());
}

void PoolMultiplayerMatchController::OnCueChanged(const PoolCueDefinition& cue) {
    MultiplayerMatch::OnCueChanged(cue);
    if (!isRemoteTurn()) MCueChaged{cue.cueName, cue.aimLineLength}.Send(Network());
}

// -- The turn

// Nobody's time runs until both know of it.
void PoolMultiplayerMatchController::StartTurn(const StartTurnParams& turnParams) {
    comingTurn = turnParams;
    gameType->currentHit->inGame = false;
    if (!isStarted || isRemoteTurn()) return;
    MStartTurn start{.startTurnParams = turnParams};
    start.startTurnParams.playerTag = 1; // to him
    start.startTurnParams.player = nullptr;
    const PoolCueProperties* cue = players[0]->GetUsedCueProperties();
    if (cue && cue->cue) {
        start.cueName = cue->cue->cueName;
        start.maxObjectBallLineLength = start.maxCueBallLineLength = cue->aimLineLength();
    }
    Tell([start](KoruNetwork& network) { start.Send(network); });
}

// He says that his turn begins when he has come so far, and we answer when we have. When he says it again, he
// has missed the answer.
void PoolMultiplayerMatchController::AgreeOnTurn() {
    const auto* start = heard.empty() ? nullptr : std::get_if<MStartTurn>(&heard.front());
    const bool hasBegun = isRemoteTurn() && players[1]->isPlaying;
    if (!start || !isRemoteTurn() || !(comingTurn || hasBegun)) return;
    MStartTurnReceived{start->startTurnParams}.Send(Network());
    unanswered.clear();
    Opponent()->SetCue(start->cueName);
    heard.pop_front();
    if (comingTurn) BeginTurn();
}

void PoolMultiplayerMatchController::BeginTurn() {
    const StartTurnParams turn = *std::exchange(comingTurn, {});
    gameType->currentHit->inGame = true;
    gameType->currentHit->spentTime = 0;
    MultiplayerMatch::StartTurn(turn);
}

bool PoolMultiplayerMatchController::IsOpponentToAct() const {
    return comingTurn || (IsHisShot() && !IsAnyBallMoving() && !IsResultHeard()) ||
           MultiplayerMatch::IsOpponentToAct();
}

bool PoolMultiplayerMatchController::IsWaitingForWord() const {
    return !isStarted || comingTurn || MultiplayerMatch::IsWaitingForWord();
}

// -- The shot

bool PoolMultiplayerMatchController::IsHisShot() const {
    const PoolPlayerBase* striker = gameType->currentHit->playerThatHit.Get();
    return striker && striker->isRemotePlayer();
}

// As his device rolls the balls, so does ours: a message has no steps of its own.
void PoolMultiplayerMatchController::PlayerHit(PoolPlayerBase& player, const HitBallParams& hitParams) {
    HitBallParams told = hitParams;
    told.useIntegrateSym = false;
    MultiplayerMatch::PlayerHit(player, told);
}

// The result follows a turn without a strike.
void PoolMultiplayerMatchController::Publish(MatchTurn::Kind kind, const HitBallParams& hit) {
    turns++;
    if (kind != MatchTurn::Kind::Strike) return;
    Tell([strike = MHitBall::Of(hit)](KoruNetwork& network) mutable { strike.Send(network); });
}

std::optional<MatchTurn> PoolMultiplayerMatchController::FindTurn() {
    using enum MatchTurn::Kind;
    if (heard.empty()) return {};
    if (const auto* strike = std::get_if<MHitBall>(&heard.front())) {
        const HitBallParams hit = strike->ToHit();
        heard.pop_front();
        return MatchTurn::Of(Strike, hit, *this);
    }
    const auto* result = std::get_if<MGameScoreSync>(&heard.front());
    if (!result) return {};
    const bool isPutBack = result->continueOption == static_cast<int>(RepeatShotClassic);
    return MatchTurn::Of(isPutBack ? PutBack : Timeout, {}, *this);
}

bool PoolMultiplayerMatchController::IsResultHeard() const {
    return !heard.empty() && std::holds_alternative<MGameScoreSync>(heard.front());
}

bool PoolMultiplayerMatchController::CanJudgeShot() const { return !IsHisShot() || IsResultHeard(); }

MGameScoreSync PoolMultiplayerMatchController::Result(ContinueFromPointOption option,
                                                      PositionBoundsType positionType) const {
    const HitInfo& hit = *gameType->currentHit;
    MGameScoreSync result{.activePlayerTag = gameType->activePlayerTag(),
                          .playerThatHitBallTag = hit.playerThatHit ? hit.playerThatHit->playerTag : -1,
                          .currentPlayerHits = gameType->currentPlayerHits,
                          .hasP1ChosenHitType = players[0]->hasChosenColor,
                          .player1PotType = static_cast<int>(players[0]->typeToPot),
                          .hasP2ChosenHitType = players[1]->hasChosenColor,
                          .player2PotType = static_cast<int>(players[1]->typeToPot),
                          .continueOption = static_cast<int>(option),
                          .currentHitIsFoul = !hit.affectedFoulRules.empty(),
                          .isBreakShot = gameType->isBreakShot,
                          .player1Score = gameType->GetScoreForPlayer(0),
                          .player2Score = gameType->GetScoreForPlayer(1),
                          .boundsType = static_cast<int>(positionType)};
    result.InitBallList(balls);
    return result;
}

bool PoolMultiplayerMatchController::IsSameHere(const MGameScoreSync& told,
                                                const MGameScoreSync& seen) const {
    if (told.continueOption != seen.continueOption || told.activePlayerTag != seen.activePlayerTag ||
        told.player1Score != seen.player1Score || told.player2Score != seen.player2Score ||
        (told.version > 0 && told.boundsType != seen.boundsType) || told.boardState.size() != balls.size())
        return false;
    MatchTurn table;
    for (const MBallState& ball : told.boardState)
        table.table.push_back({ball.isInGame, ball.position});
    return table.Align(*this);
}

void PoolMultiplayerMatchController::OnContinueFromPoint(ContinueFromPointOption option,
                                                         PositionBoundsType positionType) {
    const MGameScoreSync seen = Result(option, positionType);
    if (isHearing || IsHisShot()) {
        const bool isTold = IsResultHeard();
        const MGameScoreSync told = isTold ? std::get<MGameScoreSync>(heard.front()) : MGameScoreSync();
        if (isTold) heard.pop_front();
        if (!isTold || !IsSameHere(told, seen)) {
            Log::Warning("The opponent says that something else has happened");
            return GameDoneBecauseOfDisconnect(true);
        }
        gameType->SyncWithRemote(told);
        return MultiplayerMatch::OnContinueFromPoint(option, positionType);
    }
    Repeat(); // without its strike the result would say that the time ran out
    Tell([told = seen.ForOpponent()](KoruNetwork& network) { told.Send(network, false); });
    if (option == Win || option == Lose) return End(option);
    MultiplayerMatch::OnContinueFromPoint(option, positionType);
}

// -- The end

// Not before he must have heard of it: else both would win, each at his own table.
void PoolMultiplayerMatchController::End(ContinueFromPointOption option) {
    ending = option;
    comingTurn.reset();
    StopTurn();
    gameType->currentHit->inGame = gameType->currentHit->isMoving = false;
}

bool PoolMultiplayerMatchController::IsEndHeard() const {
    constexpr float longestWay = 0.6f; // of a message, and of his next sign of life
    const auto* relay = dynamic_cast<const KoruNetworkRelay*>(&Network());
    const double heardAt = MessageTime() - (relay ? relay->client.SilenceOfOthers() : 0);
    return opponentRematchStatus != RematchStatus::Unknown || heardAt > toldAt + longestWay;
}

// -- Away and back

bool PoolMultiplayerMatchController::HasMissedEnd() const {
    return isGivenUp && heard.empty() && Network().isClaimOurs(NameOfVictory()) == false;
}

// Who is here plays on until he needs the other one's word.
void PoolMultiplayerMatchController::OnDisconnect() {
    if (gameDone) return;
    Log::Info("OnDisconnect");
    StopWaiting();
    const auto& handler = static_cast<const DisconnectHandler&>(*disconnectHandler);
    const bool isOurs = !handler.isLocalPlayerInRoom();
    const PlayerState& away = isOurs ? handler.localState : handler.remoteState;
    hasBeenAway |= isOurs;
    if (isOurs) GameClock::Current().SetScale(0);
    WaitFor(away, isOurs ? handler.timeToReturn() : handler.timeToWait());
}

// Who has waited says how it goes on: with the oldest games it can't, and who was away has lost.
void PoolMultiplayerMatchController::OnReconnect() {
    if (gameDone) return;
    Log::Info("OnReconnect");
    StopWaiting();
    Repeat();
    if (std::exchange(hasBeenAway, false) || ending) return;
    const int absences = disconnectHandler->remoteState.disconnectCount;
    const PlayerDisconnectResolution verdict = gameType->OnPlayerDisconnect(true, absences);
    const bool isWon = verdict.isGameDone && verdict.pointOption == Win;
    if (!isWon && Online().opponentIntro->hasPatchForReconnect()) return;
    isGameDoneBecauseOfDisconnect = true;
    const MGameScoreSync told = Result(Win, PositionBoundsType::KeepInTable).ForOpponent();
    Tell([told](KoruNetwork& network) { told.Send(network, true); });
    End(Win);
}

// Only who finds the same believes it.
void PoolMultiplayerMatchController::HearReconnect(const MGameScoreSync& told) {
    if (gameDone || told.continueOption != static_cast<int>(Lose)) return;
    const PlayerDisconnectResolution verdict = gameType->OnPlayerDisconnect(false, 0);
    const bool isLost = verdict.isGameDone && verdict.pointOption == Lose;
    if (!isLost && Online().myIntro->hasPatchForReconnect()) return;
    isGameDoneBecauseOfDisconnect = true;
    StopTurn();
    MultiplayerMatch::OnContinueFromPoint(Lose, PositionBoundsType::KeepInTable);
}
