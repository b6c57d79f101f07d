/*
 * Holds who the opponent is and the judgement that its thinking draws on. Become sets the name
 * first and then builds thinking and filters from the career player found under it. The thinking
 * fills simResults, and FindHitSymResultClosestTo picks among them by how hard a next shot they
 * leave. The chosen strike becomes motion through CreateHitBallParams, which serves both the cue
 * that is seen and the real hit.
 */
#include "ai/pool/PoolAIPlayer.h"

#include "ai/PoolAIPlayers.h"
#include "ai/pool/KeepXDistanceThinking.h"
#include "aiming/StrikeMotion.h"
#include "base/Vector3Ex.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"

DESCRIBED(PoolAIPlayer)
DESCRIBED(PyramidPoolAIPlayer)

// -- Who it is

const CareerPoolAIPlayer& PoolAIPlayer::careerPlayer() const {
    const PoolAIPlayers& all = *PoolAIPlayers::instance();
    const CareerPoolAIPlayer* named = all.GetCareerPoolAIPlayer(careerPoolPlayerAINameId);
    // An unknown name falls back to the first entry, so the list must not be empty.
    return named ? *named : all.careerPoolPlayers.front();
}

const PoolCueProperties& PoolAIPlayer::myCue() const {
    // Made on first use and kept until Become resets it, since another name may bring another cue.
    if (!cue) cue.emplace(careerPlayer().cue(), careerPlayer().cueLevel, false);
    return *cue;
}

void PoolAIPlayer::Init(PoolMatch& poolMatch, int seat) {
    // Has to come first, because the lines below need the match that it sets.
    PoolPlayerBase::Init(poolMatch, seat);
    difficultyEstimation = DifficultyEstimationFactory::Create(
        DifficultyEstimationFactory::DifficultyEstimationType::HumanRating);
    Become(match->starter->gameParams->careerPoolPlayerAINameId);
    body.StandAtTable();
}

void PoolAIPlayer::Become(const std::string& nameId) {
    careerPoolPlayerAINameId = nameId;
    cue.reset();
    thinkBeh = CreateThinking();
    shotFiltersOptions.clear();
    // The options are held by pointer, so the career player's list must outlive these entries.
    for (const ShotFilteringOptions& option : careerPlayer().shotFilterOptions)
        shotFiltersOptions.push_back({&option, ShotFilter::Create(option.name)});
}

// In rooms whose opponents adapt, a match has an outcome in mind.
std::unique_ptr<AIPlayerThinkingBase> PoolAIPlayer::CreateThinking() const {
    if (!desiredOutcome) return careerPlayer().CreateThinking();
    using Outcome = MatchParameters::Outcome;
    using Plan = SearchPlayerParameters::OverridePlan;
    const PoolAIPlayers& all = *PoolAIPlayers::instance();
    KeepXDistanceThinkingParameters distance = all.keepXDistanceParams;
    // Both ends of the range are the same, so a single difficulty is aimed for and not a span.
    distance.desiredDifficulty = {desiredOutcome->servedDifficulty, desiredOutcome->servedDifficulty};
    distance.distanceInPots = desiredOutcome->distanceKept;
    SearchPlayerParameters traits = all.keepXDistancePlayerParameters;
    if (desiredOutcome->desiredOutcome == Outcome::Lose) traits.eightBallOverridePlan = Plan::PotOverride;
    if (desiredOutcome->desiredOutcome == Outcome::Win) traits.eightBallOverridePlan = Plan::MissOverride;
    return std::make_unique<KeepXDistanceThinking>(distance, traits);
}

// -- Its choice

static bool IsRuledOut(const SimResult& result, std::vector<PoolAIPlayer::ShotFilterOption>& options) {
    using Use = ShotFilteringOptions::FilterUse;
    // Filters and their results are paired by position, so filterResults must keep the order of
    // shotFiltersOptions. Filters without a result are passed over.
    for (size_t i = 0; i < std::min(options.size(), result.filterResults.size()); i++) {
        const Use use = options[i].option->type;
        // A Mandatory filter lets a strike through when it is passed, and a filter of any use
        // other than Optional when it is not.
        if (options[i].isForgotten || use == Use::Optional ||
            result.filterResults[i].isPassed == (use == Use::Mandatory))
            continue;
        // The first filter that objects is charged with the strike, and those after it are not
        // looked at.
        options[i].numOfEscapes++;
        return true;
    }
    return false;
}

std::optional<size_t> PoolAIPlayer::FindHitSymResultClosestTo(bool shouldHit, float desiredDifficultyForNext,
                                                              bool hasPocketStates) {
    const auto isWanted = [&](const SimResult& result) {
        using enum ContinueFromPointOption;
        const ContinueFromPointOption next = result.continueOption;
        // For a strike that is not to pot, handing over the turn is the one condition. The checks
        // on winner and pocket below belong to pots.
        if (!shouldHit) return next == ContinueFromPointOption::StartTurn;
        return !result.IsWonBy(1 - playerTag) &&
               (!hasPocketStates ||
                (result.hitNominatedPocket && (next == ContinueTurn || result.IsWonBy(playerTag))));
    };
    std::optional<size_t> best;
    float bestDistance = INFINITY;
    for (size_t i = 0; i < simResults.size(); i++) {
        const SimResult& result = simResults[i];
        // The wish is checked before the filters, so numOfEscapes counts just those strikes that
        // would otherwise have been considered.
        if (!isWanted(result) || IsRuledOut(result, shotFiltersOptions)) continue;
        // A cue ball in hand makes everything easy, a snooker harder than any shot.
        const float difficulty =
            result.isBallInHand ? 0 : Clamp(result.chanceToMiss, 0.0f, result.isSnookered ? 2.0f : 1.0f);
        const float distance = std::fabs(difficulty - desiredDifficultyForNext);
        // On a tie the earlier strike stays. With 0.5 wanted, difficulties of 0.25 and 0.75 are
        // equally far off, and the first one found is kept.
        if (distance >= bestDistance) continue;
        best = i;
        bestDistance = distance;
    }
    return best;
}

float PoolAIPlayer::ScoreForState2(const BallPocketState& state) const {
    DifficultyEstimationBase::DifficultyEstimationParameters question;
    question.SetState(state);
    question.tableConf = match->starter->selectedTableConfig.get();
    question.networkTag = DifficultyANNTagSide;
    return difficultyEstimation->GetDifficulty(question);
}

// -- The strike

KoruPhysics::MotionParams PoolAIPlayer::GetNewMotion(float normalizedPower, float angle, Vector3 spin) const {
    const float speed =
        myCue().GetSpeedForPower(normalizedPower, turnParams.isFirstBreak) * BreakBoost(*match->gameType);
    // The leading colons pick the free function, as the members of the same name would hide it.
    return ::GetNewMotion(aimingBall()->body(), AimDirection(angle), speed, spin);
}

// Without a chosen strike yet, the motion is worked out with no spin.
KoruPhysics::MotionParams PoolAIPlayer::GetNewMotion(float normalizedPower, float angle) const {
    return GetNewMotion(normalizedPower, angle,
                        results.desiredStateParms ? results.desiredStateParms->spin : Vector3{});
}

// The index of the ball is left out here and filled in by HitBall, as the stroke that is merely
// shown does without it.
HitBallParams PoolAIPlayer::CreateHitBallParams(const Strike& strike) const {
    const KoruPhysics::MotionParams motion = GetNewMotion(strike.power, strike.angle, strike.spin);
    return {
        .cueBallPosition = Vector3Ex::OnGround(strike.cuePosition),
        .cueBallRotation = aimingBall()->body().currentTransform.rotation,
        .newVelocity = motion.velocity,
        .newAngularVelocity = motion.angularVelocity,
        .useIntegrateSym = true,
        .symDeltaTime = symDeltaTime,
        .integrateDeltaTime = integrateDt,
        .angle = strike.angle,
        .normPower = strike.power,
        .spin = strike.spin,
        .verticalAngle =
            FindAngleSpin(*this, strike.spin, maxAngleDeg, strike.angle, strike.cuePosition).angleDeg,
    };
}
