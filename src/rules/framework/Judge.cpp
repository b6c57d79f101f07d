/*
 * Puts a shot to the rules of its game and turns their answers into fouls, a winner or given
 * groups. The three Ask functions write what they find into the HitInfo, and the functions on
 * names read the fouls back from there. So AskFoulRules has to run for the resting balls before a
 * foul can be named. Win and nomination rules take its result as isFoul.
 */
#include "rules/framework/Judge.h"

#include "foundation/localisation/L10NString.h"
#include "play/PoolPlayerBase.h"
#include "rules/framework/RulesConfig.h"

using WinState = GameWinRule::WinState;

namespace {

bool IsMiss(const FoulRule& rule) {
    const FoulRuleType type = rule.myRuleType();
    return type == FoulRuleType::PottedNothingFoul || type == FoulRuleType::PottedNothingFoulCheckEvents;
}

} // namespace

Judge::Fouls Judge::AskFoulRules(HitInfo& hit, Question question) {
    // The book belongs to the final judgement. A question asked while balls roll neither clears it
    // nor adds to it, so it can be repeated at each pot.
    if (!question.isRolling) hit.affectedFoulRules.clear();
    Fouls fouls;
    if (!hit.game || !hit.game->foulRules) return fouls;
    for (const auto& rule : *hit.game->foulRules) {
        if (question.isRolling && !rule->isApplicableToHitInProgress()) continue;
        if (!rule->IsFoul(hit)) continue;
        // The book holds pointers to rules that the game owns, so it can be read only as long as
        // those rules live.
        if (!question.isRolling) hit.affectedFoulRules.push_back(rule.get());
        // With isMissCounted false, a shot that just potted nothing gives isMiss and no isFoul; if
        // the cue ball was potted too, both are set.
        const bool isCounted = question.isMissCounted || !IsMiss(*rule);
        (isCounted ? fouls.isFoul : fouls.isMiss) = true;
        if (rule->ruleConfig && rule->ruleConfig->isBallInHand) fouls.ballInHand = rule.get();
    }
    return fouls;
}

std::optional<ContinueFromPointOption> Judge::AskWinRules(HitInfo& hit, PoolPlayerBase& striker,
                                                          bool isFoul) {
    hit.affectedWinRules.clear();
    for (const auto& rule : hit.game->winRules) {
        const WinState state = rule->GetPlayerWinState(striker, hit, isFoul);
        if (state == WinState::NotKnown) continue;
        hit.affectedWinRules.push_back(rule.get());
        // The result is told from seat 0's side. If seat 1 strikes and loses, both comparisons are
        // false, so they are equal and the answer is Win; if seat 1 wins, true meets false and it
        // is Lose.
        const bool isSeat0Winner = (state == WinState::Won) == (striker.playerTag == 0);
        return isSeat0Winner ? ContinueFromPointOption::Win : ContinueFromPointOption::Lose;
    }
    return {};
}

bool Judge::AskNominationRules(HitInfo& hit, PoolPlayerBase& striker, bool isFoul) {
    // Read before the rules run, so that groups known from earlier do not count as given by this
    // shot.
    const bool wasDefined = hit.isNominatedBallTypeDefined();
    for (const auto& rule : hit.game->nominationRules)
        rule->TryToNominateInCurrentHit(striker, hit, isFoul);
    hit.didNominateBallTypeInThisTurn = !wasDefined && hit.isNominatedBallTypeDefined();
    return hit.didNominateBallTypeInThisTurn;
}

// The first is taken in the order in which the game holds its rules, as AskFoulRules wrote them
// down.
const FoulRule* Judge::NamedFoul(const HitInfo& hit) {
    for (const FoulRule* rule : hit.affectedFoulRules)
        if (!rule->GetDescription().empty()) return rule;
    return nullptr;
}

const FoulRule* Judge::ToldFoul(const HitInfo& hit) {
    const auto broken = [&](FoulRuleType type) -> const FoulRule* {
        // Rules without a configuration cannot be matched by kind and are passed over.
        for (const FoulRule* rule : hit.affectedFoulRules)
            if (rule->ruleConfig && rule->ruleConfig->ruleType == type) return rule;
        return nullptr;
    };
    // The eight potted too early ends the frame, whatever else was wrong with the shot.
    if (const FoulRule* eight = broken(FoulRuleType::PotEightBallRules);
        eight && !broken(FoulRuleType::ScratchFoul))
        return eight;
    if (const FoulRule* named = NamedFoul(hit)) return named;
    // If no broken rule has a name of its own, the first with a description in its configuration
    // is told instead.
    for (const FoulRule* rule : hit.affectedFoulRules)
        if (rule->ruleConfig && !Loc::IsNullOrEmpty(L10NDescription(*rule->ruleConfig))) return rule;
    return nullptr;
}

std::string Judge::FoulName(const HitInfo& hit) {
    const FoulRule* told = ToldFoul(hit);
    if (!told) return {};
    const std::string name = told->GetDescription();
    // An empty name means that ToldFoul chose the rule by its ruleConfig, both for the eight and
    // in its last loop, so the pointer can be followed here. Keep that true when adding another
    // way to choose.
    return (name.empty() ? L10NDescription(*told->ruleConfig) : L10N(name)).ToString();
}
