#include "base/Log.h"
#include "engine/core/PerGame.h"
#include "engine/data/ContentFile.h"
#include "engine/render/Material.h"

#include <map>

// Materials as content: assets/materials/NAME.json names the shader and gives its properties.
namespace {

PerGame<std::map<std::string, std::shared_ptr<Material>>> materials;

template<class T>
void ReadInto(Material& material, const std::string& property, const Json& value, ContentFile& file) {
    T read{};
    FieldTypeOf(&read).Read(&read, value, file);
    material.Set(property, read);
}

void ReadProperty(Material& material, const std::string& key, const Json& value, ContentFile& file) {
    if (key == "queue") {
        if (const auto queue = value.AsInteger()) material.queue = static_cast<int>(*queue);
    } else if (!material.Has(key)) {
        file.Report(value, "the shader \"" + material.GetShader()->name + "\" has no \"" + key + "\"");
    } else if (value.Is(Json::Kind::Text) && !value.Text().starts_with('#')) {
        auto texture = Texture::Load(value.Text(), {.repeat = true, .mipmaps = true});
        if (!texture) file.Report(value, "there is no picture \"" + value.Text() + "\"");
        material.Set(key, std::move(texture));
    } else if (value.Is(Json::Kind::Number)) {
        ReadInto<float>(material, key, value, file);
    } else if (value.Is(Json::Kind::Text)) {
        ReadInto<Color>(material, key, value, file);
    } else {
        ReadInto<Vector4>(material, key, value, file);
    }
}

std::shared_ptr<Material> Read(const std::string& name) {
    const auto json = ContentFile::Parse("materials/" + name);
    if (!json) return nullptr;
    ContentFile file("materials/" + name);
    auto shader = Shader::Find((*json)["shader"].Text());
    if (!shader) {
        file.Report(*json, "there is no shader \"" + (*json)["shader"].Text() + "\"");
        return nullptr;
    }
    auto material = std::make_shared<Material>(std::move(shader));
    for (size_t i = 0; i < json->Keys().size(); i++)
        if (json->Keys()[i] != "shader") ReadProperty(*material, json->Keys()[i], json->Items()[i], file);
    return material;
}

} // namespace

std::shared_ptr<Material> Material::Load(const std::string& name) {
    const auto [place, isNew] = materials->try_emplace(name);
    if (isNew) place->second = Read(name);
    return place->second;
}
