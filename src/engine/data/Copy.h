#pragma once

#include "engine/core/SceneObject.h"

enum class Placing {
    Local,      // the original's own position, rotation and scale, now below the new parent
    AtParent,   // the parent's origin, with scale one
    AsOriginal, // where the original stands in the world, with its own scale
};

// A deep copy of an object, or of a component together with its whole object, below `parent` or at the root
// of the running scene. Templates and living objects copy alike: described fields with their present values,
// run-time state not; references inside the tree point into the copy, others stay. The name gets "(Clone)".
Object& CopyTree(Object& original, SceneObject* parent, Placing placing);
template<class T> T& Copy(T& original, SceneObject* parent = nullptr, Placing placing = Placing::Local) {
    return dynamic_cast<T&>(CopyTree(original, parent, placing));
}

// Under the original's own name: how templates are made of templates and scenes of files.
SceneObject& CopyInto(Scene& scene, const SceneObject& original, SceneObject* parent);
