/*
 * Chooses the strike by trying candidates on the trial table and keeping those that pass the
 * limits. A pot search that finds nothing goes over to a safety, and a safety without a hittable
 * ball to an escape; the last one reached calls DoHit. Each search needs trial.Begin before its
 * first Try, and asks the trial for lips and cushions right after a Try, as the result does not
 * hold them. Better strikes go into desiredSettings as they turn up, and the display follows. Low
 * scores win for pots, high ones for safeties and escapes.
 */
#include "ai/DifficultyEstimation.h"
#include "ai/GaussDistribution.h"
#include "ai/snooker/SnookerAIPlayer.h"
#include "aiming/StrikeMotion.h"
#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "engine/core/GameClock.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/BallCast.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

// How the computer at snooker finds its strike: one that pots, one that leaves nothing, or a way out.

using Vector3Ex::OnGround;

// Sixty strikes a second on every display: whoever watches sees it think, and slow devices think no longer.
Routine SnookerAIPlayer::Try(AimSettings strike, SymResult& result) {
    // A strike costs 1/60 second from a balance that the frames fill. A frame of 1/30 second pays
    // for two strikes, one of 1/120 for half of one, so the loop waits again; what is left over
    // carries on to the next call.
    constexpr float secondsForOne = 1 / 60.0f;
    while (secondsToThink < secondsForOne) {
        co_await NextFrame{};
        secondsToThink += GameClock::Current().Delta();
    }
    secondsToThink -= secondsForOne;
    result = {.angle = strike.angle, .normalizedPower = strike.power, .spin = strike.spin};
    co_await trial.Try(GetNewMotion(strike.power, strike.angle, strike.spin), result);
}

// -- Pots

// It aims at the opening of the pocket, or so far beside it.
float SnookerAIPlayer::AngleToPot(const BallPocketState& pot, float aside) const {
    const float radius = match->cueBall->radius();
    const Vector3 opening = OnGround(pot.pocket->definition->GetOpeningPosFromPosition(pot.ballPos, radius));
    const Vector3 side = Cross((opening - pot.ballPos).Normalized(), Vector3Ex::up);
    const Vector3 way = (opening + side * aside - pot.ballPos).Normalized();
    const Vector3 cue = OnGround(match->cueBall->body().currentTransform.position);
    // The white's centre at the touch lies two radii behind the ball, on the line to the target.
    // With a radius of 0.03, a ball at x 0 and an opening at x 1, that is x -0.06.
    return AngleForAim(pot.ballPos - way * (2 * radius) - cue);
}

Routine SnookerAIPlayer::DoSearchForHit(BallPocketState pot) {
    const PlayerDefinition& traits = definition();
    const float aimAtPot = AngleToPot(pot, 0);
    // The white may follow such a ball into the jaws.
    const bool isInJaws =
        Vector3Ex::HorizontalDistance(pot.ballPos, pot.pocket->definition->GetTransform().Position()) <
        5 * match->cueBall->radius();
    DisplayInitialTouchPosition({0, aimAtPot});
    trial.Begin(*match, difficulty);
    symResults.clear();
    std::optional<float> bestScore;
    for (const SpinDef& spinDef : traits.potSpins) {
        const Vector3 spin = spinDef.value();
        std::optional<float> minPower;
        // Starting at 1, four steps try 1/4, 1/2, 3/4 and the whole of powerRange, but not its
        // lower end.
        for (int i = 1; i <= traits.powerSteps; i++) {
            const float step = static_cast<float>(i) / static_cast<float>(traits.powerSteps);
            SymResult result;
            co_await Try({traits.powerRange.Lerp(step), aimAtPot, spin}, result);
            if (result.cueHitBalls == 0) continue;
            // Powers rise, so this is the least one tried with this spin that reaches a ball. It
            // is noted before the checks below, so a strike that they reject still sets it.
            if (!minPower) minPower = result.normalizedPower;
            const auto [lips, sides] = trial.GetLipsAndSides(match->cueBall.Get());
            if (!isInJaws && (lips > maxLips || sides > maxSides)) continue;
            if (result.isFoul || !result.isAnyBallPotted) continue;
            result.minPower = *minPower;
            const BestPoolBallResult& next = result.ballPocketState;
            result.score = result.isNextBallOn ? difficulty.Of(next.pottableState) +
                                                     PotDifficulty::ColorTerm(next.pottableBall.Get())
                                               : -10;
            symResults.push_back(result);
            // This comparison steers the shown aim; the strike to play comes from BestForNextPot.
            if (bestScore && result.score >= *bestScore) continue;
            bestScore = result.score;
            desiredSettings = {result.normalizedPower, aimAtPot, spin};
        }
    }
    const SymResult* best = BestForNextPot();
    if (!best) {
        Log::Info("No strike pots the ball: playing safe");
        // The safety search clears symResults and strikes by itself, so this routine has to end
        // after it.
        co_await DoSearchForSafety();
        co_return;
    }

    const float potDifficulty = difficulty.Of(pot), radius = match->cueBall->radius();
    // Counted in radii and drawn from the difficulty of the pot: a miss of 0.5 with a radius of
    // 0.03 aims 0.015 beside the opening.
    const float miss = GaussDistribution::instance()->Next(potDifficulty, 0.6f * potDifficulty) *
                       traits.aimMult.GetValue(GetScoreDifference()) * PartOfErrors(pot);
    const float power = best->normalizedPower;
    // The first error is a percentage, the second an amount of power: 0.5 with errors of 10 and
    // 0.02 becomes 0.57. The clamp below then keeps it from falling under the least power that
    // reached a ball.
    const float played =
        power + power * traits.potPowerFactorError.value() / 100 + traits.potPowerError.value();
    co_await DoHit({Clamp(played, best->minPower, 1.0f),
                    AngleToPot(pot, radius * (alwaysUseAimMiss ? aimMiss : miss)), best->spin},
                   SecondsToAim(potDifficulty));
}

const SymResult* SnookerAIPlayer::BestForNextPot() const {
    // The lowest sum wins, and among equals the one found first. The pointer leads into symResults
    // and holds until that list changes.
    const auto best = std::ranges::min_element(symResults, {}, [&](const SymResult& result) {
        const BestPoolBallResult& next = result.ballPocketState;
        return difficulty.Of(next.pottableState) + PotDifficulty::ColorTerm(next.pottableBall.Get());
    });
    return best == symResults.end() ? nullptr : &*best;
}

// -- Safeties

Routine SnookerAIPlayer::DoSearchForSafety() {
    if (hittableBalls.empty()) {
        co_await DoSearchForEscape();
        co_return;
    }
    std::ranges::stable_sort(hittableBalls, {}, &HittableBall::angle);
    trial.Begin(*match, difficulty);
    symResults.clear();
    DisplayInitialTouchPosition({0, hittableBalls.front().angle});
    float bestScore = 0;
    for (const HittableBall& aimed : hittableBalls) {
        const size_t groupStart = symResults.size();
        float groupSum = 0; // a way on which a little more or less power does no harm
        for (const float power : {0.2f, 0.4f, 0.6f, 0.8f}) {
            SymResult result;
            co_await Try({power, aimed.angle, {}}, result);
            if (!IsWithinSafetyLimits(aimed.ball.Get())) continue;
            result.score = SafetyScore(result);
            groupSum += result.score;
            if (!result.isFoul && !result.isAnyBallPotted) symResults.push_back(result);
        }
        const size_t stored = symResults.size() - groupStart;
        for (size_t i = groupStart; i < symResults.size(); i++) {
            SymResult& result = symResults[i];
            // The average of the way comes on top, so it has to wait for the four powers. A lone 3
            // becomes 3 + 3/3 = 4, four of them 3 + 12/4 = 6 each; dividing by at least 3 keeps
            // the lone one from counting double.
            result.score += groupSum / static_cast<float>(std::max<size_t>(3, stored));
            if (result.score <= bestScore) continue;
            bestScore = result.score;
            desiredSettings = {result.normalizedPower, result.angle, result.spin};
        }
    }

    // Stands if no safety was stored: the greatest angle after the sort, with the power and spin
    // that AimSettings has by default.
    AimSettings strike{.angle = hittableBalls.back().angle};
    if (const auto best = std::ranges::max_element(symResults, {}, &SymResult::score);
        best != symResults.end())
        strike = {best->normalizedPower, best->angle, best->spin};
    const PlayerDefinition& traits = definition();
    const float lead = GetScoreDifference();
    // Errors come after the choice, so the strike that is played was not itself tried.
    strike.angle += traits.safetyAngleError.GetValue(lead);
    strike.power += strike.power * traits.safetyPowerFactorError.GetValue(lead) / 100 +
                    traits.safetyPowerError.GetValue(lead);
    co_await DoHit(strike, SecondsToAim(1));
}

bool SnookerAIPlayer::IsWithinSafetyLimits(const PoolBall* aimedAt) {
    const PlayerDefinition& traits = definition();
    // These are counts of the strike just tried. Lips share one limit, so the worse ball decides;
    // cushions have a limit for each ball.
    const auto cue = trial.GetLipsAndSides(match->cueBall.Get()), object = trial.GetLipsAndSides(aimedAt);
    return std::max(cue.lips, object.lips) <= traits.maxSafetyLips && cue.sides <= traits.maxSafetySides &&
           object.sides <= traits.maxObjectSides;
}

// What the other player is left with: the harder, the better.
float SnookerAIPlayer::SafetyScore(const SymResult& result) const {
    const Vector3 size = match->starter->selectedTableConfig->table->tableSize();
    const BestPoolBallResult& next = result.ballPocketState;
    float value = next.touchableBall ? safetyNotTouchable : safetySnooker;
    float distance = Vector3Ex::HorizontalDistance(result.objectPos, result.cuePos);
    if (next.pottableBall) {
        value = difficulty.Of(next.pottableState);
        distance = next.pottableState.cueToBallDistance;
    }
    // Reaches maxDistanceMult at two table lengths. At one length and 1.25 the factor is 1.125, so
    // a snooker worth 3 scores 3.375; a quarter of that is left if the white hit more than one
    // ball.
    value *= Lerp(1.0f, maxDistanceMult, InverseLerp(0.0f, 2 * std::max(size.x, size.z), distance));
    return value * (result.cueHitBalls > 1 ? 0.25f : 1.0f);
}

// -- Ways out of a snooker

// Those that lead to a cushion first.
std::vector<float> SnookerAIPlayer::EscapeAngles() const {
    const int divisions = definition().escapeAngleSubdivisions;
    const float start = definition().escapeStartAngleOffset.value();
    const KoruPhysics::PhysicsBody& cue = match->cueBall->body();
    const Vector3 from = OnGround(cue.currentTransform.position);
    std::vector<float> angles;
    for (int i = 0; i < divisions; i++) {
        // The start was read once, so the angles keep even gaps: 72 divisions stand 5 degrees
        // apart.
        const float angle = start + 360 * static_cast<float>(i) / static_cast<float>(divisions);
        const BallCast cast{{from, AimDirection(angle)}, match->cueBall->radius(), 5};
        const KoruPhysics::Collision* met = GetFirstCollision(cast, cue, *world());
        if (met && met->collidingBody2()->tag != PoolGameType::PoolBallTag &&
            met->collidingBody2()->tag != PoolGameType::PocketTag)
            angles.push_back(angle);
    }
    return angles;
}

Routine SnookerAIPlayer::DoSearchForEscape() {
    const PlayerDefinition& traits = definition();
    const std::vector<float> angles = EscapeAngles();
    // The spins are read once, so the angles are tried with the same ones. 40 angles, 2 spins and
    // 3 power steps make 240 strikes, about four seconds at the pace of Try.
    std::vector<Vector3> spins;
    for (const SpinDef& spin : traits.escapeSpins)
        spins.push_back(spin.value());
    trial.Begin(*match, difficulty);

    if (!angles.empty()) DisplayInitialTouchPosition({0, angles.front()});
    AimSettings best;
    std::optional<float> bestScore;
    for (const float angle : angles)
        for (const Vector3 spin : spins)
            for (int i = 1; i <= traits.escapePowerSteps; i++) {
                const float step = static_cast<float>(i) / static_cast<float>(traits.escapePowerSteps);
                const AimSettings strike{Lerp(0.4f, 1.0f, step), angle, spin};
                SymResult result;
                co_await Try(strike, result);
                const auto [lips, sides] = trial.GetLipsAndSides(match->cueBall.Get());
                if (lips > maxLips || sides > maxSidesEscape || result.isFoul) continue;
                float score = result.isAnyBallPotted ? -10.0f : result.isNextBallOn ? 0.0f : 0.5f;
                if (score != 0) score -= static_cast<float>(sides);
                if (result.cueHitBalls >= 2) score /= 4;
                if (bestScore && score <= *bestScore) continue;
                bestScore = score;
                best = desiredSettings = strike;
            }
    // If no strike passed, best still holds the defaults of AimSettings, and the turn ends with a
    // strike all the same.
    best.angle += traits.escapeAngleMiss.GetValue(GetScoreDifference());
    co_await DoHit(best, SecondsToAim(1));
}
