#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/data/Fields.h"

class ScrollView;

// Makes the scroll view above come to rest with one of this object's children in the middle of its window.
class CenterOnChild : public Component {
public:
    float strength = 8;

    void Recenter();                   // on the child that is nearest, or soon will be
    void CenterOn(SceneObject& child); // which may stand deeper in the tree
    SceneObject* CenteredObject() const { return centered.Get(); }
    Event<> onCenter; // another child has become the centred one

    FIELDS(CenterOnChild, Component, strength)

private:
    void OnEnabled() override;
    void OnDisabled() override;
    Vector3 WayToCenter(const SceneObject& child) const; // in the space of the panel's parent

    Ref<ScrollView> view;
    Ref<SceneObject> centered;
};
