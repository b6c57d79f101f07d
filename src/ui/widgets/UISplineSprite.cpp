/*
 * Draws a sprite as a strip that bends along a curve. Points arrive in world space, are kept in
 * the space of the parent, and mark the widget as changed. OnFill walks them, cuts the stretch
 * between two neighbours into short straight pieces of a Catmull-Rom curve and puts the whole
 * sprite on each piece. With fewer than two points, or no such sprite in the atlas, nothing is
 * drawn.
 */
#include "ui/widgets/UISplineSprite.h"

#include "base/Vector3Ex.h"
#include "engine/core/SceneObject.h"

#include <algorithm>

DESCRIBED(UISplineSprite)
DESCRIBED(SplinePathHolder)

namespace {
constexpr int piecesPerSegment = 4;
constexpr float inset = 2; // pixels of the picture left out at its edges
} // namespace

void UISplineSprite::OnInit() {
    if (!atlas) atlas = Assets::Find<Atlas>("InterfaceAtlas");
}

void UISplineSprite::AddPointWorld(Vector3 point) {
    const SceneObject* parent = Owner().Parent();
    points.push_back(parent ? parent->transform.PointToLocal(point) : point);
    MarkAsChanged();
}

void UISplineSprite::ClearPoints() {
    points.clear();
    MarkAsChanged();
}

void UISplineSprite::OnFill(Geometry& geometry) {
    const AtlasSprite* sprite = atlas ? atlas->Find(spriteName) : nullptr;
    if (!sprite || points.size() < 2) return;
    const auto f = [](int pixels) { return static_cast<float>(pixels); };
    // The inset goes off both sides, so a sprite 20 pixels wide gives 16; filtering at the edge
    // then does not pick up its neighbours in the atlas.
    const Rect uv = atlas->ToCoordinates(f(sprite->x) + inset, f(sprite->y) + inset,
                                         f(sprite->width) - 2 * inset, f(sprite->height) - 2 * inset);
    const Color32 color = VertexColor(atlas->IsPremultiplied());
    const float half = f(Height()) / 2;

    Vector3 from = points.front(), side; // of the piece before
    bool isFirst = true;
    const auto add = [&](Vector3 place, float u, float v) {
        geometry.Add({place.x, place.y, 0}, {u, v}, color);
    };
    for (size_t i = 0; i + 1 < points.size(); i++) {
        // At either end the missing neighbour is the end point itself: of three points, i = 1
        // takes points 0 and 2.
        const Vector3 &before = points[i > 0 ? i - 1 : 0],
                      &after = points[std::min(i + 2, points.size() - 1)];
        for (int piece = 1; piece <= piecesPerSegment; piece++) {
            const Vector3 to = Vector3Ex::CatmullRomLerp(before, points[i], points[i + 1], after,
                                                         static_cast<float>(piece) / piecesPerSegment);
            const Vector2 way = Vector2{to.x - from.x, to.y - from.y}.Normalized();
            if (way.x == 0 && way.y == 0) continue; // a point that is there twice
            // The way turned by a right angle, half the height long: (1, 0) at height 10 gives (0,
            // -5).
            const Vector3 next{way.y * half, -way.x * half, 0};
            // Later pieces start with the side the last one ended with, so no gap opens in a bend;
            // the first has only its own.
            if (std::exchange(isFirst, false)) side = next;
            add(from - side, uv.x, uv.y);
            add(from + side, uv.x, uv.yMax());
            add(to + next, uv.xMax(), uv.yMax());
            add(to - next, uv.xMax(), uv.y);
            from = to;
            side = next;
        }
    }
}
