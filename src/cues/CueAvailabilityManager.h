#pragma once

#include "cues/Requests.h"
#include "cues/TimeLimitedCues.h"
#include "foundation/core/BehaviourSingleton.h"

// Puts new cues into the shop of the day at the first look after midnight, and tells its screens.
class CueAvailabilityManager : public BehaviourSingleton<CueAvailabilityManager> {
public:
    struct AvailableCuesStatus {
        std::vector<TimeLimitedCue> cues;
        const TimeProvider* legitTimeProvider = nullptr;
        TimeSpan timeLeftUntillRefresh;
        bool refreshedCues = false;
    };
    enum class CallbackType {
        ImmediateUpdate,       // once, as soon as the clock knows the time
        WhenCuesChangedUpdate, // every second, until the cues have changed
    };
    using Looks = Requests<CallbackType, AvailableCuesStatus>;

    void AddRequest(const Object& asker, CallbackType type, Looks::Callback callback);
    void CancelRequest(const Object& asker, CallbackType type) { requests.Cancel(asker, type); }
    void StopChecking(const Object& asker) { requests.CancelAll(asker); }

    AvailableCuesStatus GetAvailableCuesStatus();

protected:
    void OnFrame(float) override;

private:
    Looks requests;
    float secondsTillCheck = 0;
};
