#include "engine/animation/AnimatorController.h"

#include "base/Log.h"
#include "base/NumberText.h"
#include "engine/data/FieldReader.h"
#include "engine/data/Json.h"

#include <algorithm>
#include <charconv>

DESCRIBED(AnimatorController)

namespace {

using Test = AnimatorCondition::Test;
constexpr std::pair<std::string_view, Test> signs[] = {
    {" != ", Test::NotEqual}, {" = ", Test::Equal}, {" > ", Test::Above}, {" < ", Test::Below}};

class ConditionType final : public FieldType {
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        AnimatorCondition& condition = *static_cast<AnimatorCondition*>(value);
        const std::string& text = from.Text();
        if (!from.Is(Json::Kind::Text) || text.empty())
            return reader.Report(from, "expected a condition such as \"open\" or \"speed > 0.5\"");
        const bool negated = text[0] == '!';
        condition = {text.substr(negated), negated ? Test::IsNotSet : Test::IsSet, 0};
        for (const auto& [sign, test] : signs) {
            const size_t at = text.find(sign);
            if (at == text.npos) continue;
            condition = {text.substr(0, at), test, 0};
            const char *number = text.data() + at + sign.size(), *end = text.data() + text.size();
            if (std::from_chars(number, end, condition.value).ptr != end)
                reader.Report(from, "expected a number after" + std::string(sign));
            return;
        }
    }
    Json Write(const void* value) const override {
        const AnimatorCondition& condition = *static_cast<const AnimatorCondition*>(value);
        for (const auto& [sign, test] : signs)
            if (test == condition.test)
                return Json(condition.parameter + std::string(sign) + NumberText(condition.value));
        return Json((condition.test == Test::IsNotSet ? "!" : "") + condition.parameter);
    }
    void Copy(void* to, const void* from) const override {
        *static_cast<AnimatorCondition*>(to) = *static_cast<const AnimatorCondition*>(from);
    }
};

} // namespace

const FieldType& FieldTypeOf(AnimatorCondition*) {
    static const ConditionType type;
    return type;
}

bool AnimatorCondition::Holds(float now) const {
    switch (test) {
    case Test::IsSet:
        return now != 0;
    case Test::IsNotSet:
        return now == 0;
    case Test::Above:
        return now > value;
    case Test::Below:
        return now < value;
    case Test::Equal:
        return now == value;
    case Test::NotEqual:
        return now != value;
    }
    return false;
}

float AnimatorState::Length() const {
    float longest = length;
    if (longest > 0) return longest;
    for (const AnimationTrack& track : tracks)
        longest = std::max(longest, track.Length());
    for (const AnimatorEvent& event : events)
        longest = std::max(longest, event.time);
    return longest;
}

const AnimatorState* AnimatorController::Find(std::string_view name) const {
    const auto found = std::ranges::find(states, name, &AnimatorState::name);
    return found == states.end() ? nullptr : &*found;
}

void AnimatorController::OnLoaded() {
    const auto check = [this](std::vector<AnimatorExit>& list) {
        std::erase_if(list, [this](const AnimatorExit& exit) {
            if (Find(exit.to)) return false;
            Log::Error("data/" + Name() + ": there is no state \"" + exit.to + "\"");
            return true;
        });
    };
    check(exits);
    for (AnimatorState& state : states)
        check(state.exits);
}
