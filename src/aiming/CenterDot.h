#pragma once

#include "base/Color.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class UISprite;

// The dot on the screen that stands for the ghost ball.
class CenterDot : public Component {
public:
    Ref<UISprite> dotSprite;
    FIELDS(CenterDot, Component, dotSprite)

    void SetColor(Color color);
};
