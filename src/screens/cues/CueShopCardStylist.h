#pragma once

#include "engine/data/Fields.h"
#include "engine/widgets/Widget.h"

#include <string>
#include <vector>

class PoolCueDefinition;

// What stands on a cue's card while the cue is as content says: all conditions have to hold.
class CueShopCardStylist {
public:
    struct Parameters {
        bool isSelected = false, hasSponsorship = false;
        const PoolCueDefinition* cueDef = nullptr;
    };
    struct ConditionalStyleDescriptor {
        struct Condition {
            enum class StyleConditionState { True, False, Insignificant };
            friend ENUM_NAMES(StyleConditionState, True, False, Insignificant);
            enum class StyleConditionType {
                isBroken,
                isSponsored,
                isDefault,
                isOwned,
                isUpgradeable,
                isAvailableInShop,
                isBeingRepaired,
                isUsed,
                alwaysFalse,
                isSelected,
                alwaysTrue
            };
            friend ENUM_NAMES(StyleConditionType, isBroken, isSponsored, isDefault, isOwned, isUpgradeable,
                              isAvailableInShop, isBeingRepaired, isUsed, alwaysFalse, isSelected,
                              alwaysTrue);
            StyleConditionState state = StyleConditionState::Insignificant;
            StyleConditionType type = StyleConditionType::isDefault;
            FIELDS(Condition, NoBase, state, type)

            bool CheckCondition(bool flag) const;
            bool Holds(const Parameters& parameters) const;
        };
        std::vector<Condition> conditions;
        FIELDS(ConditionalStyleDescriptor, NoBase, conditions)
    };

    std::string name;
    ConditionalStyleDescriptor conditionDescriptor;
    std::vector<Ref<Widget>> widgets;
    FIELDS(CueShopCardStylist, NoBase, name, conditionDescriptor, widgets)

    bool ShouldStyleBeApplied(const Parameters& parameters) const;
    bool Apply(const Parameters& parameters) const; // shows them, or leaves them as they are
    // Of all of them; the others hide.
    static void Apply(const std::vector<CueShopCardStylist>& stylists, const Parameters& parameters);
};
