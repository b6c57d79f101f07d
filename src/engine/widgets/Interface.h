#pragma once

#include "engine/core/Application.h"

class Input;

// The interface's part in every frame. Add it after the input and before the renderer.
class Interface : public FramePart {
public:
    Interface(Application& application, const Input& input);
    ~Interface() override;

private:
    void OnInput() override;
    void OnLayout() override;

    Application& application;
    const Input& input;
};
