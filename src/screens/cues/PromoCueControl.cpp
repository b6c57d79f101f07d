#include "screens/cues/PromoCueControl.h"

#include "play/PoolStarter.h"
#include "play/stages/PoolChallenges.h"

#include <algorithm>

DESCRIBED(PromoCueControl)

std::shared_ptr<Challenge> PromoCueControl::challenge() const {
    return PoolChallenges::GetChallenges(challengesFilename)->GetChallenge(challengeName);
}

void PromoCueControl::SetTime(float time) {
    if (cuePoints.empty()) return;
    const auto next = std::ranges::upper_bound(cuePoints, time, {}, &CuePoint::time);
    if (next == cuePoints.begin()) return SetPosition(next->angle, next->distance);
    const CuePoint& from = *std::prev(next);
    const CuePoint& to = next == cuePoints.end() ? from : *next;
    const float part = &from == &to ? 0 : InverseLerp(from.time, to.time, time);
    SetPosition(Lerp(from.angle, to.angle, part), Lerp(from.distance, to.distance, part));
}

void PromoCueControl::SetPosition(float angle, float distance) {
    const auto shown = challenge();
    if (!starter || !shown || shown->tableStates.empty() || !shown->startCueBall()) return;
    const TableState& strike = shown->tableStates.front();
    Vector3 ball = shown->startCueBall()->position;
    ball.y = starter->GetTableConfig(shown->tableConfigIndex).ballY();
    const Quaternion aim = Quaternion::LookRotation({strike.velocity.x, 0, strike.velocity.z});
    const auto place = [&](const Ref<SceneObject>& holder, Quaternion rotation) {
        if (!holder) return;
        const Vector3 fromBall{strike.spin.x * spinRadius, strike.spin.y * spinRadius, -distance};
        holder->transform.SetPosition(ball + rotation * fromBall);
        holder->transform.SetLocalRotation(rotation);
    };
    place(cueHolder, aim * Quaternion::AngleAxis(angle, Axis::right));
    place(shadowHolder, aim);
}
