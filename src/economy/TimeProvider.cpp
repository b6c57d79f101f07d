#include "economy/TimeProvider.h"

#include "engine/core/GameClock.h"
#include "engine/core/PerGame.h"

#include <utility>

namespace {

class UtcTime : public TimeProvider {
    Ticks currentTime() const override { return GameClock::Current().UtcNow(); }
};

TimeProvider::Source& ServerSource() {
    static TimeProvider::Source source;
    return source;
}

} // namespace

Ticks TimeProvider::currentTime() const { return GameClock::Current().LocalNow(); }

TimeProvider& TimeProvider::Utc() {
    static const PerGame<UtcTime> device;
    return *device;
}

TimeProvider& TimeProvider::Server() {
    TimeProvider* server = ServerSource() ? ServerSource()() : nullptr;
    return server ? *server : Utc();
}

TimeProvider::Source TimeProvider::ProvideServer(Source source) {
    return std::exchange(ServerSource(), std::move(source));
}

LocalTime* LocalTime::instance() {
    static const PerGame<LocalTime> local;
    return &*local;
}
