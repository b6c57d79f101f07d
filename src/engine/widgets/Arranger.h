#pragma once

#include "engine/core/Component.h"
#include "engine/widgets/Layout.h"

// Places the children of its object: a table or a grid.
class Arranger : public Component {
public:
    virtual void Reposition() = 0;                  // inside the call
    void RepositionLater() { Layout::Mark(*this); } // in the layout of this frame

protected:
    void OnEnabled() override { RepositionLater(); }
    void OnDisabled() override { Layout::Unmark(*this); }
};
