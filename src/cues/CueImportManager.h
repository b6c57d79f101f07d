#pragma once

#include "cues/Requests.h"
#include "foundation/core/BehaviourSingleton.h"

class PoolCueDefinition;

// Takes cues in when they arrive, and tells whoever asks: at once, and again when it happens.
class CueImportManager : public BehaviourSingleton<CueImportManager> {
public:
    struct Status {
        const PoolCueDefinition* cue = nullptr;
        bool hasArrived = false;
    };
    using Arrivals = Requests<const PoolCueDefinition*, Status>;

    void AddRequest(const Object& asker, const PoolCueDefinition& cue, Arrivals::Callback callback);
    void CancelRequest(const Object& asker, const PoolCueDefinition& cue) { requests.Cancel(asker, &cue); }

    void AddBackendRequest(const PoolCueDefinition& cue); // the game's own, which takes the cue in
    // From now on a CueImportedEvent for every cue that arrives, and for those that did while the game was
    // off.
    void InitMonitorRequests();

protected:
    void OnFrame(float) override;

private:
    Arrivals requests;
};
