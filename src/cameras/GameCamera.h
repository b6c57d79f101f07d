#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// What the match knows of its camera besides the view.
class GameCamera : public Component {
public:
    bool isInTopView = false;
    float desiredIntensity = 0;
    float speed = 3;
    FIELDS(GameCamera, Component, speed)

    bool IsAbove() const; // and looks straight down on the table
    void SetDesiredIntensity(float intensity) { desiredIntensity = intensity; }
    void SetGrayscaleIntensiti(float intensity); // of the table's colours, 1 being grey
};
