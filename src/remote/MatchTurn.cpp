/*
 * Carries one turn of a match from one device to the other. Of records the strike, the called
 * pockets and the state of each ball, Write turns that into bytes, and Read restores it on the
 * other side. IsPossible then compares the turn with the receiver's own match and the rules of the
 * turn, and Align takes over the sender's ball positions. Align indexes the balls by the length of
 * the sent table, so IsPossible must have accepted the turn first.
 */
#include "remote/MatchTurn.h"

#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "cues/PoolCueConfig.h"
#include "multiplayer/realtime/ByteStream.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "players/CueBallPlacement.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <cmath>

namespace {

// With a radius of 0.03 m, balls may differ by 0.00003 m.
constexpr float sameTable = 1 / 1000.0f; // of a radius, between the two devices

void WriteVector(ByteWriter& bytes, Vector3 v) {
    for (const float value : {v.x, v.y, v.z})
        bytes.Float(value);
}

// Three initialisers in one declaration run from left to right, which matches the order of
// WriteVector. As arguments of a function call, the reads would have no fixed order.
Vector3 ReadVector(ByteReader& bytes) {
    const float x = bytes.Float(), y = bytes.Float(), z = bytes.Float();
    return {x, y, z};
}

// In metres a second. His cue may be of newer or older content than ours, so each of them is believed to be
// the best, and a little better.
float HardestStrike(bool isBreak) {
    constexpr float mayBeBetter = 1.2f;
    const PoolCueConfig& cues = *PoolCueConfig::instance();
    const auto* range =
        cues.mainAbsoluteDistribution.GetForProperty(isBreak ? CuProperty::Break : CuProperty::Power);
    // If a best quality of 10 is configured, 12 is allowed. Without a distribution for the
    // property, the cues' general top speed is raised in the same way.
    return mayBeBetter * (range ? range->minMaxQuality.max : cues.MaxSpeed());
}

// Balls roll on a plane: their height is only shown.
bool IsSamePlace(Vector3 a, Vector3 b, float nearness) {
    return Vector3Ex::HorizontalDistance(a, b) <= nearness;
}

bool IsInAnotherBall(const PoolMatch& match, const PoolBall& laid, Vector3 place) {
    // Lets touching balls pass in spite of rounding: two balls of radius 0.03 overlap only below
    // 0.0594, not at 0.06.
    constexpr float touching = 0.99f; // of the distance
    return std::ranges::any_of(match.balls, [&](const Ref<PoolBall>& ball) {
        const Vector3 way = ball->body().currentTransform.position - place;
        // The laid ball would always be in its own way, and a potted ball no longer takes up room.
        return ball.Get() != &laid && ball->inGame &&
               std::hypot(way.x, way.z) < (ball->radius() + laid.radius()) * touching;
    });
}

} // namespace

// Reads the positions as they are at the moment of the call, so it belongs before the balls start
// to move. The table keeps the order of match.balls, and that index is all that identifies a ball
// later.
MatchTurn MatchTurn::Of(Kind kind, const HitBallParams& hit, const PoolMatch& match) {
    MatchTurn turn{.kind = kind, .hit = hit};
    for (const Ref<PoolBall>& ball : match.balls)
        turn.table.push_back({ball->inGame, ball->body().currentTransform.position});
    const auto& pockets = match.starter->selectedTableConfig->table->pockets;
    const auto& called = match.GetPlayer(0)->nominatedPockets;
    // Compares addresses, so the nominated pockets must point into this very table. Pocket i
    // becomes bit i: pockets 0 and 3 give 1 + 8 = 9.
    for (size_t i = 0; i < pockets.size(); i++)
        if (std::ranges::find(called, &pockets[i]) != called.end()) turn.calledPockets |= 1 << i;
    return turn;
}

// Turns the bits back into pockets of the receiver's own table, since pointers mean nothing on
// another device: 9 gives pockets 0 and 3. Bits beyond the last pocket are ignored.
std::vector<const TablePocket*> MatchTurn::CalledPockets(const PoolMatch& match) const {
    std::vector<const TablePocket*> called;
    const auto& pockets = match.starter->selectedTableConfig->table->pockets;
    for (size_t i = 0; i < pockets.size(); i++)
        if (calledPockets >> i & 1) called.push_back(&pockets[i]);
    return called;
}

// The bytes carry no names, so Read has to take the same values in the same order. Any change here
// needs its counterpart there, and both devices must have it.
Bytes MatchTurn::Write() const {
    ByteWriter bytes;
    bytes.bytes.push_back(static_cast<uint8_t>(kind));
    for (const Vector3 v : {hit.cueBallPosition, hit.newVelocity, hit.newAngularVelocity, hit.spin})
        WriteVector(bytes, v);
    for (const float value :
         {hit.cueBallRotation.x, hit.cueBallRotation.y, hit.cueBallRotation.z, hit.cueBallRotation.w,
          hit.symDeltaTime, hit.integrateDeltaTime, hit.angle, hit.normPower, hit.verticalAngle})
        bytes.Float(value);
    bytes.Bool(hit.useIntegrateSym);
    bytes.Int(hit.nominatedPocketIndex);
    bytes.Int(calledPockets);
    // Stands for no ball; Read leaves aimingBall unset for any negative number.
    bytes.Int(hit.aimingBall.value_or(-1));
    bytes.Int(static_cast<int>(table.size()));
    for (const Ball& ball : table) {
        bytes.Bool(ball.isInGame);
        WriteVector(bytes, ball.position);
    }
    // The result is a member of a local object, which is not moved implicitly, so without the move
    // it would be copied.
    return std::move(bytes.bytes);
}

// Reads everything first and judges at the end: a turn from damaged bytes is dropped whole, so no
// field needs a check of its own on the way.
std::optional<MatchTurn> MatchTurn::Read(const Bytes& written) {
    ByteReader bytes(written);
    MatchTurn turn;
    const int kind = bytes.Byte();
    turn.kind = static_cast<Kind>(kind);
    HitBallParams& hit = turn.hit;
    for (Vector3* v : {&hit.cueBallPosition, &hit.newVelocity, &hit.newAngularVelocity, &hit.spin})
        *v = ReadVector(bytes);
    for (float* value :
         {&hit.cueBallRotation.x, &hit.cueBallRotation.y, &hit.cueBallRotation.z, &hit.cueBallRotation.w,
          &hit.symDeltaTime, &hit.integrateDeltaTime, &hit.angle, &hit.normPower, &hit.verticalAngle})
        *value = bytes.Float();
    hit.useIntegrateSym = bytes.Bool();
    hit.nominatedPocketIndex = bytes.Int();
    turn.calledPockets = bytes.Int();
    if (const int struck = bytes.Int(); struck >= 0) hit.aimingBall = struck;
    // One ball takes 13 bytes: 1 for the flag and 3 times 4 for the position.
    for (int left = bytes.Count(13); left > 0; left--) {
        const bool isInGame = bytes.Bool();
        turn.table.push_back({isInGame, ReadVector(bytes)});
    }
    // Relies on PutBack being the last Kind; one added after it would be refused until this bound
    // is moved.
    if (bytes.IsDamaged() || kind > static_cast<int>(Kind::PutBack)) return std::nullopt;
    return turn;
}

// Goes from cheap checks to costly ones. Turns that are no strike need only a table of the right
// length, because their hit is not examined.
bool MatchTurn::IsPossible(const PoolMatch& match, const StartTurnParams& turn) const {
    if (table.size() != match.balls.size()) return false;
    if (kind != Kind::Strike) return true;
    // Comes before the lookup below, whose result is dereferenced at once. An unset index is
    // allowed.
    if (hit.aimingBall && !match.GetBall(*hit.aimingBall)) return false;
    const PoolBall& struck = *match.getBallByIndex(hit.aimingBall);
    if (!struck.inGame || (&struck != match.cueBall && !turn.canSwitchCueBall)) return false;
    // Exactly one pocket must be called: bits of 0 name none and 9 names two, and both are
    // refused.
    if (turn.isNominationOfPocketNeeded && CalledPockets(match).size() != 1) return false;
    return IsStrikeOfCue(struck, turn.isFirstBreak) && CanLieThere(struck, turn, match);
}

// Limits speed, spin and time steps. The tests ask whether a value is within its limit, so a NaN,
// for which each comparison is false, is refused. With a hardest strike of 12, the vertical part
// may reach 6, and a ball of radius 0.03 may turn at 2 * 12 / 0.03 = 800 radians a second.
bool MatchTurn::IsStrikeOfCue(const PoolBall& struck, bool isBreak) const {
    constexpr float slowestStep = 1 / 1000.0f, longestStep = 1;
    constexpr float mostSpin = 2; // of the ball's surface, against the hardest strike
    // The steps are looked at only when useIntegrateSym is set; otherwise their values do not
    // matter.
    const auto isStep = [](float step) { return step >= slowestStep && step <= longestStep; };
    const float hardest = HardestStrike(isBreak);
    return hit.newVelocity.Magnitude() <= hardest && std::abs(hit.newVelocity.y) <= hardest / 2 &&
           hit.newAngularVelocity.Magnitude() * struck.radius() <= mostSpin * hardest &&
           (!hit.useIntegrateSym || (isStep(hit.symDeltaTime) && isStep(hit.integrateDeltaTime)));
}

// Who has the ball in hand may also leave it where it is.
bool MatchTurn::CanLieThere(const PoolBall& struck, const StartTurnParams& turn,
                            const PoolMatch& match) const {
    const TableConfig& config = *match.starter->selectedTableConfig;
    const Vector3 place = hit.cueBallPosition;
    // Written as a negated "within" so that a NaN height fails too. The later tests of the place
    // ignore height, so this is where it is bounded.
    if (!(std::abs(place.y) <= config.ballY() + config.ballRadius())) return false;
    // Must precede the test of canMoveCueBall: without the ball in hand, this is the only way to
    // pass.
    if (IsSamePlace(place, struck.body().currentTransform.position, struck.radius() * sameTable)) return true;
    const auto bounds = turn.bounds.value_or(CueBallRepositionBounds());
    // The place is legal if the nearest permitted one is almost the same. With a radius of 0.03 it
    // may lie 0.003 outside the bounds, which leaves room for rounding.
    return turn.canMoveCueBall && !IsInAnotherBall(match, struck, place) &&
           IsSamePlace(place, GetClosestPosition(bounds, place, *config.table, struck.radius()),
                       struck.radius() / 10);
}

// Returns false when the tables differ too much to be the same one, and true when they agree or
// have been made to agree. The first loop only compares and the second only writes, so a refusal
// leaves the match untouched.
bool MatchTurn::Align(const PoolMatch& match) const {
    const PoolBall* struck = match.getBallByIndex(hit.aimingBall);
    bool isSame = true;
    for (size_t i = 0; i < table.size(); i++) {
        const PoolBall& ball = *match.balls[i];
        const Vector3 place = ball.body().currentTransform.position;
        if (&ball == struck) continue; // comes with the strike
        if (ball.inGame != table[i].isInGame) return false;
        // The position of a potted ball has no effect on play, so it is not compared.
        if (!ball.inGame || place == table[i].position) continue;
        // Unlike IsSamePlace, this counts height as well.
        if ((place - table[i].position).Magnitude() > ball.radius() * sameTable) return false;
        isSame = false;
    }
    if (isSame) return true;
    Log::Error("The tables of the two players differed and were aligned");
    // Even tiny differences are removed, since they can grow with each collision until the two
    // devices show different results.
    for (size_t i = 0; i < table.size(); i++)
        if (match.balls[i] != struck && table[i].isInGame)
            match.balls[i]->body().currentTransform.position = table[i].position;
    return true;
}
