/*
 * Runs the shared course of a match: it sets up rules, display and table, gives turns to the
 * seats, and passes strikes, collisions and finished shots to the game type, which judges them.
 * Init has to come first, because nearly everything else works through the starter, ui, gameType
 * and world it puts in place. StartTurn tells the recorder and the seats, PlayerHit keeps the
 * strike, and OnShotComplete and OnContinueFromPoint lead back into the game type. Seats and balls
 * are addressed by their position in players and balls, so the order of both lists matters.
 * OnDisabled takes balls and seats down again.
 */
#include "play/PoolMatch.h"

#include "base/Random.h"
#include "boxes/DeckCardsDB.h"
#include "engine/core/GameClock.h"
#include "engine/core/SceneObject.h"
#include "multiplayer/RoomInfo.h"
#include "physics/PhysicsWorld.h"
#include "play/GameRecord.h"
#include "play/MatchRecorder.h"
#include "play/PoolGameType.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/display/RewindRequest.h"
#include "play/display/SnookerSounds.h"
#include "play/turns/EndOfTurnResult.h"
#include "play/turns/StateSerializerBase.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// Reads the match afresh at each call. The gameType test must precede GetActivePlayer, which reads
// through gameType unchecked.
std::optional<DeckMatch> MatchForCards(const PoolMatch* match) {
    const PoolPlayerBase* active = match && match->gameType ? match->GetActivePlayer() : nullptr;
    if (!active) return {};
    const PoolPlayerBase* other = match->GetOtherPlayer(active->playerTag);
    const PoolGameType& game = *match->gameType;
    const auto count = [](const PoolPlayerBase& player) {
        return static_cast<int>(player.pottedBalls.size());
    };
    DeckMatch cards{.isPlayersTurn = active->isHumanPlayer(),
                    .player = {count(*active), game.GetActivePlayerBreakBallsNum()}};
    if (other) cards.opponent = {count(*other), game.GetOtherPlayerBreakBallsNum(active->playerTag)};
    if (const auto& room = match->starter->gameParams->multiplayerParams.roomInfo) cards.room = room->room;
    return cards;
}

} // namespace

void PoolMatch::Init(PoolStarter& poolStarter, PoolGameType& poolGameType) {
    DeckMatch::Current() = [self = Ref(this)] { return MatchForCards(self.Get()); };
    starter = &poolStarter;
    gameType = &poolGameType;
    // Without a display from the starter, a bare PoolMatchUI is added, so later code can use ui
    // without a null test.
    ui = starter->ui ? starter->ui : &Owner().Add<PoolMatchUI>();
    gameDone = false;
    // Runs after starter, gameType and ui are set, so a derived match can use them here. It must
    // leave world set, as the delegates are attached to it two steps later.
    BuildTable();
    ui->Init(*this);
    ClearAllDelegatesAndReatach();

    // The recorder hears of the match once the game is set up but before StartGame, so the start
    // is on record ahead of the first turn.
    gameType->SetUpGame(starter->gameParams->startingPlayer);
    if (MatchRecorder* recorder = matchRecorder()) recorder->OnMatchStart(*this);
    gameType->StartGame();
}

// -- Turns

void PoolMatch::StartTurn(PoolPlayerBase& player, bool canMoveCueBall, bool isFirstBreak,
                          const std::optional<CueBallRepositionBounds>& bounds) {
    StartTurn(StartTurnParams::StartTurn(&player, canMoveCueBall, isFirstBreak, bounds, this));
}

void PoolMatch::StartTurn(const StartTurnParams& turnParams) {
    StartTurnParams turn = turnParams;
    // Bounds given by the caller win; only missing ones are filled in, on a copy, so that recorder
    // and seats below all get the completed turn.
    if (!turn.bounds) turn.bounds = turn.isFirstBreak ? starter->firstBreakBounds : starter->ballInHandBounds;
    PoolPlayerBase& player = *turn.player;
    KeepBallsInOrder();

    ui->HideAllPlayerItems();
    SetEffectsIntensity(0, true);
    HideBallsSpin();
    TellWhoseTurn(player);
    if (MatchRecorder* recorder = matchRecorder()) recorder->OnPlayerStartTurn(player, *this, turn);
    player.StartTurn(*cueBall, turn);
    if (PoolPlayerBase* other = GetOtherPlayer(player.playerTag))
        other->OnOtherPlayerStartTurn(*cueBall, turn);
}

void PoolMatch::TellWhoseTurn(const PoolPlayerBase& player) {
    using HitObject = MatchDisplay::SnookerSounds::HitObject;
    // The seat is stored on every turn, but the sound needs a change to a human seat. Starting
    // from -1, a first turn of seat 0 counts as new; if seat 0 then plays on, 0 meets 0 and it
    // stays silent.
    const bool isNew = std::exchange(seatOfLastTurn, player.playerTag) != player.playerTag;
    if (isNew && player.isHumanPlayer()) ui->sounds->PlaySoundType(HitObject::ChangeTurn, 1);
}

void PoolMatch::SumbitNewState(std::shared_ptr<KoruISerializableObject> newState) {
    StateSerializerBase written(*newState);
    gameType->OnStateChanged(written);
}

bool PoolMatch::isPlayedHere(const PoolPlayerBase& player) const { return !player.isRemotePlayer(); }

void PoolMatch::ApplyForceToCue(const HitBallParams& hitParams) {
    // An index that fits no ball falls back to the cue ball. Despite its name, cueBallPosition is
    // where the struck ball is placed, whichever ball that is.
    KoruPhysics::PhysicsBody& body = getBallByIndex(hitParams.aimingBall)->body();
    body.currentTransform = {hitParams.cueBallPosition, hitParams.cueBallRotation};
    body.ApplyForce(KoruPhysics::MotionParams{hitParams.newVelocity, hitParams.newAngularVelocity});
}

void PoolMatch::PlayerHit(PoolPlayerBase& player, const HitBallParams& hitParams) {
    ui->HideAllPlayerItems();
    // Stored before the game type hears of the strike, so hasBegun() and lastHitBallParams already
    // reflect it during OnPlayerHitBall.
    lastHitBallParams = hitParams;
    gameType->OnPlayerHitBall(player, hitParams);
    if (MatchRecorder* recorder = matchRecorder()) recorder->OnPlayerHitBall(*this, hitParams);
}

void PoolMatch::OnKoruPhysicsCollision(KoruPhysics::Collision& collision) {
    gameType->OnCollision(collision);
}

void PoolMatch::OnShotComplete(bool isTimeout) {
    if (isTimeout)
        gameType->OnTimeout();
    else
        gameType->OnShotComplete();
}

void PoolMatch::OnContinueFromPoint(ContinueFromPointOption option) {
    // Goes through the virtual overload, so a derived match that overrides the longer form catches
    // both.
    OnContinueFromPoint(option, PositionBoundsType::KeepInTable);
}

void PoolMatch::OnContinueFromPoint(ContinueFromPointOption option, PositionBoundsType positionType) {
    // currentHit must exist by now. The choice is written into it first, so ContinueFromShot finds
    // it there.
    gameType->currentHit->continueFromPointOption = option;
    gameType->ContinueFromShot(option, positionType);
}

void PoolMatch::StopTurn() {
    for (const Ref<PoolPlayerBase>& player : players)
        player->StopTurn();
}

void PoolMatch::ResetPlayers() {
    for (const Ref<PoolPlayerBase>& player : players)
        player->OnReset();
}

void PoolMatch::SetRandomSeed() {
    // Rounding comes before the multiplication: 12.4 gives 12000 and 12.6 gives 13000, so times
    // that round to the same whole number give the same seed.
    Chance::Play().Seed(static_cast<uint64_t>(std::lround(GameClock::Current().Time())) * 1000);
}

void PoolMatch::ClearAllDelegatesAndReatach() {
    // Clearing first keeps repeated calls from attaching the match twice, but it also drops
    // whatever else was attached to the world.
    world->ClearAllDelegates();
    world->onCollision.Add<&PoolMatch::OnKoruPhysicsCollision>(*this);
}

// -- The owner

void PoolMatch::TellOwnerOfStart() {
    PoolMatchEventsDelegate* owner = starter->gameParams->matchEventsDelegate;
    if (owner && !std::exchange(isStartTold, true)) owner->PoolMatchStart(*this);
}

bool PoolMatch::TellOwnerOfEnd(bool isWon, bool isPlayerLeave) {
    using Answer = PoolMatchEventsDelegate::MatchContinueOption;
    PoolMatchEventsDelegate* owner = starter->gameParams->matchEventsDelegate;
    // With no owner, or one already told, the caller goes on as if the answer were Continue. The
    // flag is set before the owner is called, so a second call made from within PoolMatchEnd does
    // not report again.
    if (!owner || std::exchange(isEndTold, true)) return true;
    return owner->PoolMatchEnd(PoolMatchEndParameters::Create(
               *this, isWon, isPlayerLeave, isGameDoneBecauseOfDisconnect)) == Answer::Continue;
}

void PoolMatch::OfferRewind(ActionManager&, const MatchDisplay::RewindOffer& offer,
                            Completion<MatchDisplay::RewindAnswer> onAnswer) {
    ui->rewindRequest->Show(offer, std::move(onAnswer));
}

void PoolMatch::ReplayShots(ActionManager&, std::vector<EndOfTurnResult>) {}

// -- The end

void PoolMatch::OnLeaveButtonPressed() {
    // The match is in its Exit state before the owner hears of it. If the end was already told,
    // the loss passed here is not reported, and the screen is still left.
    OnLeave();
    leaveButtonPressed = true;
    if (TellOwnerOfEnd(false, true)) LeaveScreen();
}

void PoolMatch::OnLeave() {
    gameDone = true;
    gameState = GameState::Exit;
    gameType->OnLeave();
}

void PoolMatch::OnRestart() {
    gameDone = true;
    gameState = GameState::Restart;
}

void PoolMatch::OnDisabled() {
    // The match may be disabled before it ever had a world.
    if (world) world->onCollision.Remove<&PoolMatch::OnKoruPhysicsCollision>(*this);
    DestroyBalls();
    for (const Ref<PoolPlayerBase>& player : players)
        if (player) player->Owner().Destroy();
    players.clear();
}

// -- Seats

void PoolMatch::AddPlayer(PoolPlayerBase& player) {
    // The seat is the list's size before the player joins: 0 for the first, 1 for the second.
    // During Init the player is therefore not yet found by GetPlayer, and spreadDef is not yet
    // set.
    player.Init(*this, static_cast<int>(players.size()));
    player.Owner().SetActive(true);
    players.push_back(&player);
    if (starter->gameParams->canUseShear) player.spreadDef = starter->gameParams->spreadDef;
}

PoolPlayerBase* PoolMatch::GetPlayer(int seat) const {
    if (players.empty()) return nullptr;
    // Clamps to the nearest seat: with two players, 5 gives seat 1 and -1 gives seat 0. The empty
    // list is handled above, since it would leave an upper limit of -1.
    return players[static_cast<size_t>(Clamp(seat, 0, static_cast<int>(players.size()) - 1))].Get();
}

PoolPlayerBase* PoolMatch::GetOtherPlayer(int seat) const {
    // Swaps seats 0 and 1, so it suits matches of two; a lone player has no other.
    return players.size() > 1 ? GetPlayer((seat + 1) % 2) : nullptr;
}

PoolPlayerBase* PoolMatch::GetActivePlayer() const {
    const int seat = gameType->activePlayerTag();
    // Checks the range itself, because GetPlayer would turn a tag of -1 into seat 0 and name
    // somebody as active when nobody is.
    return seat >= 0 && seat < static_cast<int>(players.size()) ? GetPlayer(seat) : nullptr;
}

void PoolMatch::OnGameTypeControllingCameraChange() {
    for (const Ref<PoolPlayerBase>& player : players)
        player->OnGameTypeControllingCameraChange();
}

// -- Balls

PoolBall& PoolMatch::CreateCueBall() {
    // CreateBall appends to balls, so this has to be the first ball made if the cue ball is to
    // have index 0.
    PoolBall& ball = CreateBall(1);
    ball.Init(PoolBallType::CueBall, this);
    ball.body().physicsDefinitions->applyThrow = starter->useThrowWithCueBall;
    cueBall = &ball;
    return ball;
}

PoolBall* PoolMatch::GetBall(int index) const {
    return index >= 0 && index < static_cast<int>(balls.size()) ? balls[static_cast<size_t>(index)].Get()
                                                                : nullptr;
}

std::optional<int> PoolMatch::getBallIndex(const PoolBall* ball) const {
    // No ball gives an empty index and an unknown ball gives -1; getBallByIndex turns either into
    // the cue ball.
    if (!ball) return {};
    const auto found = std::ranges::find_if(balls, [&](const Ref<PoolBall>& each) { return each == ball; });
    return found == balls.end() ? -1 : static_cast<int>(found - balls.begin());
}

PoolBall* PoolMatch::getBallByIndex(std::optional<int> index) const {
    PoolBall* ball = GetBall(index.value_or(-1));
    return ball ? ball : cueBall.Get();
}

PoolBall* PoolMatch::GetFirstBallInGame() const {
    const auto found = std::ranges::find_if(balls, [](const Ref<PoolBall>& ball) { return ball->inGame; });
    return found == balls.end() ? nullptr : found->Get();
}

std::vector<PoolBallType> PoolMatch::allBallTypes() const {
    std::vector<PoolBallType> types;
    for (const Ref<PoolBall>& ball : balls)
        types.push_back(ball->myType);
    return types;
}

bool PoolMatch::IsAnyBallMoving() const {
    return std::ranges::any_of(balls, [&](const Ref<PoolBall>& ball) {
        // A ball still held by the pocket world counts as moving, even if its own motion has
        // ended.
        return ball->body().myMotion.isMoving() || (pocketWorld && pocketWorld->ContainsBody(&ball->body()));
    });
}

void PoolMatch::SetEffectsIntensity(float intensity, bool canHaveShake) {
    for (const Ref<PoolBall>& ball : balls)
        ball->SetEffectsIntensity(intensity, canHaveShake);
}

void PoolMatch::HideBallsSpin() {
    for (const Ref<PoolBall>& ball : balls)
        ball->HideSpin();
}

void PoolMatch::StopAllBalls() {
    for (const Ref<PoolBall>& ball : balls) {
        RemoveFallingBody(ball->body());
        ball->body().Stop();
    }
}

void PoolMatch::RemoveFallingBody(KoruPhysics::PhysicsBody& body) {
    if (pocketWorld) pocketWorld->RemovePhysicsBody(&body);
}

void PoolMatch::DestroyBalls() {
    for (const Ref<PoolBall>& ball : balls) {
        if (!ball) continue;
        // The body leaves the world before its ball is destroyed, so the world keeps no pointer to
        // it.
        world->RemovePhysicsBody(&ball->body());
        ball->Owner().Destroy();
    }
    balls.clear();
}

void PoolMatch::KeepBallsInOrder() {
    for (const Ref<PoolBall>& ball : balls) {
        KoruPhysics::PhysicsBody* body = &ball->body();
        // Balls outside the world are skipped, so none is brought back by this. Taking each out
        // and adding it at the end sorts the rest: 2,0,1 becomes 2,1,0, then 2,0,1, then 0,1,2.
        if (!world->ContainsBody(body)) continue;
        world->RemovePhysicsBody(body);
        world->AddPhysicsBody(body);
    }
}

void PoolMatch::ApplyThrowToNewAimingBall(PoolBall& aimingBall) {
    // Writes the setting for every ball, so the one aimed with before gets the object ball value
    // again.
    for (const Ref<PoolBall>& ball : balls)
        ball->body().physicsDefinitions->applyThrow =
            ball == &aimingBall ? starter->useThrowWithCueBall : starter->useThrowWithObjectBalls;
}

// -- What it is played with

bool PoolMatch::isRussiaPool() const { return GameRecord::Of(*starter->gameParams).isAnyBallStruck; }

// Null when nothing is recorded, so callers test it; the game parameters keep ownership.
MatchRecorder* PoolMatch::matchRecorder() const { return starter->gameParams->matchRecorder.get(); }
