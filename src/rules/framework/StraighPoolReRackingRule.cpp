/*
 * Decides whether the balls are racked again and, if so, racks them around the last ball and the
 * cue ball. ApplyRule counts the object balls in game; below two it picks the last ball, lets
 * NewRack clear the triangle and then fill it. MakeRoom has to come before Fill, because Fill sets
 * balls on rack places without looking at what lies there. The outcome reaches the game through
 * ReRackParams, also when nothing was racked.
 */
#include "rules/framework/StraighPoolReRackingRule.h"

#include "base/Vector3Ex.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/turns/ReRackParams.h"
#include "rules/eightball/PoolRack.h"
#include "rules/framework/MatchBalls.h"
#include "table/PoolBall.h"
#include "table/Rack.h"

#include <algorithm>

namespace {

// The values index the array of spots in Put, so both must keep the same order.
enum class Place { AsItLies, InRack, FootSpot, HeadSpot, CenterSpot };

class NewRack {
public:
    explicit NewRack(PoolMatch& match)
        : match(match), config(*match.starter->selectedTableConfig), positions(PoolRack::Triangle(match)) {}

    // The last ball may be missing: it went down with the others. True when the cue ball is in hand.
    bool MakeRoom(PoolBall* last) {
        PoolBall& cueBall = *match.cueBall;
        const bool isLastDown = !last || !last->inGame;
        const bool isLastInTheWay = !isLastDown && IsInRack(*last);
        if (!IsInRack(cueBall)) {
            // The cue ball stays, so it is not in hand. A last ball lying in the rack moves to the
            // head spot, or to the centre if the cue ball holds that spot; one that is down joins
            // the rack.
            const bool isHeadTaken = IsOn(cueBall, config.headSpot());
            if (isLastInTheWay) Put(*last, isHeadTaken ? Place::CenterSpot : Place::HeadSpot);
            if (isLastDown && last) Put(*last, Place::InRack);
            return false;
        }
        // The cue ball has to leave the rack and the last ball belongs in it, so the head spot can
        // be given to the cue ball without a check for the last ball.
        if (isLastDown || isLastInTheWay) {
            if (last) Put(*last, Place::InRack);
            Put(cueBall, Place::HeadSpot);
            return true;
        }
        if (IsOn(*last, config.headSpot())) {
            Put(cueBall, Place::CenterSpot);
            return false;
        }
        Put(cueBall, Place::HeadSpot);
        // The last ball lies clear of the rack and the head spot here. If it is in the kitchen,
        // the cue ball must be played from the head spot.
        return !IsInKitchen(*last);
    }

    void Fill(PoolBall* last) {
        std::vector<PoolBallType> types = Rack::CreateBallIndices(RulesName::StraightPoolRules, 15);
        if (last) // at the top, should it come into the rack
            if (const auto own = std::ranges::find(types, last->myType); own != types.end())
                std::iter_swap(types.begin(), own);
        // Type i belongs to place i. A ball that is in game is passed over and its place stays
        // empty, so a last ball lying elsewhere leaves the first place open.
        for (size_t i = 0; i < std::min(types.size(), positions.size()); i++) {
            PoolBall* ball = Find(types[i]);
            if (!ball)
                MatchBalls::Add(match, types[i], positions[i]);
            else if (!ball->inGame)
                MatchBalls::PutBack(match, *ball, positions[i]);
        }
        config.ApplyPhysicsDefinitionsToWorld(*match.world);
        MatchBalls::Settle(match, match.starter->gameParams->rackVelocityMult);
    }

private:
    Vector3 PlaceOf(const PoolBall& ball) const { return ball.body().currentTransform.position; }
    bool IsOn(const PoolBall& ball, Vector3 spot) const {
        // Two balls of equal size overlap when their centres are less than two radii apart: with a
        // radius of 0.03, a ball 0.05 away blocks the spot and one 0.07 away does not.
        return Vector3Ex::HorizontalDistance(PlaceOf(ball), spot) < 2 * config.ballRadius();
    }
    bool IsInRack(const PoolBall& ball) const {
        return std::ranges::any_of(positions, [&](Vector3 place) { return IsOn(ball, place); });
    }
    bool IsInKitchen(const PoolBall& ball) const {
        return PlaceOf(ball).x < config.headSpot().x + config.ballRadius();
    }
    PoolBall* Find(PoolBallType type) const {
        const auto found = std::ranges::find_if(
            match.balls, [&](const Ref<PoolBall>& ball) { return ball->myType == type; });
        return found == match.balls.end() ? nullptr : found->Get();
    }

    void Put(PoolBall& ball, Place place) const {
        const Vector3 center{0, config.ballY(), 0};
        const Vector3 spots[] = {{}, positions.front(), config.footSpot(), config.headSpot(), center};
        MatchBalls::PutBack(match, ball, spots[static_cast<size_t>(place)]);
    }

    PoolMatch& match;
    const TableConfig& config;
    std::vector<Vector3> positions;
};

bool IsLeft(const Ref<PoolBall>& ball) { return ball->inGame && ball->myType != PoolBallType::CueBall; }

// The one that is left, else the one that went down last.
PoolBall* LastBall(const HitInfo& hit, const PoolMatch& match) {
    const auto left = std::ranges::find_if(match.balls, IsLeft);
    if (left != match.balls.end()) return left->Get();
    const PoolBalls& potted = hit.playerThatHit->pottedBalls;
    return potted.empty() ? nullptr : potted.back().Get();
}

} // namespace

void StraighPoolReRackingRule::ApplyRule(HitInfo& currentHit, bool) {
    PoolMatch& match = *currentHit.game->match;
    ReRackParams parameters;
    parameters.applyParams = std::ranges::count_if(match.balls, IsLeft) < 2;
    if (parameters.applyParams) {
        NewRack rack(match);
        PoolBall* last = LastBall(currentHit, match);
        parameters.canMoveCueBall = rack.MakeRoom(last);
        // Otherwise the bounds keep their default.
        if (parameters.canMoveCueBall) parameters.bounds = PositionBoundsType::FirstBreak;
        rack.Fill(last);
    }
    currentHit.game->OnReRack(parameters);
}
