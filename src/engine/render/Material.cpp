#include "engine/render/Material.h"

#include "engine/render/Gl.h"
#include "engine/render/Likeness.h"

#include <utility>

Material::Material(std::shared_ptr<Shader> shader) { SetShader(std::move(shader)); }

void Material::SetShader(std::shared_ptr<Shader> next) {
    std::vector<Value> carried;
    if (next) {
        for (const auto& property : next->Properties()) {
            const Value* known = Find(property.name);
            carried.push_back(known ? *known : Value{property.start, nullptr});
        }
    }
    shader = std::move(next);
    values = std::move(carried);
}

Material::Value* Material::Find(std::string_view property) {
    const int place = shader ? shader->FindProperty(property) : -1;
    return place < 0 ? nullptr : &values[static_cast<size_t>(place)];
}

void Material::Set(std::string_view property, Vector4 value) {
    if (Value* found = Find(property)) found->number = value;
}

void Material::Set(std::string_view property, std::shared_ptr<Texture> texture) {
    if (Value* found = Find(property)) found->texture = std::move(texture);
}

void Material::SetTextureOffset(std::string_view property, Vector2 offset) {
    const std::string name = std::string(property) + "_ST";
    const Vector4 old = Vector(name);
    Set(name, Vector4{old.x, old.y, offset.x, offset.y});
}

Vector4 Material::Vector(std::string_view property) const {
    const Value* found = Find(property);
    return found ? found->number : Vector4{};
}

Color Material::GetColor(std::string_view property) const {
    const Vector4 v = Vector(property);
    return {v.x, v.y, v.z, v.w};
}

std::shared_ptr<Texture> Material::GetTexture(std::string_view property) const {
    const Value* found = Find(property);
    return found ? found->texture : nullptr;
}

void Material::AddTo(Likeness& likeness) const {
    likeness.Add(shader.get());
    for (const Value& value : values) {
        likeness.Add(value.number);
        likeness.Add(value.texture.get());
    }
}

bool Material::Use() const {
    if (!shader || !shader->Use()) return false;
    int unit = 0;
    for (size_t i = 0; i < values.size(); i++) {
        const Shader::Property& property = shader->Properties()[i];
        if (property.place < 0) continue;
        const Value& value = values[i];
        if (property.size == 0) {
            const auto& otherwise = property.start.w > 0 ? Texture::White() : Texture::Clear();
            (value.texture ? value.texture : otherwise)->Bind(unit);
            gl::Uniform1i(property.place, unit++);
        } else {
            Shader::Send(property.place, property.size, value.number);
        }
    }
    return true;
}
