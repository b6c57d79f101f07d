#include "engine/animation/AnimationTrack.h"

#include "base/Color.h"
#include "base/Log.h"
#include "engine/data/FieldReader.h"
#include "engine/data/Json.h"

#include <algorithm>

namespace {

class KeyType final : public FieldType {
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        AnimationKey key;
        const std::vector<Json>& items = from.Items();
        const auto time = items.empty() ? std::nullopt : items[0].AsNumber();
        if (!from.Is(Json::Kind::List) || !time || items.size() < 2 || items.size() > 5)
            return reader.Report(from, "expected [time, value] with up to four numbers, a colour or a bool");
        key.time = static_cast<float>(*time);
        for (size_t i = 1; i < items.size(); i++) {
            const Json& item = items[i];
            const auto color = items.size() == 2 ? Color::FromHex(item.Text()) : std::nullopt;
            if (item.Is(Json::Kind::Text) && color) {
                key.numbers = {color->r, color->g, color->b, color->a};
                key.size = 4;
            } else if (item.AsNumber() || item.AsBool()) {
                key.numbers[key.size++] =
                    static_cast<float>(item.AsNumber().value_or(item.AsBool().value_or(false)));
            } else {
                return reader.Report(item, "expected a number, a colour or a bool");
            }
        }
        if (key.size == 1) key.numbers.fill(key.numbers[0]); // one number for all axes
        if (key.size == 3) key.numbers[3] = 1;               // a colour without alpha
        *static_cast<AnimationKey*>(value) = key;
    }
    Json Write(const void* value) const override {
        const AnimationKey& key = *static_cast<const AnimationKey*>(value);
        Json list = Json::List({key.time});
        for (size_t i = 0; i < key.size; i++)
            list.Add(key.numbers[i]);
        return list;
    }
    void Copy(void* to, const void* from) const override {
        *static_cast<AnimationKey*>(to) = *static_cast<const AnimationKey*>(from);
    }
};

} // namespace

const FieldType& FieldTypeOf(AnimationKey*) {
    static const KeyType type;
    return type;
}

AnimatedField::Numbers AnimationTrack::At(float time) const {
    const auto after = std::ranges::upper_bound(keys, time, {}, &AnimationKey::time);
    if (after == keys.begin()) return after->numbers;
    const AnimationKey& from = *std::prev(after);
    if (after == keys.end()) return from.numbers;
    AnimatedField::Numbers numbers;
    const float t = (time - from.time) / (after->time - from.time);
    for (size_t i = 0; i < numbers.size(); i++)
        numbers[i] = Ease(easing, from.numbers[i], after->numbers[i], t);
    return numbers;
}

AnimationPlayer::AnimationPlayer(SceneObject& root, const std::vector<AnimationTrack>& tracks) {
    for (const AnimationTrack& track : tracks) {
        const AnimatedField field(root, track.target);
        if (field && !track.keys.empty())
            bindings.push_back({&track, field});
        else
            Log::Error(root.DisplayName() + ": nothing to animate at \"" + track.target + "\"");
    }
}

void AnimationPlayer::Show(float time) {
    for (size_t i = 0; i < bindings.size(); i++)
        bindings[i].field.Set(bindings[i].track->At(time));
}
