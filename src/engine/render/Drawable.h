#pragma once

#include "engine/core/Component.h"
#include "engine/render/Matrix.h"
#include "engine/render/Shader.h"

#include <optional>
#include <vector>

class Camera;
class Material;
class Mesh;

// One mesh, or one slot of it, drawn with one material. Both live until the picture is done.
struct DrawCall {
    Mesh* mesh = nullptr;
    int slot = 0;
    const Material* material = nullptr;
    Transform::Pose pose = {};               // from the mesh to the world
    int queue = 2000;                        // lower ones first; the interface's panels begin at 3000
    int order = 0;                           // within a queue
    std::optional<Shader::Depth> depth = {}; // in place of the shader's own way
};

// What cameras draw: meshes, panels, trails. An active one is asked once for each camera that sees the layer
// of its object.
class Drawable : public Component {
public:
    explicit Drawable(bool isDrawn = true); // false: of a kind that only now and then draws by itself
    ~Drawable() override;
    static const std::vector<Drawable*>& All(); // by age

    virtual void Collect(const Camera& camera, std::vector<DrawCall>& calls) = 0;
};
