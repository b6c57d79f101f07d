#include "rules/framework/PoolFoulRules.h"

#include "base/Log.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "rules/framework/ShotFacts.h"
#include "rules/snooker/NominatedColor.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <set>

using namespace ShotFacts;

namespace {

using EventType = CollisionEvent::Type;

// -- The groups

PoolBallType GroupOf(const PoolBall& ball) { return GetBallGroupForPoolType(ball.myType); }

// What the striker has to hit and pot: the own group, then the eight.
PoolBallType TargetGroup(const HitInfo& hit) {
    const PoolPlayerBase& striker = *hit.playerThatHit;
    return PoolFoulRules::IsAllBallsFromNominatedGroupPotted(hit, striker)
               ? PoolBallType::EightBall
               : hit.PoolBallGroupForPlayer(striker);
}

bool IsAnyInGame(const HitInfo& hit, PoolBallType type) {
    return std::ranges::any_of(hit.game->match->balls, [&](const Ref<PoolBall>& ball) {
        return ball->inGame && ball->myType == type;
    });
}

bool IsAnyPotted(HitInfo& hit, PoolBallType type) {
    return std::ranges::any_of(Potted(hit, false),
                               [&](const CollisionEvent* pot) { return pot->ball1->myType == type; });
}

bool IsAnyPottedFromGroup(HitInfo& hit, PoolBallType group) {
    return std::ranges::any_of(Potted(hit, true),
                               [&](const CollisionEvent* pot) { return GroupOf(*pot->ball1) == group; });
}

// -- The cue ball

const PoolBall* StruckBall(const HitInfo& hit) {
    return hit.game->match->getBallByIndex(hit.hitBallParams.aimingBall);
}

bool ScratchFoul(HitInfo& hit) {
    return hit.GetFirstEventOfTypeInvolvingBall(EventType::BallPotted, hit.game->match->cueBall.Get());
}

bool CueBallHitNothingFoul(HitInfo& hit) {
    return !hit.GetFirstEventOfTypeInvolvingBall(EventType::BallHitBall, StruckBall(hit));
}

// A ball that the cue ball lies against counts as hit.
bool CueBallHitNothingFoulExceptTouchingBall(HitInfo& hit) {
    return !hit.startTurnParams.isHavingTouchingBall() && CueBallHitNothingFoul(hit);
}

bool CantHitTouchingBallDirectly(HitInfo& hit) {
    if (!hit.startTurnParams.isHavingTouchingBall() || hit.events.empty()) return false;
    const CollisionEvent& first = *hit.events.front();
    const PoolBall* struck = StruckBall(hit);
    return first.type == EventType::BallHitBall && first.IsInvolvingBall(struck) &&
           hit.startTurnParams.IsTouchingBall(first.GetOtherBall(struck));
}

// -- The first contact

// For balls that have a group and no number.
bool CueBallHitWrongColourFirst(HitInfo& hit) {
    const PoolBall* first = FirstObjectBall(hit);
    const PoolPlayerBase& striker = *hit.playerThatHit;
    if (!first || !striker.hasChosenColor) return false;
    const bool isOnSolids = striker.typeToPot == PoolBallType::Solids;
    const PoolBallType own = isOnSolids ? PoolBallType::Solids : PoolBallType::Stripes;
    const PoolBallType other = isOnSolids ? PoolBallType::Stripes : PoolBallType::Solids;
    return first->myType == other || (first->myType == PoolBallType::EightBall && IsAnyInGame(hit, own));
}

bool CueFirstHitsNominatedPoolBallType(HitInfo& hit) {
    const PoolBall* first = FirstObjectBall(hit);
    return hit.isNominatedBallTypeDefined() && first && IsPoolType(first->myType) &&
           GroupOf(*first) != TargetGroup(hit);
}

// None when the table holds no numbered ball above that one.
std::optional<PoolBallType> LowestBall(const HitInfo& hit, std::optional<PoolBallType> above = {}) {
    std::optional<PoolBallType> lowest;
    for (const BallState& start : hit.stateAtStart.state) {
        const PoolBallType type = start.ball->myType;
        if (start.isInGame && IsPoolType(type) && (!above || type > *above) && (!lowest || type < *lowest))
            lowest = type;
    }
    return lowest;
}

bool CueFirstHitsLowestPoolBallType(HitInfo& hit) {
    const PoolBall* first = FirstObjectBall(hit);
    return first && IsPoolType(first->myType) && first->myType != LowestBall(hit);
}

bool NoRailAfterContactRule(HitInfo& hit) {
    const CollisionEvent* contact = FirstContact(hit);
    return contact && Potted(hit, true).empty() &&
           hit.GetEventsOfType(EventType::BallHitSide, contact->index, true).empty();
}

// -- Pots

bool PottedWrongColorFoul(HitInfo& hit) {
    const PoolPlayerBase& striker = *hit.playerThatHit;
    if (!striker.hasChosenColor) return false;
    return (striker.typeToPot == PoolBallType::Solids && IsAnyPotted(hit, PoolBallType::Stripes)) ||
           (striker.typeToPot == PoolBallType::Stripes && IsAnyPotted(hit, PoolBallType::Solids));
}

bool PottedNothingFoul(HitInfo& hit) { return hit.ballsPotted == 0; }

bool PottedNothingExceptBreakFoul(HitInfo& hit) {
    return !hit.startTurnParams.isFirstBreak && PottedNothingFoul(hit);
}

bool PottedNothingFoulCheckEvents(HitInfo& hit) { return Potted(hit, true).empty(); }

bool MustPotBallFromHisGroup(HitInfo& hit) {
    return hit.isNominatedBallTypeDefined() && !IsAnyPottedFromGroup(hit, TargetGroup(hit));
}

// The eight wins or loses the frame, so it has rules of its own.
bool PotEightBallRules(HitInfo& hit) {
    if (!IsAnyPottedFromGroup(hit, PoolBallType::EightBall)) return false;
    return ScratchFoul(hit) || (!hit.startTurnParams.isFirstBreak &&
                                !PoolFoulRules::IsAllBallsFromNominatedGroupPotted(hit, *hit.playerThatHit));
}

// -- Called pockets

bool IsPocketCalled(const HitInfo& hit) {
    return hit.startTurnParams.isNominationOfPocketNeeded && !hit.playerThatHit->nominatedPockets.empty();
}

bool IsInCalledPocket(const HitInfo& hit, const CollisionEvent& pot) {
    const BallTable& table = *hit.game->match->starter->selectedTableConfig->table;
    const PocketDefinition* pocket = table.GetPocketDefinition(pot.pot);
    return std::ranges::any_of(hit.playerThatHit->nominatedPockets,
                               [&](const TablePocket* called) { return called->definition == pocket; });
}

// One ball of the own group has to go where it was called; on an open table any ball.
bool MustPotBallFromHisGroupWithPocketNomination(HitInfo& hit) {
    if (!IsPocketCalled(hit)) return false;
    const PoolBallType group =
        hit.isNominatedBallTypeDefined() ? TargetGroup(hit) : PoolBallType::UnknownType;
    bool isElsewhere = false;
    for (const CollisionEvent* pot : Potted(hit, true)) {
        if (group != PoolBallType::UnknownType && GroupOf(*pot->ball1) != group) continue;
        if (IsInCalledPocket(hit, *pot)) return false;
        isElsewhere = true;
    }
    return isElsewhere;
}

bool PotAnyBallNominatedPocket(HitInfo& hit) {
    if (!IsPocketCalled(hit)) return false;
    const HitInfo::Events& pots = Potted(hit, false);
    return !pots.empty() &&
           std::ranges::none_of(pots, [&](const CollisionEvent* pot) { return IsInCalledPocket(hit, *pot); });
}

// -- The break

bool CantPotBallOnBreak(HitInfo& hit) {
    return hit.continueFromPointOption == ContinueFromPointOption::Break && !Potted(hit, true).empty();
}

// Balls that reached a cushion; none when the shot was no break, or potted one.
std::optional<size_t> BallsBankedByDryBreak(HitInfo& hit) {
    if (!hit.startTurnParams.isFirstBreak) return {};
    const size_t potted = Potted(hit, false).size();
    Log::Info("ILLEGALBREAK: have potted " + std::to_string(potted) + " balls");
    if (potted > 0) return {};
    std::set<PoolBallType> banked;
    for (const CollisionEvent* side : hit.GetEventsOfType(EventType::BallHitSide, false))
        banked.insert(side->ball1->myType);
    Log::Info("ILLEGALBREAK: have banked " + std::to_string(banked.size()) + " balls");
    return banked.size();
}

bool IllegalBreakFoul(HitInfo& hit) {
    const auto banked = BallsBankedByDryBreak(hit);
    return banked && *banked < 4;
}

bool IllegalBreakForFreePyramidFoul(HitInfo& hit) {
    const auto banked = BallsBankedByDryBreak(hit);
    return banked && (*banked == 2 || (*banked < 2 && Potted(hit, true).empty()));
}

// -- The balls that may be hit first

template<class Condition> void AddBalls(PoolBalls& balls, const HitInfo& hit, Condition&& isLegal) {
    for (const BallState& start : hit.stateAtStart.state)
        if (isLegal(start)) balls.push_back(start.ball);
}

void AddOwnGroup(PoolBalls& balls, HitInfo& hit, const PoolPlayerBase& player) {
    const bool isEightOn = PoolFoulRules::IsAllBallsFromNominatedGroupPotted(hit, player);
    const PoolBallType own = hit.PoolBallGroupForPlayer(player);
    AddBalls(balls, hit, [&](const BallState& start) {
        if (!start.isInGame || !IsPoolType(start.ball->myType)) return false;
        const PoolBallType group = GroupOf(*start.ball);
        if (group == PoolBallType::EightBall) return isEightOn;
        return !hit.isNominatedBallTypeDefined() || group == own;
    });
}

void AddLowest(PoolBalls& balls, HitInfo& hit, const PoolPlayerBase&) {
    AddBalls(balls, hit, [lowest = LowestBall(hit)](const BallState& start) {
        return start.isInGame && start.ball->myType == lowest;
    });
}

void AddSecondLowest(PoolBalls& balls, HitInfo& hit, const PoolPlayerBase&) {
    AddBalls(balls, hit, [second = LowestBall(hit, LowestBall(hit))](const BallState& start) {
        return start.isInGame && start.ball->myType == second;
    });
}

void AddAll(PoolBalls& balls, HitInfo& hit, const PoolPlayerBase&) {
    AddBalls(balls, hit, [](const BallState& start) { return start.ball->inGame; });
}

void AddObjectBalls(PoolBalls& balls, HitInfo& hit, const PoolPlayerBase&) {
    AddBalls(balls, hit, [](const BallState& start) {
        return start.isInGame && start.ball->myType != PoolBallType::CueBall;
    });
}

void AddPickups(PoolBalls& balls, HitInfo& hit, const PoolPlayerBase&) {
    AddBalls(balls, hit,
             [](const BallState& start) { return start.ball->inGame && IsPickupType(start.ball->myType); });
}

// -- The book

using Kind = FoulRuleType;
enum class Grant { Nothing, BallInHand, BreakAgain };

struct PoolFoul {
    Kind type;
    bool (*isFoul)(HitInfo&) = [](HitInfo&) { return false; };
    const char* description = "";
    bool whileRolling = false; // may be asked before all balls rest
    bool answersType = true;   // some go by the first of all kinds
    Grant grant = Grant::Nothing;
    bool hasFoulPoints = false; // where points are given away
    void (*fillAvailable)(PoolBalls&, HitInfo&, const PoolPlayerBase&) = nullptr;
    void (*fillNextAvailable)(PoolBalls&, HitInfo&, const PoolPlayerBase&) = nullptr;
};

constexpr PoolFoul poolFouls[] = {
    {.type = Kind::ScratchFoul,
     .isFoul = ScratchFoul,
     .description = "Potted Cue Ball!",
     .whileRolling = true,
     .grant = Grant::BallInHand,
     .hasFoulPoints = true},
    {.type = Kind::CueBallHitNothingFoul,
     .isFoul = CueBallHitNothingFoul,
     .description = "Nothing Hit!",
     .grant = Grant::BallInHand,
     .hasFoulPoints = true},
    {.type = Kind::CueBallHitNothingFoulExceptTouchingBall,
     .isFoul = CueBallHitNothingFoulExceptTouchingBall,
     .description = "Nothing Hit!"},
    {.type = Kind::CantHitTouchingBallDirectly,
     .isFoul = CantHitTouchingBallDirectly,
     .description = "Nothing Hit!"},

    {.type = Kind::CueBallHitWrongColourFirst,
     .isFoul = CueBallHitWrongColourFirst,
     .description = "Cue Ball hit wrong color first",
     .whileRolling = true,
     .grant = Grant::BallInHand},
    {.type = Kind::CueFirstHitsNominatedPoolBallType,
     .isFoul = CueFirstHitsNominatedPoolBallType,
     .description = "Hit Wrong ball First!",
     .whileRolling = true,
     .answersType = false},
    {.type = Kind::CueFirstHitsLowestPoolBallType,
     .isFoul = CueFirstHitsLowestPoolBallType,
     .description = "Hit Wrong ball First!",
     .whileRolling = true,
     .answersType = false,
     .fillAvailable = AddLowest,
     .fillNextAvailable = AddSecondLowest},
    {.type = Kind::NoRailAfterContactRule,
     .isFoul = NoRailAfterContactRule,
     .whileRolling = true,
     .answersType = false},

    {.type = Kind::PottedWrongColorFoul,
     .isFoul = PottedWrongColorFoul,
     .whileRolling = true,
     .grant = Grant::BallInHand},
    {.type = Kind::PottedNothingFoul, .isFoul = PottedNothingFoul, .grant = Grant::BallInHand},
    {.type = Kind::PottedNothingExceptBreakFoul,
     .isFoul = PottedNothingExceptBreakFoul,
     .grant = Grant::BallInHand},
    {.type = Kind::PottedNothingFoulCheckEvents, .isFoul = PottedNothingFoulCheckEvents},
    {.type = Kind::MustPotBallFromHisGroup, .isFoul = MustPotBallFromHisGroup, .answersType = false},
    {.type = Kind::PotEightBallRules,
     .isFoul = PotEightBallRules,
     .whileRolling = true,
     .answersType = false,
     .fillAvailable = AddOwnGroup},

    {.type = Kind::MustPotBallFromHisGroupOnNominatedPocket,
     .isFoul = MustPotBallFromHisGroupWithPocketNomination,
     .description = "Wrong Pocket!",
     .answersType = false},
    {.type = Kind::NineBallNominatedPocket,
     .isFoul = PotAnyBallNominatedPocket,
     .description = "Wrong Pocket!",
     .answersType = false},
    {.type = Kind::PotAnyBallOnNominatedPocket,
     .isFoul = PotAnyBallNominatedPocket,
     .description = "Wrong Pocket!",
     .whileRolling = true},

    {.type = Kind::CantPotBallOnBreak,
     .isFoul = CantPotBallOnBreak,
     .whileRolling = true,
     .answersType = false},
    {.type = Kind::IllegalBreakType,
     .isFoul = IllegalBreakFoul,
     .description = "Illegal Break!",
     .grant = Grant::BreakAgain},
    {.type = Kind::IllegalBreakForFreePyramidFoul,
     .isFoul = IllegalBreakForFreePyramidFoul,
     .description = "Illegal Break!",
     .grant = Grant::BreakAgain},

    {.type = Kind::FillAllBallsAvailable, .whileRolling = true, .fillAvailable = AddAll},
    {.type = Kind::StraightPoolRules, .whileRolling = true, .fillAvailable = AddObjectBalls},
    {.type = Kind::PickupBallsAvailable, .whileRolling = true, .fillAvailable = AddPickups},
};

class PoolFoulRule : public FoulRule {
public:
    explicit PoolFoulRule(const PoolFoul& foul) : foul(foul) {}

    bool isApplicableToHitInProgress() const override { return foul.whileRolling; }
    FoulRuleType myRuleType() const override { return foul.answersType ? foul.type : Kind{}; }
    std::string GetDescription() const override { return foul.description; }
    bool IsFoul(HitInfo& currentHit) override { return foul.isFoul(currentHit); }

    void FillAvailableBallsIn(PoolBalls& balls, HitInfo& currentHit, PoolPlayerBase* player) override {
        if (foul.fillAvailable) foul.fillAvailable(balls, currentHit, *player);
    }
    void FillNextAvailableBallsIn(PoolBalls& balls, HitInfo& currentHit, PoolPlayerBase* player) override {
        if (foul.fillNextAvailable) foul.fillNextAvailable(balls, currentHit, *player);
    }

    FoulDescription GetFouldDescription(HitInfo& currentHit) override {
        return {.foulPoints = foul.hasFoulPoints ? GetNominatedColor(currentHit).FoulPoints() : 0};
    }
    FoulResolutionInfo GetFoulResolutionInfo(HitInfo& currentHit) override {
        if (foul.grant == Grant::Nothing) return {};
        FoulResolutionInfo granted = resolutionTemplate.value_or(FoulResolutionInfo{});
        const PoolStarter& starter = *currentHit.game->match->starter;
        const bool isBreak = foul.grant == Grant::BreakAgain;
        if (isBreak) granted.hasBallInHand = true;
        granted.cueBallBounds = isBreak ? starter.firstBreakBounds : starter.ballInHandBounds;
        return granted;
    }

private:
    const PoolFoul& foul;
};

} // namespace

std::unique_ptr<FoulRule> PoolFoulRules::Create(FoulRuleType type) {
    const auto* foul = std::ranges::find(poolFouls, type, &PoolFoul::type);
    return foul == std::end(poolFouls) ? nullptr : std::make_unique<PoolFoulRule>(*foul);
}

bool PoolFoulRules::IsAllBallsFromNominatedGroupPotted(const HitInfo& hit, const PoolPlayerBase& player) {
    const PoolBallType group = hit.PoolBallGroupForPlayer(player);
    return std::ranges::none_of(hit.stateAtStart.state, [&](const BallState& start) {
        return start.isInGame && GroupOf(*start.ball) == group;
    });
}
