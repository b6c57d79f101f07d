#pragma once

#include "base/Random.h"

// Several recordings of one thing, so that a row of them does not sound like a machine.
class Variations {
public:
    // From 0 to count - 1, but never the last one again.
    int Next(int count) { return last = count > 1 ? (last + Chance::Looks().Range(1, count)) % count : 0; }
    // No two touches are quite alike.
    static float Pitch() { return Chance::Looks().Range(0.97f, 1.03f); }

private:
    int last = 0;
};
