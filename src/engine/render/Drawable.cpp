/*
 * Keeps the list behind All, in order of construction; the destructor takes each drawable out
 * again, and those built with false never enter.
 */
#include "engine/render/Drawable.h"

namespace {
std::vector<Drawable*> drawables;
}

Drawable::Drawable(bool isDrawn) {
    if (isDrawn) drawables.push_back(this);
}
Drawable::~Drawable() { std::erase(drawables, this); }
const std::vector<Drawable*>& Drawable::All() { return drawables; }
