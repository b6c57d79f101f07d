#include "rules/snooker/PracticeSnookerGameType.h"

#include "base/Random.h"
#include "play/GameRecord.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/display/PoolScoreBoard.h"
#include "play/display/SnookerScoreBoard.h"
#include "play/display/SnookerSounds.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/MatchStart.h"
#include "table/BallTable.h"
#include "table/PlaceBallPosition.h"
#include "table/PoolBall.h"
#include "table/PoolBallLooks.h"

#include <algorithm>

DESCRIBED(PracticeSnookerGameType)

void PracticeSnookerGameType::SeatPlayers() { match->CreatePlayer1(); }

void PracticeSnookerGameType::LayBalls() {
    using enum PoolBallType;
    MatchBalls::PlaceCueBall(
        *match, Lerp(MatchBalls::SpotOf(*match, YellowBall), MatchBalls::SpotOf(*match, BrownBall), 0.5f));
    redBalls.clear();
    PoolStarter& starter = *match->starter;
    const PoolBallLooks& looks = starter.BallLooksOn(*starter.selectedTableConfig);
    const bool isSnooker = GameRecord::Of(*starter.gameParams).isSnooker();
    for (const PoolBallType atPool : {PoolBall3, PoolBall11}) { // the reds there
        PoolBall& red = MatchBalls::Add(*match, RedBall, {});
        if (const MaterialForBallType* look = isSnooker ? nullptr : looks.GetMaterialForBallType(atPool))
            red.SetMaterial(look->material, false);
        red.MoveOutOfGame(*match, false);
        redBalls.push_back(&red);
    }
    match->starter->selectedTableConfig->ApplyPhysicsDefinitionsToWorld(*match->world);
}

void PracticeSnookerGameType::SetUpDisplay() {
    match->ui->snookerScoreBoard->SetActive(true);
    match->ui->poolScoreBoard->SetActive(false);
    match->ui->sounds->StartAmbience();
}

MatchDisplay::ScoreBoard& PracticeSnookerGameType::Board() const { return *match->ui->snookerScoreBoard; }

int PracticeSnookerGameType::numActiveRedBalls() const {
    return static_cast<int>(
        std::ranges::count_if(redBalls, [](const Ref<PoolBall>& red) { return red->inGame; }));
}

void PracticeSnookerGameType::FillAvailableBalls(PoolBalls& balls, HitInfo&, PoolPlayerBase*) {
    balls.clear();
    std::ranges::copy_if(redBalls, std::back_inserter(balls),
                         [](const Ref<PoolBall>& red) { return red->inGame; });
}

void PracticeSnookerGameType::OnShotComplete() {
    SetControllingCamera(false);
    match->OnContinueFromPoint(ContinueFromPointOption::StartTurn);
}

void PracticeSnookerGameType::StartTurn() {
    const auto put = [&](PoolBall& ball, Vector3 desired) {
        MatchBalls::PutInGame(*match, ball, PlaceBallPosition(desired, ball, *match->world, match->balls, 4));
    };
    const TableConfig& config = *match->starter->selectedTableConfig;
    const Vector3 size = config.table->tableSize() * 0.8f;
    for (const Ref<PoolBall>& red : redBalls) {
        if (red->inGame) continue;
        const float u = Chance::Play().Range(-1.0f, 1.0f), v = Chance::Play().Range(-1.0f, 1.0f);
        put(*red, {size.x * u, config.ballY(), size.z * v});
    }
    if (!match->cueBall->inGame) put(*match->cueBall, {0, config.ballY(), 0});
    MatchStart::SetupCurrentHit(*currentHit, *match);
    currentHit->inGame = true;
    match->StartTurn(*match->GetPlayer(activePlayerTag()), false, false, {});
}

void PracticeSnookerGameType::StopPractice() {
    match->StopTurn();
    currentHit->inGame = currentHit->isMoving = false;
    shotCamera.End();
}
