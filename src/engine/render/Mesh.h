#pragma once

#include "base/Bounds.h"
#include "base/Color.h"
#include "engine/render/Graphics.h"

#include <memory>
#include <string>
#include <vector>

// Triangles that game code reads and writes as plain lists. Lists that a shader does not need stay empty; the
// others have one entry a vertex. Panels draw with it too, four vertices a quad.
class Mesh {
public:
    Mesh() = default;
    ~Mesh();
    Mesh(const Mesh&) = delete;
    Mesh& operator=(const Mesh&) = delete;

    // One that a BuiltMesh has named, shared by all who load it.
    static std::shared_ptr<Mesh> Load(const std::string& name);

    std::vector<Vector3> vertices, normals;
    std::vector<Vector2> uv;
    std::vector<Color32> colors;
    std::vector<uint32_t> triangles;
    // Where each material slot after the first begins in `triangles`.
    std::vector<uint32_t> slotStarts;

    void Changed(bool counts = true); // after writing: drawn so from now on
    int Changes() const { return changes; }
    void Clear(); // keeps the memory

    int SlotCount() const { return static_cast<int>(slotStarts.size()) + 1; }
    const Bounds& GetBounds() const; // all zero without vertices
    // Triangles 0-1-2 and 2-3-0 of every four vertices.
    void MakeQuads();

    int TriangleCount(int slot) const { return (SlotEnd(slot) - SlotStart(slot)) / 3; }
    void Draw(int slot = 0); // with the shader in use

private:
    int SlotStart(int slot) const;
    int SlotEnd(int slot) const;
    void Upload();

    GpuName array, vertexBuffer, indexBuffer;
    bool isChanged = true;
    int changes = 0;
    mutable Bounds bounds;
    mutable bool hasBounds = false;
};
