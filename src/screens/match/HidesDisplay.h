#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Panel.h"

// While it is shown, the match's own display is out of sight.
class HidesDisplay : public Component {
public:
    std::vector<Ref<Panel>> display;
    FIELDS(HidesDisplay, Component, display)

private:
    void OnEnabled() override { SetAlpha(0); }
    void OnDisabled() override { SetAlpha(1); }
    void SetAlpha(float alpha) const {
        for (const Ref<Panel>& panel : display)
            if (panel) panel->SetAlpha(alpha);
    }
};
