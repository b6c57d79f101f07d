#pragma once

#include <cstdint>

// Our own generator: the same seed gives the same numbers on every build.
class Random {
public:
    explicit Random(uint64_t seed = 0) { Seed(seed); }
    void Seed(uint64_t seed);

    uint32_t Next();
    float Value();                 // in [0, 1), never exactly 1
    float Range(float a, float b); // in [a, b]
    int Range(int a, int b);       // in [a, b); a when the range is empty

private:
    uint64_t state = 0;
};

// Separate streams, so that a particle never changes a rack. Tests seed them all.
namespace Chance {
Random& Play();   // racks and whatever else two devices must agree on
Random& Looks();  // particles, sounds, idle motion
Random& Search(); // the computer opponents
Random& Stamps(); // ids, keys and time stamps; seeded by the system
void SeedAll(uint64_t seed);
} // namespace Chance
