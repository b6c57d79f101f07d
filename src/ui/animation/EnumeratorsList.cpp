/*
 * Steps several routines side by side, each after its own delay and an optional callback at its
 * start. Update goes on returning true while one of them waits or runs.
 */
#include "ui/animation/EnumeratorsList.h"

#include "base/Log.h"
#include "engine/core/GameClock.h"
#include "foundation/core/RealTime.h"

EnumeratorsList& EnumeratorsList::Add(std::optional<Routine> routine, float delay,
                                      std::function<void()> onStart, std::function<void()> interuptionHandler,
                                      bool useScaledTime) {
    // An entry with neither routine nor onStart is dropped, even if it has a handler.
    if (routine || onStart)
        list.push_back(std::make_shared<EnumeratorDesc>(std::move(routine), delay, std::move(onStart),
                                                        std::move(interuptionHandler), useScaledTime));
    return *this;
}

EnumeratorsList& EnumeratorsList::Clear() {
    list.clear();
    return *this;
}

EnumeratorsList& EnumeratorsList::Interupt() {
    // A copy, since a handler may change the list.
    for (const auto& each : std::vector(list)) {
        Log::Info(std::string("interuption handler is null is ") +
                  (each->interuptionHandler ? "False" : "True"));
        if (each->interuptionHandler) each->interuptionHandler();
    }
    return *this;
}

bool EnumeratorsList::Update() {
    bool isBusy = false;
    for (size_t i = 0; i < list.size(); i++)
        isBusy |= std::shared_ptr(list[i])->Update();
    return isBusy;
}

bool EnumeratorsList::EnumeratorDesc::Update() {
    if (delay > 0) {
        // The start comes one Update after the delay runs out: 0.5 at 0.2 a frame waits three
        // times and starts on the fourth.
        delay -= useScaledTime ? GameClock::Current().Delta() : RealTime::deltaTime();
        return true;
    }
    if (!started) {
        started = true;
        if (onStart) onStart();
    }
    return enumerator && enumerator->Step();
}
