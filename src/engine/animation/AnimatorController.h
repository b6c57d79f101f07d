#pragma once

#include "engine/animation/AnimationTrack.h"
#include "engine/data/DataAsset.h"
#include "engine/data/OperationCall.h"

// "open" for a trigger or bool, "!open", "speed > 0.5", also with <, = and !=.
struct AnimatorCondition {
    std::string parameter;
    enum class Test { IsSet, IsNotSet, Above, Below, Equal, NotEqual } test = Test::IsSet;
    float value = 0;

    bool Holds(float parameterValue) const;
};
const FieldType& FieldTypeOf(AnimatorCondition*);

// A way into another state. Without conditions it is taken when the state has run to its end.
struct AnimatorExit {
    std::string to;
    std::vector<AnimatorCondition> when; // all of them
    bool atEnd = false;                  // and only once the state has run to its end
    FIELDS(AnimatorExit, NoBase, to, when, atEnd)
};

struct AnimatorEvent {
    float time = 0;
    OperationCall call; // on the animator's object, or the nearest above that has it
    FIELDS(AnimatorEvent, NoBase, time, call)
};

struct AnimatorState {
    std::string name;
    float length = 0; // seconds; 0: until the last key or event
    bool loops = false;
    std::vector<AnimationTrack> tracks;
    std::vector<AnimatorEvent> events;
    std::vector<AnimatorExit> exits;
    FIELDS(AnimatorState, NoBase, name, length, loops, tracks, events, exits)

    float Length() const;
};

// What animators play: the first state is where they begin.
class AnimatorController : public DataAsset {
public:
    std::vector<AnimatorState> states;
    std::vector<AnimatorExit> exits; // out of any state into another
    FIELDS(AnimatorController, DataAsset, states, exits)

    const AnimatorState* Find(std::string_view name) const;

private:
    void OnLoaded() override;
};
