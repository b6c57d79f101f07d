#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"

#include <string>
#include <vector>

// Hands out copies of one object, a row or a card, and takes them back, so that lists that are filled again
// cost nothing new. A screen clears it, takes one element after another, and hides what is left.
class UIElementPool {
public:
    Ref<SceneObject> parent;
    Ref<SceneObject> templateObject; // stays hidden
    bool indexed = false;            // named "00001" and so on, in the order they were handed out
    std::string indexPrefix;
    bool keepOriginalTransform = false; // they stand where the template does, not at the parent's origin
    FIELDS(UIElementPool, NoBase, parent, templateObject, indexed, indexPrefix, keepOriginalTransform)

    void Init();
    void Init(SceneObject* newParent, SceneObject* newTemplate);

    template<class T> T* NextElement(bool activate = true) { return NextElement<T>(parent.Get(), activate); }
    template<class T> T* NextElement(SceneObject* under, bool activate) {
        SceneObject* next = Next(under, activate);
        return next ? next->Get<T>() : nullptr;
    }

    void ClearPool(bool hide); // takes all back; unhidden ones stay in view until they are used again
    void ClearAndInit(bool hide);
    void HideUnused();
    void RemoveFromUsed(SceneObject* object);
    void RepositionTable(bool force); // at once, or in this frame's layout

    int usedCount() const { return static_cast<int>(usedObjects.size()); }
    const std::vector<Ref<SceneObject>>& UsedObjects() const { return usedObjects; }
    float templateWidth() const;
    float templateHeight() const;
    float templateWidthScaled() const;

    SceneObject* AddChild(SceneObject* under, SceneObject* original) const;
    void AddToParent(SceneObject* object, SceneObject* under) const;

private:
    SceneObject* Next(SceneObject* under, bool activate);

    std::vector<Ref<SceneObject>> poolObjects, usedObjects; // free ones, and those handed out, in order
};
