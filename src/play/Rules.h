#pragma once

#include "base/EnumNames.h"
#include "play/PoolBallType.h"
#include "play/turns/CueBallRepositionBounds.h"

#include <optional>
#include <string>

class PoolPlayerBase;
struct HitInfo;

// What a game type judges a shot with: four lists of small rules, asked in order. The rules themselves, the
// sets they come in and their factories live with the game types.

enum class RulesName : int32_t {
    SnookerRules,
    EightBallPoolRules,
    NineBallRules,
    StraightPoolRules,
    SevenBallRules,
    FreePyramidRules,
    SnookerOfficialRules,
};
ENUM_NAMES(RulesName, SnookerRules, EightBallPoolRules, NineBallRules, StraightPoolRules, SevenBallRules,
           FreePyramidRules, SnookerOfficialRules)

// Kinds of foul rule, as content names them.
enum class FoulRuleType : int32_t {
    ScratchFoul,
    CueBallHitNothingFoul,
    CueBallHitWrongColourFirst,
    PottedWrongColorFoul,
    PottedNothingFoul,
    SnookerPotColorsInOrder,
    CantPotDontPotColor,
    SnookerHitBallOn,
    PotTheBallOn,
    FillAllBallsAvailable,
    CueFirstHitsNominatedPoolBallType,
    MustPotBallFromHisGroup,
    PotEightBallRules,
    NoRailAfterContactRule,
    CantPotBallOnBreak,
    MustPotBallFromHisGroupOnNominatedPocket,
    CueFirstHitsLowestPoolBallType,
    IllegalBreakType,
    NineBallNominatedPocket,
    PottedNothingExceptBreakFoul,
    PotAnyBallOnNominatedPocket,
    StraightPoolRules,
    IllegalBreakForFreePyramidFoul,
    PickupBallsAvailable,
    SnookerHitBallOnStartNominate,
    NominatedBallTypeHasToBePottedStartNominate,
    PottedNothingFoulCheckEvents,
    CueBallHitNothingFoulExceptTouchingBall,
    CantHitTouchingBallDirectly,
};
ENUM_NAMES(FoulRuleType, ScratchFoul, CueBallHitNothingFoul, CueBallHitWrongColourFirst, PottedWrongColorFoul,
           PottedNothingFoul, SnookerPotColorsInOrder, CantPotDontPotColor, SnookerHitBallOn, PotTheBallOn,
           FillAllBallsAvailable, CueFirstHitsNominatedPoolBallType, MustPotBallFromHisGroup,
           PotEightBallRules, NoRailAfterContactRule, CantPotBallOnBreak,
           MustPotBallFromHisGroupOnNominatedPocket, CueFirstHitsLowestPoolBallType, IllegalBreakType,
           NineBallNominatedPocket, PottedNothingExceptBreakFoul, PotAnyBallOnNominatedPocket,
           StraightPoolRules, IllegalBreakForFreePyramidFoul, PickupBallsAvailable,
           SnookerHitBallOnStartNominate, NominatedBallTypeHasToBePottedStartNominate,
           PottedNothingFoulCheckEvents, CueBallHitNothingFoulExceptTouchingBall, CantHitTouchingBallDirectly)

// A foul rule as a rule set lists it.
struct RuleConfig {
    FoulRuleType ruleType{-1}; // none until content names one
    bool isBallInHand = false;
    bool isMiss = false; // the balls may be put back
    bool isGivenFoulPoints = false;

    FIELDS(RuleConfig, NoBase, ruleType, isBallInHand, isMiss, isGivenFoulPoints)
};

struct FoulDescription {
    bool isFoul = false;
    int foulPoints = 0; // given away in snooker
};

// What a foul grants the next player.
struct FoulResolutionInfo {
    int shotsAfterFoul = 0; // visits
    bool hasBallInHand = false;
    std::optional<CueBallRepositionBounds> cueBallBounds;

    FIELDS(FoulResolutionInfo, NoBase, shotsAfterFoul, hasBallInHand)
};

class FoulRule {
public:
    virtual ~FoulRule() = default;

    const RuleConfig* ruleConfig = nullptr; // of a rule from a rule set
    std::optional<FoulResolutionInfo> resolutionTemplate;

    // May be asked while the balls still roll.
    virtual bool isApplicableToHitInProgress() const { return true; }
    // Adds the balls that may be hit first now, or after this shot.
    virtual void FillAvailableBallsIn(PoolBalls& availableBalls, HitInfo& currentHit,
                                      PoolPlayerBase* activePlayer) {}
    virtual void FillNextAvailableBallsIn(PoolBalls& availableBalls, HitInfo& currentHit,
                                          PoolPlayerBase* activePlayer) {}
    virtual FoulRuleType myRuleType() const { return FoulRuleType::ScratchFoul; }
    virtual std::string GetDescription() const { return {}; } // empty: the foul has no name
    virtual void Init(const FoulResolutionInfo& foulResolutionTemplate) {
        resolutionTemplate = foulResolutionTemplate;
    }
    virtual bool IsFoul(HitInfo& currentHit) { return false; }
    virtual FoulDescription GetFouldDescription(HitInfo& currentHit) { return {}; }
    virtual FoulResolutionInfo GetFoulResolutionInfo(HitInfo& currentHit) { return {}; }
};

class GameWinRule {
public:
    virtual ~GameWinRule() = default;

    enum class WinState { Won, Lost, NotKnown }; // of the player who struck
    virtual WinState GetPlayerWinState(PoolPlayerBase& activePlayer, HitInfo& currentHit, bool isFoul) {
        return WinState::NotKnown;
    }
    virtual std::string GetDescription(WinState) const { return {}; }
};

class NominationRule {
public:
    virtual ~NominationRule() = default;
    // May give out the groups.
    virtual void TryToNominateInCurrentHit(PoolPlayerBase& activePlayer, HitInfo& currentHit, bool isFoul) {}
};

// Puts the table in order after a shot.
class SnookerResolutionRule {
public:
    virtual ~SnookerResolutionRule() = default;
    virtual void ApplyRule(HitInfo& currentHit, bool isFoul) {}
    virtual void FillBallsToReturn(HitInfo& currentHit, PoolBalls& ballsToReturn) {}
};
