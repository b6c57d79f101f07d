/*
 * Makes, finds and clears the objects of a scene and settles when their callbacks come. While
 * Assemble is building, components are attached silently; the outermost call then wakes all trees
 * at once. Destroyed objects and components gather in two lists until FreeDestroyed gives them
 * OnDestroyed and frees them.
 */
#include "engine/core/Scene.h"

#include "engine/core/Guarded.h"

#include <algorithm>

Scene::~Scene() {
    Clear(true);
    FreeDestroyed();
}

SceneObject& Scene::Make(std::string name, SceneObject* parent) {
    auto object = std::make_unique<SceneObject>(*this, std::move(name));
    SceneObject& made = *object;
    made.parent = parent;
    made.transform.Changed();
    made.Siblings().push_back(std::move(object));
    return made;
}

SceneObject* Scene::Find(std::string_view name) const {
    for (const auto& root : roots) {
        if (root->name == name) return root.get();
        if (SceneObject* found = root->Find(name)) return found;
    }
    return nullptr;
}

void Scene::Clear(bool everything) {
    // Destroy takes a root out of roots, so the loop needs a copy. A root that a callback destroys
    // first is still allocated, as freeing waits for FreeDestroyed.
    std::vector<SceneObject*> now;
    for (const auto& root : roots)
        now.push_back(root.get());
    for (SceneObject* root : now)
        if (everything || std::ranges::find(kept, Ref(root)) == kept.end()) root->Destroy();
}

SceneObject& Scene::Assemble(const std::function<SceneObject&()>& build) {
    assembling++;
    SceneObject* made = nullptr;
    try {
        made = &build();
    } catch (...) {
        assembling--;
        throw;
    }
    assembling--;
    // An asleep scene starts with the counter at 1, so nothing here would ever reach the callbacks
    // below.
    if (isAsleep) return *made;
    assembled.push_back(made);
    if (assembling > 0) return *made;
    // Emptied before any callback, so that an Assemble called from OnCreated wakes only its own
    // trees. The Refs go empty for trees destroyed meanwhile.
    const std::vector<Ref<SceneObject>> trees = std::exchange(assembled, {});
    for (const auto& tree : trees)
        if (tree) tree->Create();
    // A second loop, so that every tree has had OnCreated before any gets OnEnabled from here.
    for (const auto& tree : trees)
        if (tree) tree->Refresh();
    return *made;
}

void Scene::FreeDestroyed() {
    while (!destroyed.empty() || !destroyedComponents.empty()) { // OnDestroyed may destroy more
        // The locals keep all of this round alive until its last OnDestroyed has run, while
        // callbacks fill the emptied members for the next round.
        const SceneObject::List trees = std::exchange(destroyed, {});
        const std::vector<std::unique_ptr<Component>> singles = std::exchange(destroyedComponents, {});
        for (const auto& single : singles)
            if (single->created) Guarded("OnDestroyed", typeid(*single), [&] { single->OnDestroyed(); });
        for (const auto& tree : trees)
            tree->RunDestroyed();
    }
}

void Scene::ForEachActive(const char* callback, const std::function<void(Component&)>& call) {
    for (Component* component : FindAll<Component>())
        if (component->IsActive()) Guarded(callback, typeid(*component), [&] { call(*component); });
}
