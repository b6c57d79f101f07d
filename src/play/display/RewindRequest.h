#pragma once

#include "engine/core/Completion.h"

class PoolGameType;

namespace MatchDisplay {

// After a lost frame: the last shot can be taken back. Whoever is not asked does not want to.
class RewindRequest {
public:
    virtual ~RewindRequest() = default;
    virtual void Show(PoolGameType&, Completion<bool> onAnswer) { onAnswer(false); }
};

} // namespace MatchDisplay
