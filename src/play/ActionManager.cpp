#include "play/ActionManager.h"

#include <utility>

void ActionBase::Start(ActionManager& startedBy) {
    state = State::Running;
    manager = &startedBy;
}

void ActionBase::StartRoutine(Routine routine) {
    manager->Component::Start(routines.emplace_back(), std::move(routine));
}

void ActionBase::StopAllRoutines() {
    for (const RoutineHandle& routine : std::exchange(routines, {}))
        routine.Stop();
}

void ActionBase::EndAction() {
    state = State::Ended;
    StopAllRoutines();
    manager->CheckIfNextActionNeedsToActivate();
}

void ActionManager::AddActionToQueue(std::shared_ptr<ActionBase> action) {
    action->state = ActionBase::State::NotStarted;
    actions.push_back(std::move(action));
    CheckIfNextActionNeedsToActivate();
}

void ActionManager::CheckIfNextActionNeedsToActivate() {
    while (!actions.empty()) {
        const std::shared_ptr<ActionBase> head = actions.front();
        if (head->state == ActionBase::State::Running) return;
        if (head->state == ActionBase::State::NotStarted) return head->Start(*this);
        actions.erase(actions.begin());
    }
}

void ActionManager::StopAllActions() {
    if (actions.empty()) return;
    const std::shared_ptr<ActionBase> head = actions.front();
    if (head->state == ActionBase::State::Running && head->interuptionHandler) head->interuptionHandler();
    DestroyAllActions();
}

void ActionManager::DestroyAllActions() {
    for (const std::shared_ptr<ActionBase>& action : std::exchange(actions, {})) {
        action->StopAllRoutines();
        action->OnDestroy();
    }
}
