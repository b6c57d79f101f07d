#pragma once

#include "base/Bounds.h"
#include "engine/widgets/Box.h"
#include "engine/widgets/Geometry.h"

#include <memory>

class Material;
class Panel;
class Texture;

// A rectangle of the interface that draws something. Kinds of widgets override what is virtual here; the
// nearest panel above batches what they draw. Writing a value that is already there costs nothing.
class Widget : public Box {
public:
    Widget() : Box(false) {} // its panel draws it

    enum class Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
    friend ENUM_NAMES(Pivot, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight);

    int Width() const { return width; }
    int Height() const { return height; }
    void SetWidth(int value); // no smaller than the kind of widget allows
    void SetHeight(int value);
    void SetSize(int newWidth, int newHeight) {
        SetWidth(newWidth);
        SetHeight(newHeight);
    }

    // The rectangle stays where it is, the widget's own position moves; children move along.
    Pivot GetPivot() const { return pivot; }
    void SetPivot(Pivot value);
    Vector2 PivotOffset() const { return OffsetOf(pivot); } // 0 to 1 from the bottom left
    static Vector2 OffsetOf(Pivot pivot);

    // Higher ones are in front; of equal ones the later in the tree.
    int Depth() const { return depth; }
    void SetDepth(int value);

    Color GetColor() const { return color; }
    void SetColor(Color value); // alpha included
    float Alpha() const override { return color.a; }
    void SetAlpha(float value) override { SetColor(color.WithAlpha(value)); }

    // The part of the rectangle that is drawn, as fractions: left, bottom, right, top.
    Vector4 DrawRegion() const { return drawRegion; }
    void SetDrawRegion(Vector4 value);

    Rect LocalRect() const override;

    // Three separate acts. The flag alone makes the geometry new at the next layout; MarkAsChanged also asks
    // for the material again; after LeavePanel the widget is sorted into its panel anew.
    void RaiseChanged() { isChanged = true; }
    void MarkAsChanged();
    void LeavePanel();
    Panel* GetPanel() const; // the nearest above; none draws nothing

    const Geometry& GetGeometry() const { return geometry; } // as of the last layout

    // The box round all active widgets of an object and below it: in the world, or in the given space.
    static Bounds BoundsBelow(const SceneObject& object, const Transform* space = nullptr);

    virtual int MinWidth() const { return 1; } // not 0: lines measure their scale by their own length
    virtual int MinHeight() const { return 1; }
    virtual void MakePixelPerfect() {}
    // Border in units: left, bottom, right, top.
    virtual Vector4 Border() const { return {}; }
    // The rectangle that a fill covers: left, bottom, right, top.
    virtual Vector4 DrawingDimensions() const;
    virtual std::shared_ptr<Material> GetMaterial() const { return nullptr; } // without one nothing is drawn
    virtual std::shared_ptr<Texture> MainTexture() const; // that of the material unless overridden

    FIELDS(Widget, Box, width, height, pivot, depth, color, drawRegion)

protected:
    virtual void OnInit() {}          // once, when the widget is made
    virtual void OnUpdate() {}        // in every layout, before geometry; may change sizes
    virtual void OnFill(Geometry&) {} // appends to empty lists
    virtual bool ShouldRecreateGeometryOnMove() const { return false; }
    virtual bool StandsOnPixels() const { return false; } // for text: drawn at whole pixels

    // The widget's colour with its final alpha, multiplied by it where the texture is so too.
    Color32 VertexColor(bool premultiplied) const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnMovedInTree() override;
    void OnFieldsChanged() override { MarkAsChanged(); }
    void SetSides(const float* left, const float* right, const float* bottom, const float* top) override;

private:
    friend class Panel;

    int width = 100, height = 100;
    Pivot pivot = Pivot::Center;
    int depth = 0;
    Color color;
    Vector4 drawRegion{0, 0, 1, 1};

    // Kept for the panel.
    bool isChanged = true;
    Panel* panel = nullptr; // the one that draws it now
    Geometry geometry;
    float filledAlpha = -1;
};
