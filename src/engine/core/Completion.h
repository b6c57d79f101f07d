#pragma once

#include <functional>
#include <utility>

// A single slot for "call me when it is done". It is emptied before the call, so the callback may fill it
// again.
template<class... Arguments> class Completion {
public:
    Completion() = default;
    Completion(std::function<void(Arguments...)> call) : call(std::move(call)) {}

    explicit operator bool() const { return static_cast<bool>(call); }
    void Clear() { call = nullptr; }
    void operator()(Arguments... arguments) {
        if (const auto taken = std::exchange(call, nullptr)) taken(arguments...);
    }

private:
    std::function<void(Arguments...)> call;
};
