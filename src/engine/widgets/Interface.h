#pragma once

#include "engine/core/Application.h"

// The interface's part in every frame. Add it after the input and before the renderer.
class Interface : public FramePart {
public:
    explicit Interface(Application& application);
    ~Interface() override;

private:
    void OnLayout() override;

    Application& application;
};
