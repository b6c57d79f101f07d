#include "modes/practice/PoolHitGameType.h"

#include "base/Random.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/MatchStart.h"
#include "table/PoolBall.h"

#include <cmath>

DESCRIBED(PoolHitGameType)

void PoolHitGameType::SeatPlayers() { match->CreatePlayer1(); }

void PoolHitGameType::LayBalls() {
    MatchBalls::PlaceCueBall(*match, {-0.577f, 0, 0});
    RackUpBalls();
    match->starter->selectedTableConfig->ApplyPhysicsDefinitionsToWorld(*match->world);
}

// A loose triangle that opens away from the cue ball, its balls in any order.
void PoolHitGameType::RackUpBalls() {
    std::vector<PoolBallType> types;
    for (int i = 0; i < ballsCount; i++)
        types.push_back(static_cast<PoolBallType>(static_cast<int>(PoolBallType::PoolBall1) + i));
    Random& chance = Chance::Play();
    const auto any = [&] { return static_cast<size_t>(chance.Range(0, ballsCount)); };
    for (int i = 0; i < ballsCount; i++)
        std::swap(types[any()], types[any()]);

    const float room = match->cueBall->radius() + ballDistance;
    const auto jitter = [&] { return chance.Range(-randomDistance / 2, randomDistance / 2); };
    int row = 0, place = 0;
    for (const PoolBallType type : types) {
        const float x = 0.5f + static_cast<float>(row) * std::sqrt(3.0f) * room + jitter(),
                    z = static_cast<float>(row - 2 * place) * room + jitter();
        MatchBalls::Add(*match, type, {x, 0, z});
        if (++place <= row) continue;
        place = 0;
        row++;
    }
}

void PoolHitGameType::StartTurn() {
    SetControllingCamera(false);
    if (!match->cueBall->inGame) MatchBalls::PutInGame(*match, *match->cueBall, {});
    if (areAllBallsPotted()) return match->OnLeave();
    MatchStart::SetupCurrentHit(*currentHit, *match);
    currentHit->inGame = true;
    match->StartTurn(*match->GetPlayer(0), false, false, {});
}
