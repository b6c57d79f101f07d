/*
 * Keeps requests about single cues and goes through them about once a second, sooner when a
 * request is added or a state changes. The manager is its own customer: InitMonitorRequests asks
 * about the cues that are not hidden, and OnCueStatus repairs them or starts their repair from the
 * answers. SetRequestsDirty then clears the marks, which lets those who wait for a change be
 * answered again.
 */
#include "cues/CueHealthManager.h"

#include "cues/PoolCueConfig.h"
#include "engine/core/GameClock.h"

CueHealthManager::Response::Response(const PoolCueDefinition& cue, const TimeProvider& clock)
    : cue(&cue), timeUntillRepaired(cue.timeLeftUntilRepaired(clock)),
      gamesConsumedNormalized(Clamp01(static_cast<float>(cue.collectableItem().numOfGamesSinceLastRepair) /
                                      static_cast<float>(cue.cueBreakThreshold()))),
      legitTimeProvider(&clock) {
    // A cue that is not broken keeps the default NotBroken. A broken one stays ReadyToBeFixed
    // after its time has run out, until somebody calls Repair.
    if (!cue.isBroken()) return;
    status = !cue.isBeingRepaired()         ? Type::Broken
             : timeUntillRepaired.ticks > 0 ? Type::BeingFixed
                                            : Type::ReadyToBeFixed;
}

void CueHealthManager::AddRequest(const Object& asker, const PoolCueDefinition& cue, RequestType type,
                                  Checks::Callback callback) {
    requests.Add(asker, {&cue, type}, std::move(callback));
    secondsTillCheck = 0;
}

void CueHealthManager::InitMonitorRequests() {
    // Drops the manager's own earlier requests, so that a second call does not watch each cue
    // twice.
    StopChecking(*this);
    for (const PoolCueDefinition* cue : PoolCueConfig::instance()->allCuesNotHidden())
        AddRequest(*this, *cue, RequestType::Monitoring,
                   [this](const Response& response) { OnCueStatus(response); });
}

void CueHealthManager::OnCueStatus(const Response& response) {
    const PoolCueDefinition& cue = *response.cue;
    if (response.status == Response::Type::ReadyToBeFixed) {
        cue.Repair();
        SetRequestsDirty(cue);
    } else if (response.status == Response::Type::Broken && cue.config().autoRepairCue &&
               cue.repairType == CueRepairType::WaitTime) {
        // OnCueStatus runs inside the ForEach of OnFrame, so Requests must bear an Add, and the
        // nested ForEach of SetRequestsDirty, during a walk.
        AddRequest(*this, cue, RequestType::StartRepairing,
                   [this](const Response& started) { SetRequestsDirty(*started.cue); });
    }
}

// A request is marked once it knows the present state.
void CueHealthManager::SetRequestsDirty(const PoolCueDefinition& cue) {
    requests.ForEach([&](Checks::Request& request) {
        if (request.subject.cue == &cue) request.mark = false;
    });
    secondsTillCheck = 0;
}

void CueHealthManager::OnFrame(float) {
    const TimeProvider& clock = TimeProvider::Server();
    secondsTillCheck -= GameClock::Current().RealDelta();
    if (secondsTillCheck > 0 || !clock.IsTimeKnown()) return;
    // Set before the walk, because a callback may reach SetRequestsDirty, whose 0 must last so
    // that the next frame checks again.
    secondsTillCheck = 1;
    requests.ForEach([&](Checks::Request& request) {
        const auto [cue, type] = request.subject;
        if (type == RequestType::UpdateStateChanged && request.mark) return;
        if (type == RequestType::StartRepairing) {
            request.isOver = true;
            if (cue->repairType == CueRepairType::PayPrice)
                cue->Repair();
            else
                cue->StartRepairing(clock);
        }
        // Marked before the callback, which may clear the mark again through SetRequestsDirty. The
        // response is built after any repair above, so it tells the new state.
        request.mark = true;
        request.callback(Response(*cue, clock));
    });
}
