#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Pointer.h"

#include <string>
#include <vector>

class Label;

// Each tap changes to the next style sheet of its list.
class UIStyleChangerButton : public Component, public PointerListener {
public:
    Ref<Label> label;
    std::vector<std::string> styleNames;
    int currentStyle = 0;
    FIELDS(UIStyleChangerButton, Component, label, styleNames, currentStyle)

    void OnClick() override;

private:
    void OnCreated() override { Apply(); }
    void Apply();
};
