#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/FieldType.h"

#include <set>
#include <string>
#include <vector>

class ClassInfo;

// Screens, tables and cards as content describes them: assets/scenes/NAME.json; docs/content.md shows how.
namespace SceneTemplates {
// One shared tree, outside the scene: nothing in it runs. Copy makes living ones. None when there is no such
// file or its text is broken.
SceneObject* Find(const std::string& name);

// What the text says about a tree that is not built yet.
const std::string& RootNameOf(const std::string& name);
const std::set<const ClassInfo*>& ClassesIn(const std::string& name); // that its components may have
// The templates in this very folder, "screens/Settings", by name.
std::vector<std::string> NamesIn(const std::string& folder);
} // namespace SceneTemplates

namespace Scenes {
// Makes this the running scene. All other objects go, but those marked to be kept. False when there is none.
bool Load(const std::string& name);
const std::string& CurrentName();
} // namespace Scenes

// The object itself, or the first of its components that is of the class.
Object* PartOfClass(SceneObject& object, ClassToken wanted);
