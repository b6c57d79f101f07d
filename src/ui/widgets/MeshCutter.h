#pragma once

#include "base/Range.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"
#include "engine/render/Mesh.h"

#include <memory>

class MeshRenderer;

// Shows a piece of another object's mesh: what lies between two parts of its length. A UIMesh draws it flat
// on the interface.
class MeshCutter : public Component {
public:
    Ref<SceneObject> originalObject;
    float start = 0, end = 1; // of its length along the axis
    Vector3 axis{0, 0, 1};
    bool changePivod = true; // the piece lies with this part of its own length at 0
    float pivot = 0;
    FIELDS(MeshCutter, Component, originalObject, start, end, axis, changePivod, pivot)

    std::shared_ptr<Mesh> meshToCutFrom() const; // none where there is nothing to cut
    void CreateNewMesh(float from, float to, Vector3 along, bool changePivot, float newPivot);
    std::shared_ptr<Mesh> GetMesh() const;
    void SetNewMesh(std::shared_ptr<Mesh> mesh); // with the original's material

    // The cutting alone: positions, texture coordinates and new normals.
    static std::shared_ptr<Mesh> Cut(const Mesh& source, float from, float to, Vector3 axis);
    static void SetPivot(Mesh& mesh, Vector3 axis, float pivot);

private:
    void OnStarted() override { CreateNewMesh(start, end, axis, changePivod, pivot); }
};
