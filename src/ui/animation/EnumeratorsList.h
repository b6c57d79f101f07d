#pragma once

#include "engine/core/Routine.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

// Routines that a screen's own routine steps together, once a frame, each after a delay of its own:
//     list.Clear().Add(UIAnimTools::DoFadeFromTo(title, 0, 1, 0.2f)).Add(CountCoins(), 0.5f);
//     while (list.Update())
//         co_await NextFrame{};
// Only routines that wait for single frames belong here: other waits are not looked at.
class EnumeratorsList {
public:
    // On real time unless told otherwise.
    EnumeratorsList& Add(std::optional<Routine> routine, float delay = 0, std::function<void()> onStart = {},
                         std::function<void()> interuptionHandler = {}, bool useScaledTime = false);
    EnumeratorsList& Clear();
    // For leaving early: calls the handlers. The routines stay in the list; stop updating it.
    EnumeratorsList& Interupt();

    // One step of all. False when none waits or runs any more.
    bool Update();

private:
    struct EnumeratorDesc {
        std::optional<Routine> enumerator;
        float delay = 0;
        std::function<void()> onStart, interuptionHandler;
        bool useScaledTime = false, started = false;
        bool Update();
    };
    std::vector<std::shared_ptr<EnumeratorDesc>> list; // what runs may change it
};
