#pragma once

#include "engine/data/Fields.h"
#include "play/RuleBook.h"

enum class ResolutionRuleType : int32_t {
    ReturnColorsToPositionsRule,
    ReRackStraighPoolRule,
    RepositionCueBall,
    ReturnColorsToPositionsRuleStartNominate,
};
ENUM_NAMES(ResolutionRuleType, ReturnColorsToPositionsRule, ReRackStraighPoolRule, RepositionCueBall,
           ReturnColorsToPositionsRuleStartNominate)

enum class NominationRuleType : int32_t { NominateFirstPottedSolidOrStripe };
ENUM_NAMES(NominationRuleType, NominateFirstPottedSolidOrStripe)

enum class GameWinRuleType : int32_t {
    WinWhenEightBallIsPotted,
    WinWhenNineBallIsPotted,
    LoseWhenNoBallPottedOrFoul,
    WinWhenNoEightBallsAndAllNominatedArePotted,
    WinWhenEightPointsPrior,
    WinWhenNoBallsAndPlayerHasHigherScore,
    WinWhenFoulOnBlackPlayerHasHigherScore,
};
ENUM_NAMES(GameWinRuleType, WinWhenEightBallIsPotted, WinWhenNineBallIsPotted, LoseWhenNoBallPottedOrFoul,
           WinWhenNoEightBallsAndAllNominatedArePotted, WinWhenEightPointsPrior,
           WinWhenNoBallsAndPlayerHasHigherScore, WinWhenFoulOnBlackPlayerHasHigherScore)

// Makes rules of each kind. In a scene it holds the kinds that a mode plays by when its match names no set of
// RulesConfig.
class FoulRules : public RuleBook {
public:
    using RuleType = FoulRuleType;

    // None, and a warning, for a kind that there is not.
    static std::unique_ptr<FoulRule> CreateRule(FoulRuleType type);
    static std::unique_ptr<GameWinRule> CreateRule(GameWinRuleType type);
    static std::unique_ptr<NominationRule> CreateNomination(NominationRuleType type);
    static std::unique_ptr<SnookerResolutionRule> CreateResolution(ResolutionRuleType type);

    std::vector<FoulRuleType> rulesToUse; // asked in an order of their own
    std::vector<ResolutionRuleType> resolutionRulesToUse;
    FoulResolutionInfo foulResolutionTemplate;
    FIELDS(FoulRules, RuleBook, rulesToUse, resolutionRulesToUse, foulResolutionTemplate)

    bool IsRuleActive(FoulRuleType type) const;
    std::vector<std::unique_ptr<FoulRule>> GetActiveFoulRules() const override;
    std::vector<std::unique_ptr<SnookerResolutionRule>> GetResolutionRules() const override;
    void GiveRuleSet(RulesName name, PoolGameType& gameType) const override;
};
