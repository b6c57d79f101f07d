#pragma once

#include "base/Clock.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <functional>

// A clock for whatever takes hours: ask first whether it knows the time. In UTC, which a
// journey or the end of summer leaves alone.
//
// A time that was stored may lie in the future, since people turn clocks back. Whoever measures from it uses
// Since: that counts from now on then, so that nothing is given for free and nobody waits for years.
class TimeProvider : public Component {
public:
    enum class NetworkStatus { NotReachable, ReachableViaCarrierDataNetwork, ReachableViaLocalAreaNetwork };

    Event<TimeProvider*> onTimeKnownChanged;
    Event<NetworkStatus> onInternetStatusChanged;

    virtual bool IsTimeKnown() const { return true; }
    virtual bool IsGettingTime() const { return false; }
    virtual Ticks currentTime() const;

    // How long ago that was; nothing while the time is not known. A time that has not come yet is moved to
    // now in the record where it lies (a Kept).
    template<class Record> Ticks Since(const Ticks& then, Record& record) const {
        if (!IsTimeKnown()) return 0;
        const Ticks now = currentTime();
        if (then > now) record.Note(then, [now](Ticks& moved) { moved = now; });
        return now - then;
    }

    static TimeProvider& Utc(); // of the device
    // The server's clock, which nobody can turn. While the game knows no server, Utc stands in.
    static TimeProvider& Server();
    using Source = std::function<TimeProvider*()>; // none while there is no server to ask
    static Source ProvideServer(Source source);    // answers the former one
};
