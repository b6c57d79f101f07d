/*
 * Uses std::to_chars without a precision, which ignores the locale; 32 characters are enough for
 * either type.
 */
#include "base/NumberText.h"

#include <charconv>

namespace {
template<class T> std::string Shortest(T value) {
    char text[32];
    return {text, std::to_chars(text, text + sizeof text, value).ptr};
}
} // namespace

std::string NumberText(float value) { return Shortest(value); }
std::string NumberText(double value) { return Shortest(value); }
