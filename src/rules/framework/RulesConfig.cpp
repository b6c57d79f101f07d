/*
 * Turns the configured lists of rule kinds into rule objects, and looks up a rule set or the words
 * for a foul. The four Create methods share one helper that walks a list from front to back and
 * drops entries for which no rule comes back, so the order of the asset is kept. Each call builds
 * its own objects, which then belong to the caller.
 */
#include "rules/framework/RulesConfig.h"

#include "foundation/localisation/L10NString.h"

#include <algorithm>

DESCRIBED(RulesConfig)

namespace {

// The element type is taken from what create returns. The call inside decltype is never run, so an
// empty list is allowed and gives an empty result.
template<class Configs, class Create> auto CreateAll(const Configs& configs, Create create) {
    std::vector<decltype(create(configs.front()))> rules;
    for (const auto& config : configs)
        if (auto rule = create(config)) rules.push_back(std::move(rule));
    return rules;
}

} // namespace

std::vector<std::unique_ptr<FoulRule>> RuleSetConfig::CreateFoulRules() const {
    return CreateAll(rules, [](const RuleConfig& config) {
        auto rule = FoulRules::CreateRule(config.ruleType);
        // The rule holds the address of its entry in this set, so the set must outlive the rule
        // and its list must not be changed meanwhile.
        if (rule) rule->ruleConfig = &config;
        return rule;
    });
}

std::vector<std::unique_ptr<SnookerResolutionRule>> RuleSetConfig::CreateFoulResolutions() const {
    return CreateAll(resolutions, [](const RuleResolutionConfig& config) {
        return FoulRules::CreateResolution(config.ruleResolutionType);
    });
}

std::vector<std::unique_ptr<NominationRule>> RuleSetConfig::CreateNominationRules() const {
    return CreateAll(nominations, [](const NominationRuleConfig& config) {
        return FoulRules::CreateNomination(config.nominationType);
    });
}

std::vector<std::unique_ptr<GameWinRule>> RuleSetConfig::CreateWinRules() const {
    return CreateAll(winRules,
                     [](const WinRuleConfig& config) { return FoulRules::CreateRule(config.type); });
}

const RuleSetConfig* RulesConfig::RuleSetForName(RulesName name) const {
    const auto found = std::ranges::find(ruleSets, name, &RuleSetConfig::name);
    // The pointer leads into ruleSets. If two sets share a name, the first one is found.
    return found == ruleSets.end() ? nullptr : &*found;
}

L10NString L10NDescription(const RuleConfig& foul) {
    switch (foul.ruleType) {
    case FoulRuleType::ScratchFoul:
        return L10N("Potted cue ball");
    case FoulRuleType::CueBallHitNothingFoul:
        return L10N("Cue ball hit nothing");
    case FoulRuleType::CueFirstHitsNominatedPoolBallType:
        return L10N("First ball hit is wrong type");
    case FoulRuleType::PotEightBallRules:
        return L10N("Potted eightball");
    case FoulRuleType::NoRailAfterContactRule:
        return L10N("No cushion after hit");
    case FoulRuleType::CantPotBallOnBreak:
        return L10N("No ball was potted on break");
    case FoulRuleType::MustPotBallFromHisGroupOnNominatedPocket:
        return L10N("Potted ball in wrong pocket");
    case FoulRuleType::IllegalBreakType:
        return L10N("Illegal break");
    default:
        return Loc::Empty();
    }
}
