#include "rules/snooker/SnookerFoulRules.h"

#include "multiplayer/MIntro.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "rules/framework/ShotFacts.h"
#include "rules/snooker/NominatedColor.h"
#include "table/PoolBall.h"

#include <algorithm>

using namespace ShotFacts;

namespace {

using Type = PoolBallType;

bool IsAnyPotted(HitInfo& hit, bool (*condition)(Type)) {
    return std::ranges::any_of(Potted(hit, false),
                               [&](const CollisionEvent* pot) { return condition(pot->ball1->myType); });
}

// -- The ball on follows from the visit

bool IsWrong(const NominatedColor& on, Type type) {
    if (on.canUseAnyColor) return !IsSnookerBallType(type);
    if (on.canUseAnyColorExceptRed) return type < Type::YellowBall;
    return type != on.color;
}

bool HitBallOn(HitInfo& hit) {
    const PoolBall* first = FirstObjectBall(hit);
    return first && IsWrong(GetNominatedColor(hit), first->myType);
}

// Only reds may go down together.
bool PotColorsInOrder(HitInfo& hit) {
    const PoolBall* met = FirstObjectBall(hit);
    if (!met) return true;
    const NominatedColor on = GetNominatedColor(hit);
    const HitInfo::Events& pots = Potted(hit, false);
    if (pots.empty() || on.color == Type::RedBall)
        return IsWrong(on, met->myType) || IsAnyPotted(hit, [](Type type) { return type != Type::RedBall; });
    const Type potted = pots.front()->ball1->myType;
    if (on.canUseAnyColor) return potted < Type::RedBall || met->myType > Type::BlackBall;
    if (on.canUseAnyColorExceptRed)
        return potted < Type::YellowBall || pots.size() > 1 || !IsSnookerColor(met->myType);
    return potted != on.color || pots.size() > 1 || met->myType != on.color;
}

// The colour that was hit first is the one that was meant.
bool PotBallOn(HitInfo& hit) {
    const PoolBall* met = FirstObjectBall(hit);
    const HitInfo::Events& pots = Potted(hit, false);
    if (!met || pots.empty() || !IsSnookerColor(met->myType)) return false;
    const NominatedColor on = GetNominatedColor(hit);
    const bool isColorOn =
        on.canUseAnyColor || on.canUseAnyColorExceptRed || (on.color && on.color != Type::RedBall);
    return isColorOn && (pots.size() > 1 || pots.front()->ball1 != met);
}

// -- The ball on was named when the turn began

// Whoever plays away from a touching ball that is on has hit it. Two devices judge alike.
bool IsTouchingBallHit(const HitInfo& hit) {
    const auto& opponent = hit.game->match->starter->gameParams->multiplayerParams.opponentIntro;
    return hit.startTurnParams.isHavingTouchingBall() && (!opponent || opponent->countsTouchingBallAsHit());
}

bool HitBallOnStartNominate(HitInfo& hit) {
    const PoolBall* met = FirstObjectBall(hit);
    if (!met || IsTouchingBallHit(hit)) return false;
    const Type on = hit.startTurnParams.ballOnType;
    if (hit.isFreeBall) return !IsSnookerBallType(met->myType);
    return on == Type::AnyColorBall ? !IsSnookerColor(met->myType) : met->myType != on;
}

bool NominatedBallTypeHasToBePotted(HitInfo& hit) {
    const PoolBall* met = FirstObjectBall(hit);
    if (!met) return false;
    const Type on = hit.startTurnParams.ballOnType;
    const auto isAcceptable = [&](Type type) {
        if (type == met->myType && hit.isFreeBall) return true;
        return on == Type::AnyColorBall ? type == met->myType && type > Type::RedBall : type == on;
    };
    return std::ranges::any_of(Potted(hit, false), [&](const CollisionEvent* pot) {
        return IsSnookerBallType(pot->ball1->myType) && !isAcceptable(pot->ball1->myType);
    });
}

bool CantPotDontPotColor(HitInfo& hit) {
    return IsAnyPotted(hit, [](Type type) { return type == Type::DontTouchType; });
}

// -- The book

struct SnookerFoul {
    FoulRuleType type;
    const char* description;
    bool (*isFoul)(HitInfo&);
    bool hasPoints = false; // tells what the foul costs
};

constexpr SnookerFoul snookerFouls[] = {
    {FoulRuleType::SnookerHitBallOn, "Hit wrong color first", HitBallOn},
    {FoulRuleType::SnookerPotColorsInOrder, "Potted wrong color ball", PotColorsInOrder, true},
    {FoulRuleType::PotTheBallOn, "Potted color that is not nominated", PotBallOn, true},
    {FoulRuleType::SnookerHitBallOnStartNominate, "Hit wrong color first", HitBallOnStartNominate},
    {FoulRuleType::NominatedBallTypeHasToBePottedStartNominate, "Potted wrong color ball",
     NominatedBallTypeHasToBePotted},
    {FoulRuleType::CantPotDontPotColor, "", CantPotDontPotColor},
};

class SnookerFoulRule : public FoulRule {
public:
    explicit SnookerFoulRule(const SnookerFoul& foul) : foul(foul) {}

    FoulRuleType myRuleType() const override { return foul.type; }
    std::string GetDescription() const override { return foul.description; }
    bool IsFoul(HitInfo& currentHit) override { return foul.isFoul(currentHit); }

    // The dearest of the ball on, the ball hit first and all that went down.
    FoulDescription GetFouldDescription(HitInfo& currentHit) override {
        if (!foul.hasPoints) return {};
        int points = GetNominatedColor(currentHit).FoulPoints();
        if (const PoolBall* met = FirstObjectBall(currentHit))
            points = std::max(points, GetScoreForBallType(met->myType));
        for (const CollisionEvent* pot : Potted(currentHit, false))
            points = std::max(points, GetScoreForBallType(pot->ball1->myType));
        return {.foulPoints = points};
    }

private:
    const SnookerFoul& foul;
};

// Also knows which balls may be hit.
class SnookerPotColorsInOrder : public SnookerFoulRule {
public:
    using SnookerFoulRule::SnookerFoulRule;

    void FillAvailableBallsIn(PoolBalls& balls, HitInfo& currentHit, PoolPlayerBase*) override {
        const NominatedColor on = GetNominatedColor(currentHit);
        for (const BallState& start : currentHit.stateAtStart.state) {
            const Type type = start.ball->myType;
            if (start.isInGame && IsSnookerBallType(type) && !IsWrong(on, type)) balls.push_back(start.ball);
        }
    }

    FoulResolutionInfo GetFoulResolutionInfo(HitInfo& currentHit) override {
        FoulResolutionInfo granted = resolutionTemplate.value_or(FoulResolutionInfo{});
        granted.cueBallBounds = currentHit.game->match->starter->ballInHandBounds;
        return granted;
    }
};

} // namespace

std::unique_ptr<FoulRule> SnookerFoulRules::Create(FoulRuleType type) {
    const auto* foul = std::ranges::find(snookerFouls, type, &SnookerFoul::type);
    if (foul == std::end(snookerFouls)) return nullptr;
    if (type == FoulRuleType::SnookerPotColorsInOrder)
        return std::make_unique<SnookerPotColorsInOrder>(*foul);
    return std::make_unique<SnookerFoulRule>(*foul);
}
