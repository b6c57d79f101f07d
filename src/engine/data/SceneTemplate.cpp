/*
 * Keeps the templates and outlines of one running game and fills both maps on request, so that a
 * name asked for again is answered from its entry. An outline comes from the text alone, without
 * building objects. Loading a scene finds its template, clears the running scene and then copies
 * the template's tree into it.
 */
#include "engine/data/SceneTemplate.h"

#include "base/Log.h"
#include "engine/core/Application.h"
#include "engine/core/PerGame.h"
#include "engine/data/Copy.h"
#include "engine/data/Fields.h"
#include "engine/data/SceneFile.h"

#include <algorithm>

namespace {

// All templates of one running game.
class Shelf {
public:
    // The entry is made before the build, so a template that reaches itself through others finds
    // an entry without a root and gets null instead of an endless recursion. A name whose file
    // failed keeps its empty entry and is not parsed again. References into a std::map stay valid
    // while nested calls add more.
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

    struct Outline {
        std::string rootName;
        std::set<const ClassInfo*> classes;
    };
    const Outline& OutlineOf(const std::string& name) {
        const auto [place, isNew] = outlines.try_emplace(name);
        Outline& outline = place->second;
        if (!isNew) return outline;
        // "screens/Settings" gives "Settings"; without a slash, rfind returns npos, npos + 1 is 0,
        // and the whole name stays.
        outline.rootName = name.substr(name.rfind('/') + 1);
        if (const auto json = ContentFile::Parse("scenes/" + name)) {
            if (const Json* given = json->Find("name")) outline.rootName = given->Text();
            AddClasses(*json, outline.classes);
        }
        return outline;
    }

private:
    void AddClasses(const Json& json, std::set<const ClassInfo*>& found) {
        for (size_t i = 0; i < json.Items().size(); i++) {
            const Json& value = json.Items()[i];
            AddClasses(value, found);
            if (!json.Is(Json::Kind::Object)) continue;
            if (const ClassInfo* info = ClassInfo::Find(json.Keys()[i])) found.insert(info);
            // Merging takes nodes out of its source, so it works on a copy and the other outline
            // keeps its classes.
            if (json.Keys()[i] == "template") found.merge(std::set(OutlineOf(value.Text()).classes));
        }
    }

    Scene scene{Scene::Kind::Asleep};
    std::map<std::string, SceneTemplate> templates;
    std::map<std::string, Outline> outlines;
};

PerGame<Shelf> shelf;
PerGame<std::string> currentScene;

} // namespace

SceneObject* SceneTemplates::Find(const std::string& name) {
    const SceneTemplate* found = shelf->Find(name);
    return found ? found->root : nullptr;
}

const std::string& SceneTemplates::RootNameOf(const std::string& name) {
    return shelf->OutlineOf(name).rootName;
}

const std::set<const ClassInfo*>& SceneTemplates::ClassesIn(const std::string& name) {
    return shelf->OutlineOf(name).classes;
}

std::vector<std::string> SceneTemplates::NamesIn(const std::string& folder) {
    std::vector<std::string> names = ContentFile::NamesIn("scenes/" + folder);
    for (std::string& name : names)
        name = folder + "/" + name;
    return names;
}

bool Scenes::Load(const std::string& name) {
    // Looked up before anything is cleared, so a missing scene leaves the running one as it was.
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
    // An object is not among its own components, so its class is checked first.
    if (wanted == TokenOf<SceneObject>()) return &object;
    for (const auto& component : object.Components())
        if (CastTo(wanted, *component)) return component.get();
    return nullptr;
}
