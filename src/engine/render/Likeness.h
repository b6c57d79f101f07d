#pragma once

#include <cstddef>
#include <functional>
#include <string_view>

// One number for all that a picture is made of: while it stays the same, nothing on it moves.
class Likeness {
public:
    template<class T> void Add(const T& value) { // of a type without gaps
        const std::string_view bytes(reinterpret_cast<const char*>(&value), sizeof value);
        number = number * 1'000'003 + std::hash<std::string_view>{}(bytes);
    }
    bool operator==(const Likeness&) const = default;

private:
    size_t number = 0;
};
