#include "engine/render/Screen.h"

#include <algorithm>

namespace {
Screen* currentScreen = nullptr;
}

Screen::Screen(int width, int height) : previous(currentScreen), width(width), height(height) {
    currentScreen = this;
}

Screen::~Screen() { currentScreen = previous; }

Screen& Screen::Current() {
    if (!currentScreen) {
        static Screen plain(1280, 720);
        currentScreen = &plain;
    }
    return *currentScreen;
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
