/*
 * Cuts a slab out of a triangle mesh, between two planes square to an axis, and shows it in the
 * owner's MeshRenderer. Cut measures the source along the axis, hands its triangles one by one to
 * a Knife, which collects the corners of the piece, and then makes normals for the packed result.
 * SetPivot may move that result before SetNewMesh hands it to the renderer. The source is only
 * read, so several cutters can share one original.
 */
#include "ui/widgets/MeshCutter.h"

#include "engine/render/MeshRenderer.h"

#include <algorithm>
#include <array>

DESCRIBED(MeshCutter)

namespace {

// From the first to the last point along the axis, by the box round all of them.
FloatRange ExtentOf(const std::vector<Vector3>& points, Vector3 axis) {
    if (points.empty()) return {};
    Vector3 low = points.front(), high = low;
    for (const Vector3 point : points) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y), std::min(low.z, point.z)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y), std::max(high.z, point.z)};
    }
    // An axis that points backwards swaps the ends: along (0, 0, -1), z from 2 to 5 gives -2 and
    // -5, which min and max put in order.
    const float a = Dot(low, axis), b = Dot(high, axis);
    return {std::min(a, b), std::max(a, b)};
}

// One triangle after the other, with new corners where its edges cross the ends of the piece.
class Knife {
public:
    Knife(const Mesh& source, FloatRange kept, Vector3 axis)
        : points(source.vertices), places(source.uv), kept(kept), axis(axis) {
        // CutVertice and Finish read a texture place for each point, so both lists must be equally
        // long even if the source has fewer coordinates.
        places.resize(points.size());
    }

    // Sorts the triangle by how many corners lie outside the piece. Every replacement keeps the
    // order round the triangle, so the new ones face the same way.
    void Take(std::array<uint32_t, 3> corners) {
        std::array<bool, 3> isOut{};
        int out = 0, above = 0;
        for (size_t i = 0; i < 3; i++) {
            isOut[i] = !kept.isIncluding(Along(corners[i]));
            out += isOut[i];
            above += Along(corners[i]) > kept.max;
        }
        const auto next = [&](size_t i) { return corners[(i + 1) % 3]; };
        const auto previous = [&](size_t i) { return corners[(i + 2) % 3]; };
        if (out == 0) return Add(corners[0], corners[1], corners[2]);
        if (out == 1) { // a corner is missing: four remain
            const size_t lone = static_cast<size_t>(std::ranges::find(isOut, true) - isOut.begin());
            // With corner 0 outside of (A, B, C), the two cuts lie on AB and AC, and the remaining
            // quad becomes (after, B, C) and (after, C, before).
            const uint32_t after = CutVertice(next(lone), corners[lone]),
                           before = CutVertice(previous(lone), corners[lone]), last = previous(lone);
            corners[lone] = after;
            Add(corners[0], corners[1], corners[2]);
            return Add(after, last, before);
        }
        if (out == 2) { // only a tip
            const size_t tip = static_cast<size_t>(std::ranges::find(isOut, false) - isOut.begin());
            const uint32_t inside = corners[tip];
            for (size_t i = 0; i < 3; i++)
                if (i != tip) corners[i] = CutVertice(inside, corners[i]);
            return Add(corners[0], corners[1], corners[2]);
        }
        // With all three beyond the same end, nothing of the triangle lies in the piece.
        if (above == 0 || above == 3) return;
        size_t lone = 0; // on the other side than both others: a band remains
        while ((Along(corners[lone]) > kept.max) != (above == 1))
            lone++;
        const uint32_t v = corners[lone], n = next(lone), p = previous(lone);
        // The second argument decides which end is cut: a and b lie at the end near n and p, c and
        // d at the end near v. Round the band they follow as c, a, b, d.
        const uint32_t a = CutVertice(v, n), b = CutVertice(v, p), c = CutVertice(n, v), d = CutVertice(p, v);
        Add(d, a, b);
        Add(d, c, a);
    }

    // Without the vertices that no triangle uses.
    std::shared_ptr<Mesh> Finish() const {
        constexpr uint32_t unused = UINT32_MAX;
        // Triangles (7, 2, 4) and (7, 4, 9) give the order 2, 4, 7, 9, so the first becomes (2, 0,
        // 1). A cut that keeps nothing gives an empty mesh, not a null one.
        std::vector<uint32_t> newIndex(points.size(), unused), order(triangles);
        std::ranges::sort(order);
        order.erase(std::unique(order.begin(), order.end()), order.end());
        const auto mesh = std::make_shared<Mesh>();
        for (const uint32_t vertex : order) {
            newIndex[vertex] = static_cast<uint32_t>(mesh->vertices.size());
            mesh->vertices.push_back(points[vertex]);
            mesh->uv.push_back(places[vertex]);
        }
        for (const uint32_t vertex : triangles)
            mesh->triangles.push_back(newIndex[vertex]);
        return mesh;
    }

private:
    float Along(uint32_t vertex) const { return Dot(points[vertex], axis); }
    void Add(uint32_t a, uint32_t b, uint32_t c) { triangles.insert(triangles.end(), {a, b, c}); }

    // Where the edge from the outer corner towards the other one reaches the piece.
    uint32_t CutVertice(uint32_t inner, uint32_t outer) {
        const float from = Along(outer), to = Along(inner);
        // The outer corner's side picks the end. For a piece from 2 to 5, an edge from 8 to 4 is
        // cut at 5, where t is 0.75.
        const float end = kept.InverseLerp(from) == 1 ? kept.max : kept.min;
        const float t = ::InverseLerp(from, to, end);
        points.push_back(Lerp(points[outer], points[inner], t));
        places.push_back(Lerp(places[outer], places[inner], t));
        return static_cast<uint32_t>(points.size() - 1);
    }

    std::vector<Vector3> points;
    std::vector<Vector2> places; // in the texture
    std::vector<uint32_t> triangles;
    const FloatRange kept;
    const Vector3 axis;
};

// A cross product is as long as twice the triangle's area, hence the weighting. Only triangles
// that share an index are smoothed together; each cut adds vertices of its own.
void MakeNormals(Mesh& mesh) {
    mesh.normals.assign(mesh.vertices.size(), {});
    for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
        const uint32_t a = mesh.triangles[i], b = mesh.triangles[i + 1], c = mesh.triangles[i + 2];
        const Vector3 normal =
            Cross(mesh.vertices[b] - mesh.vertices[a], mesh.vertices[c] - mesh.vertices[a]);
        for (const uint32_t corner : {a, b, c})
            mesh.normals[corner] += normal; // large triangles count more
    }
    for (Vector3& normal : mesh.normals)
        normal = normal.Normalized();
}

} // namespace

// The limits are fractions of the source's length: on a mesh from -2 to 6, 0.25 and 0.75 keep what
// lies from 0 to 4.
std::shared_ptr<Mesh> MeshCutter::Cut(const Mesh& source, float from, float to, Vector3 axis) {
    const FloatRange whole = ExtentOf(source.vertices, axis);
    Knife knife(source, {whole.Lerp(from), whole.Lerp(to)}, axis);
    for (size_t i = 0; i + 2 < source.triangles.size(); i += 3)
        knife.Take({source.triangles[i], source.triangles[i + 1], source.triangles[i + 2]});
    std::shared_ptr<Mesh> piece = knife.Finish();
    MakeNormals(*piece);
    return piece;
}

// Counts on an axis of length 1. A piece from 2 to 6 with pivot 0.5 moves back by 4 and then lies
// from -2 to 2; normals are not affected by the move.
void MeshCutter::SetPivot(Mesh& mesh, Vector3 axis, float pivot) {
    const Vector3 shift = axis * ExtentOf(mesh.vertices, axis).Lerp(pivot);
    for (Vector3& vertex : mesh.vertices)
        vertex -= shift;
    mesh.Changed();
}

std::shared_ptr<Mesh> MeshCutter::meshToCutFrom() const {
    const auto* renderer = originalObject ? originalObject->Get<MeshRenderer>() : nullptr;
    return renderer ? renderer->mesh : nullptr;
}

void MeshCutter::CreateNewMesh(float from, float to, Vector3 along, bool changePivot, float newPivot) {
    const std::shared_ptr<Mesh> source = meshToCutFrom();
    // Without a source the renderer keeps the mesh it has.
    if (!source) return;
    std::shared_ptr<Mesh> piece = Cut(*source, from, to, along);
    if (changePivot) SetPivot(*piece, along, newPivot);
    SetNewMesh(std::move(piece));
}

std::shared_ptr<Mesh> MeshCutter::GetMesh() const {
    const auto* renderer = Get<MeshRenderer>();
    return renderer ? renderer->mesh : nullptr;
}

void MeshCutter::SetNewMesh(std::shared_ptr<Mesh> mesh) {
    auto* renderer = Get<MeshRenderer>();
    if (!renderer) renderer = &Owner().Add<MeshRenderer>();
    renderer->mesh = std::move(mesh);
    const auto* original = originalObject ? originalObject->Get<MeshRenderer>() : nullptr;
    if (original && original->MaterialCount() > 0) renderer->SetMaterial(original->materials.front());
}
