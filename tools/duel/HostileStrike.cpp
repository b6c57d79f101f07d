#include "duel/HostileStrike.h"

#include "play/GameRecord.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "rules/framework/MatchBalls.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

namespace {

// Where a ball touches another one on its way to a pocket: it leaves at right angles to the line between
// them.
Vector3 Graze(Vector3 touched, Vector3 pocket, float side, float radius) {
    Vector3 place = touched;
    for (int i = 0; i < 10; i++)
        place = touched + Cross(Axis::up, (pocket - place).Normalized()) * (side * 2 * radius);
    return place;
}

// It lies beside the ball that must be hit, grazes it and falls. The white stays where the rules have put it.
void StrikeDecidingBall(HitBallParams& hit, PoolMatch& match) {
    constexpr float speed = 3, run = 0.3f; // metres a second; radii before they touch
    const GameRecord& game = GameRecord::Of(*match.starter->gameParams);
    const PoolBallType wins = game.decidingBall;
    const auto struck =
        std::ranges::find_if(match.balls, [=](const Ref<PoolBall>& ball) { return ball->myType == wins; });
    if (struck == match.balls.end()) return;
    const float radius = (*struck)->radius();
    const Vector3 white = MatchBalls::SpotOf(match, PoolBallType::BrownBall);
    match.cueBall->body().currentTransform.position = white;
    const Vector3 touched =
        game.on == GameRecord::On::Lowest ? match.balls[1]->body().currentTransform.position : white;
    const auto isFartherFromRack = [&](Vector3 a, Vector3 b) { return a.x * white.x > b.x * white.x; };
    Vector3 pocket;
    for (const TablePocket& each : match.starter->selectedTableConfig->table->pockets) {
        const Vector3 place = each.definition->GetTransform().Position();
        if (isFartherFromRack(place, pocket)) pocket = {place.x, touched.y, place.z};
    }
    const Vector3 one = Graze(touched, pocket, 1, radius), other = Graze(touched, pocket, -1, radius);
    const Vector3 meets = isFartherFromRack(one, other) ? one : other;
    const Vector3 way = ((pocket - meets).Normalized() + (touched - meets).Normalized() * 0.1f).Normalized();
    hit.aimingBall = static_cast<int>(struck - match.balls.begin());
    hit.cueBallPosition = meets - way * (run * radius);
    hit.newVelocity = way * speed;
    hit.newAngularVelocity = {};
}

} // namespace

void MakeHostile(HitBallParams& hit, const std::string& kind, PoolMatch& match) {
    PoolPlayerBase& player = *match.players[0];
    const BallTable& table = *match.starter->selectedTableConfig->table;
    if (kind == "other-ball" && player.turnParams.isFirstBreak) StrikeDecidingBall(hit, match);
    if (kind == "far-white" && player.turnParams.canMoveCueBall) hit.cueBallPosition.x = 0;
    if (kind == "too-hard") hit.newVelocity = hit.newVelocity.Normalized() * 14.9f;
    if (kind == "no-pocket") player.nominatedPockets.clear();
    if (kind != "all-pockets") return;
    player.nominatedPockets.clear();
    for (const TablePocket& pocket : table.pockets)
        player.nominatedPockets.push_back(&pocket);
}
