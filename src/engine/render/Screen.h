#pragma once

#include "engine/core/Event.h"

// The drawn picture in pixels: that of the window or, without one, the size a test or tool gives. Points on
// it count from the bottom left, y up.
class Screen {
public:
    Screen(int width, int height);
    ~Screen();
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;
    static Screen& Current(); // the latest one; 1280 x 720 when nobody made any

    int Width() const { return width; }
    int Height() const { return height; }
    float Aspect() const { return static_cast<float>(width) / static_cast<float>(height); }
    float DotsPerInch() const { return dotsPerInch; }

    // What rounded corners and notches take away at the edges, in interface units; 0 on the desktop.
    struct Margins {
        float left = 0, right = 0, top = 0, bottom = 0;
        bool operator==(const Margins&) const = default;
    };
    const Margins& SafeArea() const { return safeArea; }

    void Resize(int newWidth, int newHeight);
    void SetSafeArea(Margins margins);
    void SetDotsPerInch(float dots) { dotsPerInch = dots > 0 ? dots : 80; }

    Event<> onChanged; // once the new size or safe area is in force

private:
    Screen* previous;
    int width, height;
    float dotsPerInch = 80;
    Margins safeArea;
};
