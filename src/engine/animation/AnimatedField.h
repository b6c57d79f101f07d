#pragma once

#include "engine/core/SceneObject.h"

#include <array>
#include <string>

// Up to four numbers of an object or of a described field below it, as animations move them: "position",
// "Lid/rotation" in degrees, "Badge/active", "Panel/alpha", "Icon/Sprite.color", "Icon/Sprite.color.a" for
// one of them.
class AnimatedField {
public:
    using Numbers = std::array<float, 4>;

    AnimatedField() = default;
    AnimatedField(SceneObject& root, const std::string& target);

    explicit operator bool() const { return size > 0 && object; }
    size_t Size() const { return size; }
    Numbers Get() const;
    void Set(const Numbers& numbers); // writing what is already there costs nothing

private:
    enum class Kind { Position, Rotation, Scale, Active, Alpha, Floats, Integer, Bool };
    void FindOwn(const std::string& name);
    void FindInComponent(const std::string& className, const std::string& field, const std::string& part);

    Ref<SceneObject> object;
    Ref<Component> component;
    void* value = nullptr; // in the component
    Kind kind = Kind::Floats;
    size_t size = 0;
};
