#pragma once

#include "rules/framework/FoulRules.h"

// Who has won, and who owns which group.
namespace WinRules {
std::unique_ptr<GameWinRule> Create(GameWinRuleType type); // none for a kind that there is not
}

// The first ball that is potted after the break gives the groups away, unless both went down at once.
class NominateFirstPottedSolidOrStripe : public NominationRule {
public:
    void TryToNominateInCurrentHit(PoolPlayerBase& activePlayer, HitInfo& currentHit, bool isFoul) override;
};
