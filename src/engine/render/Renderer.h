#pragma once

#include "engine/core/Application.h"
#include "engine/render/Drawable.h"

// Draws what the cameras see at the end of every frame.
class Renderer : public FramePart {
public:
    explicit Renderer(Application& application);
    ~Renderer() override;

    // One camera now, whether it is switched on or not; into its target picture.
    static void Draw(Camera& camera);

    struct Counts {
        int drawCalls = 0, triangles = 0;
    };
    static Counts LastFrame();

private:
    void OnDraw() override;

    Application& application;
};
