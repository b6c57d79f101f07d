#include "match/actions/RewindAction.h"

#include "engine/core/GameClock.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/display/StaticRewindAnimation.h"

#include <algorithm>
#include <utility>

RewindAction::RewindAction(PoolMatch& match, Completion<> onComplete)
    : match(&match), onComplete(std::move(onComplete)) {}

void RewindAction::Start(ActionManager& startedBy) {
    ActionBase::Start(startedBy);
    match->StopTurn();
    table.Take(*match);
    match->ui->rewindAnimation->Show();
    StartRoutine(DoRewind());
}

Routine RewindAction::DoRewind() {
    TableSituationPreviewCreator& recording = *match->shotRecording;
    const float speed = std::max(2.0f, recording.totalTime);
    for (float time = recording.totalTime; time > 0; time -= GameClock::Current().Delta() * speed) {
        recording.SetTimeForPlayback(time);
        co_await NextFrame{};
    }
    OnDestroy();
    Completion<> tell = std::move(onComplete);
    EndAction(); // and with it, perhaps, this object
    tell();
}

void RewindAction::OnDestroy() {
    ActionBase::OnDestroy();
    if (table && match) match->ui->rewindAnimation->Hide();
    table.GiveBack();
}
