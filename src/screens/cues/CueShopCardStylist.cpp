#include "screens/cues/CueShopCardStylist.h"

#include "cues/PoolCueConfig.h"
#include "cues/PoolCueDefinition.h"
#include "ui/tools/UITools.h"

#include <algorithm>

using Condition = CueShopCardStylist::ConditionalStyleDescriptor::Condition;

bool Condition::CheckCondition(bool flag) const {
    return state == StyleConditionState::Insignificant || flag == (state == StyleConditionState::True);
}

bool Condition::Holds(const Parameters& parameters) const {
    const PoolCueDefinition& cue = *parameters.cueDef;
    using enum StyleConditionType;
    switch (type) {
    case isBroken:
        return CheckCondition(cue.isBroken());
    case isSponsored:
        return CheckCondition(parameters.hasSponsorship);
    case isDefault:
        return CheckCondition(cue.isDefaultCue);
    case isOwned:
        return CheckCondition(cue.isOwned());
    case isUpgradeable:
        return CheckCondition(cue.canBeUpgraded());
    case isAvailableInShop:
        return CheckCondition(PoolCueConfig::instance()->timeLimitedCues.AvailableCueForCue(cue).has_value());
    case isBeingRepaired:
        return CheckCondition(cue.isBeingRepaired());
    case isUsed:
        return CheckCondition(cue.isUsed());
    case isSelected:
        return CheckCondition(parameters.isSelected);
    case alwaysTrue:
        return CheckCondition(true);
    case alwaysFalse:
        break;
    }
    return CheckCondition(false);
}

bool CueShopCardStylist::ShouldStyleBeApplied(const Parameters& parameters) const {
    return std::ranges::all_of(conditionDescriptor.conditions,
                               [&](const Condition& each) { return each.Holds(parameters); });
}

bool CueShopCardStylist::Apply(const Parameters& parameters) const {
    const bool applies = ShouldStyleBeApplied(parameters);
    if (applies) UITools::SetActive(widgets, true);
    return applies;
}

void CueShopCardStylist::Apply(const std::vector<CueShopCardStylist>& stylists,
                               const Parameters& parameters) {
    for (const CueShopCardStylist& stylist : stylists)
        if (!stylist.ShouldStyleBeApplied(parameters)) UITools::SetActive(stylist.widgets, false);
    for (const CueShopCardStylist& stylist : stylists)
        stylist.Apply(parameters);
}
