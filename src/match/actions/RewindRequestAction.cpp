#include "match/actions/RewindRequestAction.h"

#include "engine/core/GameClock.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/StaticRewindAnimation.h"

#include <algorithm>
#include <utility>

using MatchDisplay::RewindAnswer;

RewindRequestAction::RewindRequestAction(PoolMatch& match, MatchDisplay::RewindOffer offer,
                                         Completion<RewindAnswer> onAnswer)
    : match(&match), offer(std::move(offer)), onAnswer(std::move(onAnswer)) {}

TableSituationPreviewCreator& RewindRequestAction::Recording() const {
    return *match->starter->Get<TableSituationPreviewCreator>();
}

void RewindRequestAction::Start(ActionManager& startedBy) {
    ActionBase::Start(startedBy);
    table.Take(*match);
    match->ui->ShowStaticCamera();
    StartRoutine(ShowAgain());
    match->ui->rewindRequest->Show(offer, {[this](RewindAnswer answer) { Decide(answer); }});
}

Routine RewindRequestAction::ShowAgain() {
    Recording().SetTimeForPlayback(0);
    co_await Seconds{0.5f};
    for (float time = 0;; time += GameClock::Current().Delta()) {
        if (time >= Recording().totalTime) time = 0;
        Recording().SetTimeForPlayback(time);
        co_await NextFrame{};
    }
}

void RewindRequestAction::Decide(RewindAnswer answer) {
    StopAllRoutines();
    if (answer != RewindAnswer::TakeBack) return Finish(answer);
    match->StopTurn();
    match->ui->rewindAnimation->Show();
    StartRoutine(ShowBackwards());
}

// Within a second, however long the shot was.
Routine RewindRequestAction::ShowBackwards() {
    const float speed = std::max(2.0f, Recording().totalTime);
    for (float time = Recording().totalTime; time > 0; time -= GameClock::Current().Delta() * speed) {
        Recording().SetTimeForPlayback(time);
        co_await NextFrame{};
    }
    Finish(RewindAnswer::TakeBack);
}

void RewindRequestAction::Finish(RewindAnswer answer) {
    GiveTableBack();
    Completion<RewindAnswer> tell = std::move(onAnswer);
    EndAction(); // and with it, perhaps, this object
    tell(answer);
}

void RewindRequestAction::GiveTableBack() {
    if (table && match) match->ui->rewindAnimation->Hide();
    table.GiveBack();
}

void RewindRequestAction::OnDestroy() {
    ActionBase::OnDestroy();
    if (table && match) match->ui->rewindRequest->Hide();
    GiveTableBack();
}
