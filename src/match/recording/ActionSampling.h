#pragma once

#include "base/Quaternion.h"
#include "records/models/match/RecMatch.h"

#include <memory>

class PoolMatch;

namespace KoruMatchRec {

using PlayerActions = ProtoModels::Snooker::RecMatch::PlayerActions;

std::shared_ptr<ProtoModels::Snooker::InternalVector3> RecordOf(Vector3 vector);
std::shared_ptr<ProtoModels::Snooker::InternalVector4> RecordOf(Quaternion rotation);

// Looks at the aim on the screen. What has changed since the last look becomes a new action; a value that
// stood still is marked, so that a replay holds it instead of blending it slowly into the next one.
class ActionSampling {
public:
    ActionSampling(PoolMatch& match, float now) : match(match), now(now) {}

    bool Sample(PlayerActions& actions, bool isBallInHand) const; // whether anything was written
    void HoldView(PlayerActions& actions) const;                  // unless it has changed
    static void HoldAll(PlayerActions& actions);

private:
    PoolMatch& match;
    float now;
};

} // namespace KoruMatchRec
