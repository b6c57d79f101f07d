/*
 * Runs a strike to its end with the live world and asks the rules for the result. Run notes the
 * board, attaches OnCollision for the length of RollOut, lets Judge turn the gathered events into
 * a SimResult and then puts the board back. OnCollision writes into a clone of the hit, so the hit
 * passed in gathers no events. Between the noting and the restoring the match's balls really are
 * moved, potted and changed.
 */
#include "match/actions/ShotPresimulation.h"

#include "base/Log.h"
#include "engine/text/Format.h"
#include "match/StrikeSteps.h"
#include "match/actions/SpecialBalls.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "play/shots/ShotWriter.h"
#include "rules/framework/Judge.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"
#include "table/world/KoruPWorld.h"

SimResult ShotPresimulation::Run(PoolPlayerBase& player, const HitInfo& currentHit,
                                 const HitBallParams& hitParams) {
    match = player.match.Get();
    match->starter->pocketManager->RemoveAllBodies();
    match->StopAllBalls();
    boardState.RecordStatesFromMatch(*match);

    hit = currentHit.Clone();
    // Set by hand, so that the rules see the same turn as the current hit whatever Clone carries
    // over.
    hit->startTurnParams.isNominationOfPocketNeeded = currentHit.startTurnParams.isNominationOfPocketNeeded;
    hit->startTurnParams.player = currentHit.startTurnParams.player;
    hit->startTurnParams.isFirstBreak = currentHit.startTurnParams.isFirstBreak;
    hit->hitBallParams = currentHit.hitBallParams;

    // Attached for the rollout only. If it stayed, later collisions in this world would be written
    // into this hit as well.
    match->world->onCollision.Add<&ShotPresimulation::OnCollision>(*this);
    RollOut(hitParams);
    match->world->onCollision.Remove<&ShotPresimulation::OnCollision>(*this);

    const SimResult result = Judge(player, hit);
    Log::Info(Text::Format("ISFOUL: AT PRESIM IS {0}", result.isFoul));
    Log::Info(Text::Format("Potted Balls {0} continue {1}",
                           hit->GetEventsOfType(CollisionEvent::Type::BallPotted, false).size(),
                           static_cast<int>(result.continueOption)));
    // The rules were asked while the balls still lay where the simulation left them; only now may
    // the board go back.
    boardState.SetState(*match);
    return result;
}

// Ends when no ball moves or when the time limit is reached, whichever comes first. The counter is
// a member, so the number of steps can be read afterwards.
void ShotPresimulation::RollOut(const HitBallParams& hitParams) {
    constexpr float longest = 20; // seconds
    const StrikeSteps steps = StrikeSteps::Of(hitParams).value_or(StrikeSteps{});
    KoruPWorld& world = *match->ui->world;
    match->ApplyForceToCue(hitParams);
    world.ClearWorldEnumerator();
    float time = 0;
    for (subSteps = 0; time < longest && match->IsAnyBallMoving(); subSteps++) {
        // Multiplied out from the counter instead of summed, so rounding errors do not pile up:
        // with a step of 0.01 the updates get 0, 0.01, 0.02 and so on.
        time = static_cast<float>(subSteps) * steps.subStep;
        world.UpdateWorldEnumerator(steps.subStep, steps.window, time);
    }
}

void ShotPresimulation::OnCollision(KoruPhysics::Collision& collision) {
    CollisionEvent* event = ShotWriter{}.Write(*hit, collision);
    if (!event) return;
    if (event->pot) {
        event->ball1->MoveOutOfGame(*match, true);
        collision.OtherBody(event->pot)->Stop();
    } else if (event->ball2) {
        // Both are asked in turn, so a bomb that touches a frozen ball thaws it and still goes
        // off.
        SpecialBalls::TryFrozen(collision, event->frozenRemoved);
        SpecialBalls::TryBomb(*match, collision);
    }
}

SimResult ShotPresimulation::Judge(PoolPlayerBase& player, std::shared_ptr<HitInfo> hit) {
    using enum ContinueFromPointOption;
    hit->playerThatHit = &player;
    const Judge::Fouls fouls = Judge::AskFoulRules(*hit, {.isMissCounted = false});
    SimResult result;
    result.isFoul = fouls.isFoul;
    result.isBallInHand = fouls.ballInHand;
    result.isAnyBallPotted = !hit->GetEventsOfType(CollisionEvent::Type::BallPotted, false).empty();
    // The win rules have the first word. If they give no answer, a foul or a miss leads to
    // StartTurn and anything else to ContinueTurn; a miss alone therefore ends the turn although
    // isFoul stays false.
    result.continueOption =
        Judge::AskWinRules(*hit, player, result.isFoul)
            .value_or(fouls.isFoul || fouls.isMiss ? ContinueFromPointOption::StartTurn : ContinueTurn);
    result.isNominated = Judge::AskNominationRules(*hit, player, result.isFoul);
    // Moved last, because the rules above still read the hit.
    result.hitInfo = std::move(hit);
    return result;
}
