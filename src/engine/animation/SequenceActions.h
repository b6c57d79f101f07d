#pragma once

#include "engine/animation/AnimationTrack.h"
#include "engine/animation/SequenceAction.h"
#include "engine/data/OperationCall.h"

class Label;

// Moves its object from the place of one object to that of another; without the first, from where it is.
class KoruTweenPositionObjects : public SequenceAction {
public:
    Ref<SceneObject> fromTrans, toTrans;
    Easing easing = Easing::QuadInOut;
    FIELDS(KoruTweenPositionObjects, SequenceAction, fromTrans, toTrans, easing)

private:
    void OnBegin() override { origin = GetTransform().Position(); }
    void OnProgress(float t) override;
    Vector3 origin;
};

// Moves its object between two position variables of the sequence.
class TweenPosition : public SequenceAction {
public:
    std::string from, to;
    Easing easing = Easing::QuadInOut;
    FIELDS(TweenPosition, SequenceAction, from, to, easing)

private:
    void OnBegin() override;
    void OnProgress(float t) override;
    Vector3 origin;
};

// Puts its object where another is.
class KoruActionMatchPositionEvent : public SequenceAction {
public:
    Ref<SceneObject> match;
    FIELDS(KoruActionMatchPositionEvent, SequenceAction, match)

private:
    void OnBegin() override;
};

// Writes into a label, that of its own object unless told: the text, or what the sequence's variable holds.
class KoruActionSetTextEvent : public SequenceAction {
public:
    Ref<Label> label;
    std::string text, variable;
    FIELDS(KoruActionSetTextEvent, SequenceAction, label, text, variable)

private:
    void OnBegin() override;
};

// Moves any fields of its object and of what lies below, as animations do; the keys count from the action's
// start.
class AnimateFields : public SequenceAction {
public:
    std::vector<AnimationTrack> tracks;
    FIELDS(AnimateFields, SequenceAction, tracks)

private:
    void OnBegin() override { player = AnimationPlayer(Owner(), tracks); }
    void OnProgress(float t) override { player.Show(t * duration); }
    AnimationPlayer player;
};

// Calls an operation at its time.
class CallOperation : public SequenceAction {
public:
    OperationCall call;
    FIELDS(CallOperation, SequenceAction, call)

private:
    void OnBegin() override { call.Run(*this); }
};
