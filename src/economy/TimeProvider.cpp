/*
 * Reads the time from the game clock and chooses who answers as the server: the registered
 * source's provider, or Utc when there is no source or it answers null.
 */
#include "economy/TimeProvider.h"

#include "engine/core/GameClock.h"
#include "engine/core/PerGame.h"

#include <utility>

namespace {

// Made at the first call, so a source can be registered even while other statics are being set up.
TimeProvider::Source& ServerSource() {
    static TimeProvider::Source source;
    return source;
}

} // namespace

Ticks TimeProvider::currentTime() const { return GameClock::Current().UtcNow(); }

TimeProvider& TimeProvider::Utc() {
    static const PerGame<TimeProvider> device;
    return *device;
}

TimeProvider& TimeProvider::Server() {
    TimeProvider* server = ServerSource() ? ServerSource()() : nullptr;
    return server ? *server : Utc();
}

TimeProvider::Source TimeProvider::ProvideServer(Source source) {
    return std::exchange(ServerSource(), std::move(source));
}
