#pragma once

#include "cues/PoolCueDefinition.h"
#include "cues/Requests.h"
#include "foundation/core/BehaviourSingleton.h"

// Watches cues wear out, and repairs them in their time. It needs the server's clock: while that does not
// know the time, nobody is answered and nothing is repaired.
class CueHealthManager : public BehaviourSingleton<CueHealthManager> {
public:
    struct Response {
        enum class Type { Broken, BeingFixed, ReadyToBeFixed, NotBroken };

        Response(const PoolCueDefinition& cue, const TimeProvider& clock);
        Type status = Type::NotBroken;
        const PoolCueDefinition* cue;
        TimeSpan timeUntillRepaired;
        float gamesConsumedNormalized; // 1 is worn out
        const TimeProvider* legitTimeProvider;
    };
    enum class RequestType {
        UpdateStateChanged, // at once, and when a repair begins or ends
        StartRepairing,     // begins it, or does it for who pays at once; answered once
        Monitoring,         // every second
    };
    struct Subject {
        const PoolCueDefinition* cue;
        RequestType type;
        bool operator==(const Subject&) const = default;
    };
    using Checks = Requests<Subject, Response>;

    void AddRequest(const Object& asker, const PoolCueDefinition& cue, RequestType type,
                    Checks::Callback callback);
    void CancelRequest(const Object& asker, const PoolCueDefinition& cue, RequestType type) {
        requests.Cancel(asker, {&cue, type});
    }
    void StopChecking(const Object& asker) { requests.CancelAll(asker); }

    void InitMonitorRequests(); // from now on all cues are repaired when it is time

protected:
    void OnFrame(float) override;

private:
    void OnCueStatus(const Response& response);
    void SetRequestsDirty(const PoolCueDefinition& cue);

    Checks requests;
    float secondsTillCheck = 0;
};
