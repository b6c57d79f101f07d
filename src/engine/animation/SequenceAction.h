#pragma once

#include "engine/animation/Sequence.h"
#include "engine/core/Easing.h"

// One thing that a sequence does. To add a kind, derive from this, override what it needs, and describe it.
// Code may change the fields before the sequence plays.
class SequenceAction : public Component {
public:
    float start = 0, duration = 0; // seconds
    FIELDS(SequenceAction, Component, start, duration)

protected:
    virtual void OnBegin() {}
    virtual void OnProgress(float) {} // 0 to 1; the last call always gives 1

    Sequence& GetSequence() const { return *sequence; }

private:
    friend class Sequence;
    void Advance(Sequence& by, float time);

    Ref<Sequence> sequence;
    bool hasBegun = false, hasEnded = false;
};
