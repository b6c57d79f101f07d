#pragma once

#include "engine/core/Component.h"

#include <functional>
#include <memory>
#include <vector>

class ActionManager;

// Something in a match that takes more than a frame: a shot that is shown, a replay, a rewind. It starts its
// routines in Start and says EndAction when it is through. The same object may be queued again and again.
class ActionBase {
public:
    enum class State { NotStarted, Running, Ended };

    virtual ~ActionBase() = default;

    std::function<void()> interuptionHandler; // when the queue is stopped while this one runs
    State state = State::NotStarted;

    virtual void Start(ActionManager& startedBy); // overrides call it first
    virtual void OnDestroy() {} // dropped from the queue: undo what was hooked. May come twice.

    void StartRoutine(Routine routine);
    void StopAllRoutines();
    void EndAction(); // starts the next one inside the call

protected:
    Ref<ActionManager> manager;

private:
    std::vector<RoutineHandle> routines;
};

// Runs the actions of a match one after the other. Routines run on this component, so it must stay active.
class ActionManager : public Component {
public:
    using Actions = std::vector<std::shared_ptr<ActionBase>>;

    void AddActionToQueue(std::shared_ptr<ActionBase> action); // starts it inside the call when none runs
    void CheckIfNextActionNeedsToActivate();
    void StopAllActions();
    void DestroyAllActions(); // the same without telling interuptionHandler
    const Actions& cuedActions() const { return actions; }

private:
    void OnDestroyed() override { DestroyAllActions(); }

    Actions actions; // the first one is running or next
};
