#pragma once

#include "engine/TestGame.h"
#include "match/recording/ReplayGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "table/PoolBall.h"

#include <cmath>

// What went down in each shot of a recording, and what does when it is shown again.
struct Pots {
    std::vector<int32_t> types;
    float last = 0; // seconds after the strike; live games know it to a frame
    bool operator==(const Pots& other) const {
        return types == other.types && std::fabs(last - other.last) < 0.1f;
    }
};

inline std::vector<Pots> PotsRecorded(const KoruMatchRec::RecMatch& recorded) {
    std::vector<Pots> pots;
    for (const KoruMatchRec::RecordedShot& shot : KoruMatchRec::ShotsOf(*recorded.record)) {
        const auto& types = shot.turn->potBallTypes;
        pots.push_back({{types.begin(), types.end()}, shot.turn->timeToPot});
    }
    return pots;
}

inline std::vector<Pots> PotsShownAgain(const std::shared_ptr<KoruMatchRec::RecMatch>& recorded,
                                        TestGame& game, PoolStarter& starter) {
    std::vector<Pots> pots(KoruMatchRec::ShotsOf(*recorded->record).size());
    starter.StartGame(KoruMatchRec::RecMatch::ReplayParams(recorded));
    auto& replay = dynamic_cast<ReplayGameType&>(*starter.match->gameType);
    for (size_t last = 0; replay.currentTurn() >= last;) {
        last = replay.currentTurn();
        game.Frame(1.0 / 20);
        if (replay.currentTurn() != last) continue;
        pots[last] = {};
        for (const CollisionEvent* pot :
             replay.currentHit->GetEventsOfType(CollisionEvent::Type::BallPotted, true)) {
            pots[last].types.push_back(static_cast<int32_t>(pot->ball1->myType));
            pots[last].last = pot->time;
        }
    }
    return pots;
}
