#include "match/actions/RewindRequestAction.h"

#include "engine/core/GameClock.h"
#include "match/actions/RewindAction.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"

#include <utility>

using MatchDisplay::RewindAnswer;

RewindRequestAction::RewindRequestAction(PoolMatch& match, MatchDisplay::RewindOffer offer,
                                         Completion<RewindAnswer> onAnswer)
    : match(&match), offer(std::move(offer)), onAnswer(std::move(onAnswer)) {}

TableSituationPreviewCreator& RewindRequestAction::Recording() const {
    return *match->shotRecording;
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
    table.GiveBack();
    Completion<RewindAnswer> tell = std::move(onAnswer);
    if (answer == RewindAnswer::TakeBack) {
        const Completion<> whenBack{[tell]() mutable { tell(RewindAnswer::TakeBack); }};
        manager->AddActionToQueue(std::make_shared<RewindAction>(*match, whenBack));
        return EndAction();
    }
    EndAction(); // and with it, perhaps, this object
    tell(answer);
}

void RewindRequestAction::OnDestroy() {
    ActionBase::OnDestroy();
    if (table && match) match->ui->rewindRequest->Hide();
    table.GiveBack();
}
