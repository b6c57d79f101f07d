#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Numbers as players and servers read them: "." in every language. Files that must read back exactly use
// base/NumberText.h.
namespace Text {
std::string Number(float value);  // up to 7 digits: "0.1", "1234567", "1E+07"
std::string Number(double value); // up to 15 digits
std::string WholeNumber(int64_t value, int leastDigits);
std::string Number(std::integral auto value, int leastDigits = 1) {
    return WholeNumber(static_cast<int64_t>(value), leastDigits);
}

// The whole text must be the number; blanks around it and a sign are allowed.
std::optional<int> ToInt(std::string_view text);
std::optional<int64_t> ToInt64(std::string_view text);
std::optional<float> ToFloat(std::string_view text);
std::optional<double> ToDouble(std::string_view text);
} // namespace Text
