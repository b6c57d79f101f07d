#include "engine/text/Format.h"

#include "engine/text/Utf8.h"

#include <cmath>
#include <cstdlib>
#include <optional>

namespace Text {
namespace {

// How many digits the style asks for, if it is a number's style.
std::optional<int> LeastDigits(std::string_view style) {
    if (style.empty()) return std::nullopt;
    if (style.find_first_not_of('0') == style.npos) return static_cast<int>(style.size());
    const auto digits = style.front() == 'D' ? ToInt(style.substr(1)) : std::nullopt;
    return digits && *digits >= 0 && *digits < 100 ? digits : std::nullopt;
}

struct Placeholder {
    size_t index = 0;
    int width = 0;
    std::string_view style;
};

// What stands between the braces: index [ "," width ] [ ":" style ].
std::optional<Placeholder> Read(std::string_view inner) {
    Placeholder result;
    if (const size_t colon = inner.find(':'); colon != inner.npos) {
        result.style = inner.substr(colon + 1);
        inner = inner.substr(0, colon);
    }
    if (const size_t comma = inner.find(','); comma != inner.npos) {
        const auto width = ToInt(inner.substr(comma + 1));
        if (!width || std::abs(*width) > 1000) return std::nullopt;
        result.width = *width;
        inner = inner.substr(0, comma);
    }
    const auto index = ToInt(inner);
    if (!index || *index < 0) return std::nullopt;
    result.index = static_cast<size_t>(*index);
    return result;
}

void AppendPadded(std::string& result, const std::string& text, int width) {
    const size_t length = width != 0 ? Length(text) : 0, wanted = static_cast<size_t>(std::abs(width));
    const size_t padding = wanted > length ? wanted - length : 0;
    if (width > 0) result.append(padding, ' ');
    result += text;
    if (width < 0) result.append(padding, ' ');
}

} // namespace

std::string Argument::ToString(std::string_view style) const {
    if (const auto* text = std::get_if<std::string>(&value)) return *text;
    const auto digits = LeastDigits(style);
    if (const auto* whole = std::get_if<int64_t>(&value)) return Number(*whole, digits.value_or(1));
    const auto* single = std::get_if<float>(&value);
    const double number = single ? *single : std::get<double>(value);
    if (digits && std::fabs(number) < 1e18) return Number(std::llrint(number), *digits);
    return single ? Number(*single) : Number(number);
}

std::string FormatAll(std::string_view pattern, std::span<const Argument> arguments) {
    std::string result;
    for (size_t i = 0; i < pattern.size(); i++) {
        const char c = pattern[i];
        const bool isDoubled = i + 1 < pattern.size() && pattern[i + 1] == c;
        if ((c != '{' && c != '}') || isDoubled) {
            result += c;
            i += c == '{' || c == '}';
            continue;
        }
        const size_t end = c == '{' ? pattern.find('}', i) : pattern.npos;
        const auto placeholder =
            end != pattern.npos ? Read(pattern.substr(i + 1, end - i - 1)) : std::nullopt;
        if (!placeholder || placeholder->index >= arguments.size()) {
            result += c;
            continue;
        }
        AppendPadded(result, arguments[placeholder->index].ToString(placeholder->style), placeholder->width);
        i = end;
    }
    return result;
}

} // namespace Text
