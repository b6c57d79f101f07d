#include "modes/RewardedShot.h"

#include "ai/classifiers/ShotView.h"
#include "base/Vector3Ex.h"
#include "play/PoolGameType.h"
#include "play/PoolMatchUI.h"
#include "players/InitialAim.h"
#include "rules/snooker/NominatedColor.h"
#include "table/BallPathDisplay.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

using Vector3Ex::HorizontalDistance;

namespace {

Vector3 PlaceNow(const PoolBall& ball) { return ball.body().currentTransform.position; }

PoolBall* BankedBall(const ShotView& shot) {
    const float shortest = 10 * shot.config.ballRadius();
    for (const CollisionEvent* pot : shot.Pots(true))
        for (const CollisionEvent* event : shot.EventsOf(*pot->ball1, false))
            if (ShotView::IsRail(*event) &&
                HorizontalDistance(event->collision.collisionPoint, pot->pot->currentTransform.position) >=
                    shortest)
                return pot->ball1.Get();
    return nullptr;
}

bool IsOffBank(const ShotView& shot) {
    return ShotView::IsRail(*shot.hit.events.front()) && shot.FirstContact();
}

// Many balls lie elsewhere than before, more than the potted ones have pushed.
bool IsBreakUp(const ShotView& shot) {
    int moved = 0;
    for (const CollisionEvent* pot : shot.Pots(true))
        moved -= static_cast<int>(std::ranges::count(shot.EventsOf(*pot->ball1, true),
                                                     ShotView::Type::BallHitBall, &CollisionEvent::type));
    for (const BallState& start : shot.hit.stateAtStart.state)
        moved +=
            start.isInGame && start.ball != shot.cueBall &&
            (!start.ball->inGame || HorizontalDistance(start.transform.position, PlaceNow(*start.ball)) > 0);
    return moved > 2;
}

bool IsCannon(const ShotView& shot) {
    return std::ranges::any_of(shot.Pots(true), [&](const CollisionEvent* pot) {
        return std::ranges::count(shot.EventsOf(*pot->ball1, false), ShotView::Type::BallHitBall,
                                  &CollisionEvent::type) > 0;
    });
}

// -- The way of the cue ball to a good place

struct Way {
    float length = 0; // in halves of the table
    int cushions = 0;

    explicit Way(const ShotView& shot) {
        Vector3 last = shot.StartOf(*shot.cueBall);
        for (const CollisionEvent* event : shot.EventsOf(*shot.cueBall, true)) {
            if (event->type != ShotView::Type::BallHitSide) continue;
            length += HorizontalDistance(last, event->collision.collisionPoint);
            last = event->collision.collisionPoint;
            cushions += !ShotView::IsJaw(*event);
        }
        length = 2 * (length + HorizontalDistance(last, PlaceNow(*shot.cueBall))) / shot.Length();
    }
    bool IsFar() const {
        return length >= 1.8f || (cushions > 2 && length >= 1) || (cushions > 0 && length >= 1.6f) ||
               (cushions > 1 && length >= 1.3f);
    }
    bool IsWild() const { return cushions > 5 && length > 6; }
};

bool IsNiceCue(const ShotView& shot, const SelectInitialAimDirectionLine& nextPots) {
    const Way way(shot);
    if (way.IsWild() || !way.IsFar() || nextPots.pottableBalls.empty()) return false;
    const std::shared_ptr<HitInfo> next = shot.hit.Clone();
    next->stateAtStart.RecordStatesFromMatch(shot.match);
    const NominatedColor on = GetNominatedColor(*next);
    const BestPoolBallResult* pot = on.canUseAnyColorExceptRed
                                        ? nextPots.FindBestPottableBallForBallType(PoolBallType::BlackBall)
                                        : &nextPots.pottableBalls.front();
    if (!pot || on.canUseAnyColor) return false;
    const float easy = on.canUseAnyColorExceptRed ? 0.2f : on.color == PoolBallType::RedBall ? 0 : 0.1f;
    return nextPots.ScoreForResult(*pot, shot.config) < easy &&
           2 * pot->pottableState.cueToBallDistance / shot.Length() < 0.5f;
}

bool IsDifficult(const ShotView& shot, int shotsWithoutReplay) {
    const float enough = Lerp(0.65f, 0.25f, Clamp01(static_cast<float>(shotsWithoutReplay) / 4));
    const auto attempt = shot.Attempt();
    return attempt &&
           shot.hit.GetFirstEventOfTypeInvolvingBall(ShotView::Type::BallPotted, shot.FirstBall()) &&
           SelectInitialAimDirectionLine::ScoreForState(*attempt, shot.config) > enough;
}

} // namespace

RewardedShot RewardedShot::Find(PoolGameType& game, const SelectInitialAimDirectionLine& nextPots,
                                int shotsWithoutReplay) {
    ShotClassifierParameters question;
    question.currentHit = game.currentHit;
    const ShotView shot(question);
    if (shot.hit.events.empty()) return {};
    if (PoolBall* banked = BankedBall(shot)) return {"Trickshot: Bank Shot", banked};
    if (IsOffBank(shot)) return {"Trickshot: Bank Shot", shot.FirstBall()};
    if (IsBreakUp(shot)) return {"Ball break up", nullptr};
    if (IsCannon(shot)) return {"Trickshot: Cannon", nullptr};
    if (IsNiceCue(shot, nextPots)) return {"Nice cue control", shot.match.cueBall};
    if (shot.Pots(true).size() > 1) return {"Multiple balls potted", nullptr};
    if (IsDifficult(shot, shotsWithoutReplay)) return {"Difficult Shot", nullptr};
    return {};
}

void RewardedShot::AddPointsToLineForBall(PoolGameType& game, const PoolBall& ball) {
    BallPathDisplay* display = game.match->ui->ballPathDisplay.Get();
    if (!display) return;
    ShotClassifierParameters question;
    question.currentHit = game.currentHit;
    const ShotView shot(question);
    Vector3 last = shot.StartOf(ball);
    for (const CollisionEvent* event : shot.EventsOf(ball, true)) {
        display->AddLine(last, event->collision.collisionPoint);
        last = event->collision.collisionPoint;
        if (event->type == ShotView::Type::BallPotted) return;
    }
    display->AddLine(last, PlaceNow(ball));
}
