#pragma once

#include "engine/widgets/Atlas.h"
#include "engine/widgets/Widget.h"
#include "foundation/core/SplinePath.h"

// A strip of a sprite along a smooth curve through points, as wide as the widget is high: the track of a
// ball.
class UISplineSprite : public Widget {
public:
    Ref<Atlas> atlas; // none: the interface's
    std::string spriteName;

    void AddPointWorld(Vector3 point);
    void ClearPoints();
    const std::vector<Vector3>& Points() const { return points; } // in the space of the widget's parent

    std::shared_ptr<Material> GetMaterial() const override {
        return atlas ? atlas->SpriteMaterial() : nullptr;
    }

    FIELDS(UISplineSprite, Widget, atlas, spriteName)

protected:
    void OnInit() override;
    void OnFill(Geometry& geometry) override;

private:
    std::vector<Vector3> points;
};

// A path of the scene's content, for whoever looks for it there.
class SplinePathHolder : public Component {
public:
    SplinePath spline;
    FIELDS(SplinePathHolder, Component, spline)
};
