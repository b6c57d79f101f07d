#pragma once

#include "base/Rect.h"
#include "engine/data/Fields.h"
#include "engine/render/Drawable.h"

#include <array>

// What widgets and panels have in common: a rectangle that can be anchored to others, and an alpha that
// counts for everything below.
class Box : public Drawable {
public:
    explicit Box(bool isDrawn) : Drawable(isDrawn) {}
    void Collect(const Camera&, std::vector<DrawCall>&) override {}

    // In its own space. True at once after any change.
    virtual Rect LocalRect() const = 0;

    // Bottom left, top left, top right, bottom right.
    using Corners = std::array<Vector3, 4>;
    Corners LocalCorners() const;
    Corners WorldCorners() const;
    Vector3 WorldCenter() const;

    float FinalAlpha() const; // its own times that of every box above
    virtual float Alpha() const = 0;
    virtual void SetAlpha(float value) = 0;

    // An edge with a target stands at a part of the target's width or height, 0 being left or bottom, plus a
    // distance in units. Written freely: layout follows. Content writes [part, distance], or one number for
    // the distance inwards from the same edge; the target then is the parent.
    struct Anchor {
        Ref<SceneObject> target;
        float relative = 0;
        float absolute = 0;
        bool isToParent = false; // of the root of a template: its target is whatever it will stand in
        FIELDS(Anchor, NoBase, target, relative, absolute, isToParent)
    };
    friend const FieldType& FieldTypeOf(Anchor*);
    Anchor leftAnchor, rightAnchor{nullptr, 1, 0}, bottomAnchor, topAnchor{nullptr, 1, 0};

    bool IsAnchored() const {
        return leftAnchor.target || rightAnchor.target || bottomAnchor.target || topAnchor.target;
    }
    // Fills the target, less these margins.
    void AnchorTo(SceneObject& target, float left = 0, float right = 0, float bottom = 0, float top = 0);
    void ClearAnchors(); // keeps the present rectangle
    // Layout moves the box only when its anchors give another rectangle than before, so that it can be moved
    // by hand or animated in between. This puts it back at once.
    void UpdateAnchors() { FollowAnchors(true); }

    // The next box above, switched on or not.
    Box* Above() const;

    FIELDS(Box, Component, leftAnchor, rightAnchor, bottomAnchor, topAnchor)

protected:
    // Takes the edges, in the space of the parent; an edge that is not anchored keeps its distance.
    virtual void SetSides(const float* left, const float* right, const float* bottom, const float* top) = 0;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnCreated() override;
    void OnMovedInTree() override;

private:
    friend class Layout;
    bool FollowAnchors(bool always);

    mutable Ref<Box> above;
    mutable bool aboveKnown = false;
    std::array<float, 4> followed{}; // where the anchors stood when the box last followed them
    bool hasFollowed = false;
    int treeDepth = 0; // for layout, which goes from the root down
};
