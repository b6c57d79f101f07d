#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// Turns its object for as long as it is shown, as a sign that something is on its way.
class Spinner : public Component {
public:
    float speed = 500; // degrees a second; below 0 like the hand of a clock
    FIELDS(Spinner, Component, speed)

private:
    void OnFrame(float seconds) override;
};
