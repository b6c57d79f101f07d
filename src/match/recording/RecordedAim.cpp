#include "match/recording/RecordedAim.h"

namespace KoruMatchRec {

namespace {

template<class Action, class Value> auto Blend(const ActionPair<Action>& pair, Value&& value) {
    using Result = decltype(value(*pair.current));
    if (!pair.current) return Result{};
    return pair.next ? Lerp(value(*pair.current), value(*pair.next), pair.part) : value(*pair.current);
}

Vector3 Of(const std::shared_ptr<ProtoModels::Snooker::InternalVector3>& v) {
    return v ? Vector3{v->x, v->y, v->z} : Vector3{};
}
Quaternion Of(const std::shared_ptr<ProtoModels::Snooker::InternalVector4>& v) {
    return v ? Quaternion{v->x, v->y, v->z, v->w} : Quaternion{};
}

template<class Action> SeenPose BlendPose(const ActionPair<Action>& pair) {
    return {Blend(pair, [](const Action& action) { return Of(action.position); }),
            Blend(pair, [](const Action& action) { return Of(action.rotation); })};
}

} // namespace

float GetParams(const ActionPair<Recorded::ChangeAimAction>& aim) {
    return Blend(aim, [](const auto& action) { return action.aimAngle; });
}

AimedSpin GetParams(const ActionPair<Recorded::ChangeSpinAction>& spin) {
    const auto offset = [](const auto& action) {
        return action.spin ? Vector3{action.spin->x, action.spin->y, 0} : Vector3{};
    };
    return {Blend(spin, offset), Blend(spin, [](const auto& action) { return action.horizontalAngle; })};
}

float GetParams(const ActionPair<Recorded::ChangePowerAction>& power) {
    return Blend(power, [](const auto& action) { return action.power; });
}

SeenPose GetParams(const ActionPair<Recorded::ChangeCueAimAction>& cue) {
    return {Blend(cue, [](const auto& action) { return Of(action.aimPosition); }),
            Blend(cue, [](const auto& action) { return Of(action.aimAngle); })};
}

Vector3 GetParams(const ActionPair<Recorded::ChangeCueHitAction>& cue) {
    return Blend(cue, [](const auto& action) { return Of(action.position); });
}

SeenPose GetParams(const ActionPair<Recorded::ChangePerspectiveCameraAction>& camera) {
    SeenPose pose = BlendPose(camera);
    pose.fov = Blend(camera, [](const auto& action) { return action.fov; });
    return pose;
}

SeenPose GetParams(const ActionPair<Recorded::ChangeCueBallPositionAction>& ball) { return BlendPose(ball); }

} // namespace KoruMatchRec
