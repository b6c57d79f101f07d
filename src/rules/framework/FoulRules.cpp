/*
 * Makes rule objects from their enum kinds and gathers those a mode plays by. The Create functions
 * turn one kind into one new rule, and the two Get functions call them for the kinds listed in
 * this object's fields. GiveRuleSet goes another way: it fills a game type from a named set of
 * RulesConfig and leaves those fields unread.
 */
#include "rules/framework/FoulRules.h"

#include "base/Log.h"
#include "play/PoolGameType.h"
#include "rules/framework/PoolFoulRules.h"
#include "rules/framework/RepositionCueBallRule.h"
#include "rules/framework/RulesConfig.h"
#include "rules/framework/StraighPoolReRackingRule.h"
#include "rules/framework/WinRules.h"
#include "rules/snooker/ReturnColors.h"
#include "rules/snooker/SnookerFoulRules.h"

#include <algorithm>

DESCRIBED(FoulRules)

namespace {

// Passes the rule through unchanged. A null stays null after the warning, so whoever creates a
// rule has to test it, as the two lists below do.
template<class Rule, class Kind> std::unique_ptr<Rule> Known(std::unique_ptr<Rule> rule, Kind kind) {
    if (!rule) Log::Warning("There is no " + std::string(NamesOf(&kind).type) + " " + EnumText(kind));
    return rule;
}

} // namespace

// -- One rule

std::unique_ptr<FoulRule> FoulRules::CreateRule(FoulRuleType type) {
    // The pool rules are asked first and the snooker rules only when those have none, so a kind
    // known to both would become the pool rule.
    auto rule = PoolFoulRules::Create(type);
    return Known(rule ? std::move(rule) : SnookerFoulRules::Create(type), type);
}

std::unique_ptr<GameWinRule> FoulRules::CreateRule(GameWinRuleType type) {
    return Known(WinRules::Create(type), type);
}

std::unique_ptr<NominationRule> FoulRules::CreateNomination(NominationRuleType type) {
    std::unique_ptr<NominationRule> rule;
    if (type == NominationRuleType::NominateFirstPottedSolidOrStripe)
        rule = std::make_unique<NominateFirstPottedSolidOrStripe>();
    return Known(std::move(rule), type);
}

std::unique_ptr<SnookerResolutionRule> FoulRules::CreateResolution(ResolutionRuleType type) {
    // A kind that matches none of these tests leaves the rule null, and Known warns about it.
    std::unique_ptr<SnookerResolutionRule> rule;
    if (type == ResolutionRuleType::RepositionCueBall) rule = std::make_unique<RepositionCueBallRule>();
    if (type == ResolutionRuleType::ReRackStraighPoolRule)
        rule = std::make_unique<StraighPoolReRackingRule>();
    if (type == ResolutionRuleType::ReturnColorsToPositionsRule)
        rule = std::make_unique<::ReturnColorsToPositionsRule>();
    if (type == ResolutionRuleType::ReturnColorsToPositionsRuleStartNominate)
        rule = std::make_unique<::ReturnColorsToPositionsRuleStartNominate>();
    return Known(std::move(rule), type);
}

// -- The rules of a mode

bool FoulRules::IsRuleActive(FoulRuleType type) const {
    return std::ranges::find(rulesToUse, type) != rulesToUse.end();
}

// Builds new rules at each call, and the caller owns them. The order of rulesToUse has no effect,
// and a kind listed twice gives one rule: PottedNothingFoul, ScratchFoul, ScratchFoul becomes
// ScratchFoul, then PottedNothingFoul. A new kind has to be entered in the order below as well, or
// it is not made here.
std::vector<std::unique_ptr<FoulRule>> FoulRules::GetActiveFoulRules() const {
    using enum FoulRuleType;
    // The first foul of a shot gives it its name.
    constexpr FoulRuleType order[] = {
        ScratchFoul,       CueBallHitWrongColourFirst, CueBallHitNothingFoul,
        SnookerHitBallOn,  PottedWrongColorFoul,       PottedNothingExceptBreakFoul,
        PottedNothingFoul, CantPotDontPotColor,        SnookerPotColorsInOrder,
        PotTheBallOn,      NoRailAfterContactRule,     CantPotBallOnBreak,
        IllegalBreakType};
    std::vector<std::unique_ptr<FoulRule>> rules;
    for (const FoulRuleType type : order) {
        if (!IsRuleActive(type)) continue;
        if (auto rule = CreateRule(type)) {
            // Each rule gets the mode's resolution template before it is handed out.
            rule->Init(foulResolutionTemplate);
            rules.push_back(std::move(rule));
        }
    }
    return rules;
}

std::vector<std::unique_ptr<SnookerResolutionRule>> FoulRules::GetResolutionRules() const {
    std::vector<std::unique_ptr<SnookerResolutionRule>> rules;
    // Unlike the fouls, these keep the order of the list, and a kind listed twice is made twice.
    // The StartNominate kind is passed over here, though CreateResolution can make it.
    for (const ResolutionRuleType type : resolutionRulesToUse)
        if (type != ResolutionRuleType::ReturnColorsToPositionsRuleStartNominate)
            if (auto rule = CreateResolution(type)) rules.push_back(std::move(rule));
    return rules;
}

void FoulRules::GiveRuleSet(RulesName name, PoolGameType& gameType) const {
    const RuleSetConfig* set = RulesConfig::GetRuleSetForName(name);
    // Without a set of that name the game type keeps the rules it had. With one, its four groups
    // of rules are replaced together.
    if (!set) return;
    gameType.foulRules = set->CreateFoulRules();
    gameType.resolutionRules = set->CreateFoulResolutions();
    gameType.nominationRules = set->CreateNominationRules();
    gameType.winRules = set->CreateWinRules();
}
