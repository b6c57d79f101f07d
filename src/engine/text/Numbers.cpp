/*
 * Turns numbers into text and back with to_chars and from_chars, which ignore the locale, so the
 * decimal point is a point in any language. Floating point output goes through General, and the
 * readers share Parsed, which gives nothing rather than a partial result.
 */
#include "engine/text/Numbers.h"

#include "engine/text/Casing.h"

#include <charconv>
#include <cmath>

namespace Text {
namespace {

template<class T> std::string General(T value, int digits) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    if (value == 0) return "0"; // not "-0"
    char text[64];
    const auto end = std::to_chars(text, text + sizeof text, value, std::chars_format::general, digits).ptr;
    for (char* c = text; c != end; c++)
        if (*c == 'e') *c = 'E';
    return {text, end};
}

template<class T> std::optional<T> Parsed(std::string_view text) {
    text = Text::Trimmed(text);
    // from_chars accepts a minus but no plus, so one plus is dropped. "+-5" keeps its plus and
    // fails instead of reading as -5.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

} // namespace

std::string Number(float value) { return General(value, 7); }
std::string Number(double value) { return General(value, 15); }

std::string WholeNumber(int64_t value, int leastDigits) {
    std::string digits = std::to_string(value);
    const size_t sign = value < 0;
    // The sign does not count as a digit: -5 with three digits wants four characters, and the
    // zeros go in behind the minus, giving "-005".
    const auto wanted = static_cast<size_t>(leastDigits) + sign;
    if (digits.size() < wanted) digits.insert(sign, wanted - digits.size(), '0');
    return digits;
}

std::optional<int> ToInt(std::string_view text) { return Parsed<int>(text); }
std::optional<int64_t> ToInt64(std::string_view text) { return Parsed<int64_t>(text); }
std::optional<float> ToFloat(std::string_view text) { return Parsed<float>(text); }
std::optional<double> ToDouble(std::string_view text) { return Parsed<double>(text); }

} // namespace Text
