#pragma once

#include "base/Color.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

#include <optional>

class Likeness;

// A shader with values for its properties. Names that the shader does not have are ignored: dressing never
// fails. Several renderers may share one; copy it to change a single one.
class Material {
public:
    explicit Material(std::shared_ptr<Shader> shader);
    explicit Material(const std::string& shaderName) : Material(Shader::Find(shaderName)) {}

    // assets/materials/NAME.json, shared by all who load it. None when there is no such file or shader.
    static std::shared_ptr<Material> Load(const std::string& name);

    const std::shared_ptr<Shader>& GetShader() const { return shader; }
    void SetShader(std::shared_ptr<Shader> next); // values carry over by name
    void CopyFrom(const Material& other) { *this = other; }

    bool Has(std::string_view property) const { return shader && shader->FindProperty(property) >= 0; }
    void Set(std::string_view property, float value) { Set(property, Vector4{value, 0, 0, 0}); }
    void Set(std::string_view property, Vector4 value);
    void Set(std::string_view property, Color value) {
        Set(property, Vector4{value.r, value.g, value.b, value.a});
    }
    void Set(std::string_view property, std::shared_ptr<Texture> texture);
    // Through a vector property named after the texture with "_ST": the scale, then the offset.
    void SetTextureOffset(std::string_view property, Vector2 offset);

    float Number(std::string_view property) const { return Vector(property).x; }
    Vector4 Vector(std::string_view property) const; // all zero when the shader has none
    Color GetColor(std::string_view property) const;
    std::shared_ptr<Texture> GetTexture(std::string_view property) const;

    std::optional<int> queue; // the order of drawing; that of the shader unless given
    int Queue() const { return queue ? *queue : shader ? shader->queue : 2000; }

    bool IsLit() const { return shader && shader->isLit; }

    void AddTo(Likeness& likeness) const;

    // For drawing: shader, state, values and textures, from unit 0 up. False when it cannot be drawn with.
    bool Use() const;

private:
    struct Value {
        Vector4 number;
        std::shared_ptr<Texture> texture;
    };
    Value* Find(std::string_view property);
    const Value* Find(std::string_view property) const { return const_cast<Material*>(this)->Find(property); }

    std::shared_ptr<Shader> shader;
    std::vector<Value> values; // one for each property of the shader
};
