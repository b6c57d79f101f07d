#pragma once

#include "engine/core/Component.h"
#include "engine/core/Transform.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A named place in the scene with ordered children and components. Made by Scene::Make and AddChild, or
// copied from a template; destroyed by Destroy.
class SceneObject final : public Object {
public:
    SceneObject(Scene& scene, std::string name);

    std::string name;
    std::string tag;
    int layer = 0;
    Transform transform;

    Scene& GetScene() const { return *scene; }
    std::string DisplayName() const override; // its path from the root

    // Its own flag, and whether it and all above it are active.
    bool IsActiveSelf() const { return activeSelf; }
    bool IsActive() const;
    void SetActive(bool active);

    using List = std::vector<std::unique_ptr<SceneObject>>;
    SceneObject* Parent() const { return parent; }
    const List& Children() const { return children; }
    std::vector<SceneObject*> ChildrenNow() const; // a copy, for loops that add, move or destroy some

    SceneObject& AddChild(std::string name);
    enum class Keep { Local, World };
    void SetParent(SceneObject* newParent, Keep pose = Keep::World);
    int Index() const; // place among its siblings
    void SetIndex(int index);
    bool IsBelow(const SceneObject& other) const; // itself included
    void SetLayerOfTree(int newLayer);

    // `set` writes the fields before OnCreated runs.
    template<class T, class Set> T& Add(Set&& set) {
        auto component = std::make_unique<T>();
        T& added = *component;
        set(added);
        Attach(std::move(component));
        return added;
    }
    template<class T> T& Add() {
        return Add<T>([](T&) {});
    }
    void Attach(std::unique_ptr<Component> component); // of a type chosen at run time

    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }
    template<class T> T* Get() const {
        for (const auto& component : components)
            if (T* found = dynamic_cast<T*>(component.get())) return found;
        return nullptr;
    }
    template<class T> T* GetBelow() const {
        if (T* found = Get<T>()) return found;
        for (const auto& child : children)
            if (T* found = child->GetBelow<T>()) return found;
        return nullptr;
    }
    template<class T> T* GetAbove() const {
        for (const SceneObject* object = this; object; object = object->parent)
            if (T* found = object->Get<T>()) return found;
        return nullptr;
    }
    template<class T> void CollectBelow(std::vector<T*>& found) const {
        for (const auto& component : components)
            if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
        for (const auto& child : children)
            child->CollectBelow(found);
    }
    template<class T> std::vector<T*> GetAllBelow() const {
        std::vector<T*> found;
        CollectBelow(found);
        return found;
    }

    SceneObject* Find(std::string_view wanted) const;   // below this one, depth first
    SceneObject* FindPath(std::string_view path) const; // "Panel/Rows/Label"; "" is itself, ".." its parent

    // From the call on it and all below it count as destroyed: Refs are empty, OnDisabled runs, routines end,
    // no step follows. OnDestroyed and the freeing come at the end of the frame. A second call is harmless.
    void Destroy();

private:
    friend class Component;
    friend class Scene;
    friend class Transform;

    List& Siblings() const;
    std::unique_ptr<SceneObject> Leave();
    void Remove(Component& component);
    void EndLives();
    void Create();            // OnCreated for all that have not had it, parents first
    void Refresh();           // brings OnEnabled and OnDisabled in line with the flags, for the whole tree
    void RefreshComponents(); // likewise for this object alone
    void RunMoved();
    void RunDestroyed();

    Scene* scene;
    SceneObject* parent = nullptr;
    List children;
    std::vector<std::unique_ptr<Component>> components;
    bool activeSelf = true;
};

template<class T> T* Component::Get() const { return owner->Get<T>(); }
template<class T> T* Component::GetBelow() const { return owner->GetBelow<T>(); }
template<class T> T* Component::GetAbove() const { return owner->GetAbove<T>(); }
