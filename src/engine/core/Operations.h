#pragma once

#include "base/EnumNames.h"
#include "engine/core/SceneObject.h"

#include <charconv>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What buttons, animations and services call by name on a component, with one text, number, bool or named
// value, or with none. A component lists its operations:
//     void PauseMenu::ListOperations(OperationList& list) {
//         list.Add("Resume", &PauseMenu::Resume);
//         list.Add("ShowPage", &PauseMenu::ShowPage);
//     }
class OperationList {
public:
    // A routine is started.
    template<class T, class Result> void Add(const char* name, Result (T::*method)()) {
        operations.push_back({name, [method](Component& component, std::string_view) {
                                  Run(component, [&] { return (static_cast<T&>(component).*method)(); });
                                  return true;
                              }});
    }
    template<class T, class Result, class Argument>
    void Add(const char* name, Result (T::*method)(Argument)) {
        operations.push_back({name, [method](Component& component, std::string_view text) {
                                  auto value = Read<std::remove_cvref_t<Argument>>(text);
                                  if (!value) return false;
                                  Run(component,
                                      [&] { return (static_cast<T&>(component).*method)(*value); });
                                  return true;
                              }});
    }

    struct Operation {
        std::string_view name;
        std::function<bool(Component&, std::string_view argument)>
            call; // false when the argument does not fit
    };
    const Operation* Find(std::string_view name) const;
    std::vector<Operation> operations;

private:
    template<class Call> static void Run(Component& component, Call&& call) {
        if constexpr (std::is_same_v<decltype(call()), Routine>)
            component.Start(call());
        else
            call();
    }

    template<class T> static std::optional<T> Read(std::string_view text) {
        if constexpr (std::is_same_v<T, bool>) {
            if (text == "true" || text == "True") return true;
            return text == "false" || text == "False" ? std::optional(false) : std::nullopt;
        } else if constexpr (std::is_arithmetic_v<T>) {
            T number{};
            const char* end = text.data() + text.size();
            const auto read = std::from_chars(text.data(), end, number);
            return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
        } else if constexpr (std::is_enum_v<T>) {
            return EnumValue<T>(text);
        } else {
            return T(text);
        }
    }
};

namespace Operations {
bool Has(const SceneObject& object, std::string_view name);
// On the first component that has it. False, with a line in the log, when none has or the argument does not
// fit.
bool Call(const SceneObject& object, std::string_view name, std::string_view argument = {});
} // namespace Operations
