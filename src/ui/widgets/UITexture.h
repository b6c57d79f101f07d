#pragma once

#include "engine/render/Material.h"
#include "engine/widgets/Widget.h"

// Shows a picture that belongs to no atlas, as a rectangle, with round corners or as a disc: avatars,
// downloads, views of cameras.
class UITexture : public Widget {
public:
    enum class Type { Simple, Circle, Rounded };
    friend ENUM_NAMES(Type, Simple, Circle, Rounded);
    float corner = 24; // its radius, where they are round

    Type GetType() const { return type; }
    void SetType(Type value);
    std::shared_ptr<Texture> MainTexture() const override { return texture; }
    void SetMainTexture(std::shared_ptr<Texture> value);
    void SetMaterial(std::shared_ptr<Material> value);    // none: the plain one
    void SetShader(const std::shared_ptr<Shader>& value); // of the plain one
    bool premultipliedAlpha() const;

    std::shared_ptr<Material> GetMaterial() const override;
    Vector4 DrawingDimensions() const override;
    void MakePixelPerfect() override;

    FIELDS(UITexture, Widget, texture, material, type, uvRect, corner)

protected:
    void OnFill(Geometry& geometry) override;
    void OnFieldsChanged() override;

private:
    std::shared_ptr<Texture> texture;
    std::shared_ptr<Material> material;
    Type type = Type::Simple;
    Rect uvRect{0, 0, 1, 1};
    mutable std::shared_ptr<Material> dressed; // the material with this texture
    std::shared_ptr<Shader> shader;
};

// Shows the mesh of a thing in the room flat on the interface, such as the piece of a cue that one owns.
class UIMesh : public Widget {
public:
    Ref<SceneObject> meshCutter; // has the mesh, in its MeshRenderer
    std::shared_ptr<Texture> texture;
    float scale = 100; // units for each metre

    std::shared_ptr<Material> GetMaterial() const override;

    FIELDS(UIMesh, Widget, meshCutter, texture, scale)

protected:
    void OnFill(Geometry& geometry) override;

private:
    mutable std::shared_ptr<Material> dressed;
};
