#pragma once

#include "engine/core/SceneObject.h"
#include "engine/core/StepLists.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

// All objects of the running game. One scene at a time; marked objects survive a change of scene.
class Scene {
public:
    Scene() = default;
    // Asleep, nothing in it ever gets a callback: for templates.
    enum class Kind { Running, Asleep };
    explicit Scene(Kind kind) : assembling(kind == Kind::Asleep), isAsleep(kind == Kind::Asleep) {}
    ~Scene();
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;

    SceneObject& Make(std::string name, SceneObject* parent = nullptr);
    const SceneObject::List& Roots() const { return roots; }

    // First in scene order, inactive ones included.
    template<class T> T* Find() const {
        for (const auto& root : roots)
            if (T* found = root->GetBelow<T>()) return found;
        return nullptr;
    }
    template<class T> std::vector<T*> FindAll() const {
        std::vector<T*> found;
        for (const auto& root : roots)
            root->CollectBelow(found);
        return found;
    }
    SceneObject* Find(std::string_view name) const;

    // Destroys all roots but those marked by KeepForever; `everything` takes those too.
    void Clear(bool everything);
    void KeepForever(SceneObject& root) { kept.push_back(&root); }

    // Components that `build` adds get no callback until it has ended. Then the trees that it returns get
    // OnCreated, and where active OnEnabled, in tree order. Loading a scene and copying a template go through
    // here. Nests.
    SceneObject& Assemble(const std::function<SceneObject&()>& build);

    // For the frame.
    void Step(StepLists::Kind kind, float seconds) { steps.Run(kind, seconds); }
    void FreeDestroyed();
    void ForEachActive(const char* callback, const std::function<void(Component&)>& call);

private:
    friend class SceneObject;

    SceneObject::List roots;
    std::vector<Ref<SceneObject>> kept;
    SceneObject::List destroyed;
    std::vector<std::unique_ptr<Component>> destroyedComponents;
    StepLists steps;
    int assembling = 0;
    const bool isAsleep = false;
    std::vector<Ref<SceneObject>> assembled;
};
