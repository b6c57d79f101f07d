#pragma once

#include "engine/core/PerGame.h"

#include <functional>
#include <string>

// While translators look on, the text of every label passes here on its way to the screen.
struct ShownText {
    static inline PerGame<std::function<std::string(const std::string&)>> translate;
};
