#include "engine/render/Mesh.h"

#include "engine/render/BuiltMesh.h"
#include "engine/render/Gl.h"

#include <algorithm>
#include <cassert>
#include <cstddef>
#include <map>

namespace {
struct Named {
    BuiltMesh::Build build;
    std::weak_ptr<Mesh> mesh;
};
std::map<std::string, Named>& NamedMeshes() {
    static std::map<std::string, Named> named;
    return named;
}
} // namespace

BuiltMesh::BuiltMesh(const std::string& name, Build build) { NamedMeshes()[name].build = build; }

std::shared_ptr<Mesh> Mesh::Load(const std::string& name) {
    const auto found = NamedMeshes().find(name);
    if (found == NamedMeshes().end()) return nullptr;
    auto mesh = found->second.mesh.lock();
    if (!mesh) found->second.mesh = mesh = found->second.build();
    return mesh;
}

Mesh::~Mesh() {
    if (!array) return;
    gl::DeleteVertexArrays(1, array.Address());
    gl::DeleteBuffers(1, vertexBuffer.Address());
    gl::DeleteBuffers(1, indexBuffer.Address());
}

void Mesh::Clear() {
    vertices.clear();
    normals.clear();
    uv.clear();
    colors.clear();
    triangles.clear();
    slotStarts.clear();
    Changed();
}

void Mesh::Changed(bool counts) {
    changes += counts;
    isChanged = true;
    hasBounds = false;
}

const Bounds& Mesh::GetBounds() const {
    if (hasBounds) return bounds;
    hasBounds = true;
    bounds = vertices.empty() ? Bounds{} : Bounds{vertices[0], vertices[0]};
    for (const Vector3 vertex : vertices)
        bounds.Include(vertex);
    return bounds;
}

void Mesh::MakeQuads() {
    const auto quads = static_cast<uint32_t>(vertices.size() / 4);
    auto made = static_cast<uint32_t>(triangles.size() / 6);
    triangles.resize(size_t{6} * quads);
    for (; made < quads; made++) {
        const uint32_t corners[] = {0, 1, 2, 2, 3, 0};
        for (uint32_t k = 0; k < 6; k++)
            triangles[size_t{6} * made + k] = 4 * made + corners[k];
    }
}

int Mesh::SlotStart(int slot) const {
    return slot == 0 ? 0 : static_cast<int>(slotStarts[static_cast<size_t>(slot) - 1]);
}

int Mesh::SlotEnd(int slot) const {
    return slot + 1 < SlotCount() ? SlotStart(slot + 1) : static_cast<int>(triangles.size());
}

void Mesh::Draw(int slot) {
    assert(slot < SlotCount());
    if (triangles.empty() || !Graphics::IsOpen()) return;
    if (!array) {
        gl::GenVertexArrays(1, array.Reset());
        gl::GenBuffers(1, vertexBuffer.Reset());
        gl::GenBuffers(1, indexBuffer.Reset());
        isChanged = true;
    }
    gl::BindVertexArray(array);
    if (isChanged) Upload();
    const int from = SlotStart(slot);
    gl::DrawElements(GL_TRIANGLES, SlotEnd(slot) - from, GL_UNSIGNED_INT,
                     reinterpret_cast<const void*>(static_cast<size_t>(from) * sizeof(uint32_t)));
}

// The lists lie one after the other in one buffer. Shaders know them by number: 0 position, 1 texture
// coordinate, 2 colour, 3 normal.
void Mesh::Upload() {
    isChanged = false;
    const auto size = [](const auto& list) { return list.size() * sizeof(list[0]); };
    gl::BindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    gl::BufferData(GL_ARRAY_BUFFER,
                   static_cast<GLsizeiptr>(size(vertices) + size(uv) + size(colors) + size(normals)), nullptr,
                   GL_DYNAMIC_DRAW);
    size_t offset = 0;
    const auto add = [&](GLuint number, const auto& list, GLint numbers, GLenum type) {
        if (list.empty()) {
            gl::DisableVertexAttribArray(number);
            return;
        }
        assert(list.size() == vertices.size());
        gl::BufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(offset), static_cast<GLsizeiptr>(size(list)),
                          list.data());
        gl::EnableVertexAttribArray(number);
        gl::VertexAttribPointer(number, numbers, type, type == GL_UNSIGNED_BYTE, 0,
                                reinterpret_cast<const void*>(offset));
        offset += size(list);
    };
    add(0, vertices, 3, GL_FLOAT);
    add(1, uv, 2, GL_FLOAT);
    add(2, colors, 4, GL_UNSIGNED_BYTE);
    add(3, normals, 3, GL_FLOAT);
    gl::VertexAttrib4f(2, 1, 1, 1, 1); // without colours all is white
    gl::BindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    gl::BufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(size(triangles)), triangles.data(),
                   GL_DYNAMIC_DRAW);
}
