#pragma once

#include "engine/core/Transform.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/widgets/Box.h"

#include <memory>
#include <optional>
#include <vector>

class Widget;

// Draws the widgets below it, up to the next panel, in as few draw calls as their order allows. What lies
// outside its window can be clipped, with soft edges.
class Panel : public Box {
public:
    Panel() : Box(true) {}

    int Depth() const { return depth; } // higher panels are in front; of equal ones the later in the tree
    void SetDepth(int value);
    float Alpha() const override { return alpha; }
    void SetAlpha(float value) override { alpha = value; }

    enum class Clipping { None = 0, AlphaClip = 2, SoftClip = 3 };
    friend ENUM_NAMES(Clipping, None, AlphaClip, SoftClip);
    Clipping clipping = Clipping::None;
    Vector2 softness; // how far the soft edges reach inwards

    // The window in the panel's own space. It moves with the panel, unless a scroll view sits on the object:
    // then moving the panel moves the content behind a window that stands still. A panel that was given no
    // window has that of the next panel above.
    Vector2 WindowCenter() const;
    Vector2 WindowSize() const;
    void SetWindow(Vector2 center, Vector2 size);
    Rect LocalRect() const override;
    void HoldWindow(); // for the scroll view

    bool forceVisibilityCheckTrue = false; // widgets outside the window are drawn and kept up to date too
    std::shared_ptr<Shader> shaderOverride;
    float shinyOffset1 = 0; // for materials with "_ShinyOffset1"
    // On a panel that lies in the room: whether balls and rails in front of it cover it.
    bool isCoveredByObjects = false;
    bool IsOnScreen() const; // not in the room

    // Layout and geometry of this panel are up to date when it returns.
    void RefreshNow();

    // Widgets next to each other with one material, in the panel's own space.
    struct Batch {
        std::shared_ptr<Material> material;
        Mesh mesh;
        size_t count = 0;                // of its vertices
        std::unique_ptr<Material> drawn; // with the panel's window and shine
    };
    const std::vector<std::unique_ptr<Batch>>& Batches() const { return batches; } // as of the last layout
    void Collect(const Camera& camera, std::vector<DrawCall>& calls) override;
    // How often geometry was made anew, to see that idle screens cost nothing.
    int Fills() const { return fills; }
    int Builds() const { return builds; }

    // For layout and widgets.
    void Add(Widget& widget);
    void Remove(Widget& widget);
    void NeedsOrder() { inOrder = false; }
    void NeedsBatches() { isBuilt = false; }
    void UpdateWidgets();
    void UpdateGeometry();
    std::vector<Widget*> Widgets(); // back to front

    FIELDS(Panel, Box, depth, alpha, clipping, softness, windowCenter, windowSize, home,
           forceVisibilityCheckTrue, shinyOffset1, isCoveredByObjects)

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnMovedInTree() override;
    void SetSides(const float* left, const float* right, const float* bottom, const float* top) override;

private:
    // A widget as it was last drawn.
    struct Entry {
        Widget* widget;
        unsigned version = 0;
        Transform::Pose pose; // in this panel
        std::shared_ptr<Material> material;
        Batch* batch = nullptr;
        size_t first = 0, count = 0; // of its vertices there
        int treeOrder = 0;
        bool isVisible = false;
    };
    enum class Move { None, WithPanel, InPanel };

    void Order();
    static Move Follow(Entry& entry, const SceneObject& panel);
    void Fill(Entry& entry);
    const Material& Dress(Batch& batch) const;
    void Build();
    void Write(const Entry& entry) const;
    Vector2 Scrolled() const;
    void TakeLayer(); // what is on the screen is seen by the interface's camera

    int depth = 0;
    float alpha = 1;
    Vector2 windowCenter, windowSize;
    bool holdsWindow = false;
    std::optional<Vector2> home; // where the panel stands when nothing is scrolled

    std::vector<Entry> entries;
    std::vector<std::unique_ptr<Batch>> batches;
    bool inOrder = true, isBuilt = false;
    int fills = 0, builds = 0;
};
