#include "engine/render/Shader.h"

#include "base/Log.h"
#include "engine/core/Application.h"
#include "engine/render/Gl.h"
#include "engine/render/LightMap.h"
#include "engine/text/Casing.h"

#include <algorithm>
#include <array>
#include <map>
#include <sstream>

namespace {

Files::Path ShaderPath(const std::string& name) {
    return Application::AssetPath("shaders/" + name + ".glsl");
}

unsigned Compile(GLenum half, const std::string& source, std::string& error) {
    const char* version = Graphics::IsEs() ? "#version 300 es\nprecision highp float;\nprecision highp int;\n"
                                           : "#version 330 core\n";
    const char* define = half == GL_VERTEX_SHADER ? "#define VERTEX\n" : "#define FRAGMENT\n";
    const std::array<const char*, 3> parts = {version, define, source.c_str()};
    const unsigned shader = gl::CreateShader(half);
    gl::ShaderSource(shader, parts.size(), parts.data(), nullptr);
    gl::CompileShader(shader);
    GLint fine = 0;
    gl::GetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (!fine) {
        std::array<char, 2000> text{};
        gl::GetShaderInfoLog(shader, text.size(), nullptr, text.data());
        error += text.data();
    }
    return shader;
}

} // namespace

std::shared_ptr<Shader> Shader::Find(const std::string& name) {
    static std::map<Files::Path, std::weak_ptr<Shader>> known;
    std::weak_ptr<Shader>& place = known[ShaderPath(name)];
    if (auto shader = place.lock()) return shader;
    std::string error;
    const auto text = Files::ReadText(ShaderPath(name), &error);
    if (!text) {
        Log::Error("The shader \"" + name + "\" does not read: " + error);
        return nullptr;
    }
    auto shader = std::make_shared<Shader>(name, *text);
    place = shader;
    return shader;
}

Shader::Shader(std::string name, std::string_view text) : name(std::move(name)) { Read(text, 0); }

Shader::~Shader() {
    if (program) gl::DeleteProgram(program);
}

void Shader::Read(std::string_view text, int depth) {
    while (!text.empty()) {
        const size_t end = std::min(text.find('\n'), text.size());
        const std::string_view line = Text::Trimmed(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
        if (line.starts_with("#draw ")) {
            ReadDrawing(Text::Trimmed(line.substr(6)));
            source += '\n';
        } else if (line.starts_with("#include \"") && depth < 4) {
            const std::string file(line.substr(10, line.find('"', 10) - 10));
            isLit |= file == "lamplight";
            std::string error;
            if (const auto part = Files::ReadText(ShaderPath(file), &error))
                Read(*part, depth + 1);
            else
                Log::Error("The shader \"" + name + "\" includes \"" + file + "\": " + error);
        } else {
            if (line.starts_with("uniform ")) ReadProperty(line);
            source.append(line) += '\n';
        }
    }
}

void Shader::ReadDrawing(std::string_view how) {
    if (how == "blend alpha")
        blend = Blend::Alpha;
    else if (how == "blend premultiplied")
        blend = Blend::Premultiplied;
    else if (how == "blend add")
        blend = Blend::Add;
    else if (how == "blend multiply")
        blend = Blend::Multiply;
    else if (how == "depth read")
        depth = Depth::Read;
    else if (how == "depth off")
        depth = Depth::Off;
    else if (how == "cull off")
        cullsBack = false;
    else if (how.starts_with("queue "))
        queue = std::atoi(std::string(how.substr(6)).c_str());
    else
        Log::Error("The shader \"" + name + "\" draws in an unknown way: " + std::string(how));
}

void Shader::ReadProperty(std::string_view line) {
    std::istringstream words{std::string(line)};
    std::string uniform, type, property, comment, equals;
    words >> uniform >> type >> property >> comment >> equals;
    if (!property.starts_with('_')) return;
    property = property.substr(0, property.find(';'));
    Property added{property, type == "sampler2D" ? 0 : type == "float" ? 1 : type[3] - '0', {}, -1};
    if (property.ends_with("_ST")) added.start = {1, 1, 0, 0};
    if (added.size == 0) added.start = {1, 1, 1, 1};
    if (comment == "//" && equals == "=")
        words >> added.start.x >> added.start.y >> added.start.z >> added.start.w;
    properties.push_back(std::move(added));
}

int Shader::FindProperty(std::string_view property) const {
    const auto found = std::ranges::find(properties, property, &Property::name);
    return found == properties.end() ? -1 : static_cast<int>(found - properties.begin());
}

bool Shader::Use() {
    if (!Graphics::IsOpen() || failedContext == Graphics::Context()) return false;
    if (!program && !Build()) {
        failedContext = Graphics::Context();
        return false;
    }
    gl::UseProgram(program);
    return true;
}

bool Shader::Build() {
    std::string error;
    const unsigned halves[] = {Compile(GL_VERTEX_SHADER, source, error),
                               Compile(GL_FRAGMENT_SHADER, source, error)};
    const unsigned made = gl::CreateProgram();
    for (const unsigned half : halves) {
        gl::AttachShader(made, half);
        gl::DeleteShader(half);
    }
    gl::LinkProgram(made);
    GLint fine = 0;
    gl::GetProgramiv(made, GL_LINK_STATUS, &fine);
    if (!fine) {
        std::array<char, 2000> text{};
        gl::GetProgramInfoLog(made, text.size(), nullptr, text.data());
        Log::Error("The shader \"" + name + "\" does not compile:\n" + error + text.data());
        gl::DeleteProgram(made);
        return false;
    }
    *program.Reset() = made;
    places.clear();
    for (Property& property : properties)
        property.place = gl::GetUniformLocation(made, property.name.c_str());
    if (const unsigned block = gl::GetUniformBlockIndex(made, "Lamplight"); block != GL_INVALID_INDEX)
        gl::UniformBlockBinding(made, block, LightMap::blockBinding);
    gl::UseProgram(made);
    gl::Uniform1i(Place("uBedLight"), LightMap::textureUnit);
    return true;
}

int Shader::Place(std::string_view uniform) {
    for (const auto& [known, place] : places)
        if (known == uniform) return place;
    places.emplace_back(uniform, gl::GetUniformLocation(program, std::string(uniform).c_str()));
    return places.back().second;
}

void Shader::Send(int place, int size, Vector4 v) {
    switch (size) {
    case 1:
        gl::Uniform1f(place, v.x);
        break;
    case 2:
        gl::Uniform2f(place, v.x, v.y);
        break;
    case 3:
        gl::Uniform3f(place, v.x, v.y, v.z);
        break;
    default:
        gl::Uniform4f(place, v.x, v.y, v.z, v.w);
    }
}
