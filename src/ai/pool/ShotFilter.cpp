#include "ai/pool/ShotFilter.h"

#include "ai/ShotGeometry.h"
#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "play/GameRecord.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/ShotClassificationParametersDB.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

using Type = CollisionEvent::Type;
using Vector3Ex::OnGround;

namespace {

const TableConfig& TableOf(const HitInfo& hit) { return *hit.game->match->starter->selectedTableConfig; }

const PoolBall* FirstObjectBall(const HitInfo& hit) {
    const PoolBall* cueBall = hit.cueBall();
    const CollisionEvent* contact = hit.GetFirstEventOfTypeInvolvingBall(Type::BallHitBall, cueBall);
    return contact ? contact->GetOtherBall(cueBall) : nullptr;
}

bool IsPotted(const HitInfo& hit, const PoolBall* ball) {
    return hit.GetFirstEventOfTypeInvolvingBall(Type::BallPotted, ball);
}

PoolBalls PottedBalls(HitInfo& hit, bool includeCueBall) {
    PoolBalls balls;
    for (const CollisionEvent* event : hit.GetEventsOfType(Type::BallPotted, includeCueBall))
        balls.push_back(event->ball1);
    return balls;
}

PoolBallType GroupOf(const Ref<PoolBall>& ball) { return GetBallGroupForPoolType(ball->myType); }

// Of the player who strikes; UnknownType while the table is open.
PoolBallType ActiveGroup(const HitInfo& hit) {
    return hit.PoolBallGroupForPlayer(hit.game->activePlayerTag());
}

// Before the strike: trying it does not touch the balls themselves. Never on an open table: its group is the
// unknown one, to which the cue ball belongs too.
bool IsGroupCleared(const HitInfo& hit, PoolBallType group) {
    return std::ranges::none_of(hit.game->match->balls, [&](const Ref<PoolBall>& ball) {
        return ball->inGame && GroupOf(ball) == group;
    });
}

// -- What goes in

class LuckyShotFilter : public ShotFilter {
    bool IsCaught(HitInfo& hit) const override {
        constexpr float mostTurn = 180;
        return std::ranges::any_of(PottedBalls(hit, false), [&](const Ref<PoolBall>& ball) {
            return ShotGeometry::isTotalTrajectoryAngleOverThreshold(hit, *ball, mostTurn);
        });
    }
};

class TrickShotFilter : public ShotFilter {
    bool IsCaught(HitInfo& hit) const override {
        const auto& limits = ShotClassificationParametersDB::instance()->defaultParams;
        const Vector3 size = TableOf(hit).table->innerTableSize();
        return std::ranges::any_of(PottedBalls(hit, false), [&](const Ref<PoolBall>& ball) {
            return ShotGeometry::IsCannonSpecificBall(hit, *ball) ||
                   ShotGeometry::IsBankShotSpecificBall(hit, *ball, size, limits.bankShotLengthThreshold,
                                                        limits.bankShotAngleThreshold) ||
                   ShotGeometry::IsOffBankShotSpecificBall(hit, *ball, limits.offBankShotAngleThreshold);
        });
    }
};

class ScratchFilter : public ShotFilter {
    bool IsCaught(HitInfo& hit) const override { return IsPotted(hit, hit.cueBall()); }
};

// -- What the rules make of it

class FoulFilter : public ShotFilter {
    bool IsCaught(HitInfo& hit) const override { return hit.foulResInfo && hit.foulResInfo->hasBallInHand; }
};

// Pots more for the other player than for oneself.
class SelfHarmFilter : public ShotFilter {
    bool IsCaught(HitInfo& hit) const override {
        const PoolBallType group = ActiveGroup(hit);
        if (group == PoolBallType::UnknownType) return false;
        const bool isPlayingEight = IsGroupCleared(hit, group);
        int own = 0, other = 0;
        for (const Ref<PoolBall>& ball : PottedBalls(hit, true))
            if (GroupOf(ball) == group)
                own++;
            else if (!isPlayingEight || !IsEightBall(ball->myType))
                other++;
        return other > own;
    }
};

class PotLastBallFoulFilter : public ShotFilter {
    bool IsCaught(HitInfo& hit) const override {
        const GameRecord& game = GameRecord::Of(*hit.game->match->starter->gameParams);
        const bool isPotted = std::ranges::any_of(PottedBalls(hit, true), [&](const Ref<PoolBall>& ball) {
            return ball->myType == game.decidingBall;
        });
        const bool isOn =
            game.on == GameRecord::On::OwnGroup ? IsGroupCleared(hit, ActiveGroup(hit)) : !hit.isFoul;
        return isPotted && !isOn;
    }
};

// -- Misses

// The ball that it hits stays up and goes nearly straight on.
class WeakShotMissFilter : public ShotFilter {
    bool IsCaught(HitInfo& hit) const override {
        constexpr float leastTurn = 5;
        const PoolBall* ball = FirstObjectBall(hit);
        return !ball || (!IsPotted(hit, ball) &&
                         !ShotGeometry::isTotalTrajectoryAngleOverThreshold(hit, *ball, leastTurn));
    }
};

// The missed ball comes to rest in the mouth of a pocket.
class BlockPocketFilter : public ShotFilter {
    bool IsCaught(HitInfo& hit) const override {
        const PoolBall* ball = FirstObjectBall(hit);
        if (!ball) return true;
        if (IsPotted(hit, ball)) return false;
        // By now the book's start is the table that the strike leaves.
        const Vector3 place = OnGround(hit.stateAtStart.GetBallState(ball)->transform.position);
        const float radius = TableOf(hit).ballRadius();
        const PocketDefinition& pocket = *TableOf(hit).table->GetClosestPocket(place);
        return Distance(place, OnGround(pocket.GetOpeningPosFromPosition(place, radius))) < 3 * radius;
    }
};

// A ball that lay before a pocket meets a cushion there instead.
class MissShotNextToPocketFilter : public ShotFilter {
    bool IsCaught(HitInfo& hit) const override {
        const PoolBall* ball = FirstObjectBall(hit);
        const CollisionEvent* cushion =
            ball ? hit.GetFirstEventOfTypeInvolvingBall(Type::BallHitSide, ball) : nullptr;
        if (!cushion || !PottedBalls(hit, false).empty()) return false;
        const Transform& pocket =
            TableOf(hit).table->GetClosestPocket(cushion->collision.collisionPoint)->GetTransform();
        const Vector3 way = OnGround(ball->GetTransform().Position() - pocket.Position());
        const float squareness = Dot(way.Normalized(), pocket.Forward());
        return way.Magnitude() < 20 * TableOf(hit).ballRadius() * squareness;
    }
};

} // namespace

std::unique_ptr<ShotFilter> ShotFilter::Create(ShotFilterType type) {
    switch (type) {
    case ShotFilterType::Lucky:
        return std::make_unique<LuckyShotFilter>();
    case ShotFilterType::TrickShot:
        return std::make_unique<TrickShotFilter>();
    case ShotFilterType::WeakShot:
        return std::make_unique<WeakShotMissFilter>();
    case ShotFilterType::Foul:
        return std::make_unique<FoulFilter>();
    case ShotFilterType::SelfHarm:
        return std::make_unique<SelfHarmFilter>();
    case ShotFilterType::PotLastBallFoul:
        return std::make_unique<PotLastBallFoulFilter>();
    case ShotFilterType::BlockPocket:
        return std::make_unique<BlockPocketFilter>();
    case ShotFilterType::MissShotNextToPocket:
        return std::make_unique<MissShotNextToPocketFilter>();
    case ShotFilterType::Scratch:
        return std::make_unique<ScratchFilter>();
    case ShotFilterType::Base:
        break;
    }
    Log::Error(" SHOTFILTERS: Could not find type: " + std::string(EnumText(type)));
    return std::make_unique<ShotFilter>();
}
