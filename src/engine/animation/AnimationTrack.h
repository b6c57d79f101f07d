#pragma once

#include "engine/animation/AnimatedField.h"
#include "engine/core/Easing.h"
#include "engine/data/Fields.h"

#include <string>
#include <vector>

// [time, x, y, z], [time, "#rrggbb"] or [time, true]
struct AnimationKey {
    float time = 0;
    size_t size = 0;
    AnimatedField::Numbers numbers{};
};
const FieldType& FieldTypeOf(AnimationKey*);

// How one field moves over time: held before the first key and after the last.
struct AnimationTrack {
    std::string target; // see AnimatedField
    std::vector<AnimationKey> keys;
    Easing easing = Easing::SineInOut; // from each key to the next
    FIELDS(AnimationTrack, NoBase, target, keys, easing)

    float Length() const { return keys.empty() ? 0 : keys.back().time; }
    AnimatedField::Numbers At(float time) const;
};

// Tracks bound to the objects that they move.
class AnimationPlayer {
public:
    AnimationPlayer() = default;
    AnimationPlayer(SceneObject& root, const std::vector<AnimationTrack>& tracks);
    void Show(float time);

private:
    struct Binding {
        const AnimationTrack* track;
        AnimatedField field;
    };
    std::vector<Binding> bindings;
};
