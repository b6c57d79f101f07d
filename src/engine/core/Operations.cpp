#include "engine/core/Operations.h"

#include "base/Log.h"
#include "engine/core/Guarded.h"

#include <algorithm>

namespace {

Component* Owner(const SceneObject& object, std::string_view name) {
    for (const auto& component : object.Components()) {
        OperationList list;
        component->ListOperations(list);
        if (list.Find(name)) return component.get();
    }
    return nullptr;
}

} // namespace

const OperationList::Operation* OperationList::Find(std::string_view name) const {
    const auto found = std::ranges::find(operations, name, &Operation::name);
    return found == operations.end() ? nullptr : &*found;
}

bool Operations::Has(const SceneObject& object, std::string_view name) { return Owner(object, name); }

bool Operations::Call(const SceneObject& object, std::string_view name, std::string_view argument) {
    const std::string what = object.DisplayName() + ": operation \"" + std::string(name) + "\"";
    Component* owner = Owner(object, name);
    if (!owner) {
        Log::Error(what + " does not exist");
        return false;
    }
    OperationList list;
    owner->ListOperations(list);
    bool fits = true;
    Guarded("operation", typeid(*owner), [&] { fits = list.Find(name)->call(*owner, argument); });
    if (!fits) Log::Error(what + " does not take \"" + std::string(argument) + "\"");
    return fits;
}
