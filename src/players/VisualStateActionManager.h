#pragma once

#include "players/VisualStateAction.h"

#include <memory>
#include <vector>

// Moves the body of a player who is watched: actions that run one after the other, or together, on a clock of
// their own.
class VisualStateActionManager {
public:
    float time = 0;

    // The queue keeps it until it has ended; what it still lacks can be set now.
    template<class Action, class... Args> Action& AddAction(PlayerVisualState& visualState, Args&&... args) {
        auto action = std::make_unique<Action>(visualState, std::forward<Args>(args)...);
        Action& added = *action;
        added.startTime = time;
        queuedActions.push_back(std::move(action));
        return added;
    }
    void UpdateManager(float seconds);

    int ActionCount() const;
    void Clear(); // nobody hears that they end
    void RemoveWithTag(int tag);

private:
    bool IsOver(const VisualStateAction& action) const {
        return action.shouldBeRemoved || action.state == VisualStateAction::State::Ended;
    }
    void DropOldActions();

    std::vector<std::unique_ptr<VisualStateAction>> queuedActions;
    bool inTheUpdateLoop = false;
};
