#pragma once

#include "engine/text/Numbers.h"

#include <array>
#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace Text {

// A value for a placeholder: text, a number, a bool ("True", "False"), or anything that has ToString().
class Argument {
public:
    Argument() = default;
    Argument(std::string_view text) : value(std::string(text)) {}
    Argument(const std::string& text) : value(text) {}
    Argument(const char* text) : value(std::string(text ? text : "")) {}
    Argument(char character) : value(std::string(1, character)) {}
    Argument(bool truth) : value(std::string(truth ? "True" : "False")) {}
    Argument(std::integral auto number) : value(static_cast<int64_t>(number)) {}
    Argument(float number) : value(number) {}
    Argument(double number) : value(number) {}
    template<class T>
    requires requires(const T& thing) {
        { thing.ToString() } -> std::convertible_to<std::string>;
    }
    Argument(const T& thing) : value(std::string(thing.ToString())) {}

    std::string ToString() const { return ToString({}); }
    // Numbers follow "D3" (at least three digits) and "00" (likewise, rounded); any other style is only a
    // name.
    std::string ToString(std::string_view style) const;

private:
    std::variant<std::string, int64_t, float, double> value;
};

// Fills "{0}", "{1,4}" (at least 4 wide; negative: from the left) and "{2:any_name}"; "{{" and "}}" are
// braces. A placeholder without a value stays as it is written.
std::string FormatAll(std::string_view pattern, std::span<const Argument> arguments);

template<class... Values> std::string Format(std::string_view pattern, const Values&... values) {
    return FormatAll(pattern, std::array<Argument, sizeof...(Values)>{Argument(values)...});
}

} // namespace Text
