/*
 * Keeps copies of a template in two lists, free and handed out, and moves them between the lists
 * instead of destroying them. A refill calls ClearPool, then NextElement for every entry, then
 * HideUnused, which hides whatever is still free. A copy is made only when the free list yields
 * nothing usable.
 */
#include "ui/widgets/UIElementPool.h"

#include "engine/data/Copy.h"
#include "engine/widgets/Arranger.h"
#include "engine/widgets/Widget.h"
#include "foundation/core/KoruFormat.h"
#include "ui/tools/UITools.h"

#include <algorithm>

void UIElementPool::Init() { UITools::SetActive(templateObject, false); }

void UIElementPool::Init(SceneObject* newParent, SceneObject* newTemplate) {
    parent = newParent;
    templateObject = newTemplate;
    Init();
}

SceneObject* UIElementPool::Next(SceneObject* under, bool activate) {
    Ref<SceneObject> next;
    if (!poolObjects.empty()) {
        next = poolObjects.back();
        poolObjects.pop_back();
    }
    if (!next) next = AddChild(under, templateObject.Get()); // also when somebody has destroyed it
    if (!next) return nullptr;
    usedObjects.push_back(next);
    UITools::SetActive(next, activate);
    // An element that already stands under the right parent keeps its transform; only a move
    // resets it.
    if (next->Parent() != under) AddToParent(next.Get(), under);
    // Counted after the element has joined the used ones, so the first is number 1.
    if (indexed) next->name = indexPrefix + KoruFormat::IndexName(usedCount());
    return next.Get();
}

void UIElementPool::ClearPool(bool hide) {
    // Backwards, because Next takes from the end: a, b, c go back as c, b, a, and the next fill
    // gets a first again. Elements thus keep their order from one fill to the next.
    for (auto object = usedObjects.rbegin(); object != usedObjects.rend(); ++object) {
        if (hide) UITools::SetActive(*object, false);
        poolObjects.push_back(*object);
    }
    usedObjects.clear();
}

void UIElementPool::ClearAndInit(bool hide) {
    ClearPool(hide);
    Init();
}

void UIElementPool::HideUnused() { UITools::SetActive(poolObjects, false); }

// The element is not hidden here; it stays as it is until HideUnused or its next use. Null or an
// object that is not in use changes nothing.
void UIElementPool::RemoveFromUsed(SceneObject* object) {
    const auto used = std::ranges::find_if(usedObjects, [&](const auto& each) { return each == object; });
    if (!object || used == usedObjects.end()) return;
    poolObjects.push_back(*used);
    usedObjects.erase(used);
}

void UIElementPool::RepositionTable(bool force) {
    Arranger* table = parent ? parent->Get<Arranger>() : nullptr;
    if (!table) return;
    if (force)
        table->Reposition();
    else
        table->RepositionLater();
}

float UIElementPool::templateWidth() const {
    const Widget* widget = templateObject ? templateObject->Get<Widget>() : nullptr;
    return widget ? static_cast<float>(widget->Width()) : 0;
}

float UIElementPool::templateHeight() const {
    const Widget* widget = templateObject ? templateObject->Get<Widget>() : nullptr;
    return widget ? static_cast<float>(widget->Height()) : 0;
}

float UIElementPool::templateWidthScaled() const {
    return templateObject ? templateWidth() * templateObject->transform.LocalScale().x : 0;
}

SceneObject* UIElementPool::AddChild(SceneObject* under, SceneObject* original) const {
    if (!under || !original) return nullptr;
    SceneObject& made = Copy(*original, under);
    // Copy has already put it under the parent; this call sets its transform and layer.
    AddToParent(&made, under);
    return &made;
}

void UIElementPool::AddToParent(SceneObject* object, SceneObject* under) const {
    if (!object || !under) return;
    if (object->Parent() != under) object->SetParent(under);
    if (keepOriginalTransform && templateObject) {
        UITools::CopyWorldPositionRotationScaleFromTo(object, templateObject);
    } else {
        object->transform.SetLocalPosition({});
        object->transform.SetLocalRotation({});
        object->transform.SetLocalScale({1, 1, 1});
    }
    // Done for the whole tree, so that the children of the element take the parent's layer too.
    object->SetLayerOfTree(under->layer);
}
