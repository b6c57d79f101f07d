#include "engine/render/Drawable.h"

namespace {
std::vector<Drawable*> drawables;
}

Drawable::Drawable() { drawables.push_back(this); }
Drawable::~Drawable() { std::erase(drawables, this); }
const std::vector<Drawable*>& Drawable::All() { return drawables; }
