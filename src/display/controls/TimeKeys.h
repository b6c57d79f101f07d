#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// For developers with a keyboard: 1 to 9 slow a match down, 1 is as ever, and P holds it.
class TimeKeys : public Component {
public:
    FIELDS(TimeKeys, Component)

private:
    void OnFrame(float seconds) override;
    float speed = 1;
};
