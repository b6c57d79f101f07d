/*
 * Makes the copy that Element keeps and hides it on request; Element returns a hidden copy without
 * showing it again.
 */
#include "ui/navigation/UITemplateConnector.h"

#include "engine/data/Copy.h"

void UITemplateConnector::Hide() {
    if (instance) instance->SetActive(false);
}

SceneObject& UITemplateConnector::CreateObject(SceneObject& newParent, SceneObject& original) const {
    SceneObject& made =
        Copy(original, &newParent, keepOriginalTransform ? Placing::AsOriginal : Placing::AtParent);
    // The copy joins its parent's layer, not the template's.
    made.SetLayerOfTree(newParent.layer);
    return made;
}
