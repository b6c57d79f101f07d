#pragma once

#include "match/recording/RecMatch.h"

#include <vector>

namespace KoruMatchRec {

// One shot of a recorded match, as it is offered to be watched.
struct RecordedShot {
    std::shared_ptr<RecPlayerTurn> turn; // with a strike
    int seat = 0;
    float aimSeconds = 0;
};

// Of one player alone only what he potted counts: misses before it belong to the aiming. Between two players
// every strike is a shot.
std::vector<RecordedShot> ShotsOf(const RecMatch::Record& record);

} // namespace KoruMatchRec
