#pragma once

#include "engine/TestGame.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Atlas.h"
#include "engine/widgets/Interface.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

// A widget that draws its whole rectangle in its colour.
class Plain : public Widget {
public:
    std::shared_ptr<Material> material = Shared();
    int fills = 0;

    static const std::shared_ptr<Material>& Shared() {
        static const auto shared = std::make_shared<Material>("Unlit/Transparent Colored");
        return shared;
    }
    std::shared_ptr<Material> GetMaterial() const override { return material; }

private:
    void OnFill(Geometry& geometry) override {
        const Vector4 d = DrawingDimensions();
        geometry.AddQuad({d.x, d.y}, {d.z, d.w}, {0, 0}, {1, 1}, VertexColor(false));
        fills++;
    }
};

// The game with an interface, without a window.
class TestInterface : public TestGame {
public:
    explicit TestInterface(int width = 1280, int height = 720)
        : screen(width, height), interface(app, input), root(app.scene.Make("Interface")) {
        root.Add<InterfaceRoot>();
    }

    Screen screen;
    class Devices : public Input {
    public:
        explicit Devices(Application& application) { application.AddPart(*this); }
    } input{app};
    Interface interface;
    SceneObject& root;

    template<class T = Plain>
    static T& Make(SceneObject& parent, int width, int height, Vector3 position = {}) {
        SceneObject& object = parent.AddChild("Widget");
        object.transform.SetLocalPosition(position);
        return object.Add<T>([&](T& made) { made.SetSize(width, height); });
    }
    template<class T = Plain> T& Make(int width, int height, Vector3 position = {}) {
        return Make<T>(root, width, height, position);
    }
};
