#include "play/PoolGameType.h"

#include "cues/ChalkDefinitionDB.h"
#include "foundation/localisation/L10NString.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"

#include <algorithm>

void PoolGameType::Init(PoolMatch& poolMatch, std::shared_ptr<Challenge>) { match = &poolMatch; }

std::string PoolGameType::NameInWords(int seat) const {
    return seat == 0 ? L10N("you").ToSentence().ToString() : match->starter->gameParams->player2Name;
}

HitInfo* PoolGameType::previousHit() const {
    const GameScore::PlayerShot* shot = gameScore.lastShot();
    return shot ? shot->hitInfo.get() : nullptr;
}

bool PoolGameType::areAllBallsPotted() const {
    const bool anyBallIsCueBall = currentHit->startTurnParams.canSwitchCueBall;
    const auto left = std::ranges::count_if(match->balls, [&](const Ref<PoolBall>& ball) {
        return ball->inGame && ball->myType != PoolBallType::DontTouchType &&
               (anyBallIsCueBall || ball != match->cueBall);
    });
    return left < (anyBallIsCueBall ? 2 : 1);
}

void PoolGameType::SetControllingCamera(bool controls) {
    if (controlsCamera == controls) return;
    controlsCamera = controls;
    match->OnGameTypeControllingCameraChange();
}

bool PoolGameType::GetActivePlayerHasChalk() const {
    return GetActivePlayerChalk() && ChalkDefinitionDB::isChalkAllowedSetting();
}

void PoolGameType::FillAvailableBalls(PoolBalls& balls) { FillAvailableBalls(balls, *currentHit); }

void PoolGameType::FillAvailableBalls(PoolBalls& balls, HitInfo& hit) {
    FillAvailableBalls(balls, hit, match->GetPlayer(activePlayerTag()));
}

void PoolGameType::FillAvailableBalls(PoolBalls& balls, HitInfo& hit, PoolPlayerBase* activePlayer) {
    balls.clear();
    if (!activePlayer) activePlayer = match->GetPlayer(0); // alone at the table there is no other
    if (const auto& rules = match->gameType->foulRules) {
        for (const auto& rule : *rules)
            rule->FillAvailableBallsIn(balls, hit, activePlayer);
        return;
    }
    for (const BallState& start : currentHit->stateAtStart.state)
        if (start.isInGame && start.ball->myType != PoolBallType::CueBall) balls.push_back(start.ball);
}

void PoolGameType::FillNextAvailableBalls(PoolBalls& balls, HitInfo& hit, PoolPlayerBase* activePlayer) {
    balls.clear();
    if (const auto& rules = match->gameType->foulRules)
        for (const auto& rule : *rules)
            rule->FillNextAvailableBallsIn(balls, hit, activePlayer);
}
