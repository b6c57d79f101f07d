#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Numbers as players and servers read them: "." in every language. Files that must read back exactly use
// base/NumberText.h.
namespace Text {
std::string Number(float value);  // up to 7 digits: "0.1", "1234567", "1E+07"
std::string Number(double value); // up to 15 digits
std::string Number(int64_t value, int leastDigits = 1);

// The whole text must be the number; blanks around it and a sign are allowed.
std::optional<int> ToInt(std::string_view text);
std::optional<int64_t> ToInt64(std::string_view text);
std::optional<float> ToFloat(std::string_view text);
std::optional<double> ToDouble(std::string_view text);
} // namespace Text
