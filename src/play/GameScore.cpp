/*
 * Keeps the shots of a match in playing order and answers questions about them by walking that
 * list. Create copies a hit into a record and AddShot appends it. A shot taken back stays in the
 * list with its mark, so the counts of balls pass over it while the counts of rewinds look for it.
 * Visits are not stored: each is worked out as an unbroken stretch of shots by one seat.
 */
#include "play/GameScore.h"

#include "play/GameRecord.h"
#include "play/PoolPlayerBase.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <ranges>

std::shared_ptr<GameScore::PlayerShot> GameScore::PlayerShot::Create(HitInfo& hit, bool isFoul) {
    auto shot = std::make_shared<PlayerShot>();
    shot->playerIndex = hit.playerThatHit->playerTag;
    shot->isFoul = isFoul;
    for (const CollisionEvent* pot : hit.GetEventsOfType(CollisionEvent::Type::BallPotted, true))
        shot->potted.push_back({pot->ball1->myType, pot->pot->currentTransform.position});
    shot->stateAtStart = hit.stateAtStart.Clone();
    shot->hitParams = hit.hitBallParams;
    shot->startTurnParams = hit.startTurnParams;

    shot->hitInfo = hit.CloneShot();
    return shot;
}

GameScore::PlayerShot* GameScore::GetLastShotForPlayer(int seat) const {
    for (const auto& shot : playerShots | std::views::reverse)
        if (shot->playerIndex == seat) return shot.get();
    return nullptr;
}

// A shot that isn't in the list has index -1, so the loop would start at -2 and the answer is
// null, as it is for the very first shot.
GameScore::PlayerShot* GameScore::GetShotBeforeThisShotForPlayer(int seat, const PlayerShot* shot) const {
    for (int i = IndexOfShot(shot) - 1; i >= 0; i--)
        if (playerShots[static_cast<size_t>(i)]->playerIndex == seat)
            return playerShots[static_cast<size_t>(i)].get();
    return nullptr;
}

int GameScore::IndexOfShot(const PlayerShot* shot) const {
    const auto found = std::ranges::find(playerShots, shot, &std::shared_ptr<PlayerShot>::get);
    return found == playerShots.end() ? -1 : static_cast<int>(found - playerShots.begin());
}

void GameScore::SetLastShotToReplayed(int seat) {
    if (PlayerShot* shot = GetLastShotForPlayer(seat)) shot->isReplayed = true;
}

int GameScore::numberOfRewinds() const {
    return static_cast<int>(
        std::ranges::count_if(playerShots, [](const auto& shot) { return shot->isReplayed; }));
}

// Entry 0 of the visit is the last shot itself, so counting starts at 1. After two replayed shots
// and a new one the answer is 2; an empty visit gives 0.
int GameScore::NumberOfConsecutiveRewindsForPlayerForLastShot(int seat) const {
    const Shots visit = GetLastBreakForPlayer(seat);
    int rewinds = 0;
    for (size_t i = 1; i < visit.size() && visit[i]->isReplayed; i++)
        rewinds++;
    return rewinds;
}

GameScore::Shots GameScore::GetLastBreakForPlayer(int seat) const {
    Shots visit;
    for (const auto& shot : playerShots | std::views::reverse) {
        if (shot->playerIndex != seat) break;
        visit.push_back(shot);
    }
    return visit;
}

int GameScore::PottedBallsForBreak(const Shots& shots) {
    int balls = 0;
    for (const auto& shot : shots)
        if (!shot->isReplayed)
            for (const PottedBallDescription& pot : shot->potted)
                balls += pot.pottedType != PoolBallType::CueBall;
    return balls;
}

int GameScore::LongestRun(int seat) const {
    int best = 0, run = 0;
    for (const auto& shot : playerShots) {
        const int potted = PottedBallsForBreak({shot});
        // The run is compared with the best before a foul or a miss clears it, so balls potted
        // with a foul still count. Pots of 2, 1, 0 and 2 in a row give 3.
        run = shot->playerIndex == seat ? run + potted : 0;
        best = std::max(best, run);
        // An opponent whose time ran out has left no shot in between.
        if (!shot->isReplayed && (shot->isFoul || potted == 0)) run = 0;
    }
    return best;
}

// Here a miss or a foul doesn't end the run, only a shot by another seat does. Each ball that
// counts for the group adds 1.
int GameScore::MaxNumberOfPottedBallsForPlayer(int seat, PoolBallType ballGroup, RulesName rules) const {
    int best = 0, run = 0;
    for (const auto& shot : playerShots) {
        if (shot->playerIndex != seat)
            run = 0;
        else if (!shot->isReplayed)
            for (const PottedBallDescription& pot : shot->potted)
                run += GameRecord::Of(rules).CountsFor(pot.pottedType, ballGroup);
        best = std::max(best, run);
    }
    return best;
}
