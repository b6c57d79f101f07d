#include "base/Clock.h"

#include <chrono>
#include <ctime>

namespace {

class Machine : public TimeSource {
public:
    double SteadySeconds() override {
        return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    }

    Ticks UtcNow() override {
        const auto sinceUnix = std::chrono::system_clock::now().time_since_epoch();
        return unixEpochTicks + std::chrono::duration_cast<std::chrono::nanoseconds>(sinceUnix).count() / 100;
    }

    Ticks LocalNow() override {
        const Ticks utc = UtcNow();
        const std::time_t seconds = (utc - unixEpochTicks) / ticksPerSecond;
        std::tm local{};
        localtime_r(&seconds, &local);
        return utc + local.tm_gmtoff * ticksPerSecond;
    }
};

} // namespace

TimeSource& MachineTime() {
    static Machine machine;
    return machine;
}
