#include "engine/animation/Sequence.h"

#include "engine/animation/SequenceAction.h"
#include "engine/core/Operations.h"

#include <algorithm>

DESCRIBED(Sequence)
DESCRIBED(SequenceAction)

void Sequence::ListOperations(OperationList& list) {
    list.Add("Play", &Sequence::Play);
    list.Add("Stop", &Sequence::Stop);
}

// Those of a sequence further below are its own.
std::vector<SequenceAction*> Sequence::Actions() const {
    std::vector<SequenceAction*> own = Owner().GetAllBelow<SequenceAction>();
    std::erase_if(own, [this](SequenceAction* action) { return action->GetAbove<Sequence>() != this; });
    std::ranges::stable_sort(own, {}, &SequenceAction::start);
    return own;
}

float Sequence::Duration() const {
    float longest = duration;
    if (longest > 0) return longest;
    for (const SequenceAction* action : Actions())
        longest = std::max(longest, action->start + action->duration);
    return longest;
}

void Sequence::Play() {
    Stop();
    time = 0;
    if (!IsActive()) return;
    isPlaying = true;
    end = Duration();
    actions.clear();
    for (SequenceAction* action : Actions()) {
        action->hasBegun = action->hasEnded = false;
        actions.push_back(action);
    }
    Advance(0);
}

void Sequence::Stop() {
    isPlaying = false;
    plays++;
}

Routine Sequence::PlayAndWaitTillOver() {
    const Ref<Sequence> self = this; // may go with its screen
    Play();
    while (self && isPlaying)
        co_await NextFrame{};
}

void Sequence::OnAnimate(float seconds) {
    if (!isPlaying) return;
    const int play = plays;
    Advance(std::min(time + seconds, end));
    if (play != plays || time < end) return;
    isPlaying = false;
    onFinished(*this);
}

void Sequence::Advance(float to) {
    time = to;
    const int play = plays;
    for (size_t i = 0; i < actions.size() && play == plays; i++)
        if (actions[i]) actions[i]->Advance(*this, time);
}

void SequenceAction::Advance(Sequence& by, float time) {
    if (hasEnded || time < start) return;
    if (!hasBegun) {
        sequence = &by;
        hasBegun = true;
        OnBegin();
    }
    const float progress = duration > 0 ? Clamp01((time - start) / duration) : 1;
    hasEnded = progress >= 1;
    OnProgress(progress);
}
