#include "engine/animation/AnimatedField.h"

#include "base/Color.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Box.h"

#include <algorithm>

namespace {

template<class T> bool Is(const Field& field) { return field.type == &FieldTypeOf(static_cast<T*>(nullptr)); }

size_t CountFloats(const Field& field) {
    if (Is<Vector2>(field)) return 2;
    if (Is<Vector3>(field)) return 3;
    if (Is<Vector4>(field) || Is<Color>(field)) return 4;
    return Is<float>(field) ? 1 : 0;
}

// Takes what stands before the first separator off the front.
std::string Split(std::string& text, char separator) {
    const size_t end = text.find(separator);
    const std::string first = text.substr(0, end);
    text = end == text.npos ? "" : text.substr(end + 1);
    return first;
}

} // namespace

AnimatedField::AnimatedField(SceneObject& root, const std::string& target) {
    const size_t slash = target.rfind('/');
    object = slash == target.npos ? &root : root.FindPath(target.substr(0, slash));
    if (!object) return;
    std::string part = target.substr(slash + 1); // npos + 1 is 0
    const std::string first = Split(part, '.');
    if (part.empty()) {
        FindOwn(first);
    } else {
        const std::string field = Split(part, '.');
        FindInComponent(first, field, part);
    }
}

void AnimatedField::FindOwn(const std::string& name) {
    size = name == "active" || name == "alpha" ? 1 : 3;
    if (name == "position")
        kind = Kind::Position;
    else if (name == "rotation")
        kind = Kind::Rotation;
    else if (name == "scale")
        kind = Kind::Scale;
    else if (name == "active")
        kind = Kind::Active;
    else if (name == "alpha" && (component = object->Get<Box>()))
        kind = Kind::Alpha;
    else
        size = 0;
}

void AnimatedField::FindInComponent(const std::string& className, const std::string& name,
                                    const std::string& part) {
    for (const auto& candidate : object->Components()) {
        const ClassInfo* info = ClassInfo::Of(*candidate);
        if (!info || info->name != className) continue;
        const FieldList fields = info->Fields(*candidate);
        const Field* field = fields.Find(name);
        if (!field) return;
        component = candidate.get();
        value = field->value;
        kind = Is<int>(*field) ? Kind::Integer : Is<bool>(*field) ? Kind::Bool : Kind::Floats;
        size = kind == Kind::Floats ? CountFloats(*field) : 1;
        if (part.empty()) return;
        const size_t index = std::string_view(Is<Color>(*field) ? "rgba" : "xyzw").find(part);
        if (index < size) value = static_cast<float*>(value) + index;
        size = index < size ? 1 : 0;
        return;
    }
}

AnimatedField::Numbers AnimatedField::Get() const {
    Numbers numbers{};
    const auto take = [&](Vector3 v) { numbers = {v.x, v.y, v.z, 0}; };
    if (!*this) return numbers;
    const Transform& transform = object->transform;
    switch (kind) {
    case Kind::Position:
        take(transform.LocalPosition());
        break;
    case Kind::Rotation:
        take(transform.LocalRotation().ToEuler());
        break;
    case Kind::Scale:
        take(transform.LocalScale());
        break;
    case Kind::Active:
        numbers[0] = object->IsActiveSelf();
        break;
    case Kind::Alpha:
        if (component) numbers[0] = static_cast<const Box&>(*component).Alpha();
        break;
    case Kind::Floats:
        if (component) std::copy_n(static_cast<const float*>(value), size, numbers.begin());
        break;
    case Kind::Integer:
        if (component) numbers[0] = static_cast<float>(*static_cast<const int*>(value));
        break;
    case Kind::Bool:
        if (component) numbers[0] = *static_cast<const bool*>(value);
        break;
    }
    return numbers;
}

void AnimatedField::Set(const Numbers& numbers) {
    if (!*this) return;
    const Vector3 vector{numbers[0], numbers[1], numbers[2]};
    Transform& transform = object->transform;
    switch (kind) {
    case Kind::Position:
        return transform.SetLocalPosition(vector);
    case Kind::Rotation:
        return transform.SetLocalRotation(Quaternion::Euler(vector));
    case Kind::Scale:
        return transform.SetLocalScale(vector);
    case Kind::Active:
        return object->SetActive(numbers[0] > 0.5f);
    default:
        break;
    }
    const Numbers now = Get();
    if (!component || std::equal(now.begin(), now.begin() + size, numbers.begin())) return;
    if (kind == Kind::Alpha) return static_cast<Box&>(*component).SetAlpha(numbers[0]);
    if (kind == Kind::Floats)
        std::copy_n(numbers.begin(), size, static_cast<float*>(value));
    else if (kind == Kind::Integer)
        *static_cast<int*>(value) = static_cast<int>(std::lround(numbers[0]));
    else
        *static_cast<bool*>(value) = numbers[0] > 0.5f;
    component->OnFieldsChanged();
}
