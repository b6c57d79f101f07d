#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/FieldType.h"

#include <string>

// Screens, tables and cards as content describes them: assets/scenes/NAME.json; docs/content.md shows how.
namespace SceneTemplates {
// One shared tree, outside the scene: nothing in it runs. Copy makes living ones. None when there is no such
// file or its text is broken.
SceneObject* Find(const std::string& name);
} // namespace SceneTemplates

namespace Scenes {
// Makes this the running scene. All other objects go, but those marked to be kept. False when there is none.
bool Load(const std::string& name);
const std::string& CurrentName();
} // namespace Scenes

// The object itself, or the first of its components that is of the class.
Object* PartOfClass(SceneObject& object, ClassToken wanted);
