#pragma once

#include "engine/animation/AnimatorController.h"

#include <map>

// Plays the states of a controller on its object and what lies below it, in game time.
class Animator : public Component {
public:
    Ref<AnimatorController> controller;
    float speed = 1;
    FIELDS(Animator, Component, controller, speed)

    // Conditions read these at the animator's next step, not before. A trigger is forgotten once it has
    // opened a way.
    void SetFloat(const std::string& name, float value) { parameters[name] = {value, false}; }
    void SetTrigger(const std::string& name) { parameters[name] = {1, true}; }
    float GetFloat(const std::string& name) const;

    void Play(const std::string& stateName); // from its start, at once
    void Rebind();                           // back to the first state, all parameters forgotten

    const std::string& StateName() const;
    float NormalizedTime() const; // 1 or more when the state has run to its end

private:
    struct Parameter {
        float value = 0;
        bool isTrigger = false;
    };

    void OnEnabled() override;
    void OnAnimate(float seconds) override;
    void Bind(); // to a controller that was given since
    void Enter(const AnimatorState* next);
    void CallEvents();
    const AnimatorExit* OpenExit() const;
    bool IsOpen(const AnimatorExit& exit) const;

    std::map<std::string, Parameter, std::less<>> parameters;
    Ref<AnimatorController> bound;
    const AnimatorState* state = nullptr; // of `bound`
    AnimationPlayer player;
    float time = 0, length = 0;
    float called = -1; // events up to here have run
    int entries = 0;   // tells whether an event has changed the state
};
