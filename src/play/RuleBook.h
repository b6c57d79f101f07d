#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/Rules.h"

#include <memory>
#include <vector>

class PoolGameType;

// Where a starting match gets its rules from; the rooms of the rules provide it. Every list is new and
// belongs to whoever asked.
class RuleBook : public Component {
public:
    FIELDS(RuleBook, Component)

    virtual std::vector<std::unique_ptr<FoulRule>> GetActiveFoulRules() const { return {}; }
    virtual std::vector<std::unique_ptr<SnookerResolutionRule>> GetResolutionRules() const { return {}; }
    // Replaces all four lists of the game type by those of the named set, if there is one.
    virtual void GiveRuleSet(RulesName name, PoolGameType& gameType) const {}
};
