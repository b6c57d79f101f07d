/*
 * Plays the closing animation and looks once a frame whether it has ended or the ui is gone, then
 * stops it and ends the action.
 */
#include "match/actions/MatchCompleteAction.h"

#include "play/display/CompleteAnimationScreen.h"

void MatchCompleteAction::Start(ActionManager& startedBy) {
    ActionBase::Start(startedBy);
    ui->completeAnimation->PlayAnimation();
    StartRoutine(WaitForEnd());
}

Routine MatchCompleteAction::WaitForEnd() {
    while (ui && !ui->completeAnimation->IfAnimationEnded())
        co_await NextFrame{};
    OnDestroy();
    EndAction();
}

void MatchCompleteAction::OnDestroy() {
    if (ui) ui->completeAnimation->EndAnimation();
}
