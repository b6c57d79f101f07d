#pragma once

#include "ai/PlayerDefinition.h"

#include <memory>

struct HitInfo;

// Tells whether a strike that was tried shows a certain pattern. The rules have judged it before. Has no
// state.
class ShotFilter {
public:
    virtual ~ShotFilter() = default;
    virtual bool IsCaught(HitInfo& hit) const { return false; } // the plain one catches nothing

    static std::unique_ptr<ShotFilter> Create(ShotFilterType type);
};
