#include "modes/sandbox/SandboxGameType.h"

#include "base/Vector3Ex.h"
#include "engine/core/GameClock.h"
#include "engine/input/Input.h"
#include "engine/text/Format.h"
#include "modes/sandbox/ShotRecords.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/display/AppearingText.h"
#include "play/display/InGamePottedBallsDisplay.h"
#include "play/display/OverPocketDisplay.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/MatchStart.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

DESCRIBED(SandboxGameType)

void SandboxGameType::LayBalls() {
    const TableConfig& table = *match->starter->selectedTableConfig;
    const auto& definition =
        DifficultyRecordingDefinitions::instance()->definitions.at(static_cast<size_t>(shotDefinitionIndex));
    layout = definition.name;
    shots = definition.GetAndShufflePocketDescriptions(static_cast<uint64_t>(definition.randomSeed), table);
    MatchBalls::PlaceCueBall(*match, shots.front().cueBallPosition);
    objectBall = &MatchBalls::Add(*match, PoolBallType::PinkBall, shots.front().objectBallPosition);
    table.ApplyPhysicsDefinitionsToWorld(*match->world);
}

void SandboxGameType::StartTurn() {
    SetControllingCamera(false);
    if (shotCounter >= shots.size()) return match->OnLeave();
    const auto& shot = shots[shotCounter];
    MatchBalls::PutInGame(*match, *match->cueBall, shot.cueBallPosition);
    MatchBalls::PutInGame(*match, *objectBall, shot.objectBallPosition);
    MatchStart::SetupCurrentHit(*currentHit, *match);
    currentHit->inGame = true;
    auto turn = StartTurnParams::StartTurn(match->GetPlayer(0), false, false, {}, match.Get());
    turn.adjustStartAim = true;
    turn.aimDirection = Vector3Ex::OnGround(shot.objectBallPosition - shot.cueBallPosition).Normalized();
    match->StartTurn(turn);
    const Vector3 pocket =
        shot.GetPocket(*match->starter->selectedTableConfig).definition->GetTransform().Position();
    match->ui->overPocketDisplay->Show(pocket, match->ui->perspectiveCamera.Get());
    match->ui->overPocketDisplay->ShowStars();
    match->ui->appearingText->ShowPermanent(
        Text::Format("Shot {0} of {1}. How hard? Press 1 to 0 as it rolls.", shotCounter + 1, shots.size()));
}

// -- The shot

void SandboxGameType::OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hitParams) {
    userDifficultySelection = 0;
    PoolHitGameType::OnPlayerHitBall(player, hitParams);
    GameClock::Current().SetScale(3);
}

void SandboxGameType::OnCollision(KoruPhysics::Collision& collision) {
    PoolHitGameType::OnCollision(collision);
    if (currentHit->isMoving) GameClock::Current().SetScale(5);
    match->ui->inGamePottedBallsDisplay->Show(*currentHit, -1);
}

void SandboxGameType::OnShotComplete() {
    match->ui->inGamePottedBallsDisplay->Hide();
    GameClock::Current().SetScale(1);
    SandboxShots::RegisterShot(*currentHit, shots[shotCounter], layout, userDifficultySelection);
    shotCounter++;
    StartTurn();
}

void SandboxGameType::OnFrame(float seconds) {
    PoolHitGameType::OnFrame(seconds);
    for (int number = 10; number > 0; number--)
        if (Input::Current().WasKeyPressed('0' + number % 10)) userDifficultySelection = number;
}
