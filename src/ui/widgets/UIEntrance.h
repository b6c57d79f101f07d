#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// Lets its object come in each time it is shown, in the way that all screens, panels and dialogs have in
// common.
class UIEntrance : public Component {
public:
    enum class Kind {
        Screen,     // fades in and comes up a little
        RightPanel, // comes in from the side
        LeftPanel,
        Dialog // grows the last bit
    };
    friend ENUM_NAMES(Kind, Screen, RightPanel, LeftPanel, Dialog);
    Kind kind = Kind::Screen;

    FIELDS(UIEntrance, Component, kind)

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void ComeFrom(Vector3 way, float seconds);

    Vector3 home;
    bool knowsHome = false;
};
