#include "match/recording/ReplayGameType.h"

#include "engine/text/Format.h"
#include "foundation/localisation/L10NString.h"
#include "play/ActionManager.h"
#include "play/MatchDisplay.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/ShownShot.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/MatchStart.h"
#include "table/PoolBall.h"

DESCRIBED(ReplayGameType)

namespace {

Vector3 VectorOf(const std::shared_ptr<ProtoModels::Snooker::InternalVector3>& v) {
    return v ? Vector3{v->x, v->y, v->z} : Vector3{};
}

KoruPhysics::Transform PoseOf(const ProtoModels::Snooker::KoruPhyTransform& pose) {
    const auto& turn = pose.rotation;
    return {VectorOf(pose.position), turn ? Quaternion{turn->x, turn->y, turn->z, turn->w} : Quaternion{}};
}

} // namespace

void ReplayGameType::LayBalls() {
    foulRules.reset(); // nobody is judged again
    winRules.clear();
    nominationRules.clear();
    resolutionRules.clear();
    const auto& record = *match->starter->gameParams->replayedMatch->record;
    // The cue ball comes first in every match.
    MatchBalls::PlaceCueBall(*match, MatchBalls::SpotOf(*match, PoolBallType::BrownBall));
    for (size_t i = 1; i < record.tableConfig->ballsOnTable.size(); i++)
        MatchBalls::Add(*match, static_cast<PoolBallType>(record.tableConfig->ballsOnTable[i]->ballType), {});
    match->starter->selectedTableConfig->ApplyPhysicsDefinitionsToWorld(*match->world);
    for (const auto& visit : record.playerBreaks)
        for (const auto& turn : visit->playerTurns)
            if (turn->hitBallParams) turns.push_back({turn, visit->activePlayer});
}

void ReplayGameType::SetUpDisplay() {
    PoolMatchUI& ui = *match->ui;
    ui.HideAllItems();
    ui.SetPlayerUIActive(false);
    ui.ShowPerspectiveCamera();
    ui.poolScoreBoard->SetActive(false);
    ui.snookerScoreBoard->SetActive(false);
    ui.simplifiedScoreDisplay->SetActive(false);
    ui.poolVSScoreBoard->Show(0);
    ui.seats->SetActive(false);
    ui.inGameAvatar->SetActive(false);
}

void ReplayGameType::StartGame() {
    SetControllingCamera(true);
    if (!turns.empty()) ShowTurn(0);
}

void ReplayGameType::ShowTurn(size_t index) {
    next.Stop();
    actionManager->StopAllActions();
    current = index;
    const Struck& shown = turns[index];
    SetTable(*shown.turn);
    const PoolGameParams& params = *match->starter->gameParams;
    match->ui->appearingText->ShowPermanent(
        Loc::Format("Shot {0} of {1}: {2}", static_cast<int>(index + 1), static_cast<int>(turns.size()),
                    shown.seat == 0 ? params.player1Name : params.player2Name)
            .ToString());
    match->ui->fwdClicker->Show({[self = Ref<ReplayGameType>(this)] {
                                    if (self) self->ShowNext();
                                }},
                                {});
    Strike(*shown.turn);
}

void ReplayGameType::SetTable(const Turn& turn) {
    for (const auto& recorded : turn.startState->ballStates) {
        PoolBall* ball = match->GetBall(recorded->ballIndex);
        if (!ball) continue;
        BallState state;
        state.ball = ball;
        state.isInGame = recorded->isInGame;
        state.transform = PoseOf(*recorded->transform);
        state.SetBallToState(*match);
    }
    match->cueBall->body().currentTransform = PoseOf(*turn.hitBallParams->cuePosition);
    match->KeepBallsInOrder();
}

void ReplayGameType::Strike(const Turn& turn) {
    const auto& recorded = *turn.hitBallParams;
    ShownShot shot;
    shot.player = match->GetPlayer(1);
    shot.hit = {.cueBallPosition = VectorOf(recorded.cuePosition->position),
                .newVelocity = VectorOf(recorded.cueMotion->velocity),
                .newAngularVelocity = VectorOf(recorded.cueMotion->angularVelocity),
                .angle = recorded.angle,
                .normPower = recorded.normPower,
                .spin = VectorOf(recorded.spin),
                .verticalAngle = recorded.verticalAngle};
    shot.onComplete = [self = Ref<ReplayGameType>(this)] {
        if (self && !self->match->gameDone) self->Start(self->next, self->ShowNextSoon());
    };
    MatchStart::SetupCurrentHit(*currentHit, *match);
    MatchStart::WriteStrike(*currentHit, *shot.player, shot.hit);
    TurnGameType::ShowShot(shot);
}

Routine ReplayGameType::ShowNextSoon() {
    match->ui->ShowStaticCamera();
    co_await Seconds{1};
    ShowNext();
}
