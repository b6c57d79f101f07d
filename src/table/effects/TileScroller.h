#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <string>

// Moves a texture across the renderer on its object, in game time.
class TileScroller : public Component {
public:
    float scrollSpeedX = 1, scrollSpeedY = 0; // pictures a second
    int materialIndex = 0;                    // the last one for all beyond
    std::string shaderTextureName = "_MainTex";
    FIELDS(TileScroller, Component, scrollSpeedX, scrollSpeedY, materialIndex, shaderTextureName)

protected:
    void OnFrame(float seconds) override;

private:
    Vector2 offset;
};
