#pragma once

#include "play/PoolMatch.h"
#include "play/shots/HitInfo.h"
#include "play/shots/ShotClassifier.h"
#include "table/TableConfig.h"

#include <optional>

// One finished shot as the kinds of shot ask about it: how it began, and what happened in which order.
class ShotView {
public:
    using Events = HitInfo::Events;
    using Type = CollisionEvent::Type;

    explicit ShotView(const ShotClassifierParameters& parameters);
    ShotView(const ShotView&) = delete;
    ~ShotView() { hit.internalCue = cueBefore; }

    const ShotClassifierParameters& limits;
    HitInfo& hit;
    PoolGameType& game;
    PoolMatch& match;
    TableConfig& config;
    const PoolBall* const cueBall; // the one that was struck

    bool IsFairAndNoBreak() const { return !hit.startTurnParams.isFirstBreak && !limits.simRes.isFoul; }
    bool TurnGoesOn() const { return limits.simRes.continueOption == ContinueFromPointOption::ContinueTurn; }
    int Seat() const; // of the striker
    PoolPlayerBase& Striker() const { return *match.GetPlayer(Seat()); }

    // Copies, good for any number of further questions.
    Events Pots(bool withCueBall = false) const { return hit.GetEventsOfType(Type::BallPotted, withCueBall); }
    Events EventsOf(const PoolBall& ball, bool withCueBall) const {
        return hit.GetEventsInvolvingBall(&ball, withCueBall);
    }
    const CollisionEvent* FirstContact() const {
        return hit.GetFirstEventOfTypeInvolvingBall(Type::BallHitBall, cueBall);
    }
    PoolBall* FirstBall() const { // that the cue ball met
        const CollisionEvent* contact = FirstContact();
        return contact ? contact->GetOtherBall(cueBall) : nullptr;
    }

    Vector3 StartOf(const PoolBall& ball) const;
    float Length() const; // of the playing area
    float BallWidth() const { return 2 * config.ballRadius(); }

    // The pot that the first ball was sent to, from where both balls lay; none when nothing was hit.
    std::optional<BallPocketState> Attempt() const;
    float Difficulty(const BallPocketState& state) const; // 0 easy, 1 hard
    float Opening(const BallPocketState& state) const;    // of the pocket, for a ball that comes from there

    static bool IsJaw(const CollisionEvent& event);
    static bool IsRail(const CollisionEvent& event);

private:
    Ref<PoolBall> cueBefore; // in the shot's book, which says meanwhile which ball was struck
};

// A kind of shot. It answers about the whole shot with the ball that it is about, perhaps none; or about one
// pot of it alone.
struct ShotKind {
    using Answer = std::optional<PoolBall*>; // nothing: the shot is not of this kind
    using Find = Answer (*)(const ShotView&);
    using IsPot = bool (*)(const ShotView&, const CollisionEvent& pot);

    ClassifierType type = ClassifierType::Default;
    Find find = [](const ShotView&) -> Answer { return std::nullopt; };
    IsPot isPot = [](const ShotView&, const CollisionEvent&) { return false; };
};

extern const std::vector<ShotKind> potKinds;  // how a ball went in, or nearly
extern const std::vector<ShotKind> turnKinds; // what the shot did to the run of play
ShotKind::Answer FindEasyShot(const ShotView& shot);
