#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// The names of an enumeration's values, as content files and texts use them.
class EnumNames {
public:
    struct Value {
        template<class T> constexpr Value(T value) : number(static_cast<int64_t>(value)) {}
        int64_t number;
    };
    EnumNames(const char* type, std::string_view names, std::initializer_list<Value> values);

    std::string_view NameOf(int64_t value) const; // empty when no name has this value
    std::optional<int64_t> ValueOf(std::string_view name) const;
    const std::vector<std::pair<std::string_view, int64_t>>& All() const { return values; }

    const char* const type;

private:
    std::vector<std::pair<std::string_view, int64_t>> values;
};

// Names the values of an enumeration, once, right after it:
//     enum class BallType { CueBall, PoolBall1 };
//     ENUM_NAMES(BallType, CueBall, PoolBall1)
// Inside a class, with `friend` before it.
#define ENUM_NAMES(Type, ...)                                                                                \
    inline const EnumNames& NamesOf(Type*) {                                                                 \
        using enum Type;                                                                                     \
        static const EnumNames names(#Type, #__VA_ARGS__, {__VA_ARGS__});                                    \
        return names;                                                                                        \
    }

// "CueBall"; a value without a name gives its number.
template<class T> std::string EnumText(T value) {
    const std::string_view name = NamesOf(static_cast<T*>(nullptr)).NameOf(static_cast<int64_t>(value));
    return name.empty() ? std::to_string(static_cast<int64_t>(value)) : std::string(name);
}
template<class T> std::optional<T> EnumValue(std::string_view name) {
    const auto value = NamesOf(static_cast<T*>(nullptr)).ValueOf(name);
    return value ? std::optional(static_cast<T>(*value)) : std::nullopt;
}

// Takes the next name from a list such as "radius, mass".
std::string_view TakeName(std::string_view& names);
