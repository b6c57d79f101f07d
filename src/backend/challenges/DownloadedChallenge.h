#pragma once

#include "play/stages/PoolChallenges.h"
#include "records/models/career/Challenge.h"

// A position that somebody else made, as the game plays them. None when it is missing, or would lead the
// table into trouble: whatever passes here is plain data from then on.
std::shared_ptr<Challenge> ReadDownloaded(const ProtoModels::Snooker::Challenge* record);
