#include "engine/render/Screen.h"

#include <algorithm>

namespace {
Screen* current = nullptr;
}

Screen::Screen(int width, int height) : previous(current), width(width), height(height) { current = this; }

Screen::~Screen() { current = previous; }

Screen& Screen::Current() {
    if (!current) {
        static Screen plain(1280, 720);
        current = &plain;
    }
    return *current;
}

void Screen::Resize(int newWidth, int newHeight) {
    newWidth = std::max(1, newWidth), newHeight = std::max(1, newHeight); // a minimised window has no size
    if (width == newWidth && height == newHeight) return;
    width = newWidth, height = newHeight;
    onChanged();
}

void Screen::SetSafeArea(Margins margins) {
    if (safeArea == margins) return;
    safeArea = margins;
    onChanged();
}
