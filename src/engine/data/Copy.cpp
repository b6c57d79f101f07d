#include "engine/data/Copy.h"

#include "base/Log.h"
#include "engine/core/Application.h"
#include "engine/core/Guarded.h"
#include "engine/data/Fields.h"

#include <stdexcept>
#include <unordered_map>

namespace {

class TreeCopier {
public:
    SceneObject& Copy(const SceneObject& original, Scene& scene, SceneObject* parent) {
        SceneObject& copy = CopyObject(original, scene, parent);
        for (const auto& [info, component] : components)
            for (const Field& field : info->Fields(*component).fields)
                field.type->ForEachRef(field.value, [this](AnyRef& ref) { PointIntoCopy(ref); });
        return copy;
    }

    Object& TwinOf(const Object& original) const {
        const auto found = twins.find(&original);
        if (found == twins.end()) throw std::logic_error("a class without FIELDS cannot be copied");
        return *found->second;
    }

private:
    SceneObject& CopyObject(const SceneObject& original, Scene& scene, SceneObject* parent) {
        SceneObject& copy = scene.Make(original.name, parent);
        twins[&original] = &copy;
        copy.tag = original.tag;
        copy.layer = original.layer;
        copy.SetActive(original.IsActiveSelf());
        copy.transform.SetLocalPosition(original.transform.LocalPosition());
        copy.transform.SetLocalRotation(original.transform.LocalRotation());
        copy.transform.SetLocalScale(original.transform.LocalScale());
        for (const auto& component : original.Components())
            CopyComponent(*component, copy);
        for (const auto& child : original.Children())
            CopyObject(*child, scene, &copy);
        return copy;
    }

    void CopyComponent(Component& original, SceneObject& owner) {
        const ClassInfo* info = ClassInfo::Of(original);
        if (!info) {
            Log::Error(TypeName(typeid(original)) + " has no FIELDS: the copy of " + original.DisplayName() +
                       " is without it");
            return;
        }
        std::unique_ptr<Object> made = info->make();
        CopyFields(info->Fields(*made), info->Fields(original));
        twins[&original] = made.get();
        components.emplace_back(info, made.get());
        owner.Attach(std::unique_ptr<Component>(dynamic_cast<Component*>(made.release())));
    }

    void PointIntoCopy(AnyRef& ref) const {
        const auto twin = twins.find(ref.Target());
        if (twin != twins.end()) ref.PointToTwin(*twin->second);
    }

    std::unordered_map<const Object*, Object*> twins;
    std::vector<std::pair<const ClassInfo*, Object*>> components;
};

void Place(SceneObject& copy, const SceneObject& original, Placing placing) {
    if (placing == Placing::AtParent) {
        copy.transform.SetLocalPosition({});
        copy.transform.SetLocalRotation({});
        copy.transform.SetLocalScale({1, 1, 1});
    } else if (placing == Placing::AsOriginal) {
        copy.transform.SetPose(original.transform.Position(), original.transform.Rotation());
    }
}

} // namespace

Object& CopyTree(Object& original, SceneObject* parent, Placing placing) {
    const auto* component = dynamic_cast<Component*>(&original);
    const SceneObject& root = component ? component->Owner() : dynamic_cast<SceneObject&>(original);
    Scene& scene = parent ? parent->GetScene() : Application::Current().scene;
    TreeCopier copier;
    scene.Assemble([&]() -> SceneObject& {
        SceneObject& copy = copier.Copy(root, scene, parent);
        copy.name += "(Clone)";
        Place(copy, root, placing);
        return copy;
    });
    return copier.TwinOf(original);
}

SceneObject& CopyInto(Scene& scene, const SceneObject& original, SceneObject* parent) {
    return scene.Assemble([&]() -> SceneObject& { return TreeCopier().Copy(original, scene, parent); });
}
