#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Box.h"

// While it is shown, these parts of the match's display are out of sight.
class HidesDisplay : public Component {
public:
    std::vector<Ref<Box>> display;
    FIELDS(HidesDisplay, Component, display)

private:
    void OnEnabled() override { SetAlpha(0); }
    void OnDisabled() override;
    void SetAlpha(float alpha) const;
};
