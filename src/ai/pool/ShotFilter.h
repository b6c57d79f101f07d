#pragma once

#include "ai/PlayerDefinition.h"

#include <memory>

struct HitInfo;

// Tells whether a strike that was tried shows a certain pattern. Has no state.
class ShotFilter {
public:
    virtual ~ShotFilter() = default;
    virtual bool IsCaught(HitInfo& hit) const { return false; }

    static std::unique_ptr<ShotFilter> Create(ShotFilterType type);
};
