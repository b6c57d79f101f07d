/*
 * Holds the tree of objects and keeps its components' callbacks in line with it. Each object is
 * owned by its parent's list or by the scene's roots, and moving it means Leave, a new parent,
 * then a push into the new list. Changes of flags or place end in Refresh, which compares what
 * each component should be with what it was last told and calls OnEnabled or OnDisabled on a
 * difference. Destroy and Remove only hand ownership to the scene, so pointers held by running
 * loops stay good until FreeDestroyed.
 */
#include "engine/core/SceneObject.h"

#include "engine/core/Guarded.h"
#include "engine/core/Scene.h"

#include <algorithm>
#include <cassert>

namespace {

// For all that are in the list now, whatever becomes of it meanwhile. The copy lies on a stack that all calls
// share: showing and hiding things asks for no memory while balls roll.
template<class T, class Do> void ForEachNow(const std::vector<std::unique_ptr<T>>& list, Do&& work) {
    static std::vector<T*> stack;
    // Each call works on its own stretch: if the outer one holds places 0 to 2, a nested one with
    // two items takes 3 and 4 and cuts back to 3. Access is by index because a nested push may
    // move the storage.
    const size_t from = stack.size(), to = from + list.size();
    for (const std::unique_ptr<T>& item : list)
        stack.push_back(item.get());
    for (size_t i = from; i < to; i++)
        work(*stack[i]);
    stack.resize(from);
}

} // namespace

SceneObject::SceneObject(Scene& scene, std::string name)
    : name(std::move(name)), transform(*this), scene(&scene) {}

std::string SceneObject::DisplayName() const { return parent ? parent->DisplayName() + "/" + name : name; }

bool SceneObject::IsActive() const {
    for (const SceneObject* object = this; object; object = object->parent)
        if (!object->activeSelf || object->IsDestroyed()) return false;
    return true;
}

void SceneObject::SetActive(bool active) {
    if (activeSelf == active) return;
    activeSelf = active;
    // Below an inactive parent this calls nothing, since IsActive stays false for the whole tree.
    Refresh();
}

std::vector<SceneObject*> SceneObject::ChildrenNow() const {
    std::vector<SceneObject*> now;
    now.reserve(children.size());
    for (const auto& child : children)
        now.push_back(child.get());
    return now;
}

SceneObject& SceneObject::AddChild(std::string childName) { return scene->Make(std::move(childName), this); }

SceneObject::List& SceneObject::Siblings() const { return parent ? parent->children : scene->roots; }

std::unique_ptr<SceneObject> SceneObject::Leave() {
    // Siblings goes by parent, so Leave must run before parent is changed. The caller then holds
    // the only ownership: dropping the result would free the object.
    List& siblings = Siblings();
    const auto place = std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get);
    assert(place != siblings.end());
    std::unique_ptr<SceneObject> self = std::move(*place);
    siblings.erase(place);
    return self;
}

void SceneObject::SetParent(SceneObject* newParent, Keep pose) {
    // A parent from its own tree would close a ring, and the walks up through parent would not
    // end.
    assert(!newParent || !newParent->IsBelow(*this));
    if (newParent == parent || IsDestroyed()) return;
    // Read before the move, as the world pose depends on the old parent. With plain parents at x 3
    // and then x 1, an object at world x 5 goes from local 2 to local 4. Scale is not made up for:
    // the local scale stays.
    const Vector3 position = transform.Position();
    const Quaternion rotation = transform.Rotation();
    std::unique_ptr<SceneObject> self = Leave();
    parent = newParent;
    Siblings().push_back(std::move(self));
    // The local values are the same but the parent is not, so the cached world pose no longer
    // holds.
    transform.Changed();
    if (pose == Keep::World) transform.SetPose(position, rotation);
    Refresh();
    RunMoved();
}

int SceneObject::Index() const {
    const List& siblings = Siblings();
    return static_cast<int>(std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get) -
                            siblings.begin());
}

void SceneObject::SetIndex(int index) {
    if (IsDestroyed()) return;
    std::unique_ptr<SceneObject> self = Leave();
    List& siblings = Siblings();
    // Clamped after leaving: of three siblings two remain, so 7 becomes 2, the end, and -1 becomes
    // 0.
    siblings.insert(siblings.begin() + Clamp(index, 0, static_cast<int>(siblings.size())), std::move(self));
    RunMoved();
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    const SceneObject* object = this;
    while (object && object != &other)
        object = object->parent;
    return object;
}

void SceneObject::SetLayerOfTree(int newLayer) {
    layer = newLayer;
    for (const auto& child : children)
        child->SetLayerOfTree(newLayer);
}

void SceneObject::Attach(std::unique_ptr<Component> component) {
    component->owner = this;
    components.push_back(std::move(component));
    // Assemble runs Create and Refresh later for the whole tree; doing it here would call
    // OnCreated on a half-built one.
    if (scene->assembling) return;
    Create();
    RefreshComponents();
}

SceneObject* SceneObject::Find(std::string_view wanted) const {
    for (const auto& child : children) {
        if (child->name == wanted) return child.get();
        if (SceneObject* found = child->Find(wanted)) return found;
    }
    return nullptr;
}

SceneObject* SceneObject::FindPath(std::string_view path) const {
    const SceneObject* object = this;
    while (object && !path.empty()) {
        const size_t slash = path.find('/');
        const std::string_view step = path.substr(0, slash);
        // A trailing slash leaves an empty rest, so "Rows/" finds the same as "Rows". A ".." at a
        // root makes object null, which ends the loop and is returned.
        path = slash == path.npos ? std::string_view{} : path.substr(slash + 1);
        if (step == "..") {
            object = object->parent;
            continue;
        }
        const auto child = std::ranges::find(object->children, step,
                                             [](const auto& c) { return std::string_view(c->name); });
        object = child == object->children.end() ? nullptr : child->get();
    }
    return const_cast<SceneObject*>(object);
}

void SceneObject::Destroy() {
    if (IsDestroyed()) return;
    // Marking comes first, so that Refresh finds the whole tree inactive and runs OnDisabled. The
    // parent link lasts until after Leave, which needs it to find the list; callbacks can still
    // look upwards.
    EndLives();
    Refresh();
    // Whoever is running inside this tree goes on until the frame ends.
    std::unique_ptr<SceneObject> self = Leave();
    parent = nullptr;
    scene->destroyed.push_back(std::move(self));
}

void SceneObject::EndLives() {
    EndLife();
    for (const auto& component : components)
        component->EndLife();
    for (const auto& child : children)
        child->EndLives();
}

void SceneObject::Remove(Component& component) {
    component.EndLife();
    RefreshComponents();
    // Looked up only now, because OnDisabled may have changed the list.
    const auto place = std::ranges::find(components, &component, &std::unique_ptr<Component>::get);
    scene->destroyedComponents.push_back(std::move(*place));
    components.erase(place);
}

void SceneObject::Create() {
    // By index, since OnCreated may add components and so move the storage.
    for (size_t i = 0; i < components.size(); i++) {
        Component& component = *components[i];
        if (component.created || component.IsDestroyed()) continue;
        // Set before the call: a component added within OnCreated runs Create again on this
        // object, which must skip this one.
        component.created = true;
        Guarded("OnCreated", typeid(component), [&] { component.OnCreated(); });
    }
    for (SceneObject* child : ChildrenNow())
        child->Create();
}

void SceneObject::Refresh() {
    RefreshComponents();
    ForEachNow(children, [](SceneObject& child) { child.Refresh(); });
}

// A callback may show, hide or destroy anything, this object included, so every flag is read anew for each
// one.
void SceneObject::RefreshComponents() {
    ForEachNow(components, [this](Component& component) {
        const bool active = component.created && component.on && !component.IsDestroyed() && IsActive();
        if (component.active == active) return;
        // Set before the callback, so a nested refresh sees this change as done. If OnEnabled
        // hides the object, the nested call finds active true, takes the component out of the
        // steps and runs OnDisabled.
        component.active = active;
        if (active) {
            scene->steps.Add(component);
            Guarded("OnEnabled", typeid(component), [&] { component.OnEnabled(); });
        } else {
            scene->steps.Remove(component);
            component.StopRoutines();
            Guarded("OnDisabled", typeid(component), [&] { component.OnDisabled(); });
        }
    });
}

void SceneObject::RunMoved() {
    for (const auto& component : components)
        if (component->created)
            Guarded("OnMovedInTree", typeid(*component), [&] { component->OnMovedInTree(); });
    for (const auto& child : children)
        child->RunMoved();
}

void SceneObject::RunDestroyed() {
    // OnDestroyed goes only to those that had OnCreated, so the two stay paired.
    for (const auto& component : components)
        if (component->created) Guarded("OnDestroyed", typeid(*component), [&] { component->OnDestroyed(); });
    for (const auto& child : children)
        child->RunDestroyed();
}
