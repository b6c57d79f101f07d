#pragma once

#include "base/Color.h"
#include "base/Rect.h"
#include "base/Vector.h"

#include <vector>

// What a widget draws: parallel lists, one entry a vertex, in the widget's own space. Every four vertices are
// a quad of the triangles 0-1-2 and 2-3-0.
struct Geometry {
    std::vector<Vector3> positions;
    std::vector<Vector2> uvs;
    std::vector<Color32> colors;

    bool IsEmpty() const { return positions.empty(); }
    void Clear() { // keeps the memory
        positions.clear();
        uvs.clear();
        colors.clear();
    }
    void Add(Vector3 position, Vector2 uv, Color32 color) {
        positions.push_back(position);
        uvs.push_back(uv);
        colors.push_back(color);
    }
    // Bottom left, top left, top right, bottom right.
    void AddQuad(Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, Color32 color) {
        Add({min.x, min.y, 0}, uvMin, color);
        Add({min.x, max.y, 0}, {uvMin.x, uvMax.y}, color);
        Add({max.x, max.y, 0}, uvMax, color);
        Add({max.x, min.y, 0}, {uvMax.x, uvMin.y}, color);
    }
};
