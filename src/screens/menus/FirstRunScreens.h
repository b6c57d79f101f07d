#pragma once

#include "engine/core/Component.h"

// What may welcome a new player. Whichever of them is among the game's screens takes over the first start.

class IntroScreen : public Component {
public:
    virtual void Show() = 0;
};
