#pragma once

#include "base/Vector.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/data/Fields.h"
#include "engine/render/Screen.h"

class Camera;
class Panel;

// The top of the interface: 720 units high and as wide as the window allows. A window narrower than 4:3 gets
// smaller units: it is 960 wide and higher. The origin is the centre; it lies in the world plane z = 0 and
// brings its own camera and panel along.
class InterfaceRoot : public Component {
public:
    static constexpr float leastWidth = 960, leastHeight = 720;

    static InterfaceRoot* Current(); // the latest one; none before there is an interface

    float Width() const { return width; } // whole units, at most one more than the screen shows
    float Height() const { return height; }
    static float UnitsPerPixel();

    // Orthographic: screen points to the world and back. One of depth 0 lies at z = 0, as the widgets do.
    Camera& GetCamera() const { return *camera; }
    Vector3 ScreenToWorld(Vector2 pixel) const;

    // The new size is in force, everything anchored has followed.
    static Event<>& OnResize();

    FIELDS(InterfaceRoot, Component)

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Fit();
    void ScreenChanged();

    Ref<Camera> camera;
    Ref<Panel> panel;
    float width = 1280, height = leastHeight;
    InterfaceRoot* previous = nullptr;
};
