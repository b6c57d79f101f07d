#pragma once

#include "foundation/core/AssetSingleton.h"
#include "rules/framework/FoulRules.h"

class L10NString;

struct RuleResolutionConfig {
    ResolutionRuleType ruleResolutionType{-1};
    FIELDS(RuleResolutionConfig, NoBase, ruleResolutionType)
};
struct NominationRuleConfig {
    NominationRuleType nominationType{-1};
    FIELDS(NominationRuleConfig, NoBase, nominationType)
};
struct WinRuleConfig {
    GameWinRuleType type{-1};
    FIELDS(WinRuleConfig, NoBase, type)
};

// All rules of one game, each list in the order in which they are asked. A kind that there is not is left
// out.
struct RuleSetConfig {
    RulesName name = RulesName::SnookerRules;
    std::vector<RuleConfig> rules;
    std::vector<RuleResolutionConfig> resolutions;
    std::vector<NominationRuleConfig> nominations;
    std::vector<WinRuleConfig> winRules;
    FIELDS(RuleSetConfig, NoBase, name, rules, resolutions, nominations, winRules)

    std::vector<std::unique_ptr<FoulRule>> CreateFoulRules() const;
    std::vector<std::unique_ptr<SnookerResolutionRule>> CreateFoulResolutions() const;
    std::vector<std::unique_ptr<NominationRule>> CreateNominationRules() const;
    std::vector<std::unique_ptr<GameWinRule>> CreateWinRules() const;
};

// The games that can be played: eight-ball, nine-ball and the like.
class RulesConfig : public AssetSingleton<RulesConfig> {
public:
    std::vector<RuleSetConfig> ruleSets;
    FIELDS(RulesConfig, DataAsset, ruleSets)

    static const RuleSetConfig* GetRuleSetForName(RulesName name) { return instance()->RuleSetForName(name); }
    const RuleSetConfig* RuleSetForName(RulesName name) const; // none without such a set
};

// Tells a player what was wrong; empty for fouls that need no words.
L10NString L10NDescription(const RuleConfig& foul);
