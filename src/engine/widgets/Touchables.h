#pragma once

#include "base/Vector.h"

#include <string>
#include <vector>

class SceneObject;

// Something that a finger finds at its middle.
struct Touchable {
    SceneObject* object = nullptr;
    Vector2 middle; // a screen point
};

// What can be touched now, for tools and tests that play without eyes.
std::vector<Touchable> Touchables();

// Its place in the scene: "Menu/Header/Back".
std::string PathOf(const SceneObject& object);
