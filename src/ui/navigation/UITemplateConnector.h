#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"

// One copy of a template below a parent, made when first asked for.
class UITemplateConnector {
public:
    Ref<SceneObject> parent, templateObject;
    bool keepOriginalTransform = false; // stands where the template does, not at the parent's origin

    template<class T> T* Element() {
        if (!parent || !templateObject) return nullptr;
        if (!instance) instance = &CreateObject(*parent, *templateObject);
        return instance->Get<T>();
    }
    void Hide();

    SceneObject& CreateObject(SceneObject& newParent, SceneObject& original) const;

    FIELDS(UITemplateConnector, NoBase, parent, templateObject, keepOriginalTransform)

private:
    Ref<SceneObject> instance;
};
