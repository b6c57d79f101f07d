#pragma once

#include "cues/Requests.h"
#include "foundation/core/BehaviourSingleton.h"

class PoolCueDefinition;

// Looks every second which cues began or ended to be upgraded.
class CueUpgradeManager : public BehaviourSingleton<CueUpgradeManager> {
public:
    using Upgrades = Requests<const PoolCueDefinition*, PoolCueDefinition>;

    void AddRequest(const Object& asker, const PoolCueDefinition& cue, Upgrades::Callback onStateChanged);
    void StopChecking(const Object& asker) { requests.CancelAll(asker); }

    void InitMonitorRequests(); // from now on a CueUpgradedEvent for every cue that is done

protected:
    void OnFrame(float) override;

private:
    Upgrades requests;
    float secondsTillCheck = 0;
};
