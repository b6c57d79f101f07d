#pragma once

#include "engine/core/Object.h"
#include "engine/core/Routine.h"

class FieldList;
class OperationList;
class Scene;
class SceneObject;
class Transform;

// What gives a scene object its behaviour. Override the callbacks that you need; an error that escapes one
// ends that one only and is logged.
class Component : public Object {
public:
    SceneObject& Owner() const { return *owner; }
    bool HasOwner() const { return owner; } // not yet while it is being made
    Transform& GetTransform() const;
    Scene& GetScene() const;

    // The component's own switch. It is active when it is on and its object is active in the hierarchy.
    bool IsOn() const { return on; }
    void SetOn(bool on);
    bool IsActive() const { return active && !IsDestroyed(); }

    // The component alone; its object stays.
    void Destroy();

    // Runs the routine to its first wait before it returns. The second form stores the handle before that, so
    // that the routine may stop itself at once. On an inactive component nothing starts.
    RoutineHandle Start(Routine routine);
    void Start(RoutineHandle& handle, Routine routine);
    void StopRoutines();

    // Components on this object and below, parents first, inactive ones included; or above, nearest first.
    template<class T> T* Get() const;
    template<class T> T* GetBelow() const;
    template<class T> T* GetAbove() const;

    void ListFields(FieldList& list);              // its own switch; see FIELDS
    virtual void ListOperations(OperationList&) {} // see OperationList
    virtual void OnFieldsChanged() {}              // an animation wrote described fields of the living component
    std::string DisplayName() const override;

protected:
    virtual void OnCreated() {} // once, inside the call that adds or copies the component
    virtual void OnEnabled() {
    } // inside the call that shows the object or switches the component on, every time
    virtual void OnDisabled() {}  // likewise, strictly in turn
    virtual void OnStarted() {}   // once, before its first step of any kind
    virtual void OnDestroyed() {} // at the end of the frame in which it was destroyed
    // Its object, or one above it, got another parent or another place among its siblings. Take note only:
    // the tree must not change in here.
    virtual void OnMovedInTree() {}

    // Steps come to active components only, in the order of StepOrder, then of age. The seconds are of game
    // time.
    virtual void OnFixedStep(float seconds);
    virtual void OnFrame(float seconds);
    virtual void OnAnimate(float seconds); // for what moves by itself: after all frame steps and routines
    virtual void OnLateFrame(float seconds);
    virtual int StepOrder() const { return 0; }
    virtual int LateStepOrder() const { return StepOrder(); }

public:
    virtual void OnApplicationPause(bool) {}
    virtual void OnApplicationFocus(bool) {}
    virtual void OnApplicationQuit() {}

private:
    friend class Scene;
    friend class SceneObject;
    friend class StepLists;

    SceneObject* owner = nullptr;
    bool on = true;
    bool active = false;  // OnEnabled has come, OnDisabled has not
    bool created = false; // OnCreated has come
    bool started = false;
    unsigned char unusedSteps = 0; // kinds of step that this class leaves at the default
};

#include "engine/core/SceneObject.h" // what Get and its like need
