#pragma once

#include "engine/platform/Window.h"

#include <cstdio>

// The screen that a tool draws for: --size 1280x720 --safe L,R,T,B
struct ScreenOptions {
    int width = 1280, height = 720;
    Screen::Margins safe;

    // False when it is another option, or makes no sense.
    bool Read(const std::string& option, const char* value) {
        if (option == "--size")
            return std::sscanf(value, "%dx%d", &width, &height) == 2 && width > 0 && height > 0;
        return option == "--safe" &&
               std::sscanf(value, "%f,%f,%f,%f", &safe.left, &safe.right, &safe.top, &safe.bottom) == 4;
    }
    std::unique_ptr<Window> Open(const std::string& tool) const {
        auto window = Window::Open(Window::Kind::Offscreen, tool, width, height);
        if (window) window->screen.SetSafeArea(safe);
        return window;
    }
};
