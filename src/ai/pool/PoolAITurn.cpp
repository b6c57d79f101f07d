/*
 * Runs a turn of the computer from the first look to the strike. StartTurn resets the state and
 * starts PlayTurn, which leads the body through walking up, aiming and hitting while the thinking
 * runs beside it as a routine of its own. The two meet in results: OnThought writes the latest
 * choice there, and PlayTurn reads it whenever it schedules the next movement. FinishShot ends
 * both, whether the strike was played, time ran out or the turn was stopped.
 */
#include "ai/pool/PlayerStrategy.h"
#include "ai/pool/PocketTargeting.h"
#include "ai/pool/PoolAIPlayer.h"
#include "aiming/StrikeMotion.h"
#include "base/Random.h"
#include "base/Vector3Ex.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/ReplayShotMini.h"
#include "players/CueBallPlacement.h"
#include "players/OverPocketNominationManager.h"
#include "table/BallMarkersOptimal.h"
#include "table/BallTable.h"
#include "table/PlaceBallPosition.h"
#include "table/PoolBall.h"

#include <algorithm>

// From the first look at the table to the ball that rolls.

using AnimationState = PlayerVisualState::AnimationState;
using Pockets = OverPocketNominationManager;
using Vector3Ex::OnGround;

void PoolAIPlayer::StartTurn(PoolBall&, const StartTurnParams& params) {
    // Whatever is left of an earlier turn must not write into the results that are reset below.
    StopRoutines();
    turnParams = params;
    if (match->isRussiaPool()) SetAimingBall(match->GetFirstBallInGame()); // the cue ball may lie in a pocket
    canMoveCueBall = params.canMoveCueBall;
    isPlaying = true;
    // Empties the choice of the last turn. PlayTurn waits for a new one before the body comes up.
    results = {};
    // With a managerSpeed of 1.5 the tempo lies between 1.275 and 1.725.
    tempo = managerSpeed * Chance::Looks().Range(0.85f, 1.15f);
    // Kept before anything moves, for RewindVisualState to return to.
    body.UpdateVisualStateCache();

    PoolMatchUI& ui = *match->ui;
    ui.ShowStaticCamera();
    match->gameType->SetControllingCamera(true);
    ui.SetCue1(GetUsedCue());
    ui.SetCue2(GetUsedCue());
    match->gameType->FillAvailableBalls(availableBalls);
    if (ui.ballMarkers) ui.ballMarkers->ShowMarkers(availableBalls, {1, 1, 1, 1}, true);
    SetBallMarkersActive(true);
    nominatedPockets.clear();
    if (Pockets* pockets = ui.overPocketNominationManager.Get()) pockets->StartOpponentsTurn(params);
    if (autoStart) Start(PlayTurn());
}

void PoolAIPlayer::OnOtherPlayerStartTurn(PoolBall&, const StartTurnParams&) {
    match->ui->SetCue2(GetUsedCue());
    const PoolPlayerBase* other = match->GetOtherPlayer(playerTag);
    if (other && other->isHumanPlayer()) // else he takes the same cue
        body.StepBack(match->gameType->playerBreak().numShots() == 0);
}

void PoolAIPlayer::FinishShot() {
    canMoveCueBall = false;
    isPlaying = false;
    // Stops the hand that carries the cue ball, so OnLateFrame leaves the drawn ball alone from
    // here on.
    carryTime = 0;
    body.Hide();
    StopRoutines();
}

// Its body moves while it thinks, and the aim follows its thoughts.
Routine PoolAIPlayer::PlayTurn() {
    co_await NextFrame{}; // the match is still telling everybody about the turn
    if (turnParams.isFirstBreak)
        ChooseBreakShot();
    else
        StartThinking();

    const Until isDone{[this] { return body.IsDone(); }};
    AnimationState& phase = body.visualState.animationState;
    phase = AnimationState::StartedPlayNotWalkedToTheTable;
    // Scheduling fails until the thinking has reported a first choice, so this waits for it. After
    // ChooseBreakShot the choice is there at once.
    while (!body.ScheduleIntro_Default(results))
        co_await NextFrame{};
    body.ShowFloatingPlayerDisplay();
    body.Say(results.remark);
    co_await isDone;
    phase = AnimationState::OnTheTableAiming;
    // It aims at least once, and again at the latest choice for as long as the thinking goes on.
    // If that ends in the middle of an aim, ScheduleHit_Default still turns the cue to the final
    // choice.
    do {
        body.ScheduleAim_Default(results);
        co_await isDone;
    } while (!results.isThinkingDone);
    while (!match->ui->replayShotMini->isFinished())
        co_await NextFrame{}; // the other player may still take his last shot back
    phase = AnimationState::HittingTheBall;
    body.ScheduleHit_Default(results);
    co_await isDone;
    // The choice is surely there, because the intro could not be scheduled without one and this
    // turn does not empty it again.
    HitBall(*results.desiredStateParms);
}

// -- Which strike

void PoolAIPlayer::ChooseBreakShot() {
    const std::vector<BreakShotDefinition>& shots = careerPlayer().breakShots;
    // With no break shots listed, the default values of the definition are played.
    BreakShotDefinition shot;
    if (!shots.empty())
        shot = shots[static_cast<size_t>(Chance::Search().Range(0, static_cast<int>(shots.size())))];
    PlaceCueBreakParams place{.cuePositionNormalized = shot.normalizedCuePosition,
                              .collisionPointNormalized = shot.normalizedCollisionPosition};
    place.CueBreakPositionNormalizedToGlobal(*match->starter->selectedTableConfig);
    const Vector3 spot =
        PlaceBallPosition(OnGround(place.cuePosition), *aimingBall(), *match->world, match->balls, 4);
    PutCueBall(spot);
    // The angle is taken from the spot that was found, which may differ from the planned place
    // when balls are in the way. As no thinking follows, the choice is marked as done and PlayTurn
    // aims once.
    results = {.desiredStateParms = Strike{.power = PowerOfBreak(shot.power),
                                           .angle = AngleForAim(place.collisionPoint - spot),
                                           .cuePosition = OnGround(spot)},
               .isThinkingDone = true};
}

void PoolAIPlayer::StartThinking() {
    for (ShotFilterOption& filter : shotFiltersOptions) {
        const float part = filter.option->forgotten;
        // Drawn anew in each turn. A part of 0.2 drops the filter in about one turn out of five,
        // and a part of 0 keeps it without a draw.
        filter.isForgotten = part > 0 && Chance::Search().Value() < part;
    }
    Vector3 cuePosition = aimingBall()->body().currentTransform.position;
    std::optional<BallPocketState> pot;
    if (canMoveCueBall) {
        const auto placed = BeginnerPlayerStrategy::PlaceCue(*this, availableBalls);
        cuePosition = placed.cuePosition;
        pot = placed.state;
        // The ball has to be in place before the search starts, since strikes are worked out from
        // its body.
        PutCueBall(cuePosition);
    }
    Start(thinkBeh->FindBestResult(
        *this, OnGround(cuePosition), pot, [this] { OnThought(false); }, [this] { OnThought(true); }));
}

void PoolAIPlayer::OnThought(bool isDone) {
    const SimResult& choice = thinkBeh->thinking.simResult;
    const BallPocketState& pot = choice.ballPocketState.pottableState;
    // Called for each thought, so an earlier choice is simply replaced. With no pocket to pot into
    // there is nothing to rate, and the difficulty counts as 1, which gives the most hesitation
    // before the hit.
    results.desiredStateParms = Strike{.power = choice.normalizedPower,
                                       .angle = choice.angle,
                                       .spin = choice.spin,
                                       .cuePosition = choice.cuePos,
                                       .difficulty = pot.pocket ? ScoreForState2(pot) : 1};
    results.remark = thinkBeh->remark;
    results.isThinkingDone = isDone;
    // Waits for the final choice, because a nomination is announced to the match's display and
    // earlier thoughts may still change.
    if (isDone && turnParams.isNominationOfPocketNeeded) SetNomination(choice);
}

// -- The cue ball in hand

// The ball is there at once for whoever thinks about it; a hand is seen to carry it.
void PoolAIPlayer::PutCueBall(Vector3 place) {
    PoolBall& ball = *aimingBall();
    // The start is taken from the ball as drawn, while just the body moves below. The gap between
    // the two is what OnLateFrame closes within a second.
    carriedFrom = ball.GetTransform().Position();
    carryTime = 1;
    ball.body().currentTransform.position = {place.x, ball.body().currentTransform.position.y, place.z};
}

// Runs after the balls have followed their bodies, or the carried ball would be drawn at its goal
// straight away.
void PoolAIPlayer::OnLateFrame(float seconds) {
    if (!(carryTime > 0)) return;
    constexpr float lift = 0.1f; // over the other balls
    carryTime = std::max(0.0f, carryTime - seconds);
    PoolBall& ball = *aimingBall();
    const float height = match->starter->selectedTableConfig->ballY();
    const Vector3 place = OnGround(ball.body().currentTransform.position, height);
    // Halfway through, gone is 0.5 and t = 0.25 * 2 = 0.5, so the ball is midway and the lift 4 *
    // 0.1 * 0.25 = 0.1 is at its highest. At both ends t * (1 - t) is 0 and the ball is down.
    const float gone = 1 - carryTime, t = gone * gone * (3 - 2 * gone); // sets off and arrives gently
    ball.GetTransform().SetPosition(Lerp(OnGround(carriedFrom, height), place, t) +
                                    Axis::up * (4 * lift * t * (1 - t)));
}

void PoolAIPlayer::PlaceCueBall(Vector3 desiredPosition) {
    const TableConfig& config = *match->starter->selectedTableConfig;
    PoolBall& ball = *aimingBall();
    const Vector3 place = turnParams.bounds ? GetClosestPosition(*turnParams.bounds, desiredPosition,
                                                                 *config.table, ball.radius())
                                            : desiredPosition;
    // A place that is taken leaves the ball where it was.
    if (!CanPlaceCueAtPosition(place)) return;
    // Body and drawn ball are set together here, so nothing is left to be carried.
    ball.body().currentTransform.position = OnGround(place);
    ball.GetTransform().SetPosition(OnGround(place, config.ballY()));
}

bool PoolAIPlayer::CanPlaceCueAtPosition(Vector3 position) const {
    const float room = 1.1f * aimingBall()->radius();
    return std::ranges::none_of(match->balls, [&](const Ref<PoolBall>& ball) {
        return ball->inGame && ball->myType != PoolBallType::CueBall &&
               Vector3Ex::HorizontalDistance(ball->body().currentTransform.position, position) <= room;
    });
}

// -- A called pocket

// A strike that was never tried is for the pocket next to the first ball.
void PoolAIPlayer::SetNomination(const SimResult& simResult) {
    // The pocket of the planned pot comes first, then the one that the tried strike leads to, and
    // last the one next to a ball, so that some pocket is named even for a strike without a pot.
    const TablePocket* pocket = simResult.ballPocketState.pottableState.pocket;
    if (!pocket && simResult.hitInfo) pocket = PocketTargeting::GetTargetedPocket(*this, simResult);
    if (!pocket) {
        const PoolBall& ball = availableBalls.empty() ? *aimingBall() : *availableBalls.front();
        pocket = PocketTargeting::PocketNextTo(*this, ball);
    }
    nominatedPockets = {pocket};

    Pockets* pockets = match->ui->overPocketNominationManager.Get();
    if (!pockets) return;
    const auto type = static_cast<Pockets::PocketNominationType>(turnParams.nominationType);
    pockets->NotifyPocketNominationEvent(*pockets->NominationForPocket(*pocket));
    // Replaces the pocket set above with what the manager has recorded. Without a manager the
    // single pocket stays.
    nominatedPockets = pockets->GetSelectedPockets(type);
    pockets->SetNominationTableUIActive(Pockets::NominationState::JustNominated,
                                        pockets->GetSelectedNominations(type), false);
}

// -- The strike

void PoolAIPlayer::HitBall(const Strike& strike) {
    aimAngle = strike.angle;
    HitBallParams hit = CreateHitBallParams(strike);
    hit.aimingBall = match->getBallIndex(aimingBall());
    // The turn is closed before the match takes the strike, so the player no longer counts as
    // playing when the balls start to roll.
    FinishShot();
    MatchHitBall(hit);
}

// -- What is seen

// While balls roll, whoever shows the shot moves the cue.
void PoolAIPlayer::OnFrame(float seconds) {
    // The tempo scales the body's time alone, while the hand with the cue ball goes by the clock.
    // Wait does nothing unless StepBack was called before.
    if (isPlaying)
        body.Update(seconds * tempo);
    else
        body.Wait(seconds * tempo);
}

void PoolAIPlayer::ControlCueDuringShot(CueAnimator& cueAnimator, const HitBallParams& hitParams, float time,
                                        float) {
    body.ControlCueDuringShot(cueAnimator, hitParams, time);
}
