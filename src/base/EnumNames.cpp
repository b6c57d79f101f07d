/*
 * Cuts the list of names apart and pairs them by position with the numbers, then searches the
 * pairs in order.
 */
#include "base/EnumNames.h"

std::string_view TakeName(std::string_view& names) {
    const size_t end = names.find(',');
    const std::string_view name = names.substr(0, end);
    // "A, B" leaves "B"; after the last name the list is empty, and a further call gives an empty
    // name.
    names.remove_prefix(end == names.npos ? names.size() : names.find_first_not_of(", ", end));
    return name;
}

EnumNames::EnumNames(const char* type, std::string_view names, std::initializer_list<Value> numbers)
    : type(type) {
    for (const Value value : numbers)
        values.emplace_back(TakeName(names), value.number);
}

// Where two names share a value, the first listed wins.
std::string_view EnumNames::NameOf(int64_t wanted) const {
    for (const auto& [name, value] : values)
        if (value == wanted) return name;
    return {};
}

std::optional<int64_t> EnumNames::ValueOf(std::string_view wanted) const {
    for (const auto& [name, value] : values)
        if (name == wanted) return value;
    return std::nullopt;
}
