#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Box.h"

// While it is shown, these parts of the match's display are out of sight.
class HidesDisplay : public Component {
public:
    std::vector<Ref<Box>> display;
    Ref<HidesDisplay> like; // hides the same
    FIELDS(HidesDisplay, Component, display, like)

private:
    void OnEnabled() override { SetAlpha(0); }
    void OnDisabled() override;
    void SetAlpha(float alpha) const;
};
