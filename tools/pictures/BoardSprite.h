/*
 * Draws one sprite of the interface atlas across its widget, as a grid of up to nine quads. OnFill
 * looks the sprite up by name, cuts the widget's rectangle at four places each way and pairs every
 * cut with a texture coordinate. Corners keep their size while the parts between them stretch.
 * Without a border the inner cuts fall on the outer ones, and only the middle quad is left.
 */
#pragma once

#include "engine/widgets/Atlas.h"
#include "engine/widgets/Widget.h"

#include <array>

// A sprite, sliced when it has a border.
class BoardSprite : public Widget {
public:
    std::string sprite;
    std::shared_ptr<Material> GetMaterial() const override { return TheAtlas().SpriteMaterial(); }

private:
    static Atlas& TheAtlas() { return *Assets::Find<Atlas>("InterfaceAtlas"); }
    void OnFill(Geometry& geometry) override {
        const Atlas& atlas = TheAtlas();
        const AtlasSprite* s = atlas.Find(sprite);
        if (!s) return;
        const Rect r = LocalRect();
        // Padding keeps its own size around a bordered sprite, and otherwise scales with the
        // widget's width. A sprite 90 wide with 5 of padding on each side, in a widget 200 wide,
        // has a unit of 2 and starts 10 from the left. The same unit serves for the height.
        const float unit = s->HasBorder()
                               ? 1
                               : static_cast<float>(Width()) /
                                     static_cast<float>(s->width + s->padding.left + s->padding.right);
        const auto f = [](int v) { return static_cast<float>(v); };
        const auto b = [&](int v) { return f(v) * atlas.PixelSize(); };
        const float x0 = r.x + f(s->padding.left) * unit, x3 = r.xMax() - f(s->padding.right) * unit;
        const float y0 = r.y + f(s->padding.bottom) * unit, y3 = r.yMax() - f(s->padding.top) * unit;
        const std::array xs{x0, x0 + b(s->border.left), x3 - b(s->border.right), x3};
        const std::array ys{y0, y0 + b(s->border.bottom), y3 - b(s->border.top), y3};
        const Rect uv = atlas.ToCoordinates(f(s->x), f(s->y), f(s->width), f(s->height));
        // Rows of the atlas count from the top, so the inner part starts below the top border,
        // though ys run upwards from the bottom.
        const Rect in = atlas.ToCoordinates(f(s->x + s->border.left), f(s->y + s->border.top),
                                            f(s->width - s->border.left - s->border.right),
                                            f(s->height - s->border.top - s->border.bottom));
        const std::array us{uv.x, in.x, in.xMax(), uv.xMax()}, vs{uv.y, in.y, in.yMax(), uv.yMax()};
        for (size_t i = 0; i < 3; i++)
            for (size_t j = 0; j < 3; j++)
                if (xs[i] < xs[i + 1] && ys[j] < ys[j + 1])
                    geometry.AddQuad({xs[i], ys[j]}, {xs[i + 1], ys[j + 1]}, {us[i], vs[j]},
                                     {us[i + 1], vs[j + 1]}, VertexColor(true));
    }
};
