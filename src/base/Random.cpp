/*
 * Turns a 64-bit counter into repeatable random numbers and keeps four separate streams of them.
 * Each draw goes through Next, which moves the state on by one step, so a result depends on the
 * seed and on how many draws came before.
 */
#include "base/Random.h"

#include <random>

void Random::Seed(uint64_t seed) { state = seed; }

// A 64-bit counter in golden-ratio steps, well mixed: passes the usual statistics and needs one word of
// state.
uint32_t Random::Next() {
    uint64_t z = (state += 0x9E3779B97F4A7C15ull);
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9ull;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EBull;
    return static_cast<uint32_t>((z ^ (z >> 31)) >> 32);
}

// Just 24 bits are kept, since a float holds those exactly; more could round up to 1.
float Random::Value() { return static_cast<float>(Next() >> 8) / 16777216.0f; }

float Random::Range(float a, float b) {
    const double t = static_cast<double>(Next()) / 4294967295.0;
    return static_cast<float>(a + (static_cast<double>(b) - a) * t);
}

int Random::Range(int a, int b) {
    if (b <= a) return a;
    // Widened before subtracting, as b - a may not fit an int. For 0 to 6, a draw of 2^31 gives 3.
    const uint64_t count = static_cast<uint64_t>(static_cast<int64_t>(b) - a);
    return static_cast<int>(a + static_cast<int64_t>((Next() * count) >> 32));
}

namespace Chance {

Random& Play() {
    static Random stream{1};
    return stream;
}

Random& Looks() {
    static Random stream{2};
    return stream;
}

Random& Search() {
    static Random stream{3};
    return stream;
}

Random& Stamps() {
    static Random stream{(static_cast<uint64_t>(std::random_device{}()) << 32) | std::random_device{}()};
    return stream;
}

void SeedAll(uint64_t seed) {
    Play().Seed(seed);
    Looks().Seed(seed + 1);
    Search().Seed(seed + 2);
    Stamps().Seed(seed + 3);
}

} // namespace Chance
