#pragma once

#include "base/MathEx.h"
#include "base/Quaternion.h"
#include "records/models/match/RecMatch.h"

#include <algorithm>

// How a recorded player aimed, at any moment. A value goes evenly over into the next one, unless it was seen
// to stand still until then.
namespace KoruMatchRec {

// One kind of action, in force at some time.
template<class Action> struct ActionPair {
    const Action* current = nullptr; // none: nothing was recorded
    const Action* next = nullptr;    // that it goes over into
    float part = 0;                  // of the way there
};

// The last one at or before the time, else the first. What follows counts only when it is not among the last
// two.
template<class Action> ActionPair<Action> FindAction(const RecordList<Action>& actions, float time) {
    if (actions.empty()) return {};
    const auto later = std::upper_bound(actions.begin(), actions.end(), time,
                                        [](float t, const auto& action) { return t < action->timeOfAction; });
    const size_t found = static_cast<size_t>(std::max<std::ptrdiff_t>(later - actions.begin(), 1)) - 1;
    const Action& current = *actions[found];
    if (current.didNotChange || found + 2 >= actions.size()) return {&current};
    const Action& next = *actions[found + 1];
    return {&current, &next, InverseLerp(current.timeOfAction, next.timeOfAction, time)};
}

using Recorded = ProtoModels::Snooker::RecMatch;
struct AimedSpin {
    Vector3 spin;
    float horizontalAngle = 0; // the cue's elevation, in fact
};
struct SeenPose {
    Vector3 position;
    Quaternion rotation;
    float fov = 0; // of a camera
};

// What they say. Without an action all is zero.
float GetParams(const ActionPair<Recorded::ChangeAimAction>& aim);
AimedSpin GetParams(const ActionPair<Recorded::ChangeSpinAction>& spin);
float GetParams(const ActionPair<Recorded::ChangePowerAction>& power);
SeenPose GetParams(const ActionPair<Recorded::ChangeCueAimAction>& cue);
Vector3 GetParams(const ActionPair<Recorded::ChangeCueHitAction>& cue);
SeenPose GetParams(const ActionPair<Recorded::ChangePerspectiveCameraAction>& camera);
SeenPose GetParams(const ActionPair<Recorded::ChangeCueBallPositionAction>& ball);

} // namespace KoruMatchRec
