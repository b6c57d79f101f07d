#include "engine/data/SceneTemplate.h"

#include "base/Log.h"
#include "engine/core/Application.h"
#include "engine/core/PerGame.h"
#include "engine/data/Copy.h"
#include "engine/data/Fields.h"
#include "engine/data/SceneFile.h"

namespace {

// All templates of one running game.
class Shelf {
public:
    const SceneTemplate* Find(const std::string& name) {
        const auto [place, isNew] = templates.try_emplace(name);
        SceneTemplate& made = place->second;
        if (isNew) {
            if (const auto json = ContentFile::Parse("scenes/" + name))
                made = SceneFile(name, scene, [this](const std::string& other) {
                           return Find(other);
                       }).Build(*json);
        }
        return made.root ? &made : nullptr; // none yet while it is being built: nothing holds itself
    }

private:
    Scene scene{Scene::Kind::Asleep};
    std::map<std::string, SceneTemplate> templates;
};

PerGame<Shelf> shelf;
PerGame<std::string> currentScene;

} // namespace

SceneObject* SceneTemplates::Find(const std::string& name) {
    const SceneTemplate* found = shelf->Find(name);
    return found ? found->root : nullptr;
}

bool Scenes::Load(const std::string& name) {
    SceneObject* root = SceneTemplates::Find(name);
    if (!root) {
        Log::Error("there is no scene \"" + name + "\"");
        return false;
    }
    Application& application = Application::Current();
    application.scene.Clear(false);
    application.clock.SceneLoaded();
    *currentScene = name;
    CopyInto(application.scene, *root, nullptr);
    return true;
}

const std::string& Scenes::CurrentName() { return *currentScene; }

Object* PartOfClass(SceneObject& object, ClassToken wanted) {
    if (wanted == TokenOf<SceneObject>()) return &object;
    for (const auto& component : object.Components())
        if (CastTo(wanted, *component)) return component.get();
    return nullptr;
}
