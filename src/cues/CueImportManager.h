#pragma once

#include "cues/Requests.h"
#include "foundation/core/BehaviourSingleton.h"

class PoolCueDefinition;

// Tells whoever asks whether a cue has arrived: at once, and again when it does.
class CueImportManager : public BehaviourSingletonInit<CueImportManager> {
public:
    struct Status {
        const PoolCueDefinition* cue = nullptr;
        bool hasArrived = false;
    };
    using Arrivals = Requests<const PoolCueDefinition*, Status>;

    void AddRequest(const Object& asker, const PoolCueDefinition& cue, Arrivals::Callback callback);
    void CancelRequest(const Object& asker, const PoolCueDefinition& cue) { requests.Cancel(asker, &cue); }

    // The game's own, which take the cue in. They wait until somebody else asks.
    void AddBackendRequest(const PoolCueDefinition& cue);

    void Init() override; // for all that are still on their way

protected:
    void OnFrame(float) override;

private:
    Arrivals requests;
    bool isChecking = false;
};
