/*
 * Runs the queued actions on one clock, and drops those that have ended or were removed once the
 * pass is over.
 */
#include "players/VisualStateActionManager.h"

#include <algorithm>

using State = VisualStateAction::State;

// Whoever hears that an action ends may add others, or remove them all: the list only grows in here.
void VisualStateActionManager::UpdateManager(float seconds) {
    inTheUpdateLoop = true;
    time += seconds;
    // By index, because onEnd may add an action and move the vector's storage; the actions
    // themselves stay where they are.
    for (size_t i = 0; i < queuedActions.size(); i++) {
        VisualStateAction& action = *queuedActions[i];
        if (action.shouldBeRemoved || time < action.startTime) continue;
        const float localTime = time - action.startTime;
        if (action.state == State::NotStarted) {
            action.state = State::Running;
            action.StartAction();
        }
        // A long frame still ends exactly on the last pose: 0.7 seconds into an action of 0.5, it
        // gets 0.5.
        action.UpdateAction(std::min(localTime, action.duration));
        if (localTime < action.duration) continue;
        action.EndAction();
        action.state = State::Ended;
    }
    inTheUpdateLoop = false;
    DropOldActions();
}

int VisualStateActionManager::ActionCount() const {
    return static_cast<int>(
        std::ranges::count_if(queuedActions, [&](const auto& action) { return !IsOver(*action); }));
}

void VisualStateActionManager::Clear() {
    for (const auto& action : queuedActions)
        action->shouldBeRemoved = true;
    DropOldActions();
}

void VisualStateActionManager::RemoveWithTag(int tag) {
    for (const auto& action : queuedActions)
        if (action->tag == tag) action->shouldBeRemoved = true;
    DropOldActions();
}

void VisualStateActionManager::DropOldActions() {
    // During a pass this waits, or the action now running could be destroyed under the loop.
    if (!inTheUpdateLoop) std::erase_if(queuedActions, [&](const auto& action) { return IsOver(*action); });
}
