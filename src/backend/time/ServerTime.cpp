#include "backend/time/ServerTime.h"

#include "base/Random.h"
#include "engine/platform/Device.h"
#include "foundation/requests/IdentityRequests.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/requests/KoruServerRequestsBackend.h"

#include <utility>

DESCRIBED(ServerTime)

void ServerTime::Provide() {
    TimeProvider::ProvideServer([]() -> TimeProvider* {
        return KoruServerConstants::instance()->Address().empty() ? nullptr : ServerTime::instance();
    });
}

Routine ServerTime::KeepTime() {
    for (;; co_await RealSeconds{1}) { // asking the machine for its networks takes a while
        if (HasSlept()) OnApplicationPause(false);
        const auto reachable = static_cast<NetworkStatus>(Device::Current().NetworkState());
        if (reachable != lastStatus) onInternetStatusChanged(lastStatus = reachable);
        if (!IsTimeKnown() && reachable != NetworkStatus::NotReachable) co_await AskServer();
    }
}

// A machine that sleeps counts no seconds, but its clock goes on.
bool ServerTime::HasSlept() {
    constexpr Ticks longest = 60 * ticksPerSecond; // that two clocks differ by themselves, and more
    const GameClock& clock = GameClock::Current();
    const Ticks counted = TimeSpan::FromSeconds(clock.SteadySeconds()).ticks;
    const Ticks before = std::exchange(uncounted, clock.UtcNow() - counted);
    return before != 0 && uncounted - before > longest;
}

Routine ServerTime::AskServer() {
    status = Status::GettingServerTime;
    onTimeKnownChanged(this);
    const auto request = std::make_shared<ServerTimeRequest>();
    const auto isDone = std::make_shared<bool>(false);
    KoruServerRequestsBackend::instance()->ExecuteRequest(request,
                                                          [isDone](ServerRequest&) { *isDone = true; });
    while (!*isDone)
        co_await NextFrame{};
    if (request->isTimeValid) {
        status = Status::GotServerTime;
        lastKnownServerTime = request->currentTime;
        gotAt = Elapsed();
    } else {
        status = Status::ServerTimeNotKnown;
        co_await RealSeconds{static_cast<float>(Chance::Stamps().Range(4, 6))};
    }
    onTimeKnownChanged(this);
}

void ServerTime::OnApplicationPause(bool) {
    Log::Info("SecurityType is " + std::string(EnumText(securityType)));
    if (securityType == SecurityType::OnlyStoppingTheAppResetsTime) return;
    status = Status::ServerTimeNotKnown;
    onTimeKnownChanged(this);
}
