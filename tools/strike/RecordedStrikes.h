#pragma once

#include "strike/TrialTable.h"

#include <iosfwd>

// Strikes with the hash of where every ball ended. Whoever plays them again must get the same hashes,
// whatever compiler, optimisation or processor: replays, computer opponents and remote players depend on it.
struct RecordedStrike {
    std::string layout; // break, cut, cluster, jaws or scatter
    unsigned seed = 0;  // of the layout
    float speed = 0;
    float angle = 0; // radians off the line from the cue ball to ball 1
    Vector3 spin;
    float subStep = 0;
    int resolver = 0;
    uint64_t hash = 0;

    TrialSetup Setup() const;
    uint64_t Play() const;
};

std::vector<RecordedStrike> ReadStrikes(std::istream& file);
void WriteStrikes(std::ostream& file, const std::vector<RecordedStrike>& strikes);
