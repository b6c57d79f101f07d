#pragma once

#include "engine/render/Mesh.h"

#include <string>

// Gives a mesh that code builds a name, by which content asks for it. It is built when first needed:
//     const BuiltMesh ball("Ball", &MakeBall);
class BuiltMesh {
public:
    using Build = std::shared_ptr<Mesh> (*)();
    BuiltMesh(const std::string& name, Build build);
};
