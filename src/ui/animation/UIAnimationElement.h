#pragma once

#include "engine/core/Component.h"
#include "engine/core/Curve.h"
#include "engine/data/Fields.h"

#include <functional>

// An entrance, an exit, a pulse: content configures it, screens play it. It runs on real time unless told
// otherwise, and stops when its object is hidden.
class UIAnimationElement : public Component {
public:
    std::function<void()> onEnd; // at every end, until somebody replaces it; not after Stop

    virtual bool isPlaying() const { return playing; }
    virtual void SetToEndState() {}
    virtual void SetToInitState() {}
    virtual void Play() { playing = true; } // from the beginning; what takes no time ends inside the call
    virtual void OnEnd();
    virtual void Stop() { playing = false; } // and leaves the target where it is
    virtual void SetTransformToChange(SceneObject*) {}
    virtual void SetDelay(float) {}
    virtual void SetDuration(float) {}

    Routine PlayAndWaitTillOver();

    void ListOperations(OperationList& list) override;
    FIELDS(UIAnimationElement, Component)

protected:
    // An element may hide its own object for a while, so its routine belongs to no object.
    void Run(Routine routine);
    void EndRun();
    void SetHiddenMeanwhile(SceneObject& target, bool hidden);

    void OnDisabled() override;
    void OnDestroyed() override { EndRun(); }

private:
    RoutineHandle run;
    bool playing = false;
    bool isHidingItself = false, isHiddenByItself = false;
};

// What carries one value of its target from a start to an end.
class UIFromToAnimation : public UIAnimationElement {
public:
    float duration = 0, delay = 0; // seconds
    bool useCurve = false;
    Curve curve;                        // from the part of the time to the part of the way
    Ref<SceneObject> transformToChange; // none: its own object
    bool hideDuringDelay = false;
    bool useScaledTime = false; // game time

    void Play() override;
    void Stop() override;

    FIELDS(UIFromToAnimation, UIAnimationElement, duration, delay, useCurve, curve, transformToChange,
           hideDuringDelay, useScaledTime)

protected:
    SceneObject& Target() const { return transformToChange ? *transformToChange : Owner(); }
    float TimeStep() const;
    float OnCurve(float t) const { return useCurve ? curve(t) : t; }

    virtual void Begin() {}            // takes the start values
    virtual void ShowStart() {}        // before a delay
    virtual void Show(float part) = 0; // of the time; the last one may pass 1 a little
    virtual void ShowEnd() = 0;

private:
    Routine DoAnimateIn();
};
