/*
 * Decides which kinds a shot belongs to, from the events in its book, the places where the balls
 * lay before and the configured limits. A Find function judges the whole shot and answers nothing
 * when the kind does not apply, or else the ball concerned, which may be null. An Is...Pot
 * function judges a single pot, and FirstPot turns such a test into a Find by trying the pots in
 * turn. The table at the end ties the functions to the classifier types. Nothing is stored here,
 * so the tests can run in any order.
 */
#include "ai/classifiers/ShotView.h"

#include "ai/ShotGeometry.h"
#include "base/Vector3Ex.h"
#include "cues/PoolCueProperties.h"
#include "play/PoolPlayerBase.h"
#include "play/shots/ShotClassificationParametersDB.h"
#include "rules/framework/TableStateCheck.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

using Answer = ShotKind::Answer;
using Type = CollisionEvent::Type;
using Vector3Ex::OnGround;

namespace {

float GroundDistance(Vector3 a, Vector3 b) { return OnGround(a - b).Magnitude(); }
Vector3 PointOf(const CollisionEvent& event) { return event.collision.collisionPoint; }

// The ball of the first pot that passes.
template<class Condition> Answer FirstPot(const ShotView& shot, bool withCueBall, Condition isOfKind) {
    // After a foul or on the break no pot gets as far as the condition, so the tests handed in
    // need not ask.
    if (!shot.IsFairAndNoBreak()) return std::nullopt;
    for (const CollisionEvent* pot : shot.Pots(withCueBall))
        if (isOfKind(shot, *pot)) return pot->ball1.Get();
    return std::nullopt;
}

// -- Off something

bool IsBankedPot(const ShotView& shot, const CollisionEvent& pot) {
    return ShotGeometry::IsBankShotSpecificBall(shot.hit, *pot.ball1, shot.config.table->innerTableSize(),
                                                shot.limits.bankShotLengthThreshold,
                                                shot.limits.bankShotAngleThreshold);
}
Answer FindBank(const ShotView& shot) { return FirstPot(shot, true, IsBankedPot); }

Answer FindOffBank(const ShotView& shot) {
    PoolBall* ball = shot.FirstBall();
    // The ball is checked first because the geometry takes it by reference.
    const bool isOffBank =
        ball && shot.IsFairAndNoBreak() &&
        ShotGeometry::IsOffBankShotSpecificBall(shot.hit, *ball, shot.limits.offBankShotAngleThreshold);
    return isOffBank ? Answer(ball) : std::nullopt;
}
bool IsOffBankPot(const ShotView& shot, const CollisionEvent& pot) {
    // FindOffBank speaks only for the first ball struck; another ball that falls in the same shot
    // must not share its answer.
    return pot.ball1 == shot.FirstBall() && FindOffBank(shot);
}

bool IsCannonedPot(const ShotView& shot, const CollisionEvent& pot) {
    return ShotGeometry::IsCannonSpecificBall(shot.hit, *pot.ball1);
}
Answer FindCannon(const ShotView& shot) { return FirstPot(shot, true, IsCannonedPot); }

// The potted ball pushed another one on its way.
bool IsGlancedPot(const ShotView& shot, const CollisionEvent& pot) {
    const PoolBall& ball = *pot.ball1;
    return std::ranges::any_of(shot.EventsOf(ball, false), [&](const CollisionEvent* event) {
        if (event->type != Type::BallHitBall) return false;
        const auto speed = [&](const PoolBall& side) {
            return ShotGeometry::SideOf(side, *event).motionBeforeCollision.velocity.Magnitude();
        };
        // Strictly faster, where the cannon test accepts equal speed: one contact makes the ball
        // either pusher or pushed, never both.
        return speed(ball) > speed(*event->GetOtherBall(&ball));
    });
}
Answer FindGlance(const ShotView& shot) { return FirstPot(shot, true, IsGlancedPot); }

// Banked towards a pocket, where a cushion kept the ball out.
Answer FindAlmostBank(const ShotView& shot) {
    PoolBall* ball = shot.FirstBall();
    // A ball that did fall is a matter for the bank test, not for this one.
    if (!ball || shot.hit.GetFirstEventOfTypeInvolvingBall(Type::BallPotted, ball)) return std::nullopt;
    const ShotThresholds& limits = shot.limits;
    const ShotView::Events events = shot.EventsOf(*ball, false);
    for (size_t i = 0; i + 1 < events.size(); i++) {
        const CollisionEvent &cushion = *events[i], &next = *events[i + 1];
        // Looks for two cushion contacts in a row. The first must turn the ball back sharply
        // enough, and the second is where it missed the pocket.
        if (cushion.type != Type::BallHitSide || next.type != Type::BallHitSide ||
            ShotGeometry::Reflection(cushion) >= limits.almostBankShotAngleThreshold)
            continue;
        const PocketDefinition* pocket = shot.config.table->GetClosestPocket(PointOf(next));
        const Vector3 out = ShotGeometry::SideOf(*ball, cushion).motionResolution.velocity;
        // The miss must be close to the opening, the ball must have been heading into the pocket,
        // and the way between the cushions must be long enough. A distance limit of 2 means within
        // two ball widths of the opening. The pocket's forward direction is reversed because it is
        // compared with that of a ball coming in.
        if (GroundDistance(PointOf(next), pocket->GetOpeningPos(shot.config.ballRadius())) <
                shot.BallWidth() * limits.almostBankShotDistanceFromPocketThresholdInBalls &&
            AngleBetween(out, -pocket->GetTransform().Forward()) <
                limits.almostBankShotAngleFromPocketDirectionThreshold &&
            GroundDistance(PointOf(cushion), PointOf(next)) >
                shot.Length() * limits.almostBankShotLengthThreshold)
            return ball;
    }
    return std::nullopt;
}

// -- Far, thin, narrow, hard

// The contact that sent a ball off, when it was the cue ball's.
const CollisionEvent* SentByCueBall(const ShotView& shot, const PoolBall& ball) {
    // Only the ball's first contact with another ball counts. If some other ball touched it first,
    // the result is null, even if the cue ball hit it later.
    const CollisionEvent* contact = shot.hit.GetFirstEventOfTypeInvolvingBall(Type::BallHitBall, &ball);
    return contact && contact->GetOtherBall(&ball) == shot.cueBall ? contact : nullptr;
}

// Straight, but for a jaw perhaps.
bool IsLongPot(const ShotView& shot, const CollisionEvent& pot) {
    const CollisionEvent* contact = SentByCueBall(shot, *pot.ball1);
    if (!contact) return false;
    const Vector3 from = PointOf(*contact), way = PointOf(pot) - from;
    if (way.Magnitude() < shot.Length() * shot.limits.longShotLengthThreshold) return false;
    // Half the table's length times the threshold: with a length of 2.5 and a threshold of 0.1,
    // the ball may stray 0.125 from the line.
    const float mostAside = shot.Length() / 2 * shot.limits.longShotPathDeviationThreshold;
    return std::ranges::all_of(shot.EventsOf(*pot.ball1, true), [&](const CollisionEvent* event) {
        const Vector3 gone = PointOf(*event) - from;
        // The cross product with a unit vector gives the distance from the straight line between
        // contact and pot. The dot product turns away events that lie behind the contact. The
        // contact itself has zero for both and passes.
        return Cross(gone, way.Normalized()).Magnitude() <= mostAside && Dot(gone, way) >= 0;
    });
}
Answer FindLong(const ShotView& shot) {
    // A null ball is still a yes: the shot is of this kind, but no ball is named. Callers must
    // test the answer itself, not the pointer in it.
    return FirstPot(shot, false, IsLongPot) ? Answer(nullptr) : std::nullopt;
}

bool IsThinPot(const ShotView& shot, const CollisionEvent& pot) {
    const CollisionEvent* contact = SentByCueBall(shot, *pot.ball1);
    if (!contact) return false;
    // The cut is the angle between the way the cue ball came and the way the other ball left: 0
    // for a full hit, towards 90 for a graze.
    const float cut =
        AngleBetween(ShotGeometry::SideOf(*shot.cueBall, *contact).motionBeforeCollision.velocity,
                     ShotGeometry::SideOf(*pot.ball1, *contact).motionResolution.velocity);
    // With a threshold of 10, a cut of 83 degrees is thin and one of 75 is not.
    return std::fabs(cut - 90) <= shot.limits.thinShotAngleThreshold;
}
Answer FindThin(const ShotView& shot) { return FirstPot(shot, false, IsThinPot); }

// Potted from farther away than the cue shows the way.
Answer FindHardToAim(const ShotView& shot) {
    const PoolPlayerBase* striker = shot.hit.playerThatHit.Get();
    const PoolCueProperties* cue = striker ? striker->GetUsedCueProperties() : nullptr;
    const ShotView::Events ofCueBall = shot.EventsOf(*shot.cueBall, true);
    // The cue ball must meet a ball before anything else, as the aim of a shot over a cushion
    // cannot be judged by this distance.
    if (!cue || !shot.IsFairAndNoBreak() || ofCueBall.empty() || ofCueBall[0]->type != Type::BallHitBall)
        return std::nullopt;
    PoolBall* ball = ofCueBall[0]->GetOtherBall(shot.cueBall);
    const ShotView::Events events = shot.EventsOf(*ball, true);
    // The last event has to be the pot, and between it and the first one only jaws may lie. Size
    // is checked first, since the range from the second to the last event needs two of them.
    const bool isStraight = events.size() > 1 && events.back()->type == Type::BallPotted &&
                            std::all_of(events.begin() + 1, events.end() - 1,
                                        [](const CollisionEvent* event) { return ShotView::IsJaw(*event); });
    if (!isStraight) return std::nullopt;
    // Measured from where the ball lay, not from the cue ball. With 1.5 to the pot and an aim of
    // 1.2, 0.3 lies beyond; at a ball width of 0.06 and a threshold of 4 the limit is 0.24, so the
    // shot is hard to aim.
    const float beyond = GroundDistance(PointOf(*events.back()), shot.StartOf(*ball)) - cue->maxAimDistance();
    return beyond > shot.BallWidth() * shot.limits.aimingDistanceThreshold ? Answer(ball) : std::nullopt;
}

bool IsNarrowPot(const ShotView& shot, const CollisionEvent& pot) {
    const BallTable& table = *shot.config.table;
    const float radius = shot.config.ballRadius();
    const PocketDefinition* fallen = table.GetPocketDefinition(pot.pot);
    // A pot whose pocket has no definition is credited to the pocket nearest to where the ball
    // fell.
    if (!fallen) fallen = table.GetClosestPocket(PointOf(pot));
    const Vector3 start = shot.StartOf(*pot.ball1);
    // The pocket is looked up once more from the ball's starting place, along the line to the
    // opening. That may find none, and then the pot is not narrow.
    const TablePocket* pocket = table
                                    .GetPocketDefinitionWithDirection(
                                        start, (fallen->GetOpeningPos(radius) - start).Normalized(), radius)
                                    .pocket;
    if (!pocket) return false;
    // The opening is judged as the striker saw it, with both balls where they lay before the shot.
    const BallPocketState state =
        TableStateCheck::CreateBallPocketState(shot.config, *pocket, shot.StartOf(*shot.cueBall), start);
    // The limit counts ball radii: a threshold of 3 means one and a half ball widths.
    return shot.Opening(state) <= radius * shot.limits.pocketOpeningInBallsThreshold;
}
Answer FindNarrow(const ShotView& shot) { return FirstPot(shot, false, IsNarrowPot); }

Answer FindDifficult(const ShotView& shot) {
    const auto attempt = shot.Attempt();
    // This compares the estimated difficulty alone and does not ask whether the ball fell;
    // IsDifficultPot adds that.
    return attempt && shot.Difficulty(*attempt) > shot.limits.difficultyThreshold ? Answer(shot.FirstBall())
                                                                                  : std::nullopt;
}
bool IsDifficultPot(const ShotView& shot, const CollisionEvent& pot) {
    const auto attempt = shot.Attempt();
    // The difficulty was estimated for one ball and one pocket. If that ball drops into another
    // pocket, or another ball drops, the estimate says nothing about the pot.
    return attempt && pot.ball1 == shot.FirstBall() &&
           shot.config.table->GetPocketDefinition(pot.pot) == attempt->pocket->definition.Get() &&
           FindDifficult(shot);
}

// -- Luck

// Where the cue ball met the ball first of all, and the ball nothing before.
PoolBall* StruckAtOnce(const ShotView& shot) {
    const ShotView::Events ofCueBall = shot.EventsOf(*shot.cueBall, true);
    if (ofCueBall.empty() || ofCueBall[0]->type != Type::BallHitBall) return nullptr;
    PoolBall* ball = ofCueBall[0]->GetOtherBall(shot.cueBall);
    // Both lists point to the same events, so comparing pointers tells whether this contact was
    // also the first thing that happened to the ball. It cannot be empty, as it holds at least
    // this contact.
    return shot.EventsOf(*ball, true)[0] == ofCueBall[0] ? ball : nullptr;
}

// From its first contact the ball goes to this pot by way of so many rails, touching no other ball.
bool GoesIn(const ShotView& shot, const PoolBall& ball, const CollisionEvent& pot, size_t firstEvent,
            int mostRails) {
    const ShotView::Events events = shot.EventsOf(ball, true);
    int rails = 0;
    // The last event is left out of the loop, because it has to be the pot itself and is compared
    // below. Callers pass 1 to skip the contact that set the ball rolling.
    for (size_t i = firstEvent; i + 1 < events.size(); i++) {
        if (events[i]->type == Type::BallHitBall) return false;
        rails += ShotView::IsRail(*events[i]);
    }
    // With mostRails at 0 the ball must go in without a rail; with 3, a fourth one makes this
    // false.
    return events.back() == &pot && rails <= mostRails;
}

// Over cushions first, at most three, and then straight in.
bool IsPlainOffBank(const ShotView& shot, const CollisionEvent& pot) {
    const ShotView::Events ofCueBall = shot.EventsOf(*shot.cueBall, true);
    const auto contact = std::ranges::find(ofCueBall, Type::BallHitBall, &CollisionEvent::type);
    // The position of the contact is the number of events before it. Rail, rail, ball gives 2 and
    // passes; 0 means that the ball was struck directly, which StruckAtOnce deals with.
    if (contact == ofCueBall.end() || contact == ofCueBall.begin() || contact - ofCueBall.begin() > 3)
        return false;
    const bool byRails = std::all_of(ofCueBall.begin(), contact,
                                     [](const CollisionEvent* event) { return ShotView::IsRail(*event); });
    const PoolBall& ball = *(*contact)->GetOtherBall(shot.cueBall);
    // The ball must have lain untouched until then, and go in without a rail or another ball.
    return byRails && shot.EventsOf(ball, true)[0] == *contact && GoesIn(shot, ball, pot, 1, 0);
}

// Into the next ball, and that one straight in.
bool IsPlainCannon(const ShotView& shot, const PoolBall& first, const CollisionEvent& pot) {
    const ShotView::Events events = shot.EventsOf(first, true);
    // The second ball must be the very next thing the first one meets; a rail in between already
    // makes it less than plain.
    if (events.size() < 2 || events[1]->type != Type::BallHitBall) return false;
    const PoolBall& second = *events[1]->GetOtherBall(&first);
    // Without the first test, a cue ball that is met a second time would pass for the second ball.
    return &second != shot.cueBall && shot.EventsOf(second, true)[0] == events[1] &&
           GoesIn(shot, second, pot, 1, 0);
}

// Nobody would have planned it: neither straight, nor by one other ball, nor by up to three cushions.
bool IsLuckyPot(const ShotView& shot, const CollisionEvent& pot) {
    const PoolBall* first = StruckAtOnce(shot);
    // A ball struck directly may use up to three rails, but the second ball of a cannon none.
    const bool isPlain = first && (GoesIn(shot, *first, pot, 1, 3) || IsPlainCannon(shot, *first, pot));
    // Luck is what remains when every plain way is ruled out. A new plain way has to be added
    // here, or its pots will count as lucky.
    return !isPlain && !IsPlainOffBank(shot, pot);
}
Answer FindLucky(const ShotView& shot) { return FirstPot(shot, false, IsLuckyPot); }

// -- Any of them

bool IsAnyPot(const ShotView&, const CollisionEvent&) { return true; }
Answer FindAny(const ShotView& shot) {
    if (!shot.IsFairAndNoBreak()) return std::nullopt;
    const ShotView::Events pots = shot.Pots();
    // A fair shot without a pot is still a yes, with a null ball; only a foul or the break gives
    // no answer.
    return pots.empty() ? nullptr : pots[0]->ball1.Get();
}

bool IsTrickPot(const ShotView& shot, const CollisionEvent& pot) {
    return IsBankedPot(shot, pot) || IsCannonedPot(shot, pot) || IsOffBankPot(shot, pot) ||
           ShotClassificationParametersDB::instance()->trickshotIsAlwaysTrue;
}
Answer FindTrick(const ShotView& shot) {
    // The order decides which ball is named when several kinds apply: a bank goes before a cannon,
    // and that before an off-bank.
    for (const auto find : {FindBank, FindCannon, FindOffBank})
        if (const Answer found = find(shot)) return found;
    return ShotClassificationParametersDB::instance()->trickshotIsAlwaysTrue ? FindAny(shot) : std::nullopt;
}

} // namespace

// Aimed at a pocket, and easy from where the balls lay; potted or not.
Answer FindEasyShot(const ShotView& shot) {
    const auto attempt = shot.Attempt();
    if (!attempt) return std::nullopt;
    PoolBall* ball = shot.FirstBall();
    const Vector3 size = shot.config.table->innerTableSize(), from = OnGround(shot.StartOf(*ball));
    // The direction in which the ball left the cue ball, before any cushion could change it.
    const Vector3 way =
        OnGround(ShotGeometry::SideOf(*ball, *shot.FirstContact()).motionResolution.velocity).Normalized();
    const auto reach = [](float at, float along, float edge) {
        // How far along the way the ball meets the edge on one axis. From 0.5 with a direction of
        // 1 and an edge at 1.2 it is 0.7. A ball that does not move along an axis never reaches
        // its edge, so infinity leaves the choice to the other axis.
        return along == 0 ? INFINITY : ((along > 0 ? edge : -edge) - at) / along;
    };
    // The nearer of the two edges is the one the ball reaches first. As in the geometry of bank
    // shots, the size counts from the middle of the table.
    const Vector3 exit = from + way * std::min(reach(from.x, way.x, size.x), reach(from.z, way.z, size.z));
    // The point where the ball would leave the table must lie near the pocket, whether or not it
    // fell.
    const bool isAimed = GroundDistance(exit, attempt->pocketPos) <=
                         shot.BallWidth() * shot.limits.easyShotDistanceFromPocketInBalls;
    return isAimed && shot.Difficulty(*attempt) < shot.limits.easyShotThreshold ? Answer(ball) : std::nullopt;
}

// The third entry, where there is one, judges a single pot of the shot. When adding a kind, keep
// it in agreement with the second, so that the shot and its pot get the same verdict.
const std::vector<ShotKind> potKinds = {
    {ClassifierType::BankShot, FindBank, IsBankedPot},
    {ClassifierType::OffBankShot, FindOffBank, IsOffBankPot},
    {ClassifierType::AlmostBankShot, FindAlmostBank},
    {ClassifierType::CannonShot, FindCannon, IsCannonedPot},
    {ClassifierType::GlanceShot, FindGlance},
    {ClassifierType::LongShot, FindLong},
    {ClassifierType::ThinShot, FindThin},
    {ClassifierType::HardToAimShot, FindHardToAim},
    {ClassifierType::NarrowPocketOpeningShot, FindNarrow},
    {ClassifierType::DifficultShot, FindDifficult, IsDifficultPot},
    {ClassifierType::LuckyShot, FindLucky, IsLuckyPot},
    {ClassifierType::Trickshot, FindTrick, IsTrickPot},
    {ClassifierType::AlwaysTrue, FindAny, IsAnyPot},
};
