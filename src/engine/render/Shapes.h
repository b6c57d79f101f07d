#pragma once

#include "engine/render/Mesh.h"

#include <span>
#include <vector>

// Builders that add to a mesh. All fill positions, normals, texture coordinates and colours; triangles face
// the way their normals point.
namespace Shapes {

// Round the origin, with the texture once round it.
void AddSphere(Mesh& mesh, float radius, int rings, int segments);

// A flat piece facing up, given by its outline seen from above (x and z), in either direction round and of
// any simple shape. `height` gives y for each point; texture coordinates are x and z in metres.
void AddPlate(Mesh& mesh, std::span<const Vector2> outline, const std::vector<float>& heights,
              Color32 color = {255, 255, 255, 255});
void AddPlate(Mesh& mesh, std::span<const Vector2> outline, float height,
              Color32 color = {255, 255, 255, 255});

// A profile moved along a path. Profile points are (out, y); the surface looks to the left of the profile's
// way when out runs to the right. The texture runs along the path (x) and the profile (y), in metres.
struct Station {
    Vector2 place; // x and z
    Vector2 out;   // where the profile's "out" points, of length 1
};
void AddSweep(Mesh& mesh, std::span<const Vector2> profile, std::span<const Station> path,
              Color32 color = {255, 255, 255, 255});
// Closes both ends of a sweep whose profile is convex.
void AddEnds(Mesh& mesh, std::span<const Vector2> profile, std::span<const Station> path,
             Color32 color = {255, 255, 255, 255});

// Its edges lie along the axes.
void AddBox(Mesh& mesh, Vector3 least, Vector3 most);

// A box whose edges are rounded. The texture runs along one of the axes: 0 is x.
void AddSoftBox(Mesh& mesh, Vector3 least, Vector3 most, float round, int grain);

// A sheet through rows of points, `columns` in each, smooth where it bends. It faces away from `behind`; the
// texture runs along the rows (x) and across them (y), in metres.
void AddSheet(Mesh& mesh, std::span<const Vector3> points, size_t columns, Vector3 behind);

// Turned about +z, from a profile of (z, radius) with rising z.
void AddTurned(Mesh& mesh, std::span<const Vector2> profile, int segments,
               Color32 color = {255, 255, 255, 255});

// Everything added from here on belongs to the next material slot.
void NextSlot(Mesh& mesh);

} // namespace Shapes
