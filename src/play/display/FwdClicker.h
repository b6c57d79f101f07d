#pragma once

#include "engine/core/Completion.h"

namespace MatchDisplay {

class FwdClicker {
public:
    virtual ~FwdClicker() = default;
    virtual void Show(Completion<> onClick, Completion<> onFill) {}
    virtual void Hide() {}
};

} // namespace MatchDisplay
