#include "rules/framework/Judge.h"

#include "foundation/localisation/L10NString.h"
#include "play/PoolPlayerBase.h"
#include "rules/framework/RulesConfig.h"

using WinState = GameWinRule::WinState;

Judge::Fouls Judge::AskFoulRules(PoolGameType& game) {
    HitInfo& hit = *game.currentHit;
    hit.affectedFoulRules.clear();
    Fouls fouls;
    if (!game.foulRules) return fouls;
    for (const auto& rule : *game.foulRules) {
        if (!rule->IsFoul(hit)) continue;
        hit.affectedFoulRules.push_back(rule.get());
        fouls.isFoul = true;
        if (rule->ruleConfig && rule->ruleConfig->isBallInHand) fouls.ballInHand = rule.get();
    }
    return fouls;
}

std::optional<ContinueFromPointOption> Judge::AskWinRules(PoolGameType& game, PoolPlayerBase& player,
                                                          bool isFoul) {
    HitInfo& hit = *game.currentHit;
    hit.affectedWinRules.clear();
    for (const auto& rule : game.winRules) {
        const WinState state = rule->GetPlayerWinState(player, hit, isFoul);
        if (state == WinState::NotKnown) continue;
        hit.affectedWinRules.push_back(rule.get());
        const bool isSeat0Winner = (state == WinState::Won) == (player.playerTag == 0);
        return isSeat0Winner ? ContinueFromPointOption::Win : ContinueFromPointOption::Lose;
    }
    return {};
}

bool Judge::AskNominationRules(PoolGameType& game, PoolPlayerBase& player, bool isFoul) {
    HitInfo& hit = *game.currentHit;
    const bool wasDefined = hit.isNominatedBallTypeDefined();
    for (const auto& rule : game.nominationRules)
        rule->TryToNominateInCurrentHit(player, hit, isFoul);
    hit.didNominateBallTypeInThisTurn = !wasDefined && hit.isNominatedBallTypeDefined();
    return hit.didNominateBallTypeInThisTurn;
}

const FoulRule* Judge::NamedFoul(const HitInfo& hit) {
    for (const FoulRule* rule : hit.affectedFoulRules)
        if (!rule->GetDescription().empty()) return rule;
    return nullptr;
}

std::string Judge::FoulName(const HitInfo& hit) {
    if (const FoulRule* named = NamedFoul(hit)) return L10N(named->GetDescription()).ToString();
    for (const FoulRule* rule : hit.affectedFoulRules)
        if (rule->ruleConfig)
            if (const L10NString reason = L10NDescription(*rule->ruleConfig); !Loc::IsNullOrEmpty(reason))
                return reason.ToString();
    return {};
}
