#pragma once

#include "base/Bounds.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Pointer.h"

#include <optional>

class Panel;

// Moves the panel on its object, and so the panel's content, behind a window that stands still. Dragged, it
// runs on for a while and comes back inside its bounds. The panel's local position is the scroll position:
// read and write it freely, or give it to a SpringMover.
class ScrollView : public Component, public PointerListener {
public:
    enum class Movement { Horizontal, Vertical, Both };
    friend ENUM_NAMES(Movement, Horizontal, Vertical, Both);
    Movement movement = Movement::Vertical;
    bool CanMoveHorizontally() const { return movement != Movement::Vertical; }
    bool CanMoveVertically() const { return movement != Movement::Horizontal; }

    bool isDragEnabled = true;
    bool returnsInside = true; // off where something else decides where it stops
    float wheelStep = 80;      // units for each notch

    Panel& GetPanel() const { return *panel; }
    Bounds ContentBounds() const; // in the panel's space
    // How the panel has to move for its content to fill the window, or to begin at its top left.
    Vector3 WayInside() const;
    void ReturnInside(bool immediately);
    void Stop(); // any movement of its own

    bool IsDragged() const { return isDragged; }
    Vector3 Momentum() const { return velocity; } // units a second
    Event<> onDragFinished;

    // The object's own collider, and those that forward to it.
    void OnPress(bool pressed) override;
    void OnDrag(Vector2 delta) override;
    void OnScroll(float wheel) override;

    FIELDS(ScrollView, Component, movement, isDragEnabled, returnsInside, wheelStep)

private:
    void OnCreated() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    Vector3 OnAxes(Vector3 way) const;
    Vector3 WindowBegin() const;
    void FollowWindow();
    void Move(Vector3 way);
    void LetGo();

    Ref<Panel> panel;
    Subscription resizing;
    std::optional<Vector3> begin; // of the window in the last frame, above the panel
    Vector3 velocity, movedInFrame;
    bool isPressed = false, isDragged = false;
    int touch = 0;
};

// Hands presses, drags and the wheel of its object, a row or a button, to a scroll view: the next above
// unless one is given.
class DragScrollView : public Component, public PointerListener {
public:
    Ref<ScrollView> scrollView;
    void OnPress(bool pressed) override;
    void OnDrag(Vector2 delta) override;
    void OnScroll(float wheel) override;

    FIELDS(DragScrollView, Component, scrollView)

private:
    ScrollView* Target() const;
};
