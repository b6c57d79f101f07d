#include "engine/animation/Animator.h"

#include "base/Log.h"

#include <algorithm>
#include <cmath>

DESCRIBED(Animator)

float Animator::GetFloat(const std::string& name) const {
    const auto found = parameters.find(name);
    return found == parameters.end() ? 0 : found->second.value;
}

void Animator::Play(const std::string& stateName) {
    Bind();
    const AnimatorState* wanted = bound ? bound->Find(stateName) : nullptr;
    if (wanted)
        Enter(wanted);
    else
        Log::Error(DisplayName() + ": there is no state \"" + stateName + "\"");
}

void Animator::Rebind() {
    parameters.clear();
    bound = nullptr;
    Bind();
}

const std::string& Animator::StateName() const {
    static const std::string none;
    return state && bound ? state->name : none;
}

float Animator::NormalizedTime() const { return length > 0 ? time / length : 1; }

void Animator::OnEnabled() {
    bound = nullptr;
    Bind();
}

void Animator::Bind() {
    if (bound == controller) return;
    bound = controller;
    Enter(bound && !bound->states.empty() ? &bound->states.front() : nullptr);
}

void Animator::Enter(const AnimatorState* next) {
    entries++;
    state = next;
    time = 0;
    called = -1;
    length = state ? state->Length() : 0;
    player = state ? AnimationPlayer(Owner(), state->tracks) : AnimationPlayer();
    player.Show(0);
}

void Animator::OnAnimate(float seconds) {
    Bind();
    if (!state) return;
    const int entry = entries;
    time += seconds * speed;
    player.Show(state->loops && length > 0 ? std::fmod(time, length) : time);
    CallEvents();
    if (entry != entries || !IsActive()) return;
    const AnimatorExit* exit = OpenExit();
    if (!exit) return;
    for (const AnimatorCondition& condition : exit->when)
        if (const auto used = parameters.find(condition.parameter);
            used != parameters.end() && used->second.isTrigger)
            parameters.erase(used);
    Enter(bound->Find(exit->to));
}

// Those that are due since the last step, in every round of a loop.
void Animator::CallEvents() {
    const int entry = entries;
    const float from = std::exchange(called, time), to = time, round = state->loops ? length : 0;
    const int last = round > 0 ? static_cast<int>(to / round) : 0;
    for (int i = round > 0 ? static_cast<int>(std::max(from, 0.0f) / round) : 0; i <= last; i++)
        for (const AnimatorEvent& event : state->events) {
            const float due = event.time + static_cast<float>(i) * round;
            if (due <= from || due > to) continue;
            event.call.Run(*this);
            if (entry != entries || !IsActive()) return;
        }
}

const AnimatorExit* Animator::OpenExit() const {
    for (const AnimatorExit& exit : state->exits)
        if (IsOpen(exit)) return &exit;
    for (const AnimatorExit& exit : bound->exits)
        if (exit.to != state->name && IsOpen(exit)) return &exit;
    return nullptr;
}

bool Animator::IsOpen(const AnimatorExit& exit) const {
    if ((exit.when.empty() || exit.atEnd) && NormalizedTime() < 1) return false;
    return std::ranges::all_of(exit.when, [this](const AnimatorCondition& condition) {
        return condition.Holds(GetFloat(condition.parameter));
    });
}
