/*
 * Connects a component to its object, its scene and the routines. Switching and destroying are
 * passed on to the owner, which must exist for most calls here; SetOn and DisplayName also work
 * without one.
 */
#include "engine/core/Component.h"

#include "base/Log.h"
#include "engine/core/Guarded.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/FieldType.h"

Transform& Component::GetTransform() const { return owner->transform; }
Scene& Component::GetScene() const { return owner->GetScene(); }

void Component::SetOn(bool value) {
    if (on == value) return;
    on = value;
    if (owner) owner->RefreshComponents(); // not yet while it is being made
}

void Component::Destroy() {
    if (!IsDestroyed()) owner->Remove(*this);
}

RoutineHandle Component::Start(Routine routine) {
    RoutineHandle handle;
    Start(handle, std::move(routine));
    return handle;
}

void Component::Start(RoutineHandle& handle, Routine routine) {
    // Emptied first, so that after a refused start the caller does not keep the handle of an
    // earlier routine.
    handle = {};
    if (!IsActive()) {
        Log::Warning(TypeName(typeid(*this)) + " on \"" + owner->name +
                     "\" is inactive: its routine does not start");
        return;
    }
    Routines::Current().Start(handle, std::move(routine), this);
}

void Component::StopRoutines() { Routines::Current().StopAll(*this); }

void Component::ListFields(FieldList& list) { list.Add("on", {on}); }

std::string Component::DisplayName() const { return owner ? owner->DisplayName() : std::string(); }

// Each default step sets its own bit, which an override leaves clear unless it calls the base.
// With fixed and late steps left at the default, the value becomes 1 + 8 = 9.
void Component::OnFixedStep(float) { unusedSteps |= 1; }
void Component::OnFrame(float) { unusedSteps |= 2; }
void Component::OnAnimate(float) { unusedSteps |= 4; }
void Component::OnLateFrame(float) { unusedSteps |= 8; }
