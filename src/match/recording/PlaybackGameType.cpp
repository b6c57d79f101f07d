#include "match/recording/PlaybackGameType.h"

#include "aiming/AimSight.h"
#include "aiming/StrikeMotion.h"
#include "aiming/UICue.h"
#include "base/Log.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"
#include "engine/text/Format.h"
#include "foundation/localisation/L10NString.h"
#include "match/recording/RecordedAim.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/MatchDisplay.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"
#include "table/world/KoruPBody.h"

DESCRIBED(PlaybackGameType)

using KoruMatchRec::FindAction;
using KoruMatchRec::GetParams;

float PlaybackGameType::GetDuration(const KoruMatchRec::RecMatch& recorded) {
    const Turn* last = recorded.GetLastTurn();
    if (!last) return 0;
    if (last->endTurnTime != 0) return last->endTurnTime;
    return last->hitBallParams ? last->hitBallParams->hitBallTime + 10 : last->startTurnTime + 5;
}

int PlaybackGameType::GetTurnIdForTime(float time) const {
    return static_cast<int>(std::ranges::count_if(
               playedTurns, [=](const auto& turn) { return turn->startTurnTime <= time; })) -
           1;
}

void PlaybackGameType::StartGame() {
    SetControllingCamera(true);
    match->dontUpdateBodies = true;
    // What is sent must be enough: so it is read as others would get it.
    std::shared_ptr<KoruMatchRec::RecMatch> recorded = match->starter->gameParams->replayedMatch;
    const std::string text = recorded->ToBase64();
    if (const auto read = KoruMatchRec::RecMatch::FromBase64(text)) {
        Log::Info(Text::Format("Loaded {0}kb", static_cast<double>(text.size()) / 1024));
        recorded->record = read->record;
    }
    std::vector<MatchDisplay::ReplayScreen::Shot> rows;
    for (const auto& visit : recorded->record->playerBreaks)
        for (const auto& turn : visit->playerTurns) {
            playedTurns.push_back(turn);
            auto& row = rows.emplace_back();
            row.player = Loc::Format("turn {0}", playedTurns.size()).ToSentence().ToString();
            for (const int32_t type : turn->potBallTypes)
                row.potted.push_back(static_cast<PoolBallType>(type));
            row.pocketType = turn->pocketType;
        }
    totalTime = GetDuration(*recorded);
    const Ref<PlaybackGameType> self(this);
    match->ui->replayScreen->Init(
        "", rows,
        {.setTurn =
             [self](size_t turn) {
                 if (self && turn < self->playedTurns.size())
                     self->currentPlayingTime = self->playedTurns[turn]->startTurnTime;
             },
         .setPlaying = [](bool isOn) { GameClock::Current().SetScale(isOn ? 1 : 0); },
         .setTime =
             [self](float part) {
                 if (self) self->SetTime(part);
             },
         .leave =
             [playing = match] {
                 if (playing) playing->OnLeaveButtonPressed();
             }});
}

void PlaybackGameType::SetTime(float part) {
    scrollPauseTime = 0.5f;
    currentPlayingTime = totalTime * part;
}

void PlaybackGameType::OnFrame(float) {
    if (playedTurns.empty()) return;
    const int id = std::max(0, GetTurnIdForTime(currentPlayingTime)); // before all turns the first one waits
    if (id != loadedTurn) LoadTurn(id);
    const Turn& turn = *playedTurns[static_cast<size_t>(id)];
    const float strike = turn.hitBallParams ? turn.hitBallParams->hitBallTime : 0;
    if (turn.hitBallParams) match->shotRecording->SetTimeForPlayback(currentPlayingTime - strike);
    if (!turn.hitBallParams || currentPlayingTime < strike) SetCueBallForTime(turn);
    SetCueForTime(turn);

    const float seconds = GameClock::Current().Delta(); // none while it is held
    if (totalTime > currentPlayingTime + seconds && scrollPauseTime <= 0) {
        currentPlayingTime += seconds;
        match->ui->replayScreen->ShowProgress(currentPlayingTime / totalTime);
    }
    scrollPauseTime -= GameClock::Current().RealDelta();
}

void PlaybackGameType::LoadTurn(int turn) {
    loadedTurn = turn;
    const Turn& loaded = *playedTurns[static_cast<size_t>(turn)];
    SetTable(loaded);
    match->ui->replayScreen->SetActive(static_cast<size_t>(turn), 0);
    if (!loaded.hitBallParams) return;
    currentHit->hitBallParams = StrikeOf(loaded);
    match->shotRecording->CreateTableMotionFromMatch(*currentHit, *match);
    SetTable(loaded); // the aim must find the balls that the shot has potted
}

// -- What its player saw and did

void PlaybackGameType::SetCueBallForTime(const Turn& turn) const {
    if (!turn.playerActions) return;
    const auto place = FindAction(turn.playerActions->changeCueBallPositionActions, currentPlayingTime);
    if (!place.current) return;
    const KoruMatchRec::SeenPose pose = GetParams(place);
    match->cueBall->body().currentTransform = {pose.position, pose.rotation};
    match->cueBall->Get<KoruPBody>()->SyncSceneTransform();
}

void PlaybackGameType::SetCueForTime(const Turn& turn) const {
    if (!turn.playerActions) return;
    const auto& actions = *turn.playerActions;
    const float time = currentPlayingTime;
    Camera* camera = match->ui->perspectiveCamera.Get();
    if (const auto seen = FindAction(actions.changePerspectiveCameraActions, time); camera && seen.current) {
        const KoruMatchRec::SeenPose view = GetParams(seen);
        camera->GetTransform().SetPose(view.position, view.rotation);
        camera->view.fieldOfView = view.fov;
    }
    UICue* cue = match->ui->cue.Get();
    const auto shown = FindAction(actions.changeCueShowActions, time);
    if (!cue || !shown.current) return;
    cue->Owner().SetActive(true);
    if (!shown.current->showCue) return cue->HideLines();
    const float angle = GetParams(FindAction(actions.changeAimActions, time));
    const KoruMatchRec::AimedSpin spin = GetParams(FindAction(actions.changeSpinAction, time));
    const AimSight sight(*match->GetPlayer(0), angle);
    if (!sight.isColliding()) return;
    cue->PointTo({.worldStart = sight.origin,
                  .worldEnd = sight.ghost,
                  .power = GetParams(FindAction(actions.changePowerActions, time)),
                  .aimAngle = angle,
                  .spin = spin.spin,
                  .powerFactor = GetSpeedFactorBecauseOfSpin(spin.spin),
                  .ballRadius = sight.radius});
    cue->SetAngle(spin.horizontalAngle);
}
