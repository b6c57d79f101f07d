#pragma once

#include "engine/animation/KoruVariableStore.h"
#include "engine/core/Event.h"
#include "engine/data/Fields.h"

#include <vector>

class SequenceAction;

// A timeline: plays the actions on its object and below it, each at its time, in game time. Only a sequence
// that is active can play.
class Sequence : public Component {
public:
    float duration = 0; // seconds; 0: until the last action ends
    FIELDS(Sequence, Component, duration)

    KoruVariableStore variables;
    Event<Sequence&> onFinished; // not after Stop

    void Play(); // from the start
    void Stop();
    Routine PlayAndWaitTillOver(); // at once where it cannot play
    bool IsPlaying() const { return isPlaying; }
    float RunningTime() const { return time; } // stays at the duration after the end
    float Duration() const;

    void ListOperations(OperationList& list) override;

private:
    void OnAnimate(float seconds) override;
    void OnDisabled() override { Stop(); }
    std::vector<SequenceAction*> Actions() const;
    void Advance(float to);

    std::vector<Ref<SequenceAction>> actions; // in the order of their starts
    float time = 0, end = 0;
    bool isPlaying = false;
    int plays = 0; // tells whether an action has begun anew or stopped
};
