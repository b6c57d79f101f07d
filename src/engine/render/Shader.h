#pragma once

#include "base/Vector.h"
#include "engine/render/Graphics.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// How a surface is drawn: a file below assets/shaders/, found by its name without ".glsl".
//
// One text holds both halves, between "#ifdef VERTEX" and "#ifdef FRAGMENT". Every uniform whose name begins
// with "_" is a property of materials; a comment after it gives the value at the start:
//     uniform vec4 _Color; // = 1 1 1 1
// A texture that a material does not give is white, or clear when the comment says "= 0 0 0 0".
// Lines that begin with "#draw" say how: "blend alpha", "blend premultiplied", "blend add",
// "blend multiply", "depth off", "depth read", "cull off", "queue 3000".
class Shader {
public:
    static std::shared_ptr<Shader> Find(const std::string& name); // none, with a line in the log, if missing
    Shader(std::string name, std::string_view text);
    ~Shader();
    Shader(const Shader&) = delete;
    Shader& operator=(const Shader&) = delete;

    struct Property {
        std::string name;
        int size = 4; // numbers in it; 0 for a texture
        Vector4 start;
        int place = -1; // on the card
    };
    enum class Blend { None, Alpha, Premultiplied, Add, Multiply };
    enum class Depth { ReadWrite, Read, Off };

    const std::string name;
    const std::vector<Property>& Properties() const { return properties; }
    int FindProperty(std::string_view property) const; // -1 when there is none
    Blend blend = Blend::None;
    Depth depth = Depth::ReadWrite;
    bool cullsBack = true;
    int queue = 2000;
    bool isLit = false; // includes "lamplight"

    // Makes it the one to draw with. False when it does not compile, which is logged once.
    bool Use();
    int Place(std::string_view uniform); // of one that the renderer sets; -1 when the shader has none
    static void Send(int place, int size, Vector4 value);

private:
    void Read(std::string_view text, int depth);
    void ReadDrawing(std::string_view how);
    void ReadProperty(std::string_view line);
    bool Build();

    std::vector<Property> properties;
    std::vector<std::pair<std::string, int>> places;
    std::string source;
    GpuName program;
    int failedContext = -1;
};
